#pragma once
// The screens of a poll of questions, each of which may be polled several times.

#include "app/common/data/question_sequence.h"
#include "records/question.h"

class QstPollSelectionMgr : public QuestionSequence
{
public:
    QstPollSelectionMgr(QuestionSetDoc& document, const tWQMDBEHAVIORS0x01_tag& behaviours);

protected:
    bool OpensBySubset() const override;

private:
    const tWQMDBEHAVIORS0x01_tag& Behaviours;
};
