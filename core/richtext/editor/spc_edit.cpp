/*
 * Turns the label display of `SpcStatic` into an editor. Keys, mouse and commands arrive through
 * the table in `Find` and change either the text or the selection in `Content`. Edits of the text
 * go on to `Changed`, which marks the editor modified, lays the lines out again and shrinks the
 * text while it is too large for its box. Moves go through `MoveTo` and `SetSelection`. Both ways
 * end by placing the caret and calling `TellFormat`. The caret object exists just between
 * `SetupWindow` and `CleanupWindow`, while the overwrite mode belongs to the screen and not to one
 * editor.
 */
#include "core/richtext/editor/spc_edit.h"

#include "core/app/base_app.h"
#include "core/richtext/rtf/label_reader.h"
#include "core/richtext/rtf/label_writer.h"
#include "platform/window/application.h"
#include "platform/window/frames/frame.h"

#include <algorithm>

SpcEdit::SpcEdit(TWindow* parent, uint32_t id, const TRect& bounds) : SpcStatic(parent, id, bounds)
{
    ChangeStyle(WindowStyle::None, WindowStyle::TabStop);
}

SpcEdit::~SpcEdit() = default;

bool SpcEdit::Find(TMessage& message)
{
    using Self = SpcEdit;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvChar>(msg::Char),
        OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnMessage<Self, &Self::EvKillFocus>(msg::KillFocus),
        OnMessage<Self, &Self::EvLButtonDown>(msg::LButtonDown),
        OnMessage<Self, &Self::EvLButtonDblClk>(msg::LButtonDblClk),
        OnMessage<Self, &Self::EvMouseMove>(msg::MouseMove),
        OnMessage<Self, &Self::EvLButtonUp>(msg::LButtonUp),
        OnMessage<Self, &Self::EvRButtonDown>(msg::RButtonDown),
        OnMessage<Self, &Self::EvFontAsk>(msg::EditorFontAsk),
        OnMessage<Self, &Self::EvFontRequest>(msg::EditorFont),
        OnMessage<Self, &Self::EvSizeRequest>(msg::EditorSize),
        OnMessage<Self, &Self::EvColorRequest>(msg::EditorColor),
        OnMessage<Self, &Self::EvFindReplace>(msg::FindReplace),

        OnEnable<Self, &Self::CeNever>(cmd::Undo),
        OnCommand<Self, &Self::CmEditCut, &Self::CeSelection>(cmd::Cut),
        OnCommand<Self, &Self::CmEditCopy, &Self::CeSelection>(cmd::Copy),
        OnCommand<Self, &Self::CmEditPaste, &Self::CePaste>(cmd::Paste),
        OnCommand<Self, &Self::CmEditDelete, &Self::CeText>(cmd::Delete),
        OnCommand<Self, &Self::CmEditClear, &Self::CeText>(cmd::Clear),
        OnCommand<Self, &Self::CmEditFind, &Self::CeFind>(cmd::EditFind),
        OnCommand<Self, &Self::CmEditReplace, &Self::CeFind>(cmd::EditReplace),
        OnCommand<Self, &Self::CmEditFindNext, &Self::CeFindNext>(cmd::EditFindNext),
        OnCommand<Self, &Self::CmEditFindKill>(cmd::EditFindKill),
        OnCommand<Self, &Self::CmFontSizeUp>(cmd::FontSizeUp),
        OnCommand<Self, &Self::CmFontSizeDown>(cmd::FontSizeDown),
        OnCommand<Self, &Self::CmEditTypeOver>(cmd::EditTypeOver),
        OnCommand<Self, &Self::CmSelectAll, &Self::CeText>(cmd::SelectAll),
        OnCommand<Self, &Self::CmLineBreak>(cmd::LineBreak),
        OnCommand<Self, &Self::CmRegular>(cmd::Regular),
        OnCommand<Self, &Self::CmStyle, &Self::CeStyle>(cmd::Bold),
        OnCommand<Self, &Self::CmStyle, &Self::CeStyle>(cmd::Italic),
        OnCommand<Self, &Self::CmStyle, &Self::CeStyle>(cmd::Underline),
        OnCommand<Self, &Self::CmStyle, &Self::CeStyle>(cmd::StrikeOut),
        OnCommand<Self, &Self::CmCharCase, &Self::CeSelection>(cmd::CharCase),
        OnCommand<Self, &Self::CmColor>(cmd::Color),
        OnCommand<Self, &Self::CmFonts>(cmd::Fonts),
        OnCommand<Self, &Self::CmRefresh>(cmd::EditRefresh),
    };
    // The editor's own entries come first, so they take precedence over those of `SpcStatic`.
    return Answer(table, *this, message) || SpcStatic::Find(message);
}

