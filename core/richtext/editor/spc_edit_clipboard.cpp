// What an editor gives to the clipboard and takes from it.
#include "core/richtext/editor/spc_edit.h"

#include "core/app/base_app.h"
#include "core/richtext/rtf/label_reader.h"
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
    bool fits = true;
    if (std::optional<std::string> label = clipboard::Data(LabelFormat))
        fits = InsertFormatted(*label);
    else if (std::optional<std::string> plain = BaseApp->PastedText())
        fits = ClipboardInsert(*plain);
    if (!fits)
        BaseApp->UserInfo(clipboard::DoesNotFit);
}

bool SpcEdit::InsertFormatted(std::string_view label)
{
    RichText text = Content;
    return LabelReader(text, Locks).InsertFormatted(label, ItemsLeft()) && TakePasted(std::move(text));
}

// Where Enter begins an item, a line end does so, too, and what follows the last possible item is left out. Elsewhere
// the lines join into one.
bool SpcEdit::ClipboardInsert(std::string_view plain)
{
    plain = plain.substr(0, plain.find_last_not_of("\r\n") + 1); // the end of the last line is not one more item
    int left = ItemsLeft();
    std::string characters;
    for (size_t i = 0; i < plain.size(); ++i) {
        if (plain[i] == '\n' && i > 0 && plain[i - 1] == '\r')
            continue;
        if (plain[i] == '\r' || plain[i] == '\n') {
            if (!EnterToParent && left-- <= 0)
                break;
            characters += EnterToParent ? ' ' : RichText::ItemEnd;
        } else if (uint8_t(plain[i]) >= ' ' || plain[i] == '\t')
            characters += plain[i];
    }
    RichText text = Content;
    return text.Insert(characters) && TakePasted(std::move(text));
}

// Fonts, braces and line ends take room in a record, too.
bool SpcEdit::TakePasted(RichText text)
{
    if (FitLabel(text, size_t(text.SizeRestriction())).Characters < text.Length())
        return false;
    Content = std::move(text);
    Changed();
    return true;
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
    // A ready-made text is selected from its end, and stays so: who types wants to replace it.
    const bool all = Content.SelectionAnchor() == 0 && Content.Caret() == Content.Length();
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
