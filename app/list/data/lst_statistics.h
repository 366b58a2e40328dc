#pragma once
// The statistics of a list's current data set, and how they come of its votes.

#include "app/common/data/display_store.h"

class ListSetDocument;

class LdcDisplay : public DisplayStore
{
public:
    explicit LdcDisplay(ListSetDocument& document);

    bool EraseCritDisplay(int criterionId); // true also when there are none

    // What the votes say now. False when there are none.
    bool GetDspCritArray(std::vector<int>& criteria); // that have statistics, as they first appear
    bool LoadDspAvgs(int criterionId, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure);
    bool LoadDspCritAvgsForItem(int itemId, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure);

    bool LoadDisplayMatrix(std::span<const tWSTEMPREFIX_tag> items, std::span<const int> criteria,
                           DisplayMatrix& matrix);

    bool Count(GraphRecordContainer& records); // see GraphedDoc
    // When the pairs of a criterion are polled: the scores of the active items, and their statistics.
    bool ComputeCritDisplay(int criterionId);
    // For reports: those of every item on every criterion, once for each grouping.
    bool BuildGraphRecords(GraphRecordContainer& records);
    // One participant's key as the first average of each value; 0 for an abstention, or no vote.
    bool LoadParticipantValues(std::span<tWGRAPHVALUES_tag> values, int participant, int criterionId);

private:
    bool SaveScores(int criterionId);

    ListSetDocument& List;
};

std::vector<int> CriteriaOf(const GraphRecordContainer& records); // as they first appear
// A row for each item, a column for each criterion.
bool ArrangeDisplays(const GraphRecordContainer& records, std::span<const tWSTEMPREFIX_tag> items,
                     std::span<const int> criteria, DisplayMatrix& matrix);
