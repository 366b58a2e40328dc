// What an editor gives to the clipboard and takes from it.
#include "core/richtext/editor/spc_edit.h"

#include "core/app/base_app.h"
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

// Where Enter begins an item, a line end does so, too. Elsewhere the lines join into one.
void SpcEdit::ClipboardInsert(std::string plain)
{
    plain.resize(plain.find_last_not_of("\r\n") + 1); // the end of the last line is not one more item
    std::string text;
    for (size_t i = 0; i < plain.size(); ++i) {
        if (plain[i] == '\r' || plain[i] == '\n')
            text += EnterToParent ? ' ' : RichText::ItemEnd;
        else if (uint8_t(plain[i]) >= ' ' || plain[i] == '\t')
            text += plain[i];
        if (plain[i] == '\r' && plain[i + 1] == '\n')
            ++i;
    }
    const auto fitting = size_t(Content.Fitting(text, ItemsLeft()));
    Insert(text.substr(0, fitting));
    TellLeftOut(text.substr(fitting));
}

void SpcEdit::TellLeftOut(std::string pasted)
{
    std::ranges::replace(pasted, RichText::ItemEnd, '\n');
    if (pasted.find_first_not_of(" \n") != std::string::npos)
        BaseApp->UserInfo(clipboard::LeftOutMessage(pasted));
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
