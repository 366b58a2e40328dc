#pragma once
// Breaks a text into lines within a box, says where each character stands, and paints it there.

#include "core/richtext/rich_text.h"
#include "core/util/meeting/screen_colors.h"
#include "platform/draw/dc.h"

#include <optional>
#include <string>
#include <vector>

struct LineInfo
{
    TextRange Chars; // with the item end or line break that closes the line
    int Item = 0;
    bool FirstOfItem = false;
    TPoint At = {}; // of the text, and behind the gutter
    TSize Size = {};
    int Ascent = 0; // characters of every size stand on one base line
    TPoint Prefix = {}, Postfix = {};

    TRect Bounds() const { return {At, Size}; }
};

// What is drawn behind an item, at the right edge: a percentage, for instance.
struct PostFixItem
{
    int Value = 0;
    int Color = 0; // in the palette
    std::string Text;
};

struct LayoutRules
{
    TRect Box;
    TextAlign Horizontal = TextAlign::Left;
    VertAlign Vertical = VertAlign::Top;
    bool LastItemOnTop = false;
    bool EmptyTextHasLine = false; // on which an insertion point can stand
    bool Twips = false;            // for printing: measured and drawn in twentieths of a point

    double Zoom = 1; // of every font; see ScreenZoom
    // In a gutter left of the text: the numbers or letters of the items, or a text before the first line.
    bool ItemLabels = false, Numbers = true, FromZero = false;
    std::optional<std::string> Identifier;
    std::vector<PostFixItem> Postfixes; // one for each item
};

class TextLayout
{
public:
    // The text is the owner's, who arranges it anew after each change.
    explicit TextLayout(const RichText& text) : Text(text) {}

    void Arrange(const LayoutRules& rules);
    const std::vector<LineInfo>& Lines() const { return Table; }
    TSize Size() const { return Extent; } // with the gutter
    bool Fits() const { return Inside; }

    // Positions behind the end are on the last line.
    int LineAt(int position) const;
    TPoint PointAt(int position) const; // the upper left corner of its character's place on the line
    int NearestOn(int line, int x) const;
    int PositionAt(TPoint point) const; // nearest to it, wherever it lies
    int EndOf(int line) const;          // the last position that shows on this line

    struct Colors
    {
        int Background = 15;
        TextRange Selection = {}; // drawn in the background colour on ...
        int SelectionGround = 0;
        const std::array<TColor, _ScreenColorSize>& Palette = _ScreenColors;
    };
    void Paint(TDC& dc, const Colors& colors) const;

private:
    void Measure();
    LineInfo NextLine(int from, int width) const;
    int GutterWidth() const;
    void Add(LineInfo line);
    int WidthSeen(const LineInfo& line) const;
    void Align();
    void TurnItemsOver();
    void SpreadItems();

    TFont FontOf(const CharFormat& format) const;
    std::string ItemLabel(int item) const;
    void PaintLine(TDC& dc, const LineInfo& line, const Colors& colors) const;
    void PaintBeside(TDC& dc, const LineInfo& line, TPoint at, const std::string& text, TColor color) const;

    const RichText& Text;
    LayoutRules Rules;
    std::vector<int> Advance;                 // of each character
    std::vector<const TFontMetrics*> Metrics; // of its font
    std::vector<LineInfo> Table;
    int Gutter = 0, PostfixWidth = 0;
    TSize Extent;
    bool Inside = true;
};
