#pragma once
// The statistics of a document's current data set, of items that have no criterion.

#include "info/datafiles/results/display_data.h"
#include "info/workspace/documents/vote_bases.h"

class DisplayStore : public BseDisplay
{
public:
    using BseDisplay::BseDisplay;

    bool LoadGroupId(int16_t& groupId); // by which they are split
    // Sets the document's: that one; in a data set without votes the one that the group set names.
    void FindGroupId();
    // A new file names the document's GroupId.
    bool SaveRecord(const tWQMDDISPLAYRECORDHEADER0x01_tag& header, const tWGRAPHSTATS0x01_tag& stats, SaveAs as);
    bool EraseDisplay(int itemId); // true also when there are none

    // What the votes say now: see GraphedDoc::GetAllDisplays. False when there are none.
    // With `position` above 0 the record of that item and run, else the one at place -position.
    bool LoadRecord(int itemId, int run, tWGRAPHSTATS0x01_tag& stats, int position);
    bool LoadAverages(std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure);
    bool LoadMatrix(DisplayMatrix& matrix); // a column for each record
};
