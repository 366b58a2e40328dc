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

    // Set by every change of the text; the owner clears it when the text is saved.
    bool IsModified() const { return Modified; }
    void SetModified(bool modified) { Modified = modified; }

    void SetDefaultFont(const LOGFONT& font);
    void SetDefaultFont(const tWFONTDESC_tag& desc) { SetDefaultFont(FontDescToLogFont(desc)); }
    // Numbers of the palette. Characters in one of the three colours before take the new one.
    void SetDefaultColor(int text, int background, int third);
    void SetImportLocks(const EdtImportLocks& locks) { Locks = locks; }

    void AllowLineObjects(bool on); // numbers or letters before the items
    void SetNumbersUsed(bool on);
    void SetZeroFlag(bool on);                           // the first item has the number 0
    void AllowIdObject(std::optional<std::string> text); // before the first line

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;

protected:
    // After a change of text, formats or size: lays out anew and repaints.
    virtual void CheckLines();

    RichText Content;
    TextLayout Layout{Content};
    LayoutRules Rules;
    EdtImportLocks Locks;
    int Background = 15, ThirdColor = 4;
    bool Modified = false;

private:
    void PaintHint(TDC& dc) const;

    std::string Hint;
};
