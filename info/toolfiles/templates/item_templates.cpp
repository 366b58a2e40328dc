/*
 * Keeps scales and questions as templates in a single file of the shelf, and loads or manages them
 * there. The entry points turn a criterion, question or group into a Record, Run widens its type
 * where the kind is open, and ChoiceTemplate shows a sheet with one page to save or load and one
 * to manage. The pages share a Work that refers to this Record, so a load changes it in place. Run
 * then works out the kind, and the entry points copy the result into their own item. Each change
 * writes the whole list of records anew.
 */
#include "info/toolfiles/templates/item_templates.h"

#include "core/app/base_app.h"
#include "core/dialogs/controls/validators.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/tools/choice_templates.h"
#include "info/datafiles/tools/stems.h"
#include "info/toolfiles/templates/template_page.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "records/poll_kind.h"

namespace {

namespace dialog {
constexpr uint32_t Load = 1938, Save = 1939, Manage = 1940;
}
namespace text {
constexpr uint32_t Caption = 19660, BoxCaption = 19854, Replace = 19855, FaultCaption = 19856, NotSaved = 19857,
                   CopyOntoItself = 19861, NameInUse = 19863, ReallyDelete = 19865, OtherRelease = 48034;
}
constexpr uint32_t FamilyBox = 7218, LoadName = 7245, SaveName = 7246, ListId = 7247, ManageName = 7248;
constexpr uint32_t SaveChoicesOnly = 7256, LoadChoicesOnly = 7257, WithTextBox = 7258;

constexpr THelpContext Help[] = {
    {8110150, 0, dialog::Load},    {8110050, 0, dialog::Save},    {8110200, 0, dialog::Manage},
    {8110012, 0, ListId},          {8110011, 0, SaveName},        {8110009, 0, LoadName},
    {8110025, 0, SaveChoicesOnly}, {8110027, 0, LoadChoicesOnly}, {8110026, 0, WithTextBox},
    {8110120, 0, FamilyBox},       {8110211, 0, ManageName},      {8110221, 0, TemplatePage::ActionBox},
};

// A template's type: the tool that it came from, and a bit for each kind of scale that it fits.
constexpr uint8_t Questions = 0x10, Groups = 0x20, Criteria = 0x40, Families = 0xF0, Scales = 0x0F;
constexpr uint8_t Labels = 1, MaximumKey = 2, Pairs = 4, Overlapping = 8;

// The scales that a family can have: 0x40 gives 7, 0x10 gives 3 and 0x20 gives 9. Criteria are
// tested first, and what is neither criterion nor question counts as a group.
constexpr uint8_t ScalesOf(int family)
{
    return family & Criteria    ? Labels | MaximumKey | Pairs
           : family & Questions ? Labels | MaximumKey
                                : Labels | Overlapping;
}

using Record = tWTEMPLATERECORD0x02_tag;
using Role = ShelfPage::Role;

// Those that were converted from version 4 may have no kind. They count as labels, as such scales do in a list.
uint8_t TypeOf(const Record& record)
{
    return record.Choice.Kind == 0 ? record.Type | Labels : record.Type;
}

// What the pages of one sheet share.
struct Work
{
    // The caller's record itself, not a copy: Load writes the chosen template straight into it.
    Record& Item;
    bool ChoicesOnly, WithText = !ChoicesOnly;
    int Family = Item.Type & Families;
    // Fixed at the start, because Load replaces the item with its type, and a second load must
    // still go by what the item fitted at first.
    const int Fits = Item.Type & Scales;
    bool Done = false; // the item was saved or loaded
};

class TmpBase : public TemplatePage
{
public:
    TmpBase(ZTPropertySheet& sheet, MtgDocManager& manager, const Layout& layout, Work& work)
        : TemplatePage(sheet, manager, layout, ::Help), State(work)
    {
        // Lifts the check of the access level in SetActive.
        Guarded = false;
        // One less than the field holds, for the zero at its end. Name is used without a test, so
        // each layout given here needs an edit for it.
        Name->SetLimit(sizeof(tWCHOICE0x04_tag::Name) - 1);
        Name->SetValidator(std::make_unique<CRVFilterValidator>(_TemplateChars));
        if (Does == Role::Save) {
            Name->SetText(work.Item.Choice.Name);
            return;
        }
        // Saving stays within the item's own family, so there Tools is empty and must be tested
        // before use.
        Tools.emplace(this, FamilyBox);
        Tools->AddString("List Processing", Criteria);
        Tools->AddString("Question Tool", Questions);
        Tools->AddString("Group Tool", Groups);
    }

