/*
 * Edits the scale of one question or criterion: its keys, its display and the limits of its colour
 * bands. The pages write to the sheet's copy of the scale, and Commit hands it to the caller
 * before the behaviours are saved. A scale either has a label for each key, whose numbering may
 * start at 0 or 1, or runs from a lowest to a highest key. Both kinds stay within keys 0 to 10,
 * and their keys can't move once there are votes.
 */
#include "app/common/behaviors/scale_pages.h"

#include "core/app/base_app.h"
#include "core/dialogs/boxes/color_dialog.h"
#include "core/util/meeting/choice_keys.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "platform/host/number_text.h"
#include "platform/window/controls/controls.h"
#include "platform/window/controls/validator.h"
#include "records/poll_kind.h"

#include <algorithm>
#include <cmath>

namespace text {
constexpr uint32_t TooManyLabels = 44005, AbstainIsAnswer = 44007;
}

namespace {

constexpr int lastKey = 10;

// The editor of a rating takes its keys from the marks in its text ("@5@", "@hide5@"), so these follow the keys.
void MoveKeyMarks(tWCHOICE0x04_tag& choice, KeyRange from, KeyRange to)
{
    // The steps build on one another in this order. Going from 0-1 to 1-5, "@0@" must become "@1@"
    // and "@1@" become "@5@"; done directly, the first would end up as "@5@" too. The passing
    // names "@lowest@" and "@highest@" keep them apart.
    std::vector<labels::Placeholder> steps;
    for (const std::string sign : {"@", "@hide"}) {
        const auto mark = [&](int key) { return sign + std::to_string(key) + "@"; };
        const std::string lowest = sign + "lowest@", highest = sign + "highest@"; // out of each other's way
        steps.push_back({mark(from.Low), lowest});
        steps.push_back({mark(from.High), highest});
        // Marks for keys outside the new range go: "@7@" becomes a plain 7 and "@hide7@"
        // disappears.
        for (int key = 0; key <= lastKey; ++key)
            if (key < to.Low || key > to.High)
                steps.push_back({mark(key), sign == "@" ? std::to_string(key) : ""});
        steps.push_back({lowest, mark(to.Low)});
        steps.push_back({highest, mark(to.High)});
    }
    labels::Fill(choice, steps);
}
constexpr size_t highestOnTop = 1; // among the display switches
// Sliders count in tenths of a key: position 25 is 2.5.
constexpr int tenths = 10;

// For values from 0 up: 37 gives "3.7".
std::string InTenths(int value)
{
    return std::to_string(value / tenths) + "." + std::to_string(value % tenths);
}

} // namespace

void MoveKeys(tWCHOICE0x04_tag& choice, bool zeroKey)
{
    // Pages call this at each reading, so an unchanged setting must not shift the keys again.
    if (zeroKey == (choice.ZeroKey != 0))
        return;
    choice.ZeroKey = zeroKey;
    choice.LowestKey = zeroKey ? 0 : 1;
    // The number of keys stays the same: 1-5 becomes 0-4, and back.
    choice.HighestKey = int16_t(choice.HighestKey + (zeroKey ? -1 : 1));
    // Shifted as unsigned, so no sign bit is copied in from the top. The marks move with their
    // keys: 0x14 becomes 0x0A when the scale starts at 0.
    const auto correct = uint16_t(choice.CorrectKeys);
    choice.CorrectKeys = int16_t(zeroKey ? correct >> 1 : correct << 1);
}

// The base gets caption 0 because the title is a text, set afterwards. The caller's scale is held
// by reference and must outlive the sheet.
ScaleSheet::ScaleSheet(TWindow* parent, std::string_view caption, BehaviorSource source, tWCHOICE0x04_tag& choice,
                       bool hasVotes)
    : BehaviorSheet(parent, 0, std::move(source)), Choice(choice), HasVotes(hasVotes), Callers(choice)
{
    SetTitle(caption);
}

bool ScaleSheet::Commit()
{
    // Comes before the base class notifies the views and saves, so both find the new scale.
    Callers = Choice;
    return BehaviorSheet::Commit();
}

