/*
 * Ties the shared names list to a question set. The overrides read and write the list title and
 * the sample switch directly in Behaviors, and send new and pasted questions to Doc, so the view
 * holds no state of its own.
 */
#pragma once
// The questions of a set in their order, from which they are written, polled and graphed.

#include "app/common/views/question_names_view.h"
#include "app/question/views/qst_base_view.h"

class QstNamesVw : public QstViewOf<QuestionNamesView>
{
public:
    explicit QstNamesVw(QstSetDocument& document);

    void SelectQuestion(int id) { SelectRecord(id); }

    void Advance() override;
    std::vector<uint32_t> GetToolBarIds() override;
    bool Find(TMessage& message) override;

protected:
    TextField<256>& TitleText() override { return Behaviors.ListTitle; }
    bool WantsSample() const override { return Behaviors.ShowSample != 0; }
    void SetWantsSample(bool on) override { Behaviors.ShowSample = on; }

    void NewRecord(int place) override { Doc.NewQuestion(this, place); }
    bool PasteRecords() override;
    // Has to agree with Advance, which polls the selected question for this same action.
    bool PollsSelected() override { return Behaviors.OpenAction == qstopen::Pick; }

private:
    void CmToGroup();
};
