/*
 * Shows the criteria of a list and turns the user's commands on them into work on the shared
 * document. Messages reach Find, which tries this view's own commands before those of LstViewOf.
 * ReturnToListView in the document tells an editor opened from here which view to go back to, and
 * OpenAction in the behaviors decides what Advance does. Copying runs from the dialog through the
 * loaded items to criteria for the clipboard.
 */
#include "app/list/views/criteria_view.h"

#include "app/common/commands.h"
#include "app/list/data/lst_clipboard.h"
#include "app/list/dialogs/method_selector.h"
#include "app/list/dialogs/weight_dialog.h"
#include "app/list/views/lst_criteria.h"
#include "app/list/views/lst_edit_commands.h"
#include "core/app/base_app.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/commands.h"
#include "records/poll_kind.h"

namespace menu {
constexpr uint32_t Criteria = 134, CriteriaPopup = 135;
}
namespace topic {
constexpr uint32_t Criteria = 1992000;
}
namespace text {
constexpr uint32_t Caption = 18927, NoSample = 18916, Empty = 18943, FormatName = 19013;
constexpr uint32_t OutOfStep = 16088, NotInFile = 16089, Delete = 19033, DeleteWithVotes = 18979;
constexpr uint32_t NothingToPoll = 18958, NoOpenAction = 18963, Untagged = 19034;
constexpr uint32_t NoEditor = 18962, NoEndSegmentEditor = 18980, NoItems = 18981;
} // namespace text

namespace {

// The texts and commands with which the general names view speaks of criteria. It has static
// storage, so a view may refer to it for its whole life.
constexpr NamesViewText names{.Outline = {.Saved = vn::CriterionSaved,
                                          .ClipboardFormat = text::FormatName,
                                          .Delete = text::Delete,
                                          .DeleteWithVotes = text::DeleteWithVotes,
                                          .OutOfStep = text::OutOfStep,
                                          .NotInFile = text::NotInFile,
                                          .Untagged = text::Untagged},
                              .TitleId = 4503,
                              .ListId = 4504,
                              .NoSample = text::NoSample,
                              .Empty = text::Empty,
                              .ItemBehaviors = cmd::CriterionBehaviors,
                              .NewFromTemplate = cmd::LoadRecordTemplate,
                              .KeepAsTemplate = cmd::SaveRecordTemplate};

} // namespace

CriteriaNameView::CriteriaNameView(ListSetDocument& document)
    : LstViewOf(document, names, std::make_unique<LstCriteria>(document))
{
    QueryId = viewid::Criteria;
    SetMenus(menu::Criteria, menu::Criteria, menu::CriteriaPopup);
    SetCaptionTxt(text::Caption);
    SetHelpCtxId(topic::Criteria);
}

std::vector<uint32_t> CriteriaNameView::GetToolBarIds()
{
    return {cmd::CloseDocument,
            cmd::SaveCloseView,
            0,
            cmd::PurgeFile,
            cmd::FileNotes,
            0,
            cmd::NewRecord,
            cmd::EditRecord,
            cmd::GraphLabels,
            cmd::LoadRecordTemplate,
            0,
            cmd::MoveRecordUp,
            cmd::MoveRecordDown,
            0,
            cmd::Advance,
            cmd::TurboQuestion,
            cmd::GoHome,
            0,
            cmd::PollingBehaviors,
            cmd::GraphBehaviors,
            0,
            cmd::GoToItems,
            cmd::ShowGraph};
}

bool CriteriaNameView::Find(TMessage& message)
{
    using Self = CriteriaNameView;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmWeights>(cmd::EditCriteriaWeights),
        OnCommand<Self, &Self::CmEditEndSegment>(cmd::EditEndSegment),
        OnCommand<Self, &Self::CmItems>(cmd::GoToItems),
        OnEnable<Self, &Self::CeBehaviors>(cmd::CriterionBehaviors),
    };
    // The base is asked only when no entry of the table has answered.
    return Answer(table, *this, message) || LstViewOf::Find(message);
}

void CriteriaNameView::NewRecord(int place)
{
    int16_t method = pollkind::LabelChoices;
    if (!RunMethodSelector(this, method))
        return;
    // The -1 stands where the id of an existing criterion would, since this one has none yet. The
    // flag is cleared only once the editor is open; after a failure it keeps its value.
    if (Doc.OpenCritEditor(-1, method, place))
        Doc.ReturnToListView = false;
    else
        BaseApp->SysError(text::NoEditor);
}

void CriteriaNameView::EditRecord(int id)
{
    // Read when the editor goes back: false brings the criteria, true would bring the items.
    Doc.ReturnToListView = false;
    LstViewOf::EditRecord(id);
}

bool CriteriaNameView::CopyRecords(CopyMode mode)
{
    // Without a choice nothing is loaded and items stays empty, so the return below also guards
    // each later use of *choice.
    const std::optional<CopyChoice> choice = RunCopyDialog(this, LstCriteriaCopyDialog, mode);
    const auto items = choice ? LoadChosen(*choice) : std::nullopt;
    if (!items)
        return false;
    // The copy of one criterion reads as it shows; what is cut must come back as it was.
    const bool asShown = mode == CopyMode::Copy && choice->Which == CopyChoice::Selected;
    // Copy with Which at Selected takes ShownQuestion(item); a wider copy, or another mode, takes
    // the item as it was loaded.
    std::vector<ChoicePrompt> criteria;
    for (const ScaledItems::Item& item : *items)
        criteria.push_back(LstCriteria::AsCriterion(asShown ? ShownQuestion(item) : item));
    return CopyCriteria(criteria, *choice);
}

bool CriteriaNameView::PasteRecords()
{
    return PasteCriteria(Doc);
}

void CriteriaNameView::CeBehaviors(TCommandEnabler& enabler)
{
    // With nothing selected the first test is null and keeps the second from reading Kind.
    enabler.Enable(SelectedName() && SelectedName()->Kind != pollkind::PairedComparison);
}

void CriteriaNameView::CmWeights()
{
    // The dialog runs only after VnCommit has agreed, and the graph is told only after the dialog
    // has returned true.
    if (!VnCommit(false) || !RunCritWeightDlg(this, Doc))
        return;
    if (ztbseview* graph = Doc.QueryView(viewid::Graph))
        graph->Post(msg::WeightsChanged);
}

void CriteriaNameView::CmEditEndSegment()
{
    // Asked before the flag changes, so that a refusal leaves the way back as it was.
    if (!AllowAccess(eAccessLevel::Author))
        return;
    Doc.ReturnToListView = false;
    OpenView(viewid::EndSegmentEditor, text::NoEndSegmentEditor);
}

void CriteriaNameView::CmItems()
{
    OpenView(viewid::List, text::NoItems);
}

void CriteriaNameView::Advance()
{
    // With FromList this view starts no poll. Outside a sequence it shows the list; within one it
    // closes the other views and then itself, last because CloseOtherViews is given this view as
    // the one to spare.
    if (Behaviors.OpenAction == lstopen::FromList) {
        if (!InSequence)
            return void(ShowListView());
        Doc.CloseOtherViews(this);
        return CloseQuietly();
    }
    if (!ReadyToAdvance(CanExport(Doc), text::NothingToPoll))
        return;
    if (!PollAsBehaviorsSay({.CriterionId = SelectedId()}, false))
        CannotPoll(text::NoOpenAction);
}

void CriteriaNameView::PollSelected()
{
    // Asks for a poll of one criterion outright, whereas Advance passes only the id and lets the
    // behaviors say what is polled.
    StartListPolling({.Request = pollrequest::Criterion, .CriterionId = SelectedId()});
}
