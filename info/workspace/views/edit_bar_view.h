#pragma once

// A view with rich-text editors, and the formatting bar that serves them. The bar lies in the frame around the view.

#include "info/workspace/views/base_view.h"

class EditorRelay;
class EditorToolBar;

class EditBarView : public ztbseview
{
public:
    explicit EditBarView(zt5xbsedoc& document, TWindow* parent = nullptr);
    ~EditBarView() override;

    bool UsesEditBar() override { return true; }
    EditorToolBar& GetToolBar() const { return *Bar; }
    int GetChildBarHeight() const { return 0; }    // the bar takes nothing from the view
    void HoldFocusHWnd(const TWindow* editor);     // gets the focus back after the bar was used
    virtual bool ValidateScreen() { return true; } // false keeps the editor open

    void EvActivate() override;
    void EvDeactivateAndCommit() override {}
    bool Find(TMessage& message) override;

private:
    EditorToolBar* Bar; // the view's child until a frame takes it
    std::unique_ptr<EditorRelay> Relay;
    TWindowHandle FocusHolder = TWindowHandle::None;
};