    void EvCommand(uint32_t id, int code) override
    {
        // Typing moves the selection to a matching row, and no match leaves nothing chosen, so the
        // page is not ready. Without the test for focus, the text that ShowChoice puts there would
        // start a search too.
        if (id == LoadName && code == notice::Changed && Name->HasFocus())
            List.SetSelIndex(List.FindString(Name->GetText()));
        if (id == FamilyBox && code == notice::Selected)
            State.Family = int(Tools->GetSelData());
        else if (id == WithTextBox && code == notice::Clicked)
            State.WithText = ZTIsChecked(id);
        else if ((id == SaveChoicesOnly || id == LoadChoicesOnly) && code == notice::Clicked)
            State.ChoicesOnly = ZTIsChecked(id);
        else
            return TemplatePage::EvCommand(id, code);
        // These settings can change what IsListed lets through, so the list is built anew.
        Refill();
    }

private:
    std::string Extension() const override { return ".CHT"; }
    std::string Path() const { return PathOf(_ChoiceFile); }
    bool CheckName() override { return true; } // it names no file

    void ShowPlace() override
    {
        TemplatePage::ShowPlace();
        if (Tools) {
            Tools->SetSelData(State.Family);
            ZTCheck(WithTextBox, State.WithText);
        }
        if (Does != Role::Manage) {
            const uint32_t box = Does == Role::Save ? SaveChoicesOnly : LoadChoicesOnly;
            ZTCheck(box, State.ChoicesOnly);
            // For a criterion ChoiceTemplate has already forced choices only, so the box is
            // locked.
            EnableItem(box, !(State.Item.Type & Criteria));
        }
    }

    // Saving lists what the new template could replace. Loading takes the family from the box but
    // keeps to the scales that the item fits, while managing shows all scales of the family. For
    // an item of type 0x13 with Groups chosen, a record of 0x21 fits (0x21 & 3 is 1), but one of
    // 0x28 with its kind set does not (0x28 & 3 is 0).
    bool IsListed(const Record& record) const
    {
        const int family = Does == Role::Save ? State.Item.Type & Families : State.Family;
        const int scales = Does == Role::Manage ? ScalesOf(family) : State.Fits;
        const bool withText = Does == Role::Save ? !State.ChoicesOnly : State.WithText;
        return (record.Type & family) && (TypeOf(record) & scales) && bool(record.WholeQuestion) == withText;
    }

    void FillList() override
    {
        Records.clear();
        // A missing file counts as an empty one, so the first Store can create it. When reading
        // fails, the code stays in Loaded and makes Store refuse.
        Loaded = _fileExists(Path(), false) ? LoadChoiceTemplateFile(Path(), Records) : filecode::Done;
        List.ClearList();
        for (size_t i = 0; i < Records.size(); ++i) {
            // The index goes along with the row, because records are left out and row numbers do
            // not match those in Records.
            if (IsListed(Records[i]))
                List.AddString(Records[i].Choice.Name, intptr_t(i));
        }
    }

    size_t IndexAt(int row) const { return size_t(List.GetItemData(row)); }

    static uint32_t Say(uint32_t message, MsgType kind, const std::string& name)
    {
        return BaseApp->DoMessage(message, kind, {name}, GetString(text::BoxCaption));
    }
    static bool Agrees(uint32_t question, const std::string& name)
    {
        return BaseApp->UserYesNo(FormatText(GetString(question), {name})) == control::Yes;
    }

