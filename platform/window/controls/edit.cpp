/*
 * Shows and edits a text in one line or many over two kinds of toolkit widget, and keeps a copy of
 * it as the window's title, from which GetText reads. What a person enters in a single line is
 * filtered before it shows; many lines are checked before a paste and otherwise put right after
 * the change. Both ways end in TextChanged, which stores the title first and then tells the
 * parent. Whole texts are judged when the focus leaves, by way of a posted message, and when the
 * window wants to close; a wrong one gets the focus back and its error shown. Find answers those
 * posted messages and the commands of the Edit menu.
 */
#include "platform/qt/control.h"
#include "platform/qt/painter.h"
#include "platform/window/clipboard.h"
#include "platform/window/controls/validator.h"
#include "platform/window/dialogs/dialog.h"
#include "platform/window/frames/frame.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QLineEdit>
#include <QMimeData>
#include <QPlainTextEdit>
#include <QTextCursor>
#include <QTextDocument>
#include <QValidator>

#include <algorithm>
#include <functional>

namespace {

// An edit posts these to itself and Find answers them, so the work waits until the event that
// caused it is over.
constexpr uint32_t judgeLater = msg::User - 1, tellRefused = msg::User - 2;

// The edit whose text is wrong and that takes the focus back just now.
TEdit* callingBack = nullptr;

std::string Stripped(std::string_view text)
{
    // Once a first character is found, a last one exists too, so only the text of nothing but
    // blanks needs its own answer. " ab " has first 1 and last 2, which gives 2 characters.
    size_t first = text.find_first_not_of(" \t\r\n");
    return first == text.npos ? "" : std::string(text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1));
}

// Whatever a person does to the text, the toolkit asks here.
class InputFilter : public QValidator
{
public:
    using Answer = std::function<bool(QString& input, int& cursor)>; // false: nothing changes

    InputFilter(TEdit& edit, QObject* parent, Answer accepts)
        : QValidator(parent), Link(edit.Data().Link), Accepts(std::move(accepts))
    {
    }

    // Answers Acceptable or Invalid and no state between; Invalid makes the line keep its old
    // text. `input` and `cursor` may come back changed, and the line then shows the changed text.
    State validate(QString& input, int& cursor) const override
    {
        // SetTitle blocks the widget's signals while it writes, which marks the text as the
        // program's own and lets it pass unfiltered. The link has to be tested first, because
        // Accepts reaches into the edit.
        const bool byProgram = !*Link || parent()->signalsBlocked();
        return byProgram || Accepts(input, cursor) ? Acceptable : Invalid;
    }

private:
    // Shared with the window's data; it reads null once the window is gone.
    std::shared_ptr<TWindow*> Link; // the widget outlives its window by a moment
    Answer Accepts;
};

class Lines : public ScrollHost<QPlainTextEdit>
{
public:
    Lines(TEdit& edit, std::function<bool(const QString&)> accepts)
        : ScrollHost<QPlainTextEdit>(edit), Accepts(std::move(accepts))
    {
    }

protected:
    // Pasted and dropped text both arrive here. A refused one is left out whole, and Accepts has
    // already seen to the message.
    void insertFromMimeData(const QMimeData* pasted) override
    {
        if (Accepts(pasted->text()))
            ScrollHost<QPlainTextEdit>::insertFromMimeData(pasted);
    }

private:
    std::function<bool(const QString&)> Accepts;
};

void Tell(const TEdit& edit, std::string_view text)
{
    std::string caption;
    // Starts at the parent, as the edit's own title is its text. The nearest window around it that
    // has a title lends the caption.
    for (const TWindow* around = edit.Parent(); around && caption.empty(); around = around->Parent())
        caption = around->Title();
    MessageBox(edit.Parent(), text, caption, BoxButtons::Ok, BoxIcon::Information);
}

// Leaving for one of these buttons does not have the text judged, so a person can get help, browse
// or cancel with a wrong text.
bool IsSpared(const TWindow& next)
{
    return next.Id() == control::Help || next.Id() == control::Browse || next.Id() == control::Cancel;
}

// Null when the edit has the other kind of widget. The methods below use that to choose between
// the two.
QLineEdit* OneLine(const TEdit& edit)
{
    return qobject_cast<QLineEdit*>(edit.Widget());
}
QPlainTextEdit* ManyLines(const TEdit& edit)
{
    return qobject_cast<QPlainTextEdit*>(edit.Widget());
}

