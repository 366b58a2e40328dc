/*
 * Puts together the sheets in which a question set's behaviours and the scale of a single question
 * are edited. A sheet gets a source for the kind of record it edits, then its pages, and its Run
 * gives the result; the look and feel goes to a shared function instead. The constant tables tie
 * the general pages to the control numbers of the dialogs here. Three of them also carry a
 * function that copies the scale being edited into the behaviour record as the new default.
 */
#include "app/question/dialogs/qst_behavior_sheets.h"

#include "app/common/behaviors/scale_pages.h"
#include "app/common/behaviors/timer_page.h"
#include "app/question/data/qst_behaviors.h"
#include "app/question/data/qst_document.h"
#include "core/app/base_app.h"
#include "core/util/meeting/choice_keys.h"
#include "info/settings/look_feel/look_feel_sheet.h"
#include "info/workspace/documents/touched_votes.h"
#include "records/poll_kind.h"

namespace dialog {
constexpr uint32_t Timer = 1707, KeySettings = 1713, KeyRange = 1716, ColourBands = 1717;
}

namespace text {
constexpr uint32_t Polling = 19235, Graphs = 19236, LookFeel = 19237, LookFeelTemplates = 19238, OfQuestion = 19239;
constexpr uint32_t NoAbstaining = 19295, AbstainByTen = 19296, AbstainByZero = 19297, KeysHaveVotes = 44011;
constexpr uint32_t KeysChanged = 19359, KeysNotRising = 19360, BadLowestKey = 19361, BadHighestKey = 19362;
} // namespace text

namespace {

using Record = tWQMDBEHAVIORS0x01_tag;

// The three scale dialogs use the same number for this control, so one constant serves all of
// their tables.
constexpr uint32_t defaultCheck = 5114;

// Reached through the keySettings table. It writes to the behaviour record held by the sheet, and
// not to the document directly.
void MakeKeysDefault(ScaleSheet& sheet)
{
    Record& behaviors = sheet.Behaviors<Record>();
    behaviors.NewZeroKey = sheet.Choice.ZeroKey;
    // The flags of the record and the switches of the scale are in different orders.
    // QstSwitchOfNewFlag gives, for flag i, the index of the switch it comes from.
    for (size_t i = 0; i < std::size(QstSwitchOfNewFlag); ++i)
        behaviors.NewChoiceFlags[i] = sheet.Choice.DisplaySwitches[QstSwitchOfNewFlag[i]];
    behaviors.NewAbstainMode = sheet.Choice.AbstainMode;
    behaviors.NewKeyColourSwitch = sheet.Choice.UseColour;
    behaviors.NewKeyColour = sheet.Choice.Colour;
}

void MakeRangeDefault(ScaleSheet& sheet)
{
    Record& behaviors = sheet.Behaviors<Record>();
    behaviors.NewMaxKeyOption = sheet.Choice.MaxKeyOption;
    // The lowest key is worked out from the choice by getMinMaxKey, while the highest is a plain
    // field of it. The record holds 16 bits, hence the cast.
    behaviors.NewMaxKeyLowest = int16_t(getMinMaxKey(sheet.Choice).Low);
    behaviors.NewMaxKeyHighest = sheet.Choice.HighestKey;
}

void MakeBandsDefault(ScaleSheet& sheet)
{
    Record& behaviors = sheet.Behaviors<Record>();
    // The switch becomes 1 whatever the scale holds, and the band count goes into a field of its
    // own. A scale without bands can thus be the default too: switch 1, count 0.
    behaviors.NewBandSwitch = 1;
    behaviors.NewBandOn = sheet.Choice.BandCount;
    for (size_t band = 0; band < 3; ++band)
        behaviors.NewBandLimits[band] = sheet.Choice.BandLimits[band];
}

// These numbers have to match the controls in the timer dialog, as the shared TimerPage finds its
// controls through them.
constexpr TimerControls timer{.Dialog = dialog::Timer,
                              .ResponseFigure = 5027,
                              .ResponseBar = 5028,
                              .TimeFigure = 5034,
                              .TimeBar = 5035,
                              .Missing = 5030,
                              .Remaining = 5032,
                              .Seconds = 5037,
                              .SecondsSpin = 5038,
                              .MissingLimit = 5039,
                              .MissingSpin = 5040};

// Pairs controls with help topics; a new control on the page needs a row here to get a topic of
// its own.
constexpr THelpContext keysHelp[] = {
    {.Topic = 2150021, .Control = 5085},
    {.Topic = 2150022, .Control = 5086},
    {.Topic = 2150023, .Control = 5087},
    {.Topic = 2150032, .Control = 5088},
    {.Topic = 2150031, .Control = 5094},
    {.Topic = 2150026, .Control = 5142},
    {.Topic = 2150091, .Control = KeySettingsPage::ColourButton},
    {.Topic = 2150051, .Control = defaultCheck},
};
// The lists go by place and not by number: 5088 stands before 5086, so sorting them would pair
// controls with other switches. The same holds for the three abstain texts.
constexpr KeySettingsControls keySettings{
    .Page = {dialog::KeySettings, 2150000, defaultCheck, MakeKeysDefault, keysHelp},
    .ZeroKey = 5085,
    .Switches = {5088, 5086, 5087, 5089, 5090},
    .UseColour = 5142,
    .Abstain = 5094,
    .AbstainTexts = {text::NoAbstaining, text::AbstainByTen, text::AbstainByZero},
    .KeysHaveVotes = text::KeysHaveVotes};

constexpr THelpContext rangeHelp[] = {{.Topic = 2151011, .Control = 5107},
                                      {.Topic = 2151012, .Control = 5109},
                                      {.Topic = 2151013, .Control = 5111},
                                      {.Topic = 2150051, .Control = defaultCheck}};
// The five texts are told apart by their place alone, so a new or moved one has to agree with the
// order in KeyRangeControls.
constexpr KeyRangeControls keyRange{
    .Page = {dialog::KeyRange, 2151000, defaultCheck, MakeRangeDefault, rangeHelp},
    .Lowest = 5107,
    .LowestSpin = 5108,
    .Highest = 5109,
    .HighestSpin = 5110,
    .Option = 5111,
    .Texts = {text::KeysNotRising, text::BadLowestKey, text::BadHighestKey, text::KeysChanged, text::KeysHaveVotes}};

constexpr THelpContext bandsHelp[] = {{.Topic = 1190021, .Control = 5116},
                                      {.Topic = 1190011, .Control = 5143},
                                      {.Topic = 1190013, .Control = 5144},
                                      {.Topic = 2150051, .Control = defaultCheck}};
// Two sliders divide the keys into three bands, hence two slider controls but three band texts.
constexpr ColourBandControls colourBands{
    .Page = {dialog::ColourBands, 1190000, defaultCheck, MakeBandsDefault, bandsHelp},
    .Switch = 5116,
    .Sliders = {5143, 5144},
    .LowestText = 5146,
    .HighestText = 5147,
    .BandTexts = {5148, 5149, 5150}};

// What a sheet edits. A template brings it behaviours; the look and feel stays as the sheet has it.
BehaviorSource SourceOf(QstSetDocument& document, eBEHEDITTYPE kind)
{
    // The capture copies the document's function before the member is replaced; otherwise the
    // wrapper would end up calling itself. The look arrives by value, so whatever the template
    // writes into it is lost when the call ends, while the behaviours go back through the span.
    BehaviorSource source = document.BehaviorsOnDisk.Source(kind);
    source.Template = [transfer = source.Template](TWindow& parent, std::span<std::byte> copy,
                                                   tWMTGLOOKFEEL0x05_tag look) { return transfer(parent, copy, look); };
    return source;
}

} // namespace

