/*
 * Answers the commands that the views of a list have in common, whatever their base class is. A
 * view passes its message to AnswerLstCommand, which wraps view and document in a small object and
 * lets a fixed table pick the handler. CanExport and CanGraph serve both for enabling commands and
 * as checks before work begins, so menus and handlers follow one rule.
 */
#include "app/list/views/lst_base_view.h"

#include "app/common/commands.h"
#include "app/list/dialogs/lst_behavior_sheets.h"
#include "core/app/base_app.h"
#include "info/toolfiles/poll_dialogs.h"

namespace text {
constexpr uint32_t NoNames = 18959, NoGraph = 18960, NoEndSegment = 18961, NoEditor = 18962, NoPolling = 18976;
constexpr uint32_t NoVoteGrid = 18977;
} // namespace text

const ToolViews LstToolViews{.NamesView = viewid::Criteria,
                             .NoPolling = text::NoPolling,
                             .NoNames = text::NoNames,
                             .NoGraph = text::NoGraph,
                             .NoEditor = text::NoEditor,
                             .NoEndSegment = text::NoEndSegment};

bool CanExport(ListSetDocument& document)
{
    // Both halves are needed: ten items without a criterion give false.
    return document.GetStemCount() > 0 && document.GetCritCount() > 0;
}

bool CanGraph(ListSetDocument& document)
{
    return CanExport(document) && document.Votes.HasVoteData();
}

namespace {

struct LstCommands
{
    ztbseview& View;
    ListSetDocument& Doc;

    void CmExport() { Doc.AskForExport(&View); }
    void CmVoteGrid()
    {
        // The checks run from left to right and stop at the first failure: rights, then votes,
        // then the commit, and the grid opens last. The error message belongs to that last step
        // alone; an earlier refusal brings no message from here.
        if (View.AllowAccess(eAccessLevel::Administrator) && CanGraph(Doc) && Doc.Commit(false) &&
            !Doc.FindView(viewid::VoteGrid))
            BaseApp->SysError(text::NoVoteGrid);
    }
    void CmDataSets() { RunDataSets(&View, Doc); }
    void CmPollingBehaviors() { RunLstSeqBehaviors(Doc, &View); }
    void CmGraphBehaviors() { RunLstDspBehaviors(Doc, &View); }
    void CmLookFeel() { RunLstToolBehaviors(Doc, &View); }

    void CeExport(TCommandEnabler& enabler) { enabler.Enable(CanExport(Doc)); }
    void CeVoteGrid(TCommandEnabler& enabler) { enabler.Enable(CanGraph(Doc)); }
    // The screens of a series all go into one data set.
    void CeDataSets(TCommandEnabler& enabler) { enabler.Enable(!Doc.SeriesRunning && Doc.HasPollData()); }
};

} // namespace

bool AnswerLstCommand(ztbseview& view, ListSetDocument& document, TMessage& message)
{
    using Self = LstCommands;
    // The table holds no view or document and can be shared by all calls; what differs from call
    // to call is in the LstCommands object.
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmExport, &Self::CeExport>(cmd::ExportVotes),
        OnCommand<Self, &Self::CmVoteGrid, &Self::CeVoteGrid>(cmd::EditVotes),
        OnCommand<Self, &Self::CmDataSets, &Self::CeDataSets>(cmd::ChooseDataSet),
        OnCommand<Self, &Self::CmPollingBehaviors>(cmd::PollingBehaviors),
        OnCommand<Self, &Self::CmGraphBehaviors>(cmd::GraphBehaviors),
        OnCommand<Self, &Self::CmLookFeel>(cmd::ToolLookFeel),
    };
    // Holds references and lives for this one message, so no handler may keep a pointer to it.
    LstCommands commands{view, document};
    return Answer(table, commands, message);
}
