#pragma once
// The formatting bar of a view with rich-text editors, and the relay between them.

#include "core/richtext/editor/font_combos.h"
#include "platform/window/frames/gadgets.h"

class EditorToolBar : public TControlBar
{
public:
    explicit EditorToolBar(TWindow* parent);

    void SetEditor(const TWindow* editor); // the one that the bar serves from now on

    void SetupWindow() override;
    bool Find(TMessage& message) override;

private:
    void EvFontRequest(LOGFONT& font);
    void FontListSelChange();
    void FontSizeSelChange();
    void BackToEditor(); // also when a list closes without a choice: what is typed next belongs there

    FontFamilyCombo Families;
    FontSizeCombo Sizes;
    TWindowHandle Editor = TWindowHandle::None;
};

// A view with editors owns one and asks it first in its `Find`: the bar then shows the font of the editor that has the
// focus, and serves it.
class EditorRelay
{
public:
    EditorRelay(TWindow& view, EditorToolBar& bar) : View(view), Bar(bar) {}
    bool Find(TMessage& message);

private:
    TWindow& View;
    EditorToolBar& Bar;
};