bool RunQstSeqBehaviors(QstSetDocument& document, TWindow* parent)
{
    BehaviorSheet sheet(parent, text::Polling, SourceOf(document, eBEHEDITTYPE::Polling));
    sheet.Add(QstPageText(QstPage::Sequence));
    // The timer page has a class and a control table of its own; the other pages of this sheet are
    // described by QstPageText.
    sheet.Add<TimerPage>(timer);
    sheet.Add(QstPageText(QstPage::FirstGraphInSeries));
    sheet.Add(QstPageText(QstPage::StoredVotes));
    return sheet.Run();
}

bool RunQstDspBehaviors(QstSetDocument& document, TWindow* parent)
{
    BehaviorSheet sheet(parent, text::Graphs, SourceOf(document, eBEHEDITTYPE::Graphs));
    for (QstPage page :
         {QstPage::Averages, QstPage::Distribution, QstPage::FirstGraph, QstPage::Spread, QstPage::Titles})
        sheet.Add(QstPageText(page));
    return sheet.Run();
}

bool RunQstToolBehaviors(QstSetDocument& document, TWindow* parent)
{
    // No BehaviorSheet and no SourceOf here: the shared function runs the sheet on the document
    // itself, so the caller has nothing left to store.
    return RunToolBehovr(parent, document, text::LookFeel, text::LookFeelTemplates); // which saves them
}

bool RunQstChoiceBehaviors(QstSetDocument& document, TWindow* parent, tWQUESTION0x01_tag& question)
{
    // Asked for each id that WithAnswersOf gives, until one has votes, because a changed scale
    // affects all questions that use it. Ids of 0 or below belong to questions not yet stored and
    // count as without votes.
    const auto isVotedOn = [&](int id) { return id > 0 && document.VotesOn(id).Any(); };
    const bool isRange = question.Kind == pollkind::MaximumKey;
    // A range question goes by the plain word in the sheet's title even when it has a name, and so
    // does a question without one.
    const std::string name = isRange || question.Name.Empty() ? "Question" : question.Name.Str();
    ScaleSheet sheet(parent, FormatText(GetString(text::OfQuestion), {name}), SourceOf(document, eBEHEDITTYPE::Choices),
                     question.Choice, std::ranges::any_of(document.WithAnswersOf(question), isVotedOn));
    // All three tables are passed whatever the question's kind; this function makes no choice
    // between the pages.
    AddScalePages(sheet, keySettings, keyRange, colourBands);
    return sheet.Run();
}
