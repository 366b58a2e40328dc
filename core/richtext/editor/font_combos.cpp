/*
 * Fills one box with the machine's font families and the other with the entries of
 * `_FontSizeTable`. Sizes are looked up by index in that table, not in the box, so the static
 * methods work without a window. A failed search gives -1, which the setters pass on as "no
 * selection".
 */
#include "core/richtext/editor/font_combos.h"

#include "platform/host/text.h"

#include <algorithm>

namespace {

FontSize SizeAt(int index)
{
    // Index -1, a box without a selection, ends here too and gives an empty entry.
    return index >= 0 && index < _FontSizeTableSize ? _FontSizeTable[size_t(index)] : FontSize{};
}

template <class Part, class Value>
int IndexOf(Part part, Value value)
{
    // `part` picks the member to compare, so one search serves texts, points and heights. The
    // first match wins.
    auto found = std::ranges::find(_FontSizeTable, value, part);
    return found == _FontSizeTable.end() ? -1 : int(found - _FontSizeTable.begin());
}

} // namespace

FontFamilyCombo::FontFamilyCombo(TWindow* parent, uint32_t id, const TRect& bounds)
    : TComboBox(parent, id, Kind::DropDownList, 0, bounds)
{
}

void FontFamilyCombo::SetupWindow()
{
    TComboBox::SetupWindow();
    for (const std::string& family : FontFamilies())
        AddString(family);
}

int FontFamilyCombo::FindFamily(std::string_view face) const
{
    // Searches the box itself, so the result can go straight to `SetSelIndex`.
    for (int i = 0; i < GetCount(); ++i)
        if (host::SameNoCase(GetString(i), face))
            return i;
    return -1;
}

FontSizeCombo::FontSizeCombo(TWindow* parent, uint32_t id, const TRect& bounds)
    : TComboBox(parent, id, Kind::DropDownList, 0, bounds)
{
}

void FontSizeCombo::SetupWindow()
{
    TComboBox::SetupWindow();
    // Entries must keep the table's order, because the selected index is used as an index of the
    // table.
    for (const FontSize& size : _FontSizeTable)
        AddString(size.Text);
}

int FontSizeCombo::GetFontSizeAtIndex(int index)
{
    return SizeAt(index).Points;
}
int FontSizeCombo::GetHeightAtIndex(int index)
{
    return SizeAt(index).ScreenHeight;
}

int FontSizeCombo::FindPointSize(std::string_view text)
{
    return IndexOf([](const FontSize& size) { return std::string_view(size.Text); }, text);
}
int FontSizeCombo::FindPointSize(int points)
{
    return IndexOf(&FontSize::Points, points);
}
int FontSizeCombo::FindPointHeight(int height)
{
    return IndexOf(&FontSize::ScreenHeight, height);
}
