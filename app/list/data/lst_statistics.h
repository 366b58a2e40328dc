#pragma once
// The statistics of a list's current data set, and how they come of its votes.

#include "app/common/data/display_store.h"

class ListSetDocument;

class LdcDisplay : public DisplayStore
{
public:
    explicit LdcDisplay(ListSetDocument& document);

    bool EraseCritDisplay(int criterionId); // true also when there are none

    // False, and silent, when the data set has none.
    bool GetDspCritArray(std::vector<int>& criteria); // that have statistics, as they first appear
    bool LoadDspAvgs(int criterionId, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure);
    bool LoadDspCritAvgsForItem(int itemId, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure);
    bool LoadDisplayMatrix(std::span<const tWSTEMPREFIX_tag> items, std::span<const int> criteria,
                           DisplayMatrix& matrix);

    // All of them anew, split by the document's `GroupId`. After a failure the old ones stay.
    bool ComputeDisplayData();
    // When the pairs of a criterion are polled: the scores of the active items, and their statistics.
    bool ComputeCritDisplay(int criterionId);
    // For reports: those of every item on every criterion, once for each grouping.
    bool BuildGraphRecords(GraphRecordContainer& records);
    // One participant's key as the first average of each value; 0 for an abstention, or no vote.
    bool LoadParticipantValues(std::span<tWGRAPHVALUES_tag> values, int participant, int criterionId);

private:
    bool SaveRecords(const GraphRecordContainer& records);

    ListSetDocument& List;
};
