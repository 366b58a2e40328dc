/*
 * Lets the user choose a font by family, style and size, and shows a sample of it. The three lists
 * are filled and set from the given font; a selection in one of them runs Chosen, which writes the
 * choices back into that font and has the sample drawn again. The font is a working copy in
 * ChooseFont, handed out only when the dialog ends with OK.
 */
#include "platform/host/number_text.h"
#include "platform/resource/dialog_text.h"
#include "platform/window/dialogs/choosers.h"
#include "platform/window/dialogs/dialog.h"

namespace {

constexpr uint32_t Families = 10, Styles = 11, Sizes = 12, Sample = 13;
constexpr int PixelsPerInch = 96;
constexpr const char* StyleNames[] = {"Regular", "Bold", "Italic", "Bold italic"};
constexpr const char* SizeNames[] = {"8",  "9",  "10", "11", "12", "14", "16", "18",
                                     "20", "22", "24", "26", "28", "36", "48", "72"};

constexpr std::string_view Text = R"(dialog 1 "Font"
  row
    list 10 "&Font:" chars 28 lines 9
    list 11 "&Style:" chars 12 lines 9
    list 12 "Si&ze:" chars 6 lines 9
  place 13 lines 4 sunken
  buttons ok cancel
)";

class SampleText : public TControl
{
public:
    explicit SampleText(TWindow* parent) : TControl(parent, Sample) {}
    void Show(const TFont& font)
    {
        Face = font;
        Invalidate();
    }
    void Paint(TDC& dc, bool, const TRect&) override
    {
        // Clears the whole area first, or the text of the sample before would remain under the new
        // one.
        dc.FillRect(ClientRect(), TColor::White);
        dc.SetFont(Face);
        dc.DrawText("AaBbYyZz 123", ClientRect(), {.Horizontal = TextAlign::Center, .Vertical = VertAlign::Middle});
    }

private:
    TFont Face;
};

class FontDialog : public TDialog
{
public:
    FontDialog(TWindow* parent, TFont& font)
        : TDialog(parent, resource::ReadDialog(Text), nullptr), Font(font), FamilyList(this, Families),
          StyleList(this, Styles), SizeList(this, Sizes), Look(this)
    {
    }

    void SetupWindow() override
    {
        TDialog::SetupWindow();
        for (const std::string& family : FontFamilies())
            FamilyList.AddString(family);
        for (const char* style : StyleNames)
            StyleList.AddString(style);
        for (const char* size : SizeNames)
            SizeList.AddString(size);
        FamilyList.SetSelIndex(FamilyList.FindExactString(Font.Face));
        // The place in StyleNames is made of two bits, 1 for bold and 2 for italic, so bold italic
        // is 3. Chosen takes the bits apart again; another order of the names would break both.
        StyleList.SetSelIndex(Font.Bold + 2 * Font.Italic);
        // The height is negative and in pixels, the list is in points: -16 gives 16 * 72 / 96 =
        // 12. A height such as -20, which is 15 points, has no entry in the list; Chosen leaves
        // the height alone while no size is selected.
        SizeList.SetSelIndex(SizeList.FindExactString(std::to_string(MulDiv(-Font.Height, 72, PixelsPerInch))));
        Look.Show(Font);
    }

    bool Find(TMessage& message) override
    {
        using Self = FontDialog;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::Chosen>(Families, notice::Selected),
            OnNotice<Self, &Self::Chosen>(Styles, notice::Selected),
            OnNotice<Self, &Self::Chosen>(Sizes, notice::Selected),
        };
        return Answer(table, *this, message) || TDialog::Find(message);
    }

private:
    void Chosen()
    {
        if (FamilyList.GetSelIndex() >= 0)
            Font.Face = FamilyList.GetSelString();
        Font.Bold = StyleList.GetSelIndex() & 1;
        Font.Italic = StyleList.GetSelIndex() & 2;
        if (SizeList.GetSelIndex() >= 0)
            Font.Height = -MulDiv(host::NumberAt(SizeList.GetSelString()), PixelsPerInch, 72);
        Look.Show(Font);
    }

    TFont& Font;
    TListBox FamilyList, StyleList, SizeList;
    SampleText Look;
};

} // namespace

std::optional<TFont> ChooseFont(TWindow* parent, const TFont& start, std::string_view title)
{
    // Must outlive the dialog, which writes to it by reference. The caller's start stays as it
    // was, and after a cancel the copy is dropped.
    TFont font = start;
    FontDialog dialog(parent, font);
    if (!title.empty())
        dialog.SetTitle(title);
    if (dialog.Execute() != control::Ok)
        return std::nullopt;
    return font;
}
