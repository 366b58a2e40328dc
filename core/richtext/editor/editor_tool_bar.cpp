/*
 * Connects two font boxes and some command buttons with whichever editor was last named by
 * `SetEditor`. An editor's font report reaches the view, where `EditorRelay` makes that editor the
 * current one and passes the font to the bar, which selects the matching entries. A choice in a
 * box travels the other way, as a message to the editor, and the focus follows it. Commands that
 * the bar doesn't answer itself are offered to the editor as well.
 */
#include "core/richtext/editor/editor_tool_bar.h"

#include "core/app/base_app.h"
#include "core/richtext/editor/editor_protocol.h"

constexpr uint32_t FamilyBox = 6016, SizeBox = 6017;
constexpr TSize FamilySize{200, 24}, SizeSize{60, 24};

EditorToolBar::EditorToolBar(TWindow* parent)
    : TControlBar(parent), Families(this, FamilyBox, {{}, FamilySize}), Sizes(this, SizeBox, {{}, SizeSize})
{
    Add<TControlGadget>(Families);
    Add<TSeparatorGadget>();
    Add<TControlGadget>(Sizes);
    Add<TSeparatorGadget>();
    // A button is added just for a command that `GadgetFound` accepts. Below, the last separator
    // depends on the colour button, so the bar never ends in a separator.
    for (uint32_t command : {cmd::Bold, cmd::Italic, cmd::Underline})
        if (BaseApp->GadgetFound(command))
            Add<TButtonGadget>(command);
    if (!BaseApp->GadgetFound(cmd::Color))
        return;
    Add<TSeparatorGadget>();
    Add<TButtonGadget>(cmd::Color);
}

void EditorToolBar::SetupWindow()
{
    TControlBar::SetupWindow();
    // Nothing is selected until an editor reports its font.
    Families.SetSelIndex(-1);
    Sizes.SetSelIndex(-1);
}

bool EditorToolBar::Find(TMessage& message)
{
    using Self = EditorToolBar;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvFontRequest>(msg::EditorFont),
        OnNotice<Self, &Self::FontListSelChange>(FamilyBox, notice::Selected),
        OnNotice<Self, &Self::FontSizeSelChange>(SizeBox, notice::Selected),
        OnNotice<Self, &Self::BackToEditor>(FamilyBox, notice::CloseUp),
        OnNotice<Self, &Self::BackToEditor>(SizeBox, notice::CloseUp),
    };
    if (Answer(table, *this, message) || TControlBar::Find(message))
        return true;
    // While one of the boxes has the focus, commands mean the editor all the same.
    TWindow* editor = TWindow::FromHandle(Editor);
    // Enablers must take the same way as commands, or the state of a button would not come from
    // the editor that carries it out. Other messages stop here.
    bool command = message.What == TMessage::Kind::Command || message.What == TMessage::Kind::Enabler;
    return command && editor && editor->Find(message);
}

void EditorToolBar::SetEditor(const TWindow* editor)
{
    // A handle is kept instead of a pointer; each use looks the window up again and does nothing
    // when there is none.
    Editor = editor ? editor->Handle() : TWindowHandle::None;
}

void EditorToolBar::EvFontRequest(LOGFONT& font)
{
    // A face that no entry matches gives -1, which leaves the box without a selection, as for a
    // mixed selection with its empty face.
    Families.SetSelIndex(Families.FindFamily(ToFont(font).Face));
    Sizes.SetSelIndex(FontSizeCombo::FindPointHeight(font.Height));
}

void EditorToolBar::BackToEditor()
{
    if (TWindow* editor = TWindow::FromHandle(Editor))
        editor->SetFocus();
}

void EditorToolBar::FontListSelChange()
{
    TWindow* editor = TWindow::FromHandle(Editor);
    // The index is negative when nothing is selected; there is no font to send then.
    if (!editor || Families.GetSelIndex() < 0)
        return;
    LOGFONT font = Families.GetLogFont(Families.GetSelIndex());
    editor->SendEvent(msg::EditorFont, font);
    editor->SetFocus();
}

void EditorToolBar::FontSizeSelChange()
{
    TWindow* editor = TWindow::FromHandle(Editor);
    if (!editor || Sizes.GetSelIndex() < 0)
        return;
    editor->Send(msg::EditorSize, 0, Sizes.GetSelHeight());
    editor->SetFocus();
}

bool EditorRelay::Find(TMessage& message)
{
    if (message.What != TMessage::Kind::Message || message.Id != msg::EditorFont)
        return false;
    // `Param1` carries the id of the reporting child. A report from an editor without the focus is
    // still answered with true, but leaves the bar as it is. A probe just learns that the message
    // is handled and must not touch `Event`.
    TWindow* editor = View.ChildWithId(uint32_t(message.Param1));
    if (!message.Probe && editor && editor->HasFocus()) {
        // The editor is set first, so that the bar already serves the one whose font it is about
        // to show.
        Bar.SetEditor(editor);
        Bar.SendEvent(msg::EditorFont, *static_cast<LOGFONT*>(message.Event));
    }
    return true;
}
