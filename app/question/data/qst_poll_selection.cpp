/*
 * Adapts the question sequence to this tool; the behaviours are held by reference, must outlive
 * it, and changes to them count at once.
 */
#include "app/question/data/qst_poll_selection.h"

#include "app/question/data/qst_document.h"

QstPollSelectionMgr::QstPollSelectionMgr(QuestionSetDoc& document, const tWQMDBEHAVIORS0x01_tag& behaviours)
    : QuestionSequence(document, screenkind::Question), Behaviours(behaviours)
{
}

bool QstPollSelectionMgr::OpensBySubset() const
{
    return Behaviours.OpenAction == qstopen::BySubset;
}
