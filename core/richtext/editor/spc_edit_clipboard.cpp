// What an editor gives to the clipboard and takes from it.
#include "core/richtext/editor/spc_edit.h"

#include "core/richtext/rtf/label_writer.h"
#include "platform/window/application.h"
#include "platform/window/clipboard.h"

#include <algorithm>

constexpr std::string_view LabelFormat = "RTF (ZT)";

void SpcEdit::CmEditCopy()
{
    TextRange selected = Content.GetSelection();
    if (selected.IsEmpty())
        return;
    std::string plain = Content.GetSubText(selected);
    std::ranges::replace(plain, RichText::ItemEnd, '\n'); // other programs know one kind of line end
    clipboard::Put(plain, {{std::string(LabelFormat), WriteLabel(Content, selected, ExportLocks)}});
}

void SpcEdit::CmEditCut()
{
    CmEditCopy();
    if (Content.DeleteSelection())
        Changed();
}

void SpcEdit::CmEditPaste()
{
    if (std::optional<std::string> label = clipboard::Data(LabelFormat))
        InsertFormatted(*label);
    else if (std::optional<std::string> plain = clipboard::Text())
        ClipboardInsert(*plain);
}

// Where Enter begins an item, a line end does so, too, and what goes beyond the last item is left out. Elsewhere the
// lines join into one.
void SpcEdit::ClipboardInsert(std::string plain)
{
    int left = ItemsLeft();
    std::string text;
    for (size_t i = 0; i < plain.size(); ++i) {
        bool lineEnd = plain[i] == '\r' || plain[i] == '\n';
        if (plain[i] == '\n' && i > 0 && plain[i - 1] == '\r')
            continue;
        if (!lineEnd && uint8_t(plain[i]) < ' ' && plain[i] != '\t')
            continue;
        if (!lineEnd)
            text += plain[i];
        else if (EnterToParent)
            text += ' ';
        else if (left-- > 0)
            text += RichText::ItemEnd;
        else
            break;
    }
    if (text.ends_with(RichText::ItemEnd)) // the end of the last line, not one more item
        text.pop_back();
    if (!Insert(text))
        screen::Beep();
}

void SpcEdit::CmEditDelete()
{
    int at = Content.Caret();
    if (!DeleteSelection() && !DeleteSubText({at, at + 1}))
        screen::Beep();
}

void SpcEdit::CmEditClear()
{
    Clear();
    Modified = true;
}

void SpcEdit::CmSelectAll()
{
    bool all = Content.GetSelection() == Content.All();
    SetSelection(all ? Content.Length() : 0, Content.Length());
}

void SpcEdit::CmLineBreak()
{
    Type(RichText::LineBreak);
}

void SpcEdit::CmCharCase()
{
    Content.ToggleCase();
    Changed();
}

void SpcEdit::CmEditTypeOver()
{
    screen::SetOverwrite(!screen::Overwrite());
    PlaceCaret();
}

void SpcEdit::CeNever(TCommandEnabler& enabler)
{
    enabler.Enable(false);
}
void SpcEdit::CeSelection(TCommandEnabler& enabler)
{
    enabler.Enable(Content.IsSelected());
}
void SpcEdit::CeText(TCommandEnabler& enabler)
{
    enabler.Enable(Content.Length() > 0);
}
void SpcEdit::CePaste(TCommandEnabler& enabler)
{
    enabler.Enable(clipboard::HasText());
}
