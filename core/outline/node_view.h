#pragma once
// How the nodes of an outline look: a picture, and beside it what a derived view writes.

#include "core/outline/node.h"
#include "core/richtext/spc_text_out.h"

#include <cstdint>

// Pictures by number. Their shape is drawn in the colour of the view. 0: none.
struct NodePictures
{
    uint32_t Open = 0, Closed = 0;       // of a node that can have children
    uint32_t Node = 0;                   // of any other, unless the view is checkable:
    uint32_t Checked = 0, Unchecked = 0; // then its tag decides
    uint32_t Arrow = 0;                  // of the selected row, when that is switched on
};

// Numbers of the palette. A selected row has the colours of text and background swapped.
struct OutlineColors
{
    int Picture = 0;
    int Text = 0;
    int Background = 15;
};

// What stands in front of each text.
enum class IdString : int16_t
{
    None = 0,
    Letters = 1,
    Numbers = 2
};

class TNodeView
{
public:
    TNodeView() = default;
    virtual ~TNodeView() = default;
    TNodeView(const TNodeView&) = delete;
    TNodeView& operator=(const TNodeView&) = delete;

    void Paint(TDC& dc, const TRect& row, const TNode& node, bool selected);
    int GetHeight(const TNode& node, int width);
    bool IsOnTag(const TNode& node, int x) const; // counted from the left of its picture

    void SetCheckable(bool on) { Checkable = on; }
    void SetPictures(const NodePictures& pictures) { Pictures = pictures; }
    void SetEnableArrow(bool on) { Arrow = on; }
    void SetDefaultColor(const OutlineColors& colors) { Colors = colors; }
    virtual void SetDefaultFont(const LOGFONT& font) { Font = ToFont(font); }
    virtual void SetImportLocks(const EdtImportLocks& locks) {}
    virtual void SetDefaultLocks(const EdtDefaultLocks& locks) {}
    void SetIdString(IdString kind) { Ids = kind; }

protected:
    virtual void PaintText(TDC& dc, const TRect& area, const TNode& node, bool selected) {}
    virtual int TextHeight(const TNode& node, int width) { return 0; }

    TFont Font = DialogFont();
    OutlineColors Colors;
    IdString Ids = IdString::None;
    VertAlign PictureAlign = VertAlign::Middle;
    bool Checkable = false;

private:
    uint32_t PictureFor(const TNode& node, bool selected) const;
    int PictureSize() const;

    NodePictures Pictures;
    bool Arrow = false;
};

// Rich text, wrapped at the width of the outline.
class LabelView : public TNodeView
{
public:
    LabelView();
    void SetDefaultFont(const LOGFONT& font) override;
    void SetImportLocks(const EdtImportLocks& locks) override { Engine.SetImportLocks(locks); }
    void SetDefaultLocks(const EdtDefaultLocks& locks) override { Engine.SetDefaultLocks(locks); }

protected:
    void PaintText(TDC& dc, const TRect& area, const TNode& node, bool selected) override;
    int TextHeight(const TNode& node, int width) override;

private:
    void Prepare(const TNode& node, bool selected);
    SpcTextOut Engine;
};

// A plain name on one line.
class NameView : public TNodeView
{
public:
    NameView() { Checkable = true; }

protected:
    void PaintText(TDC& dc, const TRect& area, const TNode& node, bool selected) override;
};
