#pragma once
// The screens of a poll of questions or of groups: in their order, or subset by subset.

#include "info/workspace/documents/poll_selection.h"

class QuestionSetDoc;

class QuestionSequence : public BsePollSelectionMgr
{
protected:
    QuestionSequence(QuestionSetDoc& document, int screenKind);

    virtual bool OpensBySubset() const = 0;
    void FillPollingArray() override;
    void LoadRunNumbers() override;

private:
    QuestionSetDoc& Questions;
    int ScreenKind;
};
