/*
 * Runs a sheet page over a folder of files and decides when its buttons work. SetActive and Refill
 * fill the list, EvCommand follows each choice or typed name, and Apply checks name and rights
 * before it hands over to the virtual Save, Load or Manage. Three flags tie these together:
 * Applied says that nothing is left to do, GivenUp that the person cancelled, and Filling that
 * notices come from the code itself.
 */
#include "info/toolfiles/shelf_page.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/files/trees.h"
#include "platform/host/text.h"

#include <algorithm>
#include <utility>

namespace {

namespace text {
constexpr uint32_t NoFolder = 14916, NotDeleted = 14919, NotSaved = 17148;
}

bool Succeeded(FileError error, uint32_t message, const std::string& path)
{
    if (error != FileError::None)
        DoMessage(message, {path});
    return error == FileError::None;
}

} // namespace

ShelfPage::ShelfPage(ZTPropertySheet& sheet, MtgDocManager& manager, const Layout& layout,
                     std::span<const THelpContext> help)
    : ZTPropertyPage(sheet, layout.Dialog), Owner(sheet), Manager(manager), Does(layout.Does), List(this, layout.List),
      Help(help)
{
    if (layout.Name)
        Name.emplace(this, layout.Name);
    // A layout for Manage needs an action box, since Apply reads its choice without a test.
    if (layout.Actions)
        Actions.emplace(this, layout.Actions);
}

void ShelfPage::SetupWindow()
{
    ZTPropertyPage::SetupWindow();
    // The whole suggested name is selected, so that typing replaces it.
    if (Name && Does == Role::Save)
        Name->SetSelection(0, -1);
}

bool ShelfPage::SetActive(TNotify& notify)
{
    // Without the access level the sheet goes to the first page that loads, or to its first page
    // when none does.
    if (Does == Role::Manage && Guarded && !Manager.AllowAccess(eAccessLevel::Facilitator, &Owner)) {
        const auto loads = [](const TPropertyPage* page) {
            return static_cast<const ShelfPage*>(page)->Does == Role::Load;
        };
        const auto load = std::ranges::find_if(Owner.Pages(), loads);
        notify.GoToPage = (load == Owner.Pages().end() ? Owner.Pages().front() : *load)->TemplateId();
        return true;
    }
    // Refill clears Applied, but coming back to a page is no change, so the old value is put back.
    const bool applied = Applied;
    ShowPlace();
    Refill();
    Applied = applied;
    EnableButtons();
    return true;
}

bool ShelfPage::KillActive(TNotify& notify)
{
    Changed(false);
    return ZTPropertyPage::KillActive(notify);
}

void ShelfPage::EvCommand(uint32_t id, int code)
{
    // Refill sets texts and selections itself; their notices must not count as changes by the
    // person.
    if (Filling)
        return;
    const bool choice = code == notice::Selected && (id == List.Id() || (Actions && id == Actions->Id()));
    if (choice || (Name && id == Name->Id() && code == notice::Changed)) {
        Applied = false;
        if (choice)
            ShowChoice();
        EnableButtons();
    } else if (id == List.Id() && code == notice::DoubleClicked && Does == Role::Load)
        Owner.PostCommand(control::Ok);
    else
        ZTPropertyPage::EvCommand(id, code);
}

void ShelfPage::FillList()
{
    List.SetDirectory(Folder(), {}, Extension());
}

void ShelfPage::Refill()
{
    // The former value returns at the end, so a Refill within another does not lift the guard too
    // early.
    const bool was = std::exchange(Filling, true);
    const std::string chosen = Chosen();
    FillList();
    // A name that is still there stays chosen; otherwise -1 becomes 0, the first row. For saving
    // no row is chosen, so ShowChoice leaves a typed name alone.
    List.SetSelIndex(Does == Role::Save ? -1 : std::max(List.FindExactString(chosen), 0));
    if (Actions) {
        Actions->Offer(Access());
        Actions->Enable(List.GetCount() > 0);
    }
    ShowChoice();
    Filling = was;
    Applied = false;
    EnableButtons();
}

void ShelfPage::ShowChoice()
{
    if (!Name || (Does == Role::Save && Chosen().empty()))
        return;
    const FileAction action = Actions ? Actions->Action() : FileAction::Copy;
    // Deleting takes no new name, so the edit is locked and shows the chosen one.
    Name->Enable(List.GetCount() > 0 && (action == FileAction::Copy || action == FileAction::Rename));
    Name->SetText(Chosen());
}

bool ShelfPage::IsReady() const
{
    return (!Name || !Name->Name().empty()) && (Does == Role::Save || !Chosen().empty()) &&
           (!Actions || Actions->Action() != FileAction::None);
}

void ShelfPage::EnableButtons()
{
    if (Owner.CurrentPage() != this)
        return;
    // After a successful Apply, OK stays on to close the sheet, while the Apply button is off
    // until something changes.
    Owner.EnableOk(IsReady() || Applied);
    Changed(IsReady() && !Applied);
}

bool ShelfPage::Apply(TNotify&)
{
    if (Owner.CurrentPage() != this || Applied)
        return true;
    // A locked name is not checked. MayUse comes last, so nobody is asked for passwords over a
    // name that is refused anyway.
    if (!IsReady() || (Name && Name->IsEnabled() && !CheckName()) || !MayUse())
        return false;
    const std::string name = Name ? Name->Name() : Chosen();
    GivenUp = false;
    Applied = Does == Role::Save ? Save(name) : Does == Role::Load ? Load(name) : Manage(Actions->Action(), name);
    if (Applied)
        Owner.ZTCancelToClose();
    // Cancel at a question lets the sheet go on, but Applied stays false because nothing was done.
    return Applied || GivenUp;
}

// Its folder lies in that of whom it belongs to.
CPathManager ShelfPage::Home() const
{
    // The backslash at the end is cut first, so that FolderOf gives the folder above and not the
    // shelf.
    return CPathManager(host::FolderOf(Folder().substr(0, Folder().size() - 1)));
}

bool ShelfPage::Agrees(uint32_t question, const std::string& name)
{
    const uint32_t answer = DoPathConfirm(this, question, Home(), {host::Upper(name)});
    GivenUp = answer == control::Cancel;
    return answer == control::Yes;
}

bool ShelfPage::Manage(FileAction action, const std::string& newName)
{
    const std::string from = PathOf(Chosen()), to = PathOf(newName);
    if (action == FileAction::Delete)
        return Agrees(DeleteText, Chosen()) && Succeeded(host::TrashFile(from), text::NotDeleted, from);
    // Renaming plan to Plan finds the file itself in the way, so that is let through. Copying a
    // file onto itself is not, and ends in the message that it exists.
    const bool isItself = action == FileAction::Rename && host::SameNoCase(from, to);
    if (!isItself && _fileExists(to, true)) {
        DoPathError(this, ExistsText, Home(), host::Upper(newName));
        return false;
    }
    return Succeeded(action == FileAction::Copy ? host::CopyFile(from, to) : host::MoveFile(from, to), text::NotSaved,
                     to);
}

bool ShelfPage::MakeRoomFor(const std::string& name, uint32_t question)
{
    if (!ZTMakeDirectory(Folder())) {
        DoMessage(text::NoFolder, {Folder()});
        return false;
    }
    const std::string old = PathOf(name);
    // A free name passes at once. Otherwise the question comes before the old file is moved, so a
    // No leaves it in place.
    return !_fileExists(old, true) ||
           ((!question || Agrees(question, name)) && Succeeded(host::KeepInTrash(old), text::NotDeleted, old));
}
