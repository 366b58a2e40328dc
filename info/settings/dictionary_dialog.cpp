/*
 * Lets people choose which spelling dictionaries are in use, by moving rows between a list of
 * available and a list of assigned ones. Rows show a readable name and carry an index into
 * `Files`, from which the file names are taken back for checks and for storing. Moving changes
 * only the two lists; the choice is stored when OK is pressed, and a refusal leaves the dialog
 * open. At least one dictionary must be assigned, and adding refuses a second variety of English.
 */
#include "info/settings/dictionary_dialog.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/richtext/spelling/lexicons.h"
#include "platform/host/spelling.h"
#include "platform/host/text.h"

#include <algorithm>

namespace {

namespace dialog {
constexpr uint32_t Dictionaries = 2008;
}
namespace text {
constexpr uint32_t Caption = 48010, NeedsOne = 48011, OneEnglish = 48012, NotStored = 48013;
}
constexpr uint32_t AvailableList = 6739, AssignedList = 6740, Add = 3029, Remove = 3030;

// A lexicon can be assigned by its main file or its word list; the suffix tells the two rows
// apart. A file that belongs to no lexicon shows its own name.
std::string ShownName(const std::string& file)
{
    const Lexicon* lexicon = LexiconOfFile(file);
    if (!lexicon)
        return file;
    return std::string(lexicon->Name) + (host::SameNoCase(file, lexicon->WordList) ? " Word List" : "");
}

// Two files of the same lexicon are no rivals, so an English dictionary and its own word list may
// stand together. Files without a lexicon have none.
bool AreRivals(const std::string& file, const std::string& other)
{
    const Lexicon *one = LexiconOfFile(file), *two = LexiconOfFile(other);
    return one && two && one != two && one->Name.starts_with("English") && two->Name.starts_with("English");
}

class DictionaryDlg : public ZTDialog
{
public:
    explicit DictionaryDlg(TWindow* parent) : ZTDialog(parent, dialog::Dictionaries) {}

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        // The assigned rows must come first, because the loop below looks among them to leave out
        // what is already in use.
        for (const std::string& file : AssignedLexicons())
            Offer(Assigned, file);
        for (const Lexicon& lexicon : Lexicons) {
            // Compares shown names. A lexicon assigned only by its word list has the suffix in its
            // row, does not match, and so its main file is still offered.
            if (TSpeller::IsInstalled(std::string(lexicon.Language)) && Assigned.FindExactString(lexicon.Name) < 0)
                Offer(Available, std::string(lexicon.File));
        }
    }

    bool Find(TMessage& message) override
    {
        using Self = DictionaryDlg;
        static constexpr TResponse<Self> table[] = {
            OnCommand<Self, &Self::CmAdd>(Add),
            OnCommand<Self, &Self::CmRemove>(Remove),
            OnNotice<Self, &Self::CmAdd>(AvailableList, notice::DoubleClicked),
            OnNotice<Self, &Self::CmRemove>(AssignedList, notice::DoubleClicked),
            OnNotice<Self, &Self::AvailableFocused>(AvailableList, notice::SetFocus),
            OnNotice<Self, &Self::AssignedFocused>(AssignedList, notice::SetFocus),
        };
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

    void CmOk() override
    {
        // The order matters: `AssignLexicons` runs only for a list that is not empty, and the base
        // closes the dialog only after it has succeeded.
        if (Assigned.GetCount() == 0)
            Refuse(text::NeedsOne);
        else if (!AssignLexicons(AssignedFiles()))
            Refuse(text::NotStored);
        else
            ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{6700950, 0, dialog::Dictionaries},
                                                {6700955, 0, AvailableList},
                                                {6700958, 0, AssignedList},
                                                {8991060, 0, Add},
                                                {8991061, 0, Remove}};
        return rows;
    }

private:
    void Offer(TListBox& list, const std::string& file)
    {
        // The size before the push is the index of the new entry. `Files` only grows, so the index
        // stays right when a row changes lists.
        list.AddString(ShownName(file), intptr_t(Files.size()));
        Files.push_back(file);
    }

    // `row` must exist; -1 for no selection has no data to look up.
    const std::string& FileAt(const TListBox& list, int row) const { return Files[size_t(list.GetItemData(row))]; }

    std::vector<std::string> AssignedFiles() const
    {
        std::vector<std::string> files;
        for (int row = 0; row < Assigned.GetCount(); ++row)
            files.push_back(FileAt(Assigned, row));
        return files;
    }

    static void MoveChoice(TListBox& from, TListBox& to)
    {
        if (const int row = from.GetSelIndex(); row >= 0) {
            // Text and index are copied before the row is deleted, as they are read from it.
            to.AddString(from.GetString(row), from.GetItemData(row));
            from.DeleteString(row);
        }
    }

    void CmAdd()
    {
        const int row = Available.GetSelIndex();
        auto isRival = [&](const std::string& file) { return AreRivals(file, FileAt(Available, row)); };
        // `row >= 0` must stand first, since `isRival` looks up the file of that row. Without a
        // selection the other branch runs, where `MoveChoice` does nothing.
        if (row >= 0 && std::ranges::any_of(AssignedFiles(), isRival))
            Refuse(text::OneEnglish);
        else
            MoveChoice(Available, Assigned);
    }
    void CmRemove() { MoveChoice(Assigned, Available); }
    // Entering one list clears the choice in the other, so it is plain which row a button would
    // move.
    void AvailableFocused() { Assigned.SetSelIndex(-1); }
    void AssignedFocused() { Available.SetSelIndex(-1); }
    static void Refuse(uint32_t why) { BaseApp->DoMessage(why, MsgType::Warning, {}, GetString(text::Caption)); }

    TListBox Available{this, AvailableList}, Assigned{this, AssignedList};
    std::vector<std::string> Files; // a row carries its place in here
};

} // namespace

void RunDictionaryDlg(TWindow* parent)
{
    DictionaryDlg(parent).Execute();
}