    // Never over a file that could not be read: all its templates would be lost.
    bool Store(const std::vector<Record>& records)
    {
        const bool otherRelease = Loaded == filecode::OlderVersion || Loaded == filecode::NewerVersion;
        // The order matters: neither folder nor file is touched unless the last reading went well.
        if (Loaded == filecode::Done && ZTMakeDirectory(Folder()) &&
            SaveChoiceTemplateFile(Path(), records) == filecode::Done)
            return true;
        BaseApp->DoMessage(otherRelease ? text::OtherRelease : text::NotSaved, MsgType::Error, {Path()},
                           GetString(text::FaultCaption));
        return false;
    }

    // A name in the list is replaced in its place after a Yes; a new one goes to the end. Only the
    // listed rows are searched, so a template of the same name in another family is not found and
    // stays.
    bool Put(Record record, const std::string& name)
    {
        const int row = List.FindExactString(name);
        if (row >= 0 && !Agrees(text::Replace, name))
            return false;
        record.Choice.Name = name;
        // The change is made in a copy, so a failed Store leaves Records in step with the rows.
        std::vector<Record> records = Records;
        (row < 0 ? records.emplace_back() : records[IndexAt(row)]) = record;
        return Store(records);
    }

    bool Save(const std::string& name) override
    {
        // The item itself keeps its question text; only this copy gets a default stem when just
        // the choices are saved.
        Record record = State.Item;
        if (State.ChoicesOnly)
            defaultStem0x01(record.Stem, -1);
        record.WholeQuestion = !State.ChoicesOnly;
        const bool saved = Put(record, name);
        // A later failure does not take back an earlier save.
        State.Done |= saved;
        return saved;
    }

    bool Load(const std::string&) override
    {
        // Read before the item is overwritten, as it stays in its own family whatever tool the
        // template came from. Of the scales it keeps those that both share: an item of 0x13 that
        // loads a template of 0x47 gets 0x10 | (0x47 & 3), which is 0x13.
        const uint8_t family = State.Item.Type & Families;
        State.Item = Records[IndexAt(List.GetSelIndex())];
        State.Item.Type = family | (TypeOf(State.Item) & State.Fits);
        // RunOnQuestion goes by this and then leaves the question's own stem alone.
        if (State.ChoicesOnly)
            State.Item.WholeQuestion = 0;
        return State.Done = true;
    }

    // Done is not set here, so a sheet used only for managing ends as if nothing was saved or
    // loaded.
    bool Manage(FileAction action, const std::string& newName) override
    {
        const int row = List.GetSelIndex(), other = List.FindExactString(newName);
        std::vector<Record> records = Records;
        if (action == FileAction::Delete) {
            // Only the copy has lost the record when the question comes; after a No, file and
            // Records are as before.
            records.erase(records.begin() + ptrdiff_t(IndexAt(row)));
            return Agrees(text::ReallyDelete, Chosen()) && Store(records);
        }
        // A copy may land on another row, since Put asks about that, but not on its own. A rename
        // may find its own row, but no other.
        if (action == FileAction::Copy ? other == row : other >= 0 && other != row) {
            Say(action == FileAction::Copy ? text::CopyOntoItself : text::NameInUse, MsgType::Warning, newName);
            return false;
        }
        if (action == FileAction::Copy)
            return Put(records[IndexAt(row)], newName);
        records[IndexAt(row)].Choice.Name = newName;
        return Store(records);
    }