// The toolkit's plain text has lost its fixed blanks.
QString TextOf(const QPlainTextEdit& lines)
{
    // The raw text keeps fixed blanks but has its own signs for the ends of lines. Each is
    // replaced by exactly one character, so an offset in the result is also a cursor position in
    // the document, which ShowAsStored needs.
    QString text = lines.document()->toRawText();
    text.replace(QChar::ParagraphSeparator, '\n');
    text.replace(QChar::LineSeparator, '\n');
    return text;
}

// Puts a "?" where somebody wrote or pasted a character that the system's texts lack.
void ShowAsStored(QPlainTextEdit& lines, const QString& text)
{
    QTextCursor cursor(lines.document());
    cursor.joinPreviousEditBlock(); // undone together
    // Goes from the end to the front, so a replacement of another length does not move the places
    // still to be visited. A surrogate pair is taken as one character: with a pair at 1 and 2 in a
    // text of 4, the steps are 3-4, 1-3 and 0-1.
    for (qsizetype end = text.size(); end > 0;) {
        qsizetype begin = end - (end > 1 && text[end - 1].isLowSurrogate() ? 2 : 1);
        // A character that does not survive the way to the stored text and back is one that cannot
        // be kept.
        QString character = text.mid(begin, end - begin), stored = ToQt(FromQt(character));
        if (stored != character) {
            cursor.setPosition(int(begin));
            cursor.setPosition(int(end), QTextCursor::KeepAnchor);
            cursor.insertText(stored);
        }
        end = begin;
    }
    cursor.endEditBlock();
}

} // namespace

struct TEdit::EditImpl
{
    bool ManyLines = false;
    // 0 for none. It binds what a person enters, not what the program sets.
    int Limit = 0;
    std::unique_ptr<TValidator> Validator;
    // Set when the focus leaves and cleared by any call of IsValid, so a judgement still on its
    // way does nothing if the text was judged in between.
    bool ToJudge = false;

    bool Accepts(TEdit& edit, QString& input, int& cursor) const;
    // `size` is the length that the whole text would have after the paste.
    bool AcceptsPasted(TEdit& edit, const QString& pasted, qsizetype size) const;
};

TEdit::TEdit(TWindow* parent, uint32_t id, int limit, std::string_view text, const TRect& bounds, bool multiLine)
    : TControl(parent, id, text, bounds), Edit(std::make_unique<EditImpl>())
{
    Edit->ManyLines = multiLine;
    Edit->Limit = limit;
}

TEdit::~TEdit() = default;

QWidget* TEdit::NewWidget()
{
    if (Edit->ManyLines) {
        auto* edit = new Lines(*this, [this](const QString& pasted) {
            const QPlainTextEdit& lines = *ManyLines(*this);
            const qsizetype selected = lines.textCursor().selectedText().size();
            // The selection is replaced by the paste and does not count: 10 characters with 4
            // selected and 6 pasted make 12.
            return Edit->AcceptsPasted(*this, pasted, TextOf(lines).size() - selected + pasted.size());
        });
        // The Tab key goes to the next control and is not written into the text.
        edit->setTabChangesFocus(true);
        host::On(*this, *edit, &QPlainTextEdit::textChanged, [this] { TextChanged(); });
        return edit;
    }
    auto* edit = new Host<QLineEdit>(*this);
    // The limit is checked in this filter and not set as the line's maximum length, which would
    // cut longer texts set by the program. The filter belongs to the widget and finds it again as
    // its parent.
    edit->setValidator(new InputFilter(
        *this, edit, [this](QString& input, int& cursor) { return Edit->Accepts(*this, input, cursor); }));
    host::On(*this, *edit, &QLineEdit::textChanged, [this] { TextChanged(); });
    host::On(*this, *edit, &QLineEdit::inputRejected, [this] { host::Tell(*this, notice::Full); });
    return edit;
}

