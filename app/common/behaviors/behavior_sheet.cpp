/*
 * Runs a property sheet whose pages edit copies of a tool's record and look. Entering a page fills
 * its controls from the copies, and leaving it checks them and reads them back, so pages share
 * their edits through the sheet. On Apply each open page may object, and the last one commits the
 * copies to the document, its views and its file. The Loading flag separates notices caused by
 * filling controls from those caused by a person.
 */
#include "app/common/behaviors/behavior_sheet.h"

#include "core/app/base_app.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/notifications.h"
#include "platform/window/controls/controls.h"
#include "records/settings.h"

#include <algorithm>
#include <utility>

namespace topic {
constexpr uint32_t Templates = 8991020;
}

namespace {

using Kind = BehaviorField::Kind;

// Buttons that open something have these numbers; pressing one changes nothing by itself.
constexpr uint32_t firstButton = 3001, lastButton = 3500;

} // namespace

// The copies are taken from the member Source, since the parameter has been moved from by then.
// This relies on Source being declared before LookFeel and Bytes.
BehaviorSheet::BehaviorSheet(TWindow* parent, uint32_t caption, BehaviorSource source)
    : ZTPropertySheet(parent, caption, {.HelpButton = true}), Source(std::move(source)),
      LookFeel(Source.Document.LookFeel), Bytes(Source.Record.begin(), Source.Record.end())
{
}

BehaviorSheet::~BehaviorSheet() = default;

bool BehaviorSheet::Commit()
{
    // Both copies are in the document before the views are told, so a view that reads it at once
    // finds the new values. Bytes got its size from Record and must keep it, as the copy checks no
    // bounds.
    Source.Document.LookFeel = LookFeel;
    std::ranges::copy(Bytes, Source.Record.begin());
    Source.Document.NotifyViews(vn::LookFeel);
    Source.Document.NotifyViews(vn::Behaviors);
    Source.Save(); // they hold for this session even when the file does not take them
    return true;
}

BehaviorPage::BehaviorPage(BehaviorSheet& sheet, const BehaviorPageText& text)
    : ZTPropertyPage(sheet, text.Dialog), Book(sheet), Fields(text.Fields),
      Topics(text.MoreHelp.begin(), text.MoreHelp.end())
{
    AddHelp(text.Dialog, text.Topic);
    AddHelp(control::BehaviorTemplate, topic::Templates);
    for (const BehaviorField& field : Fields)
        if (field.Topic)
            AddHelp(field.Control, field.Topic);
}

void BehaviorPage::SetupWindow()
{
    Loading = true; // until it is first shown
    ZTPropertyPage::SetupWindow();
    for (const BehaviorField& field : Fields)
        SetUp(field);
}

void BehaviorPage::SetUp(const BehaviorField& field)
{
    if (field.What == Kind::Combo || field.What == Kind::Subset)
        for (const BehaviorChoice& choice : field.Choices)
            Offer(field.Control, GetString(choice.Text), choice.Value);
    if (field.What == Kind::Number)
        SetUpNumber(field.Spin, field.Low, field.High);
    // One less than the field, for the terminator that SetText keeps.
    if (auto* edit = dynamic_cast<TEdit*>(Item(field.Control)); edit && field.IsText())
        edit->SetLimit(field.High - 1);

    // Subsets are stored as their number plus 1, so subset 2 is stored as 3. The loop stops at the
    // array's size even if Count is larger.
    const tWSUBSET0x02_tag* subsets = field.What == Kind::Subset ? Book.Source.Document.FindSubsets() : nullptr;
    for (int i = 0; subsets && i < std::min<int>(subsets->Count, std::size(subsets->Subsets)); ++i)
        Offer(field.Control, subsets->Subsets[i].Name, subsets->Subsets[i].Number + 1);
}

void BehaviorPage::Show(const BehaviorField& field)
{
    switch (field.What) {
    case Kind::Check:
        return ZTCheck(field.Control, field.Get(Record()) != 0);
    case Kind::Combo:
    case Kind::Subset:
        return Choose(field.Control, field.Get(Record()));
    // A value that no button stands for leaves all of them off; Read then finds none checked and
    // keeps the stored value.
    case Kind::Radios:
        for (const BehaviorChoice& button : field.Choices)
            ZTCheck(button.Text, button.Value == field.Get(Record()));
        return;
    case Kind::Number:
        return SetNumber(field.Spin, field.Get(Record()));
    case Kind::Text:
    case Kind::Label:
        return SetItemText(field.Control, field.GetText(Record()));
    }
}

