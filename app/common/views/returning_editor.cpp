#include "app/common/views/returning_editor.h"

#include "core/app/base_app.h"
#include "info/workspace/commands.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/requests.h"

#include <utility>

ReturningEditor::ReturningEditor(PollingDoc& document, const ToolViews& views, uint32_t saveQuestion)
    : TextEditorView(document, saveQuestion), Polling(document), Views(views), Target(document.EditInfo)
{
    if (Target.Id < 1)
        Target.Id = -1;
}

bool ReturningEditor::Find(TMessage& message)
{
    using Self = ReturningEditor;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::GoBack>(cmd::Advance),
    };
    return Answer(table, *this, message) || TextEditorView::Find(message);
}

Side ReturningEditor::PlaceSide() const
{
    return Target.InsertBefore ? Side::Before : Side::After;
}

void ReturningEditor::Finish()
{
    if (InSequence || Polling.SeqInfo.ViewMode != viewmode::None)
        GoBack();
    else
        TextEditorView::Finish();
}

void ReturningEditor::GoBack()
{
    if (Leaving || !StoreFinished())
        return;
    Leaving = true;
    PrepareReturn();
    ViewRoute route(*this, Polling, Views);
    switch (Polling.SeqInfo.ReturnMode) {
    case viewmode::Graph:
        if (!route.ShowGraph(Polling.SeriesRunning ? viewmode::Polling : viewmode::None) && !InSequence) {
            ShowNames();                                 // or the document would close with the editor
            Polling.SeqInfo.ReturnMode = viewmode::None; // the next one shall not look for that graph again
        }
        break;
    case viewmode::Polling:
        Leaving = route.ReturnToPolling(ChangedSteps()) || Closing;
        break;
    default:
        if (!InSequence)
            ShowNames();
        Post(msg::Close);
    }
}

void ReturningEditor::ShowNames()
{
    if (!Polling.FindView(uint32_t(Views.NamesView)))
        BaseApp->SysError(Views.NoNames);
}

// A poll or a graph has made way for this editor, and would never come back by itself.
bool ReturningEditor::IsAwaited() const
{
    const int mode = Polling.SeqInfo.ReturnMode;
    return Polling.SeriesRunning || mode == viewmode::Graph || mode == viewmode::Polling;
}

bool ReturningEditor::CanClose()
{
    if (!std::exchange(ByPerson, false) || Leaving || Closing || ClosesWithoutReturn() || !IsAwaited())
        return TextEditorView::CanClose();
    GoBack();
    return false;
}

bool ReturningEditor::VnAppClosing()
{
    return (!Polling.SeriesRunning || Polling.AbortSeries(*this)) && TextEditorView::VnAppClosing();
}
