// What an editor gives to the clipboard and takes from it.
#include "core/richtext/editor/spc_edit.h"

#include "core/app/base_app.h"
#include "core/richtext/rtf/label_writer.h"
#include "core/util/strings.h"
#include "platform/window/application.h"
#include "platform/window/clipboard.h"

#include <algorithm>
#include <ranges>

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
    if (Refused > 0)
        screen::Beep();
    else if (std::optional<std::string> label = clipboard::Data(LabelFormat))
        InsertFormatted(*label);
    else if (std::optional<std::string> plain = BaseApp->PastedText())
        ClipboardInsert(*plain);
}

namespace {

// `goesOn`: the first line does so with a text that stands before it.
std::string WithoutBlankLines(std::string_view text, bool goesOn)
{
    std::string kept;
    for (size_t from = 0, end = 0; end < text.size(); from = end + 1) {
        end = std::min(text.find(RichText::ItemEnd, from), text.size());
        const std::string_view line = text.substr(from, end - from);
        if (_isBlank(line))
            continue;
        if (from > 0 && (goesOn || !kept.empty()))
            kept += RichText::ItemEnd;
        kept += line;
    }
    return kept;
}

} // namespace

// Where Enter begins an item or a line, a line end does so, too. Elsewhere the lines join into one. Blank lines belong
// to notes alone: as an answer, one would be a key that counts votes for nothing.
void SpcEdit::ClipboardInsert(std::string plain)
{
    plain.resize(plain.find_last_not_of("\r\n") + 1); // the end of the last line is not one more item
    std::string text;
    for (size_t i = 0; i < plain.size(); ++i) {
        if (plain[i] == '\r' || plain[i] == '\n')
            text += RichText::ItemEnd;
        else if (uint8_t(plain[i]) >= ' ' || plain[i] == '\t')
            text += plain[i];
        if (plain[i] == '\r' && plain[i + 1] == '\n')
            ++i;
    }
    const int at = Content.GetSelection().From;
    const bool isNote = OnEnter == Enter::StartsItem && !Rules.ItemLabels;
    if (!isNote && text.find(RichText::ItemEnd) != text.npos)
        text = WithoutBlankLines(text, !_isBlank(Content.GetSubText({Content.Item(Content.ItemAt(at)).From, at})));
    if (OnEnter != Enter::StartsItem)
        std::ranges::replace(text, RichText::ItemEnd, OnEnter == Enter::StartsLine ? RichText::LineBreak : ' ');
    const auto fitting = size_t(Content.Fitting(text, ItemsLeft()));
    BeginAnew();
    Content.Insert(text.substr(0, fitting));
    EndPaste(at, text.substr(fitting));
}

// Fonts, braces and line ends take room in a record, too.
bool SpcEdit::IsStorable(const RichText& text) const
{
    return FitLabel(text, size_t(text.SizeRestriction())).Characters == text.Length();
}

// The pasted text ends at the caret, and loses there what could not be saved.
void SpcEdit::EndPaste(int from, std::string leftOut)
{
    const int to = Content.Caret();
    const auto fits = [&](int end) {
        RichText kept = Content;
        kept.Replace({end, to}, {}, {});
        return IsStorable(kept);
    };
    if (from < to && !IsStorable(Content)) {
        const auto ends = std::views::iota(from + 1, to);
        const int end = from + int(std::ranges::partition_point(ends, fits) - ends.begin());
        leftOut.insert(0, Content.GetSubText({end, to}));
        Content.Replace({end, to}, {}, {});
    }
    Changed();

    std::ranges::replace(leftOut, RichText::ItemEnd, '\n');
    if (leftOut.find_first_not_of(" \n") != std::string::npos)
        BaseApp->UserInfo(clipboard::LeftOutMessage(leftOut));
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
