#pragma once
// The names view of a question set or of a group set.

#include "app/common/clipboard/question_clipboard.h"
#include "app/common/views/names_view.h"
#include "info/workspace/documents/polling_doc.h"

class QuestionNamesView : public NamesView
{
public:
    // The last two outlive the view.
    QuestionNamesView(PollingDoc& document, const ToolViews& views, const NamesViewText& text,
                      std::unique_ptr<ScaledItems> items, const CopyDialogText& copyDialog,
                      const QuestionFormat& format);

    bool Find(TMessage& message) override;

protected:
    int16_t& Requested() override { return Polling.SeqInfo.PollQuestionId; }
    bool CopyRecords(CopyMode mode) override;
    void PollSelected() override;
    void PrepareGraph() override { Polling.SeqInfo.LastPolledId = Polling.SeqInfo.LastPolledRun = -1; }

private:
    const CopyDialogText& CopyDialog;
    const QuestionFormat& Format;
};
