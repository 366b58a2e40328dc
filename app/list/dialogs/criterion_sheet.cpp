// The sheet of one criterion: its keys and its colour bands.

#include "app/common/behaviors/scale_pages.h"
#include "app/list/data/lst_document.h"
#include "app/list/dialogs/lst_behavior_sheets.h"
#include "core/app/base_app.h"
#include "core/util/meeting/moved_answers.h"

namespace dialog {
constexpr uint32_t KeySettings = 1679, KeyRange = 1682, ColourBands = 1681;
}

namespace text {
constexpr uint32_t OfCriterion = 19057, NoAbstaining = 19150, AbstainByTen = 19151, AbstainByZero = 19152;
constexpr uint32_t KeysHaveVotes = 42001, OtherMethod = 42002;
constexpr uint32_t KeysNotRising = 18973, KeysChanged = 19005, BadLowestKey = 19006, BadHighestKey = 19007;
} // namespace text

namespace {

using Record = tWLMDBEHAVIORS0x02_tag;

// Runs through the page's function pointer in keySettings and copies what the sheet now holds into
// the record for new criteria.
void MakeKeysDefault(ScaleSheet& sheet)
{
    Record& behaviors = sheet.Behaviors<Record>();
    behaviors.NewCritFlags[LstFlagOfZeroKey] = sheet.Choice.ZeroKey;
    // The two arrays run in parallel: entry i of LstFlagOfSwitch gives the flag slot for display
    // switch i, so their order must agree, and DisplaySwitches needs at least as many entries as
    // the table.
    for (size_t i = 0; i < std::size(LstFlagOfSwitch); ++i)
        behaviors.NewCritFlags[LstFlagOfSwitch[i]] = sheet.Choice.DisplaySwitches[i];
    behaviors.NewCritDisplay = sheet.Choice.AbstainMode;
    behaviors.NewCritLabels[0] = sheet.Choice.UseColour;
    behaviors.NewCritLabels[1] = sheet.Choice.Colour;
}

void MakeRangeDefault(ScaleSheet& sheet)
{
    Record& behaviors = sheet.Behaviors<Record>();
    // The lowest key is worked out from the whole criterion, while the highest is a field of its
    // own that can be copied directly.
    behaviors.NewCritLowKey = int16_t(getMinMaxKey(sheet.Choice).Low);
    behaviors.NewCritHighKey = sheet.Choice.HighestKey;
}

void MakeBandsDefault(ScaleSheet& sheet)
{
    Record& behaviors = sheet.Behaviors<Record>();
    // The scale is switched on along with its limits, so making bands the default also makes new
    // criteria use them.
    behaviors.NewCritUseScale = 1;
    behaviors.NewCritScale = sheet.Choice.BandCount;
    for (size_t band = 0; band < 3; ++band)
        behaviors.NewCritScaleLimits[band] = sheet.Choice.BandLimits[band];
}

// The range page and the bands page both use scaleDefault for their default button, and each gives
// it its own function, so one press stores either the range or the bands.
constexpr uint32_t keysDefault = 4690, scaleDefault = 4765, defaultTopic = 1151042;

constexpr THelpContext keysHelp[] = {
    {.Topic = 1150021, .Control = 4680},
    {.Topic = 1150022, .Control = 4681},
    {.Topic = 1150023, .Control = 4682},
    {.Topic = 1150032, .Control = 4689},
    {.Topic = 1150031, .Control = 4688},
    {.Topic = 1150026, .Control = 4772},
    {.Topic = 1150091, .Control = KeySettingsPage::ColourButton},
    {.Topic = defaultTopic, .Control = keysDefault},
};
constexpr KeySettingsControls keySettings{
    .Page = {dialog::KeySettings, 1150000, keysDefault, MakeKeysDefault, keysHelp},
    .ZeroKey = 4680,
    .Switches = {4689, 4681, 4682, 4683, 4685},
    .UseColour = 4772,
    .Abstain = 4688,
    .AbstainTexts = {text::NoAbstaining, text::AbstainByTen, text::AbstainByZero},
    .KeysHaveVotes = text::KeysHaveVotes};

constexpr THelpContext rangeHelp[] = {{.Topic = 1151011, .Control = 4761},
                                      {.Topic = 1151012, .Control = 4763},
                                      {.Topic = defaultTopic, .Control = scaleDefault}};
constexpr KeyRangeControls keyRange{
    .Page = {dialog::KeyRange, 1151000, scaleDefault, MakeRangeDefault, rangeHelp},
    .Lowest = 4761,
    .LowestSpin = 4762,
    .Highest = 4763,
    .HighestSpin = 4764,
    .Option = 0,
    .Texts = {text::KeysNotRising, text::BadLowestKey, text::BadHighestKey, text::KeysChanged, text::KeysHaveVotes}};

constexpr THelpContext bandsHelp[] = {{.Topic = 1190021, .Control = 4727},
                                      {.Topic = 1190011, .Control = 4773},
                                      {.Topic = 1190013, .Control = 4774},
                                      {.Topic = defaultTopic, .Control = scaleDefault}};
constexpr ColourBandControls colourBands{
    .Page = {dialog::ColourBands, 1190000, scaleDefault, MakeBandsDefault, bandsHelp},
    .Switch = 4727,
    .Sliders = {4773, 4774},
    .LowestText = 4776,
    .HighestText = 4777,
    .BandTexts = {4778, 4779, 4780}};

// Adds the prompt to what a ScaleSheet edits. Changes go to a private copy, and the caller's
// prompt is written in Commit, so a sheet that is left without committing does not alter it. The
// caller's record must outlive the sheet.
class CritBehSheet : public ScaleSheet
{
public:
    // An unnamed criterion gets "Criterion" in the title. The last argument tells whether votes
    // exist: an id of 0 or less counts as having none, and the votes are then not looked up.
    CritBehSheet(TWindow* parent, ListSetDocument& document, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt)
        : ScaleSheet(
              parent,
              FormatText(GetString(text::OfCriterion), {criterion.Name.Empty() ? "Criterion" : criterion.Name.View()}),
              document.BehaviorsOnDisk.Source(eBEHEDITTYPE::Choices), criterion,
              criterion.Id > 0 && document.VotesOn(criterion.Id).Any()),
          Prompt(prompt), CallersPrompt(prompt)
    {
    }