    Work& State;
    std::optional<ZTDataCombo> Tools;
    std::vector<Record> Records;
    int Loaded = filecode::Done; // how reading them went
};

// An item whose kind is still open is offered the templates of every kind.
bool Run(TWindow* parent, Record& record, TemplateAction action, bool choicesOnly)
{
    // A question of type 0x10 becomes 0x13, and so is offered templates for labels and for the
    // maximum key.
    if (record.Choice.Kind == 0)
        record.Type |= ScalesOf(record.Type);
    if (!ChoiceTemplate(parent, record, action, choicesOnly))
        return false;
    if (action == TemplateAction::Save)
        return true;
    // The kind follows from the scales that are left, with labels first when there are several:
    // 0x13 gives LabelChoices, 0x12 MaximumKey and 0x44 PairedComparison. The kind compared with
    // CorrectAnswer is that of the loaded template, which is in the record by now.
    if (record.Type & Groups)
        record.Choice.Kind = record.Type & Labels ? pollkind::ExclusiveGroups : pollkind::OverlappingGroups;
    else if (record.Type & Labels) // a quiz question stays one, with its correct answers
        record.Choice.Kind = record.Choice.Kind == pollkind::CorrectAnswer && record.Type & Questions
                                 ? pollkind::CorrectAnswer
                                 : pollkind::LabelChoices;
    else if (record.Type & (MaximumKey | Pairs))
        record.Choice.Kind = record.Type & MaximumKey ? pollkind::MaximumKey : pollkind::PairedComparison;
    return true;
}

bool RunOnQuestion(TWindow* parent, tWQUESTION0x01_tag& question, TemplateAction action, bool choicesOnly,
                   void (*convert)(tWQUESTION0x01_tag&, Record&))
{
    // The conversion may write to what it is given, so it gets a copy, and the question is
    // unchanged if nothing is loaded.
    tWQUESTION0x01_tag copy = question;
    Record record;
    convert(copy, record);
    if (!Run(parent, record, action, choicesOnly))
        return false;
    // The question takes the template's name as well, but its stem only from a whole question, so
    // that choices can be put under an existing text.
    if (action == TemplateAction::Load) {
        question.Choice = record.Choice;
        question.Prompt = record.Prompt;
        question.Name = record.Choice.Name;
        if (record.WholeQuestion)
            question.Stem = record.Stem;
    }
    return true;
}

} // namespace

bool ChoiceTemplate(TWindow* parent, Record& record, TemplateAction use, bool choicesOnly)
{
    MtgDocManager* manager = MtgDocManager::Current();
    if (!manager)
        return false;
    constexpr ShelfPage::Layout save{Role::Save, dialog::Save, ListId, SaveName},
        load{Role::Load, dialog::Load, ListId, LoadName},
        manage{Role::Manage, dialog::Manage, ListId, ManageName, TemplatePage::ActionBox};
    // Criteria go with choices only, whatever the caller asks for.
    Work work{record, choicesOnly || (record.Type & Criteria)};
    ZTPropertySheet sheet(parent, text::Caption, {.HelpButton = true});
    TmpBase first(sheet, *manager, use == TemplateAction::Save ? save : load, work),
        second(sheet, *manager, manage, work);
    // The sheet's answer is not used: what was applied is already in the file or the record, even
    // if the person cancels afterwards.
    sheet.Execute();
    return work.Done;
}

bool CritTemplate(TWindow* parent, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt, TemplateAction use)
{
    tWCHOICE0x04_tag copy = criterion;
    Record record;
    CvtCritTemplate(copy, prompt, record);
    if (!Run(parent, record, use, false))
        return false;
    // Only a load writes back; after a save the criterion stays as it was.
    if (use == TemplateAction::Load) {
        criterion = record.Choice;
        prompt = record.Prompt;
    }
    return true;
}

// Questions and groups take the same path and differ only in the function that fills the record.
bool QuestionTemplate(TWindow* parent, tWQUESTION0x01_tag& question, TemplateAction use, bool choicesOnly)
{
    return RunOnQuestion(parent, question, use, choicesOnly, CvtQstTemplate);
}

bool GroupTemplate(TWindow* parent, tWQUESTION0x01_tag& group, TemplateAction use, bool choicesOnly)
{
    return RunOnQuestion(parent, group, use, choicesOnly, CvtGrpTemplate);
}
