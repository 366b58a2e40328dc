#pragma once
// List items and question texts, and the file that keeps those of one list or question set. Results: see filecode.

#include "info/datafiles/base/insert_place.h"
#include "info/datafiles/base/record_container.h"
#include "info/datafiles/base/record_file.h"
#include "records/stem.h"

struct StemFile : RecordFile<tWSTEMSET0x01_tag, tWSTEM0x01_tag>
{
    StemFile();
};

using StemRecordContainer = RecordContainer<tWSTEM0x01_tag>;

void defaultStem0x01(tWSTEM0x01_tag& stem, int id);
void defaultStemSet0x01(tWSTEMSET0x01_tag& set);
inline void dupStem(const tWSTEM0x01_tag& from, tWSTEM0x01_tag& to)
{
    to = from;
}
inline int insertStem(std::span<tWSTEM0x01_tag> stems, int position, Side side)
{
    return MakePlace(stems, position, side);
}

int defaultStemFile(std::string_view path, std::string_view setName);
int saveStemSet(std::string_view path, const tWSTEMSET0x01_tag& set);
int loadTotalItems(std::string_view path);

// `count` tells how many items the file holds.
int loadStemRecord(std::string_view path, tWSTEM0x01_tag& stem, int& count, int selector);
int saveStemRecord(std::string_view path, std::string_view setName, tWSTEM0x01_tag& stem, Change change,
                   KeepPlace keepPlace);

enum class Which
{
    Active,
    All
};
// Saves or deletes many items at once. New ones (id -1) get their ids; others must be in the file.
int saveStemArray(std::string_view path, std::string_view setName, std::span<tWSTEM0x01_tag> stems, Which which,
                  Change change, KeepPlace keepPlace);

// Sorted by place, and numbered from 0.
int loadStemFile(std::string_view path, std::vector<tWSTEM0x01_tag>& stems);
int getAllStems(std::string_view path, StemRecordContainer& stems);

// Sorted by place, with the places as stored.
int loadListOrder(std::string_view path, std::vector<tWSTEMPREFIX_tag>& stems);
// The ids of the items that are polled, in their order.
int getListSeries(std::string_view path, std::vector<int>& ids);

// These change the place and activity, or the subsets, of stored items by those given with the same id.
int saveStemPlaces(std::string_view path, std::span<const tWSTEM0x01_tag> stems);
int saveStemCategories(std::string_view path, std::span<const tWSTEM0x01_tag> stems);
// The subsets of each item of `ids`. An item that the file does not hold keeps what `subsets` had.
int getCategories(std::string_view path, std::span<const int> ids, std::span<uint32_t> subsets);