    bool Commit() override
    {
        CallersPrompt = Prompt;
        return ScaleSheet::Commit();
    }

    // Whatever a template holds, it stays this criterion.
    bool TransferTemplate(TWindow& page) override
    {
        // The template dialog works on copies, so cancelling it or refusing its result below
        // leaves the sheet's criterion and prompt as they were.
        tWCHOICE0x04_tag criterion = Choice;
        tWPROMPT0x01_tag prompt = Prompt;
        if (!Source.Document.CritEditTemplate(&page, criterion, prompt))
            return false;
        // A template for another method of answering is refused even when nobody has voted.
        if (criterion.Kind != Choice.Kind) {
            BaseApp->UserInfo(text::OtherMethod);
            return false;
        }
        // Votes already given depend on the keys, so a template that would move them is refused.
        // Without votes the keys may change freely, and MovesVotes is not asked.
        if (HasVotes && MovesVotes(Choice, criterion)) {
            BaseApp->UserInfo(text::KeysHaveVotes);
            return false;
        }
        // Identity, name, place and active state come from the current criterion before the whole
        // record is overwritten; otherwise the template's own id would replace it and later saves
        // would go to the wrong record. The prompt has no such fields restored and is taken over
        // as the template gives it.
        criterion.Id = Choice.Id;
        criterion.Name = Choice.Name;
        criterion.Order = Choice.Order;
        criterion.Active = Choice.Active;
        Choice = criterion;
        Prompt = prompt;
        return true;
    }

private:
    tWPROMPT0x01_tag Prompt;
    tWPROMPT0x01_tag& CallersPrompt;
};

} // namespace

bool RunCritBehSheet(ListSetDocument& document, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt, TWindow* parent)
{
    // Returns before a sheet is built, so the caller gets the same answer as when nothing was
    // applied.
    if (criterion.Kind == pollkind::PairedComparison)
        return false;
    CritBehSheet sheet(parent, document, criterion, prompt);
    AddScalePages(sheet, keySettings, keyRange, colourBands);
    return sheet.Run();
}
