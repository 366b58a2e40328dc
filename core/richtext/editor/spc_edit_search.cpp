// Find, replace and the spelling check of an editor.
#include "core/richtext/editor/spc_edit.h"

#include "core/app/base_app.h"
#include "core/richtext/spelling/spell_block.h"
#include "core/richtext/spelling/spell_dialog.h"
#include "platform/window/application.h"

#include <utility>

constexpr uint32_t SearchFromStart = 17524, SearchFromEnd = 17525, NotFound = 17526, NoDictionary = 16997;

// By default the search starts at the edge of the selection that lies in its direction, so a match
// that is still selected is not found again.
int SpcEdit::Search(const TextPattern& what, SearchWay way, int from, AtTheEnd end)
{
    bool up = way == SearchWay::Up;
    TextRange selected = Content.GetSelection();
    if (from < 0)
        from = up ? selected.From : selected.To;
    int found = up ? Content.SearchUp(what, from) : Content.SearchDown(what, from);
    // The question comes last in the condition, so it is put just when a real pattern was not
    // found. The second pass covers the whole text, including the part already searched.
    if (found < 0 && end == AtTheEnd::AskToGoOn && !what.Text.empty() &&
        BaseApp->DoMessage(up ? SearchFromEnd : SearchFromStart) == control::Yes)
        found = up ? Content.SearchUp(what, Content.Length()) : Content.SearchDown(what, 0);
    if (found >= 0)
        SetSelection(found, found + int(what.Text.size()));
    return found;
}

// The request is kept after the dialog has closed, so that CmEditFindNext() can repeat it and
// OpenFind() can offer it again.
void SpcEdit::EvFindReplace(TFindRequest& request)
{
    Wanted = request;
    if (request.Do == TFindRequest::What::Closed)
        FindDialog = TWindowHandle::None;
    else
        DoSearch();
}

void SpcEdit::DoSearch()
{
    TextPattern what{.Text = Wanted.Find, .MatchCase = Wanted.MatchCase, .WholeWord = Wanted.WholeWord};
    SearchWay way = Wanted.Down ? SearchWay::Down : SearchWay::Up;
    if (Wanted.Do == TFindRequest::What::ReplaceAll) {
        int start = Wanted.Down ? Content.GetSelection().From : Content.GetSelection().To;
        SetSelection(start, start); // what is selected may be a match, too
        // Going down, the next search starts behind the selection. Going up, the caret is put back
        // to where the match began; otherwise replacing "a" by "aa" would meet its own result
        // again and never end. When an insertion is refused, the replacements made so far stay.
        while (Search(what, way) >= 0) {
            int from = Content.GetSelection().From;
            if (!Insert(Wanted.Replace))
                return screen::Beep();
            if (way == SearchWay::Up) // what was inserted lies behind the search
                SetSelection(from, from);
        }
        return;
    }
    bool replace = Wanted.Do == TFindRequest::What::Replace;
    // Replace works on a selection that is itself a match. Otherwise it looks for the next one and
    // selects it, so the first request finds and the second replaces.
    if (replace && Content.IsSelected() && Content.Matches(what, Content.GetSelection())) {
        if (!Insert(Wanted.Replace))
            screen::Beep();
    } else if (Search(what, way) < 0)
        BaseApp->DoMessage(NotFound, MsgType::Information, {Wanted.Find});
}

void SpcEdit::CmEditFind()
{
    OpenFind(false);
}
void SpcEdit::CmEditReplace()
{
    OpenFind(true);
}

void SpcEdit::OpenFind(bool withReplace)
{
    // The handle is kept rather than the pointer, and is looked up anew at each use by CeFind()
    // and CmEditFindKill().
    if (TWindow* dialog = OpenFindDialog(*this, Wanted, withReplace))
        FindDialog = dialog->Handle();
}

void SpcEdit::CmEditFindNext()
{
    // The last request may have been a replacement or the closing of the dialog, and must not be
    // repeated as such.
    Wanted.Do = TFindRequest::What::FindNext;
    DoSearch();
}

void SpcEdit::CmEditFindKill()
{
    if (TWindow* dialog = TWindow::FromHandle(FindDialog))
        dialog->Destroy();
    FindDialog = TWindowHandle::None;
}

void SpcEdit::CeFind(TCommandEnabler& enabler)
{
    enabler.Enable(!TWindow::FromHandle(FindDialog));
}
void SpcEdit::CeFindNext(TCommandEnabler& enabler)
{
    enabler.Enable(!Wanted.Find.empty());
}

// Asks about one word after another, selecting it in the text meanwhile. The answer is true as
// soon as one word was asked about, even if the user then cancelled.
bool SpcEdit::SpellCheck()
{
    TSpeller speller = OpenSpeller();
    static bool told = false; // once: views check their editors one after the other, and whenever one closes
    bool asked = false;
    // The dictionary is tested first, so the exchange marks the message as told just when it is
    // really shown.
    if (!speller.HasDictionary() && !std::exchange(told, true))
        BaseApp->DoMessage(NoDictionary);
    SpellBlock block(Content.Chars(), speller);
    while (std::optional<SpellBlock::Word> word = block.CheckBlock()) {
        asked = true;
        SetSelection(word->Position, word->Position + int(word->Text.size()));
        SpellDialog dialog(this, speller, word->Text);
        bool goOn = dialog.Execute() != control::Cancel;
        // The block has its own view of the words, so a replacement is repeated there once the
        // text has accepted it; this keeps later positions in step. If Insert() refuses, neither
        // changes.
        if (goOn && dialog.Word() != word->Text && Insert(dialog.Word()))
            block.ReplaceBlockWord(dialog.Word());
        else
            TurnOffSelection();
        if (!goOn)
            return true;
        block.NextBlockWord();
    }
    return asked;
}
