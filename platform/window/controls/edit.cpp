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
#include <QTextDocumentFragment>
#include <QValidator>

#include <algorithm>
#include <functional>

namespace {

constexpr uint32_t judgeLater = msg::User - 1, tellLeftOut = msg::User - 2;

// The edit whose text is wrong and that takes the focus back just now.
TEdit* callingBack = nullptr;

std::string Stripped(std::string_view text)
{
    size_t first = text.find_first_not_of(" \t\r\n");
    return first == text.npos ? "" : std::string(text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1));
}

// Takes back what came in last, from `from` to the cursor.
QString TakeBack(QString& input, int& cursor, qsizetype from)
{
    const QString rest = input.mid(from, cursor - from);
    input.remove(from, rest.size());
    cursor = int(from);
    return rest;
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

    State validate(QString& input, int& cursor) const override
    {
        const bool byProgram = !*Link || parent()->signalsBlocked();
        return byProgram || Accepts(input, cursor) ? Acceptable : Invalid;
    }

private:
    std::shared_ptr<TWindow*> Link; // the widget outlives its window by a moment
    Answer Accepts;
};

bool IsSpared(const TWindow& next)
{
    return next.Id() == control::Help || next.Id() == control::Browse || next.Id() == control::Cancel;
}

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
    for (qsizetype end = text.size(); end > 0;) {
        qsizetype begin = end - (end > 1 && text[end - 1].isLowSurrogate() ? 2 : 1);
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
    int Limit = 0;
    std::unique_ptr<TValidator> Validator;
    bool ToJudge = false;
    std::string LeftOut;     // of what was pasted; to be told
    bool HadForeign = false; // what was pasted; to be told

    bool Accept(TEdit& edit, QString& input, int& cursor);
    void LeaveOut(TEdit& edit, const QString& pasted);
    void KeepForeign(TEdit& edit, const QString& pasted);
    void TellLeftOut(TEdit& edit);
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
        auto* edit = new ScrollHost<QPlainTextEdit>(*this);
        edit->setTabChangesFocus(true);
        host::On(*this, *edit, &QPlainTextEdit::textChanged, [this] { TextChanged(); });
        return edit;
    }
    auto* edit = new Host<QLineEdit>(*this);
    edit->setValidator(new InputFilter(
        *this, edit, [this](QString& input, int& cursor) { return Edit->Accept(*this, input, cursor); }));
    host::On(*this, *edit, &QLineEdit::textChanged, [this] { TextChanged(); });
    host::On(*this, *edit, &QLineEdit::inputRejected, [this] { host::Tell(*this, notice::Full); });
    return edit;
}

// What somebody typed or pasted ends at the cursor. One line is taken of it, as far as there is room.
bool TEdit::EditImpl::Accept(TEdit& edit, QString& input, int& cursor)
{
    const QString before = ToQt(edit.Title());
    const auto begin = input.cbegin(), end = begin + cursor;
    const auto added = std::mismatch(begin, end, before.cbegin(), before.cend()).first;
    const auto line = std::find_if(added, end, [](QChar c) { return c == '\r' || c == '\n'; });
    const bool pasted = end - added > 1;
    QString rest = TakeBack(input, cursor, line - begin);
    if (const qsizetype over = Limit ? input.size() - std::max<qsizetype>(Limit, before.size()) : 0; over > 0)
        rest.prepend(TakeBack(input, cursor, cursor - over));
    if (pasted)
        LeaveOut(edit, rest);

    // What can't be stored becomes a "?" at once, not only in the file.
    if (QString stored = ToQt(FromQt(input)); stored != input) {
        KeepForeign(edit, input);
        cursor += int(stored.size() - input.size());
        input = stored;
    }
    return rest.isEmpty() || input != before;
}

void TEdit::EditImpl::LeaveOut(TEdit& edit, const QString& pasted)
{
    const std::string rest = Stripped(FromQt(pasted)); // what was copied from a spreadsheet ends with a line break
    if (rest.empty())
        return;
    LeftOut = rest;
    edit.Post(tellLeftOut); // no box may open while the text changes
}

// Typed ones never come here.
void TEdit::EditImpl::KeepForeign(TEdit& edit, const QString& pasted)
{
    if (!HasForeign(pasted))
        return;
    HadForeign = true;
    edit.Post(tellLeftOut);
}