void SpcEdit::SetupWindow()
{
    Keys = BaseApp->Modules.GetAccelerators(281);
    Mark = std::make_unique<TCaret>(*this);
    SetCursor(CursorShape::IBeam);
    screen::SetOverwrite(false); // each editor begins with inserting
    SpcStatic::SetupWindow();
}

void SpcEdit::CleanupWindow()
{
    CmEditFindKill();
    // The mode is shared, so it must not stay on after this editor has gone.
    screen::SetOverwrite(false);
    Mark.reset();
    SpcStatic::CleanupWindow();
}

// The text.

void SpcEdit::Clear()
{
    // A drag that went on would select in the new text with the next mouse move.
    Dragging = false;
    SpcStatic::Clear();
}

std::string SpcEdit::GetSubTextFormatted(TextRange range) const
{
    // Limits the range instead of refusing it: in a text of 10 characters, 8 to 99 becomes 8 to
    // 10, and the reversed 5 to 2 becomes the empty 5 to 5.
    const int from = std::clamp(range.From, 0, Content.Length());
    return WriteLabel(Content, {from, std::clamp(range.To, from, Content.Length())}, ExportLocks);
}

bool SpcEdit::Insert(std::string_view plain)
{
    // When the content refuses the text, nothing is marked or laid out, and the caller decides
    // whether to beep.
    bool taken = Content.Insert(plain);
    if (taken)
        Changed();
    return taken;
}

int SpcEdit::ItemsLeft() const
{
    // Item ends within the selection count as free, since typing replaces them. With a limit of
    // 10, 10 items and one selected item end, 1 is left.
    std::string replaced = Content.GetSubText(Content.GetSelection());
    return ItemLimit - Content.GetItemCount() + int(std::ranges::count(replaced, RichText::ItemEnd));
}

void SpcEdit::Erase(TextRange range)
{
    Content.Replace(range, {}, {});
    Changed();
}

bool SpcEdit::DeleteLine(int line)
{
    // A line that doesn't exist becomes an empty range, which `DeleteSubText` refuses.
    return DeleteSubText(CharsOf(line).value_or(TextRange()));
}

bool SpcEdit::DeleteSubText(TextRange range)
{
    // Unlike `GetSubTextFormatted`, this refuses a range that reaches beyond the text, so nothing
    // is deleted by a wrong position.
    if (range.IsEmpty() || range.From < 0 || range.To > Content.Length())
        return false;
    Erase(range);
    return true;
}

// Shrinks until its box holds it. A window that is made smaller for a while changes nothing.
void SpcEdit::Changed()
{
    Modified = true;
    CheckLines();
    // Stops when the text fits or when there is no size below the one used for typing. An empty
    // box is left out because no size would fit it, and the text would shrink to the smallest.
    // Each step needs a new layout, as `Fits` judges the last one.
    while (!Layout.Fits() && !Rules.Box.IsEmpty() &&
           SmallerFontSize(Content.Typing.Height, SizeUnit::ScreenHeight) != 0) {
        StepSizes(SmallerFontSize);
        CheckLines();
    }
}

void SpcEdit::CheckLines()
{
    // The lines must be laid out first; the caret's place is computed from them.
    SpcStatic::CheckLines();
    PlaceCaret();
    TellFormat();
}

bool SpcEdit::SetSelection(int anchor, int caret)
{
    // True means that characters are selected. Merely moving the caret answers false, though it
    // succeeds, so the result is no sign of an error.
    bool selected = Content.SetSelection(anchor, caret) && Content.IsSelected();
    Invalidate();
    PlaceCaret();
    TellFormat();
    return selected;
}

