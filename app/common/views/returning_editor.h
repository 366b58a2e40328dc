#pragma once
// An editor of a polling tool. When it is done it takes the facilitator back to where it was opened from: the poll, the
// graph, or the names.

#include "app/common/views/text_editor_view.h"
#include "app/polling/view_route.h"
#include "info/datafiles/base/insert_place.h"

class ReturningEditor : public TextEditorView
{
public:
    bool Find(TMessage& message) override;
    bool CanClose() override;
    bool VnAppClosing() override;

protected:
    // `views` outlives the editor. The document's EditInfo tells what to edit.
    ReturningEditor(PollingDoc& document, const ToolViews& views, uint32_t saveQuestion);

    virtual void ShowNames(); // finds or opens them; tells a failure
    virtual void PrepareReturn() {}
    virtual bool ClosesWithoutReturn() const { return false; }
    virtual bool ChangedSteps() const { return false; } // the polled screen has other steps now
    void Finish() override;
    bool ShowsRecord(int id) override { return !Leaving; }

    void GoBack();
    Side PlaceSide() const;

    PollingDoc& Polling;
    const ToolViews& Views;
    tWEDITVIEWINFO_tag Target;

private:
    bool IsAwaited() const;
};