// All or nothing.
bool TEdit::EditImpl::AcceptsPasted(TEdit& edit, const QString& pasted, qsizetype size) const
{
    // The limit itself still fits: with 10, a size of 10 passes and 11 does not. If both reasons
    // hold, the message is about the foreign characters, because Find chooses it by the posted
    // flag.
    const bool fits = !Limit || size <= Limit, isForeign = HasForeign(pasted);
    if (!fits || isForeign)
        edit.Post(tellRefused, isForeign); // no box may open while the text changes
    return fits && !isForeign;
}

// What somebody typed or pasted ends at the cursor. Pasted lines join into one.
bool TEdit::EditImpl::Accepts(TEdit& edit, QString& input, int& cursor) const
{
    // The title still holds the text before this change, as TextChanged has not run yet.
    const QString before = ToQt(edit.Title());
    const auto begin = input.cbegin(), end = begin + cursor;
    // The new part lies between the common beginning and the cursor. "abc" that becomes "axbc"
    // with the cursor at 2 has 1 character in common, so "x" was added. After a deletion nothing
    // is added.
    const qsizetype from = std::mismatch(begin, end, before.cbegin(), before.cend()).first - begin;
    const QString added = input.mid(from, cursor - from);
    // What was copied from a spreadsheet ends with a line break.
    std::string line = FromQt(added);
    // With nothing but line breaks the search finds no place, and adding 1 to that wraps to 0,
    // which empties the line. "a\r\nb\r\n" ends up as "a b".
    line.resize(line.find_last_not_of("\r\n") + 1);
    std::erase(line, '\r');
    std::ranges::replace(line, '\n', ' ');
    // The way through the stored form shows at once what will be kept, so the line and the title
    // cannot differ.
    const QString stored = ToQt(line);
    input.replace(from, added.size(), stored);
    cursor = int(from + stored.size());
    // More than one unit at once counts as pasted and is held to the limit strictly.
    if (added.size() > 1)
        return AcceptsPasted(edit, added, input.size());
    if (Validator && !Validator->IsValidInput(line, true))
        return false;
    // A text that the program set longer than the limit can still be edited, but not grow: with a
    // limit of 5 and 8 characters before, 7 or 8 pass and 9 do not.
    return !Limit || input.size() <= std::max<qsizetype>(Limit, before.size());
}

// Keeps the title, which is the text, and tells the parent.
void TEdit::TextChanged()
{
    if (auto* lines = ManyLines(*this)) {
        // The document counts one closing paragraph sign more than the text has. With a limit of
        // 10 and 12 characters it counts 13, which is 2 over.
        int over = Edit->Limit ? lines->document()->characterCount() - 1 - Edit->Limit : 0;
        // Only a person's input is cut back; a longer text from the program stays whole.
        if (over > 0 && host::DeliveringInput()) {
            QTextCursor typed = lines->textCursor();
            // What was just typed stands left of the cursor, so that goes and not the end of the
            // text. The nested call stores the title and tells of the change, which is why this
            // one returns after its own notice.
            typed.movePosition(QTextCursor::Left, QTextCursor::KeepAnchor, over);
            typed.removeSelectedText(); // comes here again
            host::Tell(*this, notice::Full);
            return;
        }
        QString shown = TextOf(*lines);
        Data().Title = FromQt(shown);
        if (ToQt(Data().Title) != shown)
            return ShowAsStored(*lines, shown); // comes here again
    } else
        Data().Title = FromQt(OneLine(*this)->text());
    // Comes after the title is stored, so a parent that asks for the text in answer gets the new
    // one.
    host::Tell(*this, notice::Changed);
}

std::string TEdit::GetText() const
{
    return Title();
}

std::string TEdit::GetStrippedText() const
{
    return Stripped(Title());
}

void TEdit::SetText(std::string_view text)
{
    SetTitle(text);
}

// A text is shown whole, also one longer than what can be typed, and is told even when it was there before.
void TEdit::SetTitle(std::string_view text)
{
    // Blocked signals do two things: the filter lets the text pass, and TextChanged does not run.
    // The notice is therefore told by hand below.
    QSignalBlocker quiet(Widget());
    TControl::SetTitle(text);
    ClearModify();
    host::Tell(*this, notice::Changed);
}

// Replaces the selection. Signals are not blocked here, so in a single line the text goes through
// the filter as typed text does.
void TEdit::Insert(std::string_view text)
{
    if (QLineEdit* line = OneLine(*this))
        line->insert(ToQt(text));
    else
        ManyLines(*this)->insertPlainText(ToQt(text));
}

