/*
 * Holds what the views of a question set have in common: the commands for subsets, votes, export
 * and behaviours, and a check on the way home. QstViewOf::Find runs NoticeWayHome first, then its
 * base, and comes to AnswerQstCommand only for a message that the base left unanswered.
 */
#include "app/question/views/qst_base_view.h"

#include "app/common/commands.h"
#include "app/common/views/outline_view.h"
#include "app/question/dialogs/qst_behavior_sheets.h"
#include "core/app/base_app.h"
#include "info/workspace/commands.h"
#include "info/workspace/manager/mtg_doc_manager.h"

namespace text {
constexpr uint32_t NoEditor = 19330, NoPolling = 19331, NoNames = 19332, NoGraph = 19333;
}

const ToolViews QstToolViews{.NamesView = viewid::Questions,
                             .NoPolling = text::NoPolling,
                             .NoNames = text::NoNames,
                             .NoGraph = text::NoGraph,
                             .NoEditor = text::NoEditor};

namespace {

// Made anew for each message and holding only references, so nothing can be kept here between
// commands.
struct QstCommands
{
    ztbseview& View;
    QstSetDocument& Doc;

    void CmSubsets() { ManageSubsets(View, Doc, true); }

    void CmVoteGrid()
    {
        // The order matters: without access nothing is committed, and without a commit no view is
        // looked for. The error appears only when both went well and the grid could not be had.
        if (View.AllowAccess(eAccessLevel::Administrator) && Doc.Commit(false) && !Doc.FindView(viewid::VoteGrid))
            BaseApp->SysError(text::NoEditor);
    }

    void CmExport() { Doc.AskForExport(&View); }

    void CmPollingBehaviors() { RunQstSeqBehaviors(Doc, &View); }
    void CmGraphBehaviors() { RunQstDspBehaviors(Doc, &View); }
    void CmLookFeel() { RunQstToolBehaviors(Doc, &View); }

    // Also the condition for subsets and export; the vote grid needs stored votes besides. The
    // three behaviour sheets have no enabler.
    void CeQuestions(TCommandEnabler& enabler) { enabler.Enable(Doc.HasItems()); }
    void CeVotes(TCommandEnabler& enabler) { enabler.Enable(Doc.HasItems() && Doc.Votes.HasVoteData()); }
};

} // namespace

bool AnswerQstCommand(ztbseview& view, QstSetDocument& document, TMessage& message)
{
    using Self = QstCommands;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmSubsets, &Self::CeQuestions>(cmd::ManageSubsets),
        OnCommand<Self, &Self::CmVoteGrid, &Self::CeVotes>(cmd::EditVotes),
        OnCommand<Self, &Self::CmExport, &Self::CeQuestions>(cmd::ExportVotes),
        OnCommand<Self, &Self::CmPollingBehaviors>(cmd::PollingBehaviors),
        OnCommand<Self, &Self::CmGraphBehaviors>(cmd::GraphBehaviors),
        OnCommand<Self, &Self::CmLookFeel>(cmd::ToolLookFeel),
    };
    QstCommands commands{view, document};
    return Answer(table, commands, message);
}

void NoticeWayHome(ztbseview& view, QstSetDocument& document, const TMessage& message)
{
    // A probe is left out because it must not change InSequence; only a real command to go home
    // may.
    const bool goesHome = message.What == TMessage::Kind::Command && message.Id == cmd::GoHome && !message.Probe;
    if (goesHome && document.IsTurboSet() && !document.Manager.HomePathSet())
        view.InSequence = false;
}