void SpcEdit::PlaceCaret()
{
    // Layout can happen before the window is set up or after it is cleaned up, when there is no
    // caret.
    if (!Mark)
        return;
    const LineInfo& line = Layout.Lines()[size_t(Layout.LineAt(Content.Caret()))];
    int width = screen::Overwrite() ? WideCaret : NarrowCaret;
    // Keeps the whole caret inside the box: with a right edge of 200 and a width of 8, it starts
    // at 192 at most.
    int x = std::min(Layout.PointAt(Content.Caret()).x, Rules.Box.right - width);
    constexpr int leastHeight = 3;
    Mark->Place({{x, line.At.y}, {width, std::max(line.Size.cy, leastHeight)}});
    TRect place = Mark->Bounds();
    // Just the editor with the focus reports its caret, or the parent would follow one in which
    // nobody is typing.
    if (HasFocus() && Parent())
        Parent()->SendEvent(msg::EditorCaretAt, place, Id());
}

// The keyboard.

void SpcEdit::EvChar(TCharEvent& event)
{
    // Backspace removes the selection or else the character before the caret, and beeps at the
    // start of the text. In the test for printable characters below, the cast matters: where
    // `char` is signed, letters above 127 would be negative and be taken for control characters.
    if (event.Char == key::Back) {
        if (Content.IsSelected() || Content.Caret() > 0)
            Erase(Content.IsSelected() ? Content.GetSelection() : TextRange{Content.Caret() - 1, Content.Caret()});
        else
            screen::Beep();
    } else if (uint8_t(event.Char) >= ' ') {
        // Overwriting is done by selecting the next character, which the insertion then replaces.
        // An existing selection is replaced anyway.
        if (screen::Overwrite() && !Content.IsSelected())
            SelectOverwritten();
        Type(event.Char);
    } else {
        DefaultProcessing();
    }
}

void SpcEdit::Type(char c)
{
    if (!Insert({&c, 1}))
        screen::Beep();
}

// The next character, but never the end of a line.
void SpcEdit::SelectOverwritten()
{
    // At the end of the text or of a line nothing is selected, so the typed character is inserted
    // and the lines stay apart.
    const int at = Content.Caret();
    if (at == Content.Length() || Content.Chars()[size_t(at)] == RichText::ItemEnd ||
        Content.Chars()[size_t(at)] == RichText::LineBreak)
        return;
    // Selecting can change the typing format, so it is put back: the new character takes the
    // format chosen for typing, not that of the one it replaces. `Content` is called directly, as
    // this passing selection needs no caret or report.
    CharFormat format = Content.Typing;
    Content.SetSelection(at, at + 1);
    Content.Typing = format;
}

void SpcEdit::EvKeyDown(TKeyEvent& event)
{
    int at = Content.Caret(), line = Layout.LineAt(at);
    switch (event.Key) {
    case key::Tab:
        return EvTab(event);
    case key::Enter:
        return EvEnter(event);
    case key::Home:
        return MoveTo(event.Ctrl ? 0 : Layout.Lines()[size_t(line)].Chars.From, event.Shift);
    case key::End:
        return MoveTo(event.Ctrl ? Content.Length() : Layout.EndOf(line), event.Shift);
    case key::Left:
        // At the start of the text this asks for -1; `MoveTo` deals with positions outside.
        return MoveTo(event.Ctrl ? Content.PreviousWord(at) : at - 1, event.Shift);
    case key::Right:
        return MoveTo(event.Ctrl ? Content.NextWord(at) : at + 1, event.Shift);
    case key::Up:
        return MoveTo(LineUpOrDown(-1), event.Shift);
    case key::Down:
        return MoveTo(LineUpOrDown(1), event.Shift);
    case key::Delete:
        return CmEditDelete();
    case key::Insert:
        // A held key would switch the mode back and forth, so repeats don't count. Combinations
        // with Shift, Ctrl or Alt have other meanings.
        if (!event.Shift && !event.Ctrl && !event.Alt && !event.Repeated)
            CmEditTypeOver();
        DefaultProcessing();
        break;
    default:
        DefaultProcessing();
    }
}