void BehaviorPage::Read(const BehaviorField& field)
{
    switch (field.What) {
    case Kind::Check:
        return field.Set(Record(), ZTIsChecked(field.Control));
    case Kind::Combo:
    case Kind::Subset:
        return field.Set(Record(), Chosen(field.Control));
    case Kind::Radios:
        for (const BehaviorChoice& button : field.Choices)
            if (ZTIsChecked(button.Text))
                field.Set(Record(), button.Value);
        return;
    case Kind::Number:
        return field.Set(Record(), GetNumber(field.Spin));
    case Kind::Text:
    case Kind::Label:
        return field.SetText(Record(), GetItemText(field.Control));
    }
}

void BehaviorPage::ShowRecord()
{
    for (const BehaviorField& field : Fields)
        Show(field);
    FollowSwitches();
}

void BehaviorPage::ReadControls()
{
    for (const BehaviorField& field : Fields)
        Read(field);
}

// Reads the check boxes themselves, not the record, so ShowRecord must have set them first. Fields
// without a switch are left alone.
void BehaviorPage::FollowSwitches()
{
    for (const BehaviorField& field : Fields)
        for (uint32_t id : {field.Control, field.Spin, field.Label})
            if (id && field.Switch)
                EnableItem(id, ZTIsChecked(field.Switch));
}

void BehaviorPage::Load()
{
    Loading = true;
    ShowRecord();
    Loading = false;
}

bool BehaviorPage::SetActive(TNotify&)
{
    Load();
    return true;
}

bool BehaviorPage::KillActive(TNotify&)
{
    if (!CheckControls())
        return false;
    ReadControls();
    return true;
}

// Does not read the controls; it relies on KillActive having done so. With three pages of which
// the third was never opened, the second commits, after the first has agreed.
bool BehaviorPage::Apply(TNotify&)
{
    if (!Accepts())
        return false;
    if (OpenPages().back() != this)
        return true;
    if (!Book.Commit())
        return false;
    // What was committed can't be taken back by Cancel, so the button changes to Close.
    Book.ZTCancelToClose();
    return true;
}

void BehaviorPage::EvCommand(uint32_t id, int code)
{
    // Clicks on numbers up to Help are left to the base class.
    const bool pressed = code == notice::Clicked && id > control::Help;
    if (Loading || (!pressed && code != notice::Selected && code != notice::Changed))
        return ZTPropertyPage::EvCommand(id, code);
    // Must come before the range test, as this button's number, 3021, lies among those that open
    // something.
    if (id == control::BehaviorTemplate)
        return CmTemplate();
    if (id < firstButton || id > lastButton)
        MarkChanged();
    // Switches are followed first, so ControlUsed finds the controls already enabled or disabled.
    FollowSwitches();
    ControlUsed(id);
}

void BehaviorPage::MarkChanged()
{
    Changed();
}

// The other pages were read when they were left, and show the copies again when they are entered.
void BehaviorPage::CmTemplate()
{
    if (!CheckControls())
        return;
    // Load redraws the controls from the copies, so anything typed but not yet read would be lost
    // without this.
    ReadControls();
    if (!Book.TransferTemplate(*this))
        return;
    Load();
    MarkChanged();
}

std::vector<BehaviorPage*> BehaviorPage::OpenPages() const
{
    std::vector<BehaviorPage*> open;
    // Pages never shown have no window and nothing to apply, so they are not counted.
    for (TPropertyPage* page : Book.Pages())
        if (auto* own = dynamic_cast<BehaviorPage*>(page); own && own->IsCreated())
            open.push_back(own);
    return open;
}

void BehaviorPage::SetUpNumber(uint32_t spin, int low, int high)
{
    if (auto* arrows = dynamic_cast<TUpDown*>(Item(spin)))
        arrows->SetRange(low, high);
}

int BehaviorPage::GetNumber(uint32_t spin) const
{
    auto* arrows = dynamic_cast<TUpDown*>(Item(spin));
    return arrows ? arrows->GetPos() : 0;
}

void BehaviorPage::SetNumber(uint32_t spin, int value)
{
    if (auto* arrows = dynamic_cast<TUpDown*>(Item(spin)))
        arrows->SetPos(value);
}

void BehaviorPage::Offer(uint32_t combo, std::string_view text, int value)
{
    if (auto* list = dynamic_cast<TListControl*>(Item(combo)))
        list->AddString(text, value);
}

void BehaviorPage::Choose(uint32_t combo, int value)
{
    auto* list = dynamic_cast<TListControl*>(Item(combo));
    if (!list)
        return;
    // Searches backwards and stops at 0, which makes the first entry the fallback: with values 0
    // and 4, asking for 7 selects 0. In an empty list the place is -1, no selection.
    int place = list->GetCount() - 1;
    while (place > 0 && list->GetItemData(place) != value)
        --place;
    list->SetSelIndex(place);
}

// Gives 0 when nothing is selected, the same as an entry whose value is 0.
int BehaviorPage::Chosen(uint32_t combo) const
{
    auto* list = dynamic_cast<TListControl*>(Item(combo));
    return list && list->GetSelIndex() >= 0 ? int(list->GetItemData(list->GetSelIndex())) : 0;
}
