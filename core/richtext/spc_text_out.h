#pragma once
// Lays out and draws a label in any rectangle: the stems, choices and titles that the audience reads.

#include "core/richtext/edit_locks.h"
#include "core/richtext/text_layout.h"

class SpcTextOut
{
public:
    SpcTextOut() = default;
    virtual ~SpcTextOut() = default;
    SpcTextOut(const SpcTextOut&) = delete;
    SpcTextOut& operator=(const SpcTextOut&) = delete;

    // Fills the rectangle with the background colour. A text that does not fit is drawn smaller, down to 9 points, and
    // then cut, which dots show.
    void DrawText(TDC& dc, std::string_view label, const TRect& box);
    // These lines alone, as `GetSize` has laid them out, from the top of the rectangle.
    void DrawLines(TDC& dc, std::string_view label, const TRect& box, int first, int next);
    // Width and height of the text laid out in the rectangle, in its own sizes.
    TSize GetSize(std::string_view label, const TRect& box);
    TSize GetFittedSize(std::string_view label, const TRect& box); // as it is drawn
    const TextLayout& TextLines() const { return Layout; }         // of the last text

    void SetDefaultFont(const LOGFONT& font);
    void SetDefaultFont(const tWFONTDESC_tag& desc) { SetDefaultFont(FontDescToLogFont(desc)); }
    void SetDefaultColor(int text, int background); // numbers of the palette
    void SetColorTable(const std::array<TColor, _ScreenColorSize>& palette) { Palette = &palette; }
    void SetTransparent(bool on) { Transparent = on; }         // without the ground
    void SetLead(std::string text) { Lead = std::move(text); } // before the label, in the look of its beginning
    void SetLocks(const LockSet& locks) { Locks = locks; }
    void SetImportLocks(const EdtImportLocks& locks) { Locks = {locks, Locks.Defaults}; }
    void SetDefaultLocks(const EdtDefaultLocks& locks) { Locks.Defaults = locks; }

    void SetTwipMode(bool on) { Rules.Twips = on; } // the rectangle is in twips, too
    void SetJustification(VertAlign vertical, TextAlign horizontal);
    void SetHighChoicesOnTop(bool on) { Rules.LastItemOnTop = on; }
    void AllowLineObjects(bool on) { Rules.ItemLabels = on; } // numbers or letters before the items
    void SetNumbersUsed(bool on) { Rules.Numbers = on; }
    void SetZeroFlag(bool on) { Rules.FromZero = on; } // the first item has the number 0
    void AllowIdObject(std::optional<std::string> text) { Rules.Identifier = std::move(text); } // before the first line
    void SetPostFix(std::vector<PostFixItem> items) { Rules.Postfixes = std::move(items); }

protected:
    TColor BackgroundColor() const { return (*Palette)[size_t(Background)]; }

private:
    void Load(std::string_view label, const TRect& box);
    bool Shrink();
    void Cut();
    void Paint(TDC& dc) const;

    RichText Text;
    TextLayout Layout{Text};
    LayoutRules Rules;
    LockSet Locks;
    int Background = 15;
    bool Transparent = false;
    std::string Lead;
    const std::array<TColor, _ScreenColorSize>* Palette = &_ScreenColors;
};