void SpcEdit::MoveTo(int position, bool select)
{
    // A step beyond the text beeps, unless it can still end a selection: with 2 to 5 selected in a
    // text of 5 characters, Right asks for 6, becomes 5 and leaves just the caret there. With
    // Shift it beeps, since the selection cannot grow.
    int inside = std::clamp(position, 0, Content.Length());
    if (inside != position && (select || !Content.IsSelected()))
        return screen::Beep();
    SetSelection(select ? Content.SelectionAnchor() : inside, inside);
}

int SpcEdit::LineUpOrDown(int step) const
{
    // Above the first line and below the last the caret stays where it is. Otherwise it goes to
    // the position nearest to its present x.
    int line = Layout.LineAt(Content.Caret()) + step;
    if (line < 0 || line >= int(Layout.Lines().size()))
        return Content.Caret();
    return Layout.NearestOn(line, Layout.PointAt(Content.Caret()).x);
}

// The view around may have an order of its own.
void SpcEdit::EvTab(TKeyEvent& event)
{
    // The probe asks whether the parent handles keys, without an event for it to act on. The real
    // event follows just after a yes; otherwise Tab gets the default treatment.
    TMessage probe{.Id = msg::KeyDown, .Probe = true};
    if (Parent() && Parent()->Find(probe))
        Parent()->SendEvent(msg::KeyDown, event);
    else
        DefaultProcessing();
}

void SpcEdit::EvEnter(const TKeyEvent& event)
{
    TCharEvent enter{key::Enter};
    // The order matters: Shift makes a line break even in editors that leave Enter to their
    // parent, and the item limit counts just where Enter would start an item.
    if (event.Shift)
        CmLineBreak();
    else if (EnterToParent && Parent())
        Parent()->SendEvent(msg::Char, enter);
    else if (ItemsLeft() > 0)
        Type(RichText::ItemEnd);
    else
        screen::Beep();
}

bool SpcEdit::PreProcessMsg(TMessage& message)
{
    if (message.Id == msg::KeyDown && HasFocus())
        for (const TAccelerator& accelerator : Keys)
            if (accelerator.Matches(*static_cast<TKeyEvent*>(message.Event))) {
                TCommandEnabler enabler;
                enabler.Id = accelerator.Command;
                // The enabler is asked at the moment of the key, so a command that is unavailable
                // now isn't sent. The key is used up all the same and doesn't go on as ordinary
                // input.
                if (AskEnabler(enabler) && enabler.Enabled)
                    SendCommand(accelerator.Command);
                return true;
            }
    return SpcStatic::PreProcessMsg(message);
}

// The mouse.

void SpcEdit::EvLButtonDown(TMouseEvent& event)
{
    // With the capture, moves and the release arrive here even when the mouse leaves the editor.
    SetCapture();
    Dragging = true;
    MoveTo(Layout.PositionAt(event.At), event.Shift);
}

void SpcEdit::EvMouseMove(TMouseEvent& event)
{
    // Testing the button as well keeps a drag whose release never arrived from selecting on.
    if (Dragging && event.LeftDown)
        MoveTo(Layout.PositionAt(event.At), true);
}

void SpcEdit::EvLButtonUp()
{
    Dragging = false;
    ReleaseCapture();
}

void SpcEdit::EvLButtonDblClk(TMouseEvent& event)
{
    int at = Layout.PositionAt(event.At);
    TextRange word = Content.WordAt(at);
    // Between words there is none at the point itself, so the one before it is taken.
    if (word.IsEmpty())
        word = Content.WordAt(Content.PreviousWord(at));
    SetSelection(word.From, word.To);
}

void SpcEdit::EvRButtonDown(TMouseEvent& event)
{
    // The parent gets a copy with the point in its own coordinates; the original event keeps those
    // of the editor.
    TMouseEvent around = event;
    if (!Parent())
        return;
    around.At = Parent()->FromScreen(event.Screen);
    Parent()->SendEvent(msg::RButtonDown, around);
}

void SpcEdit::EvSetFocus()
{
    Mark->Show();
    // The caret's place is reported to the parent just with the focus, so it has to be told again
    // now, even if nothing moved.
    PlaceCaret();
    TellFormat();
}

void SpcEdit::EvKillFocus()
{
    Dragging = false;
    // The focus can also be lost after `CleanupWindow` has released the caret.
    if (Mark)
        Mark->Hide();
}
