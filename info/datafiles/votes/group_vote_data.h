#pragma once
// Group votes with 32 bits for each participant position. The group tool keeps its votes in vote data files; this kind
// is for files that hold them apart. Results: see filecode.

#include "info/datafiles/votes/result_file.h"

inline int GroupVotesInRow(const tWGMDDATAFILEHEADER0x01_tag& header)
{
    return header.Width;
}

struct GroupDataFile : ResultFile<tWGMDDATAFILEHEADER0x01_tag, tWGMDDATARECORDHEADER0x01_tag, int32_t, GroupVotesInRow>
{
    GroupDataFile() : ResultFile("5.00-GROUPDATA") {}
};

// The place of the last record with both ids of `header`, or -1.
int findGmdData(std::string_view path, const tWGMDDATARECORDHEADER0x01_tag& header);

// One record: with a selector above 0 the last one with both ids of `header`, else the one at place -selector. `values`
// gets `count` values, -1 each when there is no such record. `records` counts those with the first id, or all.
int loadGmdData(std::string_view path, int count, tWGMDDATAFILEHEADER0x01_tag& fileHeader,
                tWGMDDATARECORDHEADER0x01_tag& header, std::vector<int32_t>& values, int& records, int selector);
// `position` gets the record's place in the file, -1 for an addition behind others.
int saveGmdData(std::string_view path, const tWGMDDATAFILEHEADER0x01_tag& fileHeader,
                const tWGMDDATARECORDHEADER0x01_tag& header, std::span<const int32_t> values, int& position, SaveAs as);
