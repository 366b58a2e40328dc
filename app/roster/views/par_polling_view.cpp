/*
 * Polls participants one by one for the keypad they hold and stores each answer at once. Begin
 * settles whether existing keypads are replaced or only gaps filled; then, for each screen, Accept
 * may ask about a keypad already held, LoadScreen builds the call and Prepare starts listening.
 * Heard takes the first keypad, lets Assign store it and steps on. Check can turn the end of the
 * series into another round for those still without one. Mode, Answered and JustGiven carry the
 * state between these calls, and the roster is fetched afresh wherever it is needed.
 */
#include "app/roster/views/par_polling_view.h"

#include "app/common/views/look_font.h"
#include "app/polling/commands.h"
#include "app/polling/keypads/vote_manager.h"
#include "app/polling/participant_name.h"
#include "app/roster/data/keypad_holders.h"
#include "app/roster/data/par_document.h"
#include "app/roster/views/par_views.h"
#include "core/app/base_app.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/util/files/names.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/tools/choices.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/screens/poll_scrn.h"
#include "info/workspace/commands.h"

namespace menu {
constexpr uint32_t Assignment = 224, AssignmentPopup = 225;
}
namespace text {
constexpr uint32_t Assignment = 19397, TakeKeypadOver = 19441, AssignAnew = 19442, AnotherRound = 19443;
constexpr uint32_t StopAssigning = 45003, NoKeypads = 18790, NoRoster = 18791, KeypadsInUse = 29133;
} // namespace text
namespace topic {
constexpr uint32_t Assignment = 5992010;
}

namespace {

// Any key of a keypad answers it.
tWCHOICE0x04_tag CallFor(const tWPARTICIPANT0x02_tag& person)
{
    tWCHOICE0x04_tag call;
    tWPROMPT0x01_tag prompt;
    defaultChoice0x04(call, prompt, -1);
    call.Kind = pollkind::MaximumKey;
    call.ZeroKey = 1;
    call.HighestKey = 10;
    call.LabelCount = 11;
    call.KeyLabels = labels::FromPlain("@Name@,\n" + _MtgLabels.Labels[GraphLabel::PressAnyKey].Str());
    // Fills in the @Name@ of the label above, so the person passed in must already bear the name
    // that is to be shown.
    subParName(call, person);
    return call;
}

} // namespace

ParPollingView::ParPollingView(ParSetDocument& roster)
    : PollingView(roster, RosterViews), Roster(roster), People(roster)
{
    SetMenus(menu::Assignment, menu::Assignment, menu::AssignmentPopup);
    SetCaptionTxt(text::Assignment);
    SetHelpCtxId(topic::Assignment);
}

std::vector<uint32_t> ParPollingView::GetToolBarIds()
{
    return {cmd::DefineKeypads, 0, cmd::Advance, cmd::GoHome, cmd::EndPoll, 0, cmd::MeetingLookFeel};
}

std::span<const uint32_t> ParPollingView::DisabledCommands() const
{
    static constexpr uint32_t commands[] = {
        cmd::OpenDocument,    cmd::CloseDocument, cmd::LoadToolTemplate, cmd::SaveToolTemplate, cmd::Save,
        cmd::SaveAs,          cmd::BackupTool,    cmd::RestoreTool,      cmd::ManageFiles,      cmd::FileNotes,
        cmd::Print,           cmd::PrinterSetup,  cmd::PrintPreview,     cmd::ManageMeetings,   cmd::ShowtimeModes,
        cmd::MeetingStartUp,  cmd::Consolidate,   cmd::MeetingVariables, cmd::SourceKeypads,    cmd::SourceKeyboard,
        cmd::SourceSimulation};
    return commands;
}

bool ParPollingView::Find(TMessage& message)
{
    using Self = ParPollingView;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmFontSize>(cmd::FontSizeUp),
        OnCommand<Self, &Self::CmFontSize>(cmd::FontSizeDown),
    };
    return Answer(table, *this, message) || PollingView::Find(message);
}

PollRules ParPollingView::Rules() const
{
    return {.Events = {.PauseRule = pauserule::Never}, .Counts = false};
}

const PollTexts& ParPollingView::Texts() const
{
    static constexpr PollTexts texts = {.StopSingle = text::StopAssigning,
                                        .NoRoster = text::NoRoster,
                                        .NoKeypads = text::NoKeypads,
                                        .InUse = text::KeypadsInUse};
    return texts;
}

int ParPollingView::NextViewMode() const
{
    return InSequence ? viewmode::None : viewmode::Names;
}

void ParPollingView::StyleScreen(PollScrn& screen)
{
    PollScnColors colors;
    PollScnFonts fonts;
    setupParPollColors(colors, Roster.LookFeel.Colours);
    defaultParPollFonts(fonts);
    screen.SetDefaultColor(colors);
    screen.SetDefaultFonts(fonts);
}

void ParPollingView::CmFontSize(TMessage& message)
{
    if (StepLookFont(Roster.LookFeel, lookfont::Assignment, message.Id == cmd::FontSizeUp))
        Roster.SaveLAFLocal();
}

// The series.