// Holds from the next input on; the text already there is not cut.
void TEdit::SetLimit(int characters)
{
    Edit->Limit = characters;
}

void TEdit::SetManyLines(bool on)
{
    // The flag has to change before the widget goes, because NewWidget chooses the kind by it.
    if (std::exchange(Edit->ManyLines, on) != on)
        DropWidget();
}

void TEdit::SetReadOnly(bool on)
{
    if (QLineEdit* line = OneLine(*this))
        line->setReadOnly(on);
    else
        ManyLines(*this)->setReadOnly(on);
}

void TEdit::SetPassword(bool on)
{
    if (QLineEdit* line = OneLine(*this))
        line->setEchoMode(on ? QLineEdit::Password : QLineEdit::Normal);
}

void TEdit::SetFrame(bool on)
{
    if (QLineEdit* line = OneLine(*this))
        line->setFrame(on);
    else
        ManyLines(*this)->setFrameShape(on ? QFrame::StyledPanel : QFrame::NoFrame);
}

void TEdit::SetColors(TColor text, TColor background)
{
    QPalette palette = Widget()->palette();
    palette.setColor(QPalette::Text, ToQt(text));
    palette.setColor(QPalette::Base, ToQt(background));
    Widget()->setPalette(palette);
}

std::pair<int, int> TEdit::GetSelection() const
{
    // Without a selection the line would give -1 as its start, so the cursor's place stands for
    // both ends. HasSelection relies on equal ends.
    if (QLineEdit* line = OneLine(*this))
        return line->hasSelectedText() ? std::pair(line->selectionStart(), line->selectionEnd())
                                       : std::pair(line->cursorPosition(), line->cursorPosition());
    QTextCursor cursor = ManyLines(*this)->textCursor();
    return {cursor.selectionStart(), cursor.selectionEnd()};
}

void TEdit::SetSelection(int from, int to)
{
    int end = int(Title().size());
    // In a text of 5, (2, -1) selects 2 to 5, (4, 2) becomes the empty range at 4, and (9, 9) the
    // one at 5.
    from = std::clamp(from, 0, end);
    to = to < 0 ? end : std::clamp(to, from, end);
    if (QLineEdit* line = OneLine(*this)) {
        line->setCursorPosition(from);
        line->setSelection(from, to - from);
        return;
    }
    // This is a copy of the widget's cursor; nothing is seen until it is set back.
    QTextCursor cursor = ManyLines(*this)->textCursor();
    cursor.setPosition(from);
    cursor.setPosition(to, QTextCursor::KeepAnchor);
    ManyLines(*this)->setTextCursor(cursor);
}

bool TEdit::IsModified() const
{
    QLineEdit* line = OneLine(*this);
    return line ? line->isModified() : ManyLines(*this)->document()->isModified();
}

void TEdit::ClearModify()
{
    if (QLineEdit* line = OneLine(*this))
        line->setModified(false);
    else
        ManyLines(*this)->document()->setModified(false);
}

// Judging what was typed.

void TEdit::SetValidator(std::unique_ptr<TValidator> validator)
{
    // Takes ownership and destroys the one before. With null every text is valid.
    Edit->Validator = std::move(validator);
}

TValidator* TEdit::Validator() const
{
    return Edit->Validator.get();
}

bool TEdit::IsValid(bool reportError)
{
    Edit->ToJudge = false;
    if (!Edit->Validator)
        return true;
    return reportError ? Edit->Validator->Valid(GetText(), *this) : Edit->Validator->IsValid(GetText());
}

bool TEdit::CanClose()
{
    // A disabled or hidden edit is not judged, since nobody could correct it there. For a valid
    // one the base class still has its say.
    if (!IsEnabled() || !IsShown() || IsValid(false))
        return TControl::CanClose();
    CallBack();
    return false;
}

// The edit that loses the focus to this call is not judged.
void TEdit::CallBack()
{
    // Without this mark the edit that loses the focus would be judged as well, and two wrong edits
    // could go on taking the focus from each other. The mark is gone again before IsValid reports,
    // which may open a box.
    TEdit* before = std::exchange(callingBack, this);
    SetFocus();
    callingBack = before;
    IsValid(true);
}