// The table of fields is empty, so derived pages show and read their own controls.
ScalePage::ScalePage(ScaleSheet& sheet, const ScalePageText& text)
    : BehaviorPage(sheet, {text.Dialog, text.Topic, {}, text.Help}), Scale(sheet), Choice(sheet.Choice), Text(text)
{
}

void ScalePage::ReadControls()
{
    // MakeDefault sees just the sheet, so the controls must have been read into it by then.
    ReadScale();
    if (ZTIsChecked(Text.DefaultCheck))
        Text.MakeDefault(Scale);
}

// Labels.

KeySettingsPage::KeySettingsPage(ScaleSheet& sheet, const KeySettingsControls& controls)
    : ScalePage(sheet, controls.Page), Ids(controls)
{
}

void KeySettingsPage::SetupWindow()
{
    ScalePage::SetupWindow();
    // The position in AbstainTexts is also the value stored in AbstainMode.
    for (int mode = 0; mode < int(std::size(Ids.AbstainTexts)); ++mode)
        Offer(Ids.Abstain, GetString(Ids.AbstainTexts[mode]), mode);
}

void KeySettingsPage::ShowRecord()
{
    ZTCheck(Ids.ZeroKey, Choice.ZeroKey);
    for (size_t i = 0; i < std::size(Ids.Switches); ++i)
        ZTCheck(Ids.Switches[i], Choice.DisplaySwitches[i]);
    ZTCheck(Ids.UseColour, Choice.UseColour);
    Choose(Ids.Abstain, Choice.AbstainMode);
    // Last, because it reads the colour box and may clear a switch set above.
    FollowColourSwitch();
}

int KeySettingsPage::HighestKey() const
{
    // Undoes the present start, then applies the box: 0-9 with the box cleared gives 9 + 1 - 0 =
    // 10, and 1-5 with it ticked gives 5 + 0 - 1 = 4.
    return Choice.HighestKey + (Choice.ZeroKey != 0) - ZTIsChecked(Ids.ZeroKey);
}

bool KeySettingsPage::CheckControls()
{
    const bool fromZero = Choice.ZeroKey != 0;
    if (Scale.HasVotes && ZTIsChecked(Ids.ZeroKey) != fromZero) {
        BaseApp->UserInfo(Ids.KeysHaveVotes);
        ZTCheck(Ids.ZeroKey, fromZero);
        return false;
    }
    if (HighestKey() <= lastKey)
        return true;
    BaseApp->UserInfo(text::TooManyLabels);
    ZTCheck(Ids.ZeroKey, true);
    // The box is now ticked. A scale of 1-11 fits as 0-10 and may go on; one that already began at
    // 0, such as 0-10 with the box cleared, is back as it was and the page stays.
    return Choice.ZeroKey == 0;
}

void KeySettingsPage::ReadScale()
{
    MoveKeys(Choice, ZTIsChecked(Ids.ZeroKey));
    for (size_t i = 0; i < std::size(Ids.Switches); ++i)
        Choice.DisplaySwitches[i] = ZTIsChecked(Ids.Switches[i]);
    Choice.UseColour = ZTIsChecked(Ids.UseColour);
    Choice.AbstainMode = int16_t(Chosen(Ids.Abstain));
}

void KeySettingsPage::ControlUsed(uint32_t id)
{
    if (id == Ids.UseColour)
        FollowColourSwitch();
    else if (id == ColourButton)
        ChooseColour();
    else if (id == Ids.ZeroKey || id == Ids.Abstain)
        CheckAbstainConflict();
}

void KeySettingsPage::FollowColourSwitch()
{
    const bool own = ZTIsChecked(Ids.UseColour);
    EnableItem(ColourButton, own);
    // Own colour and this switch exclude each other. Turning the colour off enables the switch
    // again but does not restore its tick.
    EnableItem(Ids.Switches[highestOnTop], !own);
    if (own)
        ZTCheck(Ids.Switches[highestOnTop], false);
}

