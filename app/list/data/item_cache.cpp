/*
 * Carries the cache's loads and changes of items through to the stem functions for its file. Loads
 * pass their result through Checked, while deleting and adding pass theirs through Reloaded and
 * saving goes by way of Put.
 */
#include "app/list/data/item_cache.h"

bool LdcListItem::LoadItem(int id, tWSTEM0x01_tag& item)
{
    defaultStem0x01(item, id);
    int count = 0;
    // Only -1 succeeds without the file; other negative ids fail at once.
    return id == -1 || (id >= 0 && Checked(loadStemRecord(Path(), item, count, ById)));
}

bool LdcListItem::LoadOrder(std::vector<tWSTEMPREFIX_tag>& order)
{
    return Checked(loadListOrder(Path(), order));
}

bool LdcListItem::SaveItem(tWSTEM0x01_tag& item, Side side, KeepPlace keep)
{
    return Put(item, side, keep, [&](KeepPlace how) { return saveStemRecord(Path(), "", item, Change::Save, how); });
}

bool LdcListItem::DeleteItem(int id)
{
    tWSTEM0x01_tag item;
    defaultStem0x01(item, id);
    return Reloaded(saveStemRecord(Path(), "", item, Change::Delete, KeepPlace::No));
}

// The ids that they come with are those of another list: with them they would replace items of this one.
bool LdcListItem::AddItems(std::span<const tWSTEM0x01_tag> items, Which which)
{
    std::vector<tWSTEM0x01_tag> added;
    for (const tWSTEM0x01_tag& item : items) {
        if (which == Which::Active && !item.Active)
            continue;
        added.push_back(item);
        added.back().Id = added.back().Order = -1;
    }
    // When the filter leaves nothing, this answers false and the file is not touched.
    return !added.empty() && Reloaded(saveStemArray(Path(), "", added, Which::All, Change::Save, KeepPlace::Yes));
}