// Judged a moment later: a box may not open while the focus is on its way.
void TEdit::EvKillFocus(TFocusEvent& event)
{
    // Without a receiver, or with one in another window, nothing is judged. This test also has to
    // come before IsSpared, which needs the receiver.
    bool sameWindow = event.Other && host::Outer(*event.Other)->window() == host::Outer(*this)->window();
    if (!Edit->Validator || !sameWindow || callingBack || IsSpared(*event.Other))
        return;
    Edit->ToJudge = true;
    Post(judgeLater);
}

void TEdit::Judge()
{
    // Asks everything anew, because the edit may have been hidden, disabled, corrected or judged
    // since the message was posted. The first check is silent; CallBack reports.
    if (Edit->ToJudge && IsVisible() && IsEnabled() && !IsValid(false))
        CallBack();
}

// The commands of an Edit menu, for the edit that has the focus.

namespace {

// `deed` is compiled for both kinds of widget, so it may call only what both have.
template <class Deed>
auto With(const TEdit& edit, const Deed& deed)
{
    QLineEdit* line = OneLine(edit);
    return line ? deed(*line) : deed(*ManyLines(edit));
}

bool HasSelection(const TEdit& edit)
{
    auto [from, to] = edit.GetSelection();
    return from != to;
}
bool CanWrite(const TEdit& edit)
{
    return With(edit, [](auto& widget) { return !widget.isReadOnly(); });
}

} // namespace

void TEdit::CmUndo()
{
    With(*this, [](auto& widget) { widget.undo(); });
}
void TEdit::CeUndo(TCommandEnabler& enabler)
{
    QLineEdit* line = OneLine(*this);
    enabler.Enable(line ? line->isUndoAvailable() : ManyLines(*this)->document()->isUndoAvailable());
}
void TEdit::CmCut()
{
    With(*this, [](auto& widget) { widget.cut(); });
}
void TEdit::CeCut(TCommandEnabler& enabler)
{
    enabler.Enable(HasSelection(*this) && CanWrite(*this));
}
void TEdit::CmCopy()
{
    With(*this, [](auto& widget) { widget.copy(); });
}
void TEdit::CeCopy(TCommandEnabler& enabler)
{
    enabler.Enable(HasSelection(*this));
}
void TEdit::CmPaste()
{
    With(*this, [](auto& widget) { widget.paste(); });
}
void TEdit::CePaste(TCommandEnabler& enabler)
{
    // The clipboard may hold nothing at all. Whether its text fits is decided only when it is
    // pasted.
    const QMimeData* held = QGuiApplication::clipboard()->mimeData();
    enabler.Enable(CanWrite(*this) && held && held->hasText());
}
void TEdit::CmDelete()
{
    // Nothing put in place of the selection deletes it.
    Insert("");
}
void TEdit::CmClear()
{
    // Goes by way of a selection and not SetText, so that it can be undone and counts as a change.
    SetSelection(0, -1);
    Insert("");
}
void TEdit::CeClear(TCommandEnabler& enabler)
{
    enabler.Enable(CanWrite(*this) && !GetText().empty());
}

bool TEdit::Find(TMessage& message)
{
    using Self = TEdit;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::Judge>(judgeLater),
        OnCommand<Self, &Self::CmUndo, &Self::CeUndo>(cmd::Undo),
        OnCommand<Self, &Self::CmCut, &Self::CeCut>(cmd::Cut),
        OnCommand<Self, &Self::CmCopy, &Self::CeCopy>(cmd::Copy),
        OnCommand<Self, &Self::CmPaste, &Self::CePaste>(cmd::Paste),
        OnCommand<Self, &Self::CmDelete, &Self::CeCut>(cmd::Delete),
        OnCommand<Self, &Self::CmClear, &Self::CeClear>(cmd::Clear),
    };
    if (Answer(table, *this, message))
        return true;
    // These two are acted upon but not claimed: the message goes on to the base class. With Probe
    // set nothing is done here.
    if (message.What == TMessage::Kind::Message && !message.Probe) {
        if (message.Id == msg::KillFocus)
            EvKillFocus(*static_cast<TFocusEvent*>(message.Event));
        if (message.Id == tellRefused)
            Tell(*this, message.Param1 ? clipboard::CannotBeKept : clipboard::DoesNotFit);
    }
    return TControl::Find(message);
}