bool ParPollingView::Begin()
{
    // The selection has to be requested before it can tell whether keypads were given out already
    // and whether there are gaps.
    People.RequestSeries();
    if (People.SeriesStarted()) {
        if (!RunDataExists(this, Mode, {.Of = DataExistsOffer::Data::Keypads, .FillGaps = People.ContainsHoles()}))
            return false;
        // The access check stands before the purge, so somebody who is refused leaves the
        // addresses untouched.
        if (Mode == DataExists::Replace && !(AllowAccess(eAccessLevel::Facilitator) && Roster.PurgeKeypadAddresses()))
            return false;
        // Requested again because the answer, or the purge, may have changed who is to be called.
        People.RequestSeries();
        if (Mode == DataExists::FillGaps)
            People.RequestFill();
    }
    // Set only when the series really starts; ConfirmStop clears it.
    Roster.SeriesRunning = true;
    return true;
}

PollingView::Verdict ParPollingView::Accept(const VoteScreen& screen)
{
    if (screen.Run == 0 || Mode == DataExists::Replace)
        return Verdict::Take;
    Participants people = Roster.GetParticipants();
    // A negative ItemId becomes a huge size_t, so this one comparison also catches it. The screen
    // is loaded before the question, so that the name can be seen while it is asked.
    if (size_t(screen.ItemId) >= people.size() || !LoadScreen(screen))
        return Verdict::GiveUp;
    tWPARTICIPANT0x02_tag& person = people[screen.ItemId];
    if (person.Address == 0) // it went to somebody else in this series
        return Verdict::Take;
    const std::string question = FormatText(GetString(text::AssignAnew), {+person.Address, +person.Port});
    if (BaseApp->UserYesNo(question) != control::Yes)
        return Verdict::Pass;
    // Stored before anybody presses a key: the old keypad is given up even if no new one is heard.
    person.Address = 0;
    return Roster.StoreParticipants(people) ? Verdict::Take : Verdict::GiveUp;
}

const tWCHOICE0x04_tag* ParPollingView::LoadScreen(const VoteScreen& screen)
{
    const Participants people = Roster.GetParticipants();
    if (size_t(screen.ItemId) >= people.size())
        return nullptr;
    // A copy, so the name made for the screen does not get into the roster.
    tWPARTICIPANT0x02_tag person = people[screen.ItemId];
    person.Name = ParticipantName(person, screen.ItemId);
    // Kept in a member because the caller gets a pointer to it. The next LoadScreen overwrites it.
    Call = CallFor(person);
    ShowMaxKey(nullptr, &Call, nullptr);
    return &Call;
}

bool ParPollingView::Prepare(VoteManager& votes)
{
    if (!PrepareKeypads(votes, Roster))
        return false;
    // The keypad given last is passed on, so that a second press by the participant before is not
    // taken for the next one.
    votes.SetTestFlags(Listening::FirstKeypad, JustGiven); // people press twice
    Answered = false;
    return true;
}

void ParPollingView::Heard()
{
    const std::optional<KeypadId> keypad = Votes() ? Votes()->LastRespond() : std::nullopt;
    if (!keypad || Answered || !People.CurrScreen())
        return;
    Answered = true; // also while a question about this keypad is open
    const Boxes boxes(this);
    // After success Answered stays true until Prepare runs for the next screen, so further presses
    // are ignored. After a refusal the same screen listens again.
    if (Assign(People.CurrScreen()->ItemId, *keypad))
        return StepOnce();
    Answered = false;
    if (Votes())
        Votes()->ResetKeypads(); // another one may be the first now
}

bool ParPollingView::Assign(size_t position, KeypadId keypad)
{
    Participants people = Roster.GetParticipants();
    if (position >= people.size())
        return false;
    // Somebody who presses the keypad they already have is not asked. For another holder in row 4
    // the question says 5, and a refusal leaves the roster unchanged.
    if (const std::optional<size_t> holder = HolderOf(people, keypad); holder && *holder != position) {
        const TextArguments whose = {keypad.Address, keypad.Port, ParticipantName(people[*holder], *holder),
                                     int(*holder) + 1};
        if (BaseApp->UserYesNo(FormatText(GetString(text::TakeKeypadOver), whose), zt5xbaseApp::Default::Second) !=
            control::Yes)
            return false;
        // The old holder loses the address before the new one gets it, and a single store writes
        // both, so the file never shows the keypad with two people.
        people[*holder].Address = 0;
    }
    GiveKeypad(people[position], keypad);
    JustGiven = keypad;
    return Roster.StoreParticipants(people);
}

bool ParPollingView::Check(PollEvent& event)
{
    // The base class runs first, as the event it fills tells whether the series is at its end.
    const bool happened = PollingView::Check(event);
    if (Closing || !(event.End || event.NoScreen) || !Roster.HasUnassignedActive())
        return happened;
    if (BaseApp->UserYesNo(text::AnotherRound) != control::Yes) {
        // Those who are still without a keypad are made inactive, so that they do not count as
        // missing.
        Roster.DeactivateUnassigned();
        return happened;
    }
    Mode = DataExists::FillGaps;
    People.RequestSeries();
    People.RequestFill();
    // Both marks are cleared, or the poll would end in spite of the new round.
    event.End = event.NoScreen = false;
    return happened;
}

// Each keypad was stored as it was heard, so there is nothing to keep or to drop.
bool ParPollingView::ConfirmStop()
{
    if (!IsPollActive())
        return true;
    const Boxes boxes(this);
    // While a question about a keypad is open the poll cannot be stopped, because Assign is still
    // at work on this screen.
    if (Answered || BaseApp->UserYesNo(text::StopAssigning) != control::Yes)
        return false;
    DropScreen();
    Roster.SaveCurPar();
    Roster.SeriesRunning = false;
    return true;
}
