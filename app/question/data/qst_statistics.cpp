#include "app/question/data/qst_document.h"

// PENDING(polling): the three computations

bool QstSetDocument::ComputeDisplayData()
{
    return false;
}

bool QstSetDocument::BuildGraphRecords(GraphRecordContainer& records)
{
    return false;
}

bool QstSetDocument::LoadParticipantValues(std::span<tWGRAPHVALUES_tag> values, int participant)
{
    return false;
}
