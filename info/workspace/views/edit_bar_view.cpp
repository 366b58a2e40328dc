#include "info/workspace/views/edit_bar_view.h"

#include "core/richtext/editor/editor_tool_bar.h"

EditBarView::EditBarView(zt5xbsedoc& document, TWindow* parent)
    : ztbseview(document, parent), Bar(new EditorToolBar(this)), Relay(std::make_unique<EditorRelay>(*this, *Bar))
{
}

EditBarView::~EditBarView() = default;

bool EditBarView::Find(TMessage& message)
{
    return (!IsClosing() && Relay->Find(message)) || ztbseview::Find(message);
}

void EditBarView::HoldFocusHWnd(const TWindow* editor)
{
    FocusHolder = editor ? editor->Handle() : TWindowHandle::None;
    Bar->SetEditor(editor);
}

void EditBarView::EvActivate()
{
    ztbseview::EvActivate();
    // Told by a posted message: meanwhile a person may have clicked into another editor, or another view have come.
    TWindow* focus = FocusWindow();
    if (TWindow* editor = FromHandle(FocusHolder); editor && (!focus || focus == this || focus == Parent()))
        editor->SetFocus();
}
