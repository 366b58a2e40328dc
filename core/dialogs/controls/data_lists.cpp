/*
 * Searches a list by typed text, and puts pictures from a strip in front of the entries of a combo
 * box.
 */
#include "core/dialogs/controls/data_lists.h"

#include "platform/host/text.h"

#include <algorithm>

int ZTSearchList::SearchForNext(std::string_view text, int after) const
{
    int found = FindString(text, after);
    std::string wanted = host::Upper(text);
    int count = GetCount();
    for (int step = 1; found < 0 && step <= count; ++step) {
        // Goes round the list and tries the entry `after` last: with 4 entries and after 2 the
        // places are 3, 0, 1, 2. From -1 it begins at 0. An empty list never gets here, so count
        // is not 0.
        int place = (std::max(after, -1) + step) % count;
        if (host::Upper(GetString(place)).find(wanted) != std::string::npos)
            found = place;
    }
    return found;
}

void BitmapCombo::SetNodeType(int entry, int type)
{
    constexpr int pictures = 4, size = 16;
    bool hasOne = type > 0 && type <= pictures;
    // Type 3 takes the part from 32 to 48 of the strip; a type outside 1 to 4 gets an empty
    // picture.
    SetItemPicture(entry, hasOne ? PictureOf(Strip, size).Part({(type - 1) * size, 0, type * size, size}) : TBitmap());
}
