// What every module must be: free of faults, before anyone meets them on the screen.

#include "platform/draw/dc.h"
#include "platform/resource/contents.h"
#include "platform/testing/looks.h"
#include "platform/testing/modules.h"
#include "platform/window/dialogs/dialog.h"

#include <cctype>
#include <gtest/gtest.h>
#include <set>

TEST(Modules, HoldNoFaults)
{
    // With an empty list the loops over the modules would pass without having checked anything.
    ASSERT_FALSE(AllModules().empty());
    for (TModule* module : AllModules()) {
        for (const std::string& fault : module->Data().Check())
            ADD_FAILURE() << module->Name() << "/" << fault;
    }
}

TEST(Modules, HaveAnImageForEachPicture)
{
    constexpr uint32_t Unknown = 999'999'999;
    TBitmap standIn = PictureOf(Unknown, 16);
    // One differing pixel is enough to prove an image of its own; a picture counts as missing only
    // when all 256 agree.
    auto looksTheSame = [&](const TBitmap& picture) {
        for (int y = 0; y < 16; y++) {
            for (int x = 0; x < 16; x++) {
                if (picture.Pixel({x, y}) != standIn.Pixel({x, y}))
                    return false;
            }
        }
        return true;
    };
    for (TModule* module : AllModules()) {
        for (uint32_t id : module->Data().Pictures)
            EXPECT_FALSE(looksTheSame(PictureOf(id, 16))) << module->Name() << " has no image for picture " << id;
    }
}

namespace {

// Each letter that opens an entry together with Alt, in one menu.
void CheckLetters(const std::vector<TMenuItem>& items, const std::string& where)
{
    // Each call has its own set, so a submenu may use a letter again that its parent menu has
    // taken.
    std::set<char> taken;
    for (const TMenuItem& item : items) {
        size_t mark = item.Text.find('&');
        if (item.What == TMenuItem::Kind::Separator)
            continue;
        // A mark at the very end has no letter behind it. In "Save &as" the mark is at 5 and the
        // letter at 6; it is compared in upper case, so it collides with "&Add".
        if (mark == std::string::npos || mark + 1 == item.Text.size())
            ADD_FAILURE() << where << ": \"" << item.Text << "\" has no letter";
        else if (!taken.insert(char(std::toupper(item.Text[mark + 1]))).second)
            ADD_FAILURE() << where << ": the letter of \"" << item.Text << "\" is taken";
        CheckLetters(item.Items, where + " " + item.Text);
    }
}

} // namespace

TEST(Modules, HaveMenusWhoseKeysDoNotCollide)
{
    for (TModule* module : AllModules()) {
        if (module->Name() == "samples")
            continue;
        for (uint32_t id : module->Data().All(ResourceKind::Menu))
            CheckLetters(module->Menu(id).Items, module->Name() + ", menu " + std::to_string(id));

        // The main window's keys work everywhere, so nobody else may give them another meaning.
        for (ResourceKind kind : {ResourceKind::Menu, ResourceKind::Accelerators})
            for (uint32_t id : module->Data().All(kind)) {
                // Fetched anew for each table, because the table's own keys are added to it below.
                // Those are thus compared with the main window's keys and among themselves.
                TAccelerators all = module->Accelerators(161);
                TAccelerators own = module->Accelerators(id);
                all.insert(all.end(), own.begin(), own.end());
                for (const TAccelerator& one : own)
                    for (const TAccelerator& other : all) {
                        // The press is built from one entry and offered to the other, so Matches
                        // decides what counts as the same key. Two entries may share a key as long
                        // as they give the same command, as when a menu and a table both name it.
                        TKeyEvent press{other.Key, other.Shift, other.Ctrl, other.Alt};
                        EXPECT_TRUE(!one.Matches(press) || one.Command == other.Command)
                            << module->Name() << ", keys " << id << ": one key for the commands " << one.Command
                            << " and " << other.Command;
                    }
            }
    }
}

TEST(Modules, HaveAHintForEachCommandAndATipForEachButton)
{
    // Searches across the modules, so a command's hint may stand in another module than its menu.
    // An empty string means that none has it.
    const auto textOf = [](uint32_t id) {
        for (TModule* module : AllModules())
            if (module->Name().starts_with("Peltr") && module->Has(ResourceKind::Text, id))
                return module->Text(id);
        return std::string();
    };
    // A std::function, because a lambda held by `auto` could not call itself by name.
    const std::function<void(const std::vector<TMenuItem>&)> checkHints = [&](const std::vector<TMenuItem>& items) {
        for (const TMenuItem& item : items) {
            // An item numbered 0 needs no hint itself, but the items below it are still checked.
            EXPECT_TRUE(!item.Id || !textOf(item.Id).empty()) << item.Id << " \"" << item.Text << "\" has no hint";
            checkHints(item.Items);
        }
    };
    // A button is a picture with the number of a command.
    const auto isCommand = [](uint32_t id) { return id < 3000 || (id >= 24000 && id < 25000); };
    for (TModule* module : AllModules()) {
        if (!module->Name().starts_with("Peltr"))
            continue;
        for (uint32_t id : module->Data().All(ResourceKind::Menu))
            checkHints(module->Menu(id).Items);
        // The tip is recognised by the line break in the command's text. Picture 3500 is neither
        // below 3000 nor from 24000 to 24999, so it is no button and needs none.
        for (uint32_t id : module->Data().Pictures)
            EXPECT_TRUE(!isCommand(id) || textOf(id).find('\n') != std::string::npos)
                << "button " << id << " has no tip";
    }
}

TEST(Modules, HaveDialogsThatLookRight)
{
    // A layout that fits at one scale can fail at another, so both are tried. Faults are added
    // without stopping, and one run lists them all.
    for (int percent : {100, 150}) {
        ForEachDialog(percent, [&](TModule& module, TDialog& dialog) {
            for (const std::string& fault : LookFaults(dialog))
                ADD_FAILURE() << module.Name() << ", dialog " << dialog.TemplateId() << " at " << percent
                              << " percent: " << fault;
        });
    }
}
