#pragma once
// Lists whose entries stand for numbers. Dialogs choose, find and delete entries by value, never by position.

#include "platform/window/controls/controls.h"

std::string GetString(uint32_t id); // core/app/base_app.h

// Finds entries by what people type.
class ZTSearchList : public TListBox
{
public:
    using TListBox::TListBox;
    // The next entry that begins with the text, else the next that contains it; goes on from the top. -1: none.
    int SearchForNext(std::string_view text, int after = -1) const;
};

// Of several entries with one value the first is meant.
template <class List>
class ZTDataEntries : public List
{
public:
    using List::List;

    // At the end for -1. Answers the place of the entry.
    int SetItemTextData(int place, std::string_view text, intptr_t value)
    {
        return place < 0 ? this->AddString(text, value) : this->InsertString(place, text, value);
    }
    int SetItemTextData(int place, uint32_t text, intptr_t value) // by the number of the text
    {
        return SetItemTextData(place, GetString(text), value);
    }
    // -1 and the choice stays when no entry has the value.
    int SetSelData(intptr_t value)
    {
        int place = PlaceOf(value);
        if (place >= 0)
            this->SetSelIndex(place);
        return place;
    }
    intptr_t GetSelData() const // -1 when nothing is chosen
    {
        int place = this->GetSelIndex();
        return place < 0 ? -1 : this->GetItemData(place);
    }
    // How many are left, or -1 when no entry has the value.
    int DelItemData(intptr_t value)
    {
        int place = PlaceOf(value);
        if (place < 0)
            return -1;
        this->DeleteString(place);
        return this->GetCount();
    }

private:
    int PlaceOf(intptr_t value) const
    {
        for (int place = 0; place < this->GetCount(); ++place) {
            if (this->GetItemData(place) == value)
                return place;
        }
        return -1;
    }
};

using ZTDataCombo = ZTDataEntries<TComboBox>;
using ZTDataList = ZTDataEntries<ZTSearchList>;

// A drop-down list with a small picture in front of each entry: one of four that stand side by side in a strip.
class BitmapCombo : public TComboBox
{
public:
    BitmapCombo(TWindow* parent, uint32_t id, uint32_t strip) : TComboBox(parent, id), Strip(strip) {}
    void SetNodeType(int entry, int type); // 0: no picture; 1 to 4

private:
    uint32_t Strip;
};