void KeySettingsPage::ChooseColour()
{
    auto colours = OwnBarColours;
    // An index outside the list opens the dialog at the nearest end.
    int index = std::clamp<int>(Choice.Colour, 0, colours.size() - 1);
    if (ZTColorDialog(&Book, colours, index).Execute() != int(control::Ok))
        return;
    Choice.Colour = int16_t(index);
    // Needed here because the button's number, 3031, is in the range that EvCommand does not count
    // as a change.
    MarkChanged();
}

void KeySettingsPage::CheckAbstainConflict()
{
    // A keypad has one key for 0 and 10.
    if (Chosen(Ids.Abstain) && (HighestKey() == lastKey || ZTIsChecked(Ids.ZeroKey)))
        BaseApp->UserInfo(text::AbstainIsAnswer);
}

// A range of keys.

void KeyRangePage::SetupWindow()
{
    ScalePage::SetupWindow();
    SetUpNumber(Ids.LowestSpin, 0, 1);
    SetUpNumber(Ids.HighestSpin, 1, lastKey);
    // The page's own warnings say more than that a number is out of range.
    for (uint32_t id : {Ids.Lowest, Ids.Highest})
        if (auto* edit = dynamic_cast<TEdit*>(Item(id)))
            edit->SetValidator({});
}

void KeyRangePage::ShowRecord()
{
    SetNumber(Ids.LowestSpin, getMinMaxKey(Choice).Low);
    SetNumber(Ids.HighestSpin, getMinMaxKey(Choice).High);
    if (Ids.Option)
        ZTCheck(Ids.Option, Choice.MaxKeyOption);
}

bool KeyRangePage::CheckControls()
{
    // Reads the edits, not the arrows, to see what was really typed. An empty or unreadable number
    // counts as -1: as the lowest it gets BadLowest, as the highest NotBelow.
    const int lowest = host::WholeNumber(GetItemText(Ids.Lowest)).value_or(-1);
    const int highest = host::WholeNumber(GetItemText(Ids.Highest)).value_or(-1);
    if (lowest >= highest)
        return Refuse(Ids.Texts.NotBelow, Ids.Lowest);
    if (lowest < 0 || lowest > 1)
        return Refuse(Ids.Texts.BadLowest, Ids.Lowest);
    if (highest > lastKey)
        return Refuse(Ids.Texts.BadHighest, Ids.Highest);
    // Past this point the lowest is 0 or 1 and the highest at most 10 and above it. With votes,
    // just the unchanged range passes.
    if (!Scale.HasVotes || KeyRange{lowest, highest} == getMinMaxKey(Choice))
        return true;
    BaseApp->UserInfo(Ids.Texts.HaveVotes);
    SetNumber(Ids.LowestSpin, getMinMaxKey(Choice).Low);
    SetNumber(Ids.HighestSpin, getMinMaxKey(Choice).High);
    return false;
}

bool KeyRangePage::Refuse(uint32_t message, uint32_t edit)
{
    BaseApp->SysWarning(message);
    if (auto* field = dynamic_cast<TEdit*>(Item(edit))) {
        field->SetFocus();
        // Selects the whole text, so that typing replaces it.
        field->SetSelection(0, -1);
    }
    return false;
}

void KeyRangePage::ReadScale()
{
    if (Ids.Option)
        Choice.MaxKeyOption = ZTIsChecked(Ids.Option);
    const KeyRange keys{GetNumber(Ids.LowestSpin), GetNumber(Ids.HighestSpin)};
    // Without this, the message below would appear each time the page is left or applied.
    if (keys == getMinMaxKey(Choice))
        return;
    // Must run before the keys are overwritten, as it needs the old range.
    MoveKeyMarks(Choice, getMinMaxKey(Choice), keys);
    Choice.ZeroKey = keys.Low == 0;
    Choice.LowestKey = int16_t(keys.Low);
    Choice.HighestKey = int16_t(keys.High);
    // Both ends count: 0-5 makes 6 labels.
    Choice.LabelCount = int16_t(keys.High - keys.Low + 1);
    BaseApp->UserInfo(Ids.Texts.Changed);
}

