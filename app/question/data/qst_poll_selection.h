#pragma once
// The screens of a poll of questions: in their order, or subset by subset.

#include "info/workspace/poll_selection.h"
#include "records/question.h"

class QstPollSelectionMgr : public BsePollSelectionMgr
{
public:
    QstPollSelectionMgr(PollingDoc& document, const tWQMDBEHAVIORS0x01_tag& behaviours);
    bool StartNewRun() override;

protected:
    void FillPollingArray() override;
    void LoadRunNumbers() override;

private:
    const tWQMDBEHAVIORS0x01_tag& Behaviours;
};