void TEdit::EditImpl::TellLeftOut(TEdit& edit)
{
    const std::string rest = std::exchange(LeftOut, {});
    std::string message(std::exchange(HadForeign, false) ? clipboard::ForeignMessage : "");
    if (rest.empty() && message.empty()) // both were told at once
        return;
    const QLineEdit* line = OneLine(edit);
    const bool isSecret = line && line->echoMode() != QLineEdit::Normal;
    if (!rest.empty())
        message += (message.empty() ? "" : "\n\n") + clipboard::LeftOutMessage(isSecret ? "" : rest);
    std::string caption;
    for (const TWindow* around = edit.Parent(); around && caption.empty(); around = around->Parent())
        caption = around->Title();
    MessageBox(edit.Parent(), message, caption, BoxButtons::Ok, BoxIcon::Information);
}

// Keeps the title, which is the text, and tells the parent.
void TEdit::TextChanged()
{
    if (auto* lines = ManyLines(*this)) {
        int over = Edit->Limit ? lines->document()->characterCount() - 1 - Edit->Limit : 0;
        if (over > 0 && host::DeliveringInput()) {
            QTextCursor typed = lines->textCursor();
            typed.movePosition(QTextCursor::Left, QTextCursor::KeepAnchor, over);
            if (lines->document()->characterCount() - 1 > int(Title().size()) + 1) // pasted, not typed
                Edit->LeaveOut(*this, typed.selection().toPlainText());
            typed.removeSelectedText(); // comes here again
            host::Tell(*this, notice::Full);
            return;
        }
        QString shown = TextOf(*lines);
        Data().Title = FromQt(shown);
        if (ToQt(Data().Title) != shown) {
            Edit->KeepForeign(*this, shown);
            return ShowAsStored(*lines, shown); // comes here again
        }
    } else
        Data().Title = FromQt(OneLine(*this)->text());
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
    QSignalBlocker quiet(Widget());
    TControl::SetTitle(text);
    ClearModify();
    host::Tell(*this, notice::Changed);
}

void TEdit::Insert(std::string_view text)
{
    if (QLineEdit* line = OneLine(*this))
        line->insert(ToQt(text));
    else
        ManyLines(*this)->insertPlainText(ToQt(text));
}

void TEdit::SetLimit(int characters)
{
    Edit->Limit = characters;
}

void TEdit::SetManyLines(bool on)
{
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
    if (QLineEdit* line = OneLine(*this))
        return line->hasSelectedText() ? std::pair(line->selectionStart(), line->selectionEnd())
                                       : std::pair(line->cursorPosition(), line->cursorPosition());
    QTextCursor cursor = ManyLines(*this)->textCursor();
    return {cursor.selectionStart(), cursor.selectionEnd()};
}

void TEdit::SetSelection(int from, int to)
{
    int end = int(Title().size());
    from = std::clamp(from, 0, end);
    to = to < 0 ? end : std::clamp(to, from, end);
    if (QLineEdit* line = OneLine(*this)) {
        line->setCursorPosition(from);
        line->setSelection(from, to - from);
        return;
    }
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
    if (!IsEnabled() || !IsShown() || IsValid(false))
        return TControl::CanClose();
    CallBack();
    return false;
}

// The edit that loses the focus to this call is not judged.
void TEdit::CallBack()
{
    TEdit* before = std::exchange(callingBack, this);
    SetFocus();
    callingBack = before;
    IsValid(true);
}

// Judged a moment later: a box may not open while the focus is on its way.
void TEdit::EvKillFocus(TFocusEvent& event)
{
    bool sameWindow = event.Other && host::Outer(*event.Other)->window() == host::Outer(*this)->window();
    if (!Edit->Validator || !sameWindow || callingBack || IsSpared(*event.Other))
        return;
    Edit->ToJudge = true;
    Post(judgeLater);
}

void TEdit::Judge()
{
    if (Edit->ToJudge && IsVisible() && IsEnabled() && !IsValid(false))
        CallBack();
}

// The commands of an Edit menu, for the edit that has the focus.

namespace {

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
    const QMimeData* held = QGuiApplication::clipboard()->mimeData();
    enabler.Enable(CanWrite(*this) && held && held->hasText());
}
void TEdit::CmDelete()
{
    Insert("");
}
void TEdit::CmClear()
{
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
    if (message.What == TMessage::Kind::Message && !message.Probe) {
        if (message.Id == msg::KillFocus)
            EvKillFocus(*static_cast<TFocusEvent*>(message.Event));
        if (message.Id == tellLeftOut)
            Edit->TellLeftOut(*this);
    }
    return TControl::Find(message);
}