// Colour bands.

bool ColourBandPage::Find(TMessage& message)
{
    using Self = ColourBandPage;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::SliderMoved>(msg::HScroll),
    };
    // Slider movements arrive as scroll messages, so they are caught here; the rest goes to the
    // base class.
    return Answer(table, *this, message) || ScalePage::Find(message);
}

TSlider& ColourBandPage::Slider(int which) const
{
    return dynamic_cast<TSlider&>(*Item(Ids.Sliders[which]));
}

void ColourBandPage::ShowRecord()
{
    const KeyRange keys = getMinMaxKey(Choice);
    ZTCheck(Ids.Switch, Choice.BandCount);
    SetItemText(Ids.LowestText, std::to_string(keys.Low));
    SetItemText(Ids.HighestText, std::to_string(keys.High));

    for (int i : {0, 1}) {
        const float limit = Choice.BandLimits[i];
        Slider(i).SetRange(keys.Low * tenths, keys.High * tenths, tenths);
        // Limits are stored in keys: 2.5 becomes position 25. One above the highest key is pulled
        // down to it, as the range may have shrunk since.
        Slider(i).SetPosition(limit > 0 ? int(std::lround(std::min(limit, float(keys.High)) * tenths)) : 0);
    }
    ShowBands();
    for (size_t i = 0; i < std::size(Ids.BandTexts); ++i)
        if (Choice.BandLimits[i] < keys.Low) // never set
            SetItemText(Ids.BandTexts[i], InTenths(keys.Low * tenths) + " to " + InTenths(keys.High * tenths));
}

void ColourBandPage::ControlUsed(uint32_t id)
{
    if (id == Ids.Sliders[0] || id == Ids.Sliders[1])
        SliderMoved();
}

void ColourBandPage::SliderMoved()
{
    if (Loading)
        return;
    // Keeps the limits in order: moving the first slider to 30 takes a second one at 25 along.
    if (Slider(1).GetPosition() < Slider(0).GetPosition())
        Slider(1).SetPosition(Slider(0).GetPosition());
    ShowBands();
    MarkChanged();
}

// As the sliders stand, which is how they are stored.
void ColourBandPage::ShowBands()
{
    const KeyRange keys = getMinMaxKey(Choice);
    const int limits[] = {Slider(0).GetPosition(), Slider(1).GetPosition(), keys.High * tenths};
    // With the first limit at the highest key there is nothing left to divide.
    Slider(1).Enable(limits[0] / tenths != keys.High);
    for (size_t i = 0; i < std::size(limits); ++i) {
        // A band starts a tenth above the previous limit. Keys 1-5 with sliders at 25 and 40 give
        // 1.0 to 2.5, 2.6 to 4.0 and 4.1 to 5.0. When two limits are equal, the band shows that
        // one value twice.
        const int from = i == 0 ? keys.Low * tenths : limits[i - 1] + (limits[i - 1] != limits[i]);
        SetItemText(Ids.BandTexts[i], InTenths(from) + " to " + InTenths(limits[i]));
    }
}

void ColourBandPage::ReadScale()
{
    Choice.BandCount = ZTIsChecked(Ids.Switch);
    for (int i : {0, 1})
        Choice.BandLimits[i] = float(Slider(i).GetPosition()) / tenths;
    // The last band has no slider; it ends at the top of the scale.
    Choice.BandLimits[2] = Choice.HighestKey;
}

void AddScalePages(ScaleSheet& sheet, const KeySettingsControls& labels, const KeyRangeControls& range,
                   const ColourBandControls& bands)
{
    if (sheet.Choice.Kind == pollkind::MaximumKey)
        sheet.Add<KeyRangePage>(range);
    else
        sheet.Add<KeySettingsPage>(labels);
    // The bands are drawn from the sheet's copy on entering, so they follow keys changed on the
    // page before.
    sheet.Add<ColourBandPage>(bands);
}
