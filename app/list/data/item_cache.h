/*
 * Binds the general record cache to item records: the two overrides supply the file functions for
 * items, and the public methods add the loads, saves and deletions that callers use.
 */
#pragma once
// The items of a list.

#include "app/common/data/record_cache.h"
#include "info/datafiles/tools/stems.h"

class LdcListItem : public RecordCache<tWSTEM0x01_tag>
{
public:
    using RecordCache::RecordCache;

    bool LoadItem(int id, tWSTEM0x01_tag& item); // id -1: the defaults
    bool LoadOrder(std::vector<tWSTEMPREFIX_tag>& order);
    bool SaveItem(tWSTEM0x01_tag& item, Side side, KeepPlace keep);
    bool DeleteItem(int id);
    // The result of saveStemCategories goes through Reloaded, as when items are deleted or added.
    bool SaveSubsets(std::span<const tWSTEM0x01_tag> items) { return Reloaded(saveStemCategories(Path(), items)); }
    bool AddItems(std::span<const tWSTEM0x01_tag> items, Which which); // as new ones, at the end

protected:
    int Read(const std::string& path, std::vector<tWSTEM0x01_tag>& items) override { return loadStemFile(path, items); }
    int WritePlaces(const std::string& path, std::span<const tWSTEM0x01_tag> items) override
    {
        return saveStemPlaces(path, items);
    }
};
