#pragma once
// A window that holds and shows one label.

#include "core/richtext/edit_locks.h"
#include "core/richtext/text_layout.h"
#include "platform/window/controls/controls.h"

class SpcStatic : public TControl
{
public:
    SpcStatic(TWindow* parent, uint32_t id, const TRect& bounds = {});
    std::string GetClassName() override { return "SPCSTATIC"; }

    void SetTextFormatted(std::string_view label);
    void SetText(std::string_view plain);
    virtual void Clear();
    void SetHint(std::string hint) { Hint = std::move(hint); } // shown in grey while there is no text
    const RichText& Text() const { return Content; }
    const TextLayout& TextLines() const { return Layout; }
    int GetTextLen() const { return Content.Length(); }
    int GetItemCount() const { return Content.GetItemCount(); }

    // The lines as they show, each with the item end or line break that closes it.
    static constexpr int CaretLine = -1;
    int GetNumLines() const { return int(Layout.Lines().size()); }
    int GetLineFromPos(int position) const { return Layout.LineAt(position); }
    int GetLineIndex(int line) const; // its first position; -1 when there is no such line
    int GetLineLength(int line) const { return CharsOf(line).value_or(TextRange()).Length(); }
    std::string GetLine(int line) const { return Content.GetSubText(CharsOf(line).value_or(TextRange())); }

    bool IsHighLighted(int position) const { return Content.GetSelection().Contains(position); }
    const CharFormat& GetAttrAtPos(int position) const; // in an empty text: of what is typed next
    int GetSelectedStyle() const { return Content.Typing.Style; }
    int GetStyleChange() const; // the bits of style:: in which the selected characters differ
    bool GetFontChange(TextRange range) const;
    bool GetSizeChange(TextRange range) const;

    // Set by every change of the text; the owner clears it when the text is saved.
    bool IsModified() const { return Modified; }
    void SetModified(bool modified) { Modified = modified; }

    void SetDefaultFont(const LOGFONT& font);
    void SetDefaultFont(const tWFONTDESC_tag& desc) { SetDefaultFont(FontDescToLogFont(desc)); }
    // Numbers of the palette. Characters in one of the three colours before take the new one.
    void SetDefaultColor(int text, int background, int third);
    void SetLocks(const LockSet& locks) { Locks = locks; }
    void SetImportLocks(const EdtImportLocks& locks) { Locks = {locks, Locks.Defaults}; }
    void SetDefaultLocks(const EdtDefaultLocks& locks) { Locks.Defaults = locks; }

    void AllowLineObjects(bool on); // numbers or letters before the items
    void SetNumbersUsed(bool on);
    void SetZeroFlag(bool on);                           // the first item has the number 0
    void AllowIdObject(std::optional<std::string> text); // before the first line
    void SetTwipMode(bool on);
    void SetMargins(const TRect& box); // in place of the whole client
    TRect GetEditRect() const { return Margins.value_or(ClientRect()); }
    TRect GetPaintRect() const { return GetEditRect(); }
    // Kept for the owner: the control itself always begins in its upper left corner.
    void SetJustification(VertAlign vertical, TextAlign horizontal) { Justification = {vertical, horizontal}; }
    std::pair<VertAlign, TextAlign> Justification = {VertAlign::Top, TextAlign::Left};

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;

protected:
    // After a change of text, formats or size: lays out anew and repaints.
    virtual void CheckLines();
    std::optional<TextRange> CharsOf(int line) const;

    RichText Content;
    TextLayout Layout{Content};
    LayoutRules Rules;
    LockSet Locks;
    int Background = 15, ThirdColor = 4;
    bool Modified = false;

private:
    std::optional<TRect> Margins;

private:
    void PaintHint(TDC& dc) const;

    std::string Hint;
};
