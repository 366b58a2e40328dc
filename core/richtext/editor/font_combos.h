#pragma once
// Two boxes in which a font is chosen: its family and its size.

#include "core/richtext/font_sizes.h"
#include "platform/window/controls/controls.h"

class FontFamilyCombo : public TComboBox
{
public:
    FontFamilyCombo(TWindow* parent, uint32_t id, const TRect& bounds = {});
    void SetupWindow() override;

    int FindFamily(std::string_view face) const; // in any letter case; -1 when this machine has no such family
    LOGFONT GetLogFont(int index) const { return FontNamed(GetString(index)); }
};

// Every family of the machine can be scaled: all have the standard sizes.
class FontSizeCombo : public TComboBox
{
public:
    FontSizeCombo(TWindow* parent, uint32_t id, const TRect& bounds = {});
    void SetupWindow() override;

    static int GetFontSizeAtIndex(int index); // 0 when there is no such entry
    static int GetHeightAtIndex(int index);   // as in a LOGFONT
    int GetSelPointSize() const { return GetFontSizeAtIndex(GetSelIndex()); }
    int GetSelHeight() const { return GetHeightAtIndex(GetSelIndex()); }
    void SetSelPointSize(int points) { SetSelIndex(FindPointSize(points)); }
    void SetSelHeight(int height) { SetSelIndex(FindPointHeight(height)); }
    static int FindPointSize(int points); // -1 when it is no standard size
    static int FindPointSize(std::string_view text);
    static int FindPointHeight(int height);
};
