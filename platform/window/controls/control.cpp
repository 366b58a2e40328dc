/*
 * Ties a control to the Qt widget that shows it. The widget is made on first demand by NewWidget
 * and given the stored title; MakeWidget later puts it under its parent. Presses and focus changes
 * travel the other way, to the parent as notices or commands.
 */
#include "platform/qt/control.h"

#include <QAbstractButton>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>

struct TControl::ControlImpl
{
    // Becomes null by itself when Qt deletes the widget, for example together with its parent.
    QPointer<QWidget> Widget;
};

namespace {

void ShowText(QWidget& widget, const QString& text)
{
    if (auto* label = qobject_cast<QLabel*>(&widget))
        label->setText(QString(text).replace('\\', QStringLiteral("\\\u200b"))); // a path may break between its folders
    else if (auto* button = qobject_cast<QAbstractButton*>(&widget))
        button->icon().isNull() ? button->setText(text) : button->setToolTip(text);
    else if (auto* group = qobject_cast<QGroupBox*>(&widget))
        group->setTitle(text);
    else if (auto* line = qobject_cast<QLineEdit*>(&widget))
        line->setText(text);
    else if (auto* lines = qobject_cast<QPlainTextEdit*>(&widget))
        lines->setPlainText(text);
}

} // namespace

namespace host {

void Tell(TControl& control, int code)
{
    if (control.IsCreated())
        control.Notify(code);
}

void Press(TControl& control)
{
    TWindow* parent = control.Parent();
    if (!parent || !control.IsCreated())
        return;
    // The probe only asks whether the parent handles the click notice. If it does, the notice is
    // sent; if not, the click becomes a command with the control's number, so one press never
    // yields both.
    TMessage probe{.What = TMessage::Kind::Notice, .Id = control.Id(), .Code = notice::Clicked, .Probe = true};
    if (parent->Find(probe))
        control.Notify(notice::Clicked);
    else
        parent->SendCommand(control.Id());
}

} // namespace host

TControl::TControl(TWindow* parent, uint32_t id, std::string_view text, const TRect& bounds)
    : TWindow(parent, text), Control(std::make_unique<ControlImpl>())
{
    SetId(id);
    if (!bounds.IsEmpty())
        SetBounds(bounds);
}

TControl::~TControl()
{
    DropWidget();
}

QWidget* TControl::Widget() const
{
    if (!Control->Widget) {
        // NewWidget is virtual and could not reach the derived class from the constructor, so the
        // widget is made here, even for a const caller.
        auto* self = const_cast<TControl*>(this);
        Control->Widget = self->NewWidget();
        if (!Control->Widget)
            return nullptr;
        // The first text must not be reported as a change.
        QSignalBlocker quiet(Control->Widget);
        ShowText(*Control->Widget, ToQt(Data().Title));
        if (Control->Widget->focusPolicy() != Qt::NoFocus)
            self->ChangeStyle(WindowStyle::None, WindowStyle::TabStop);
    }
    return Control->Widget;
}

void TControl::DropWidget()
{
    // Widget() can make a widget before the control is created, and that one is deleted here; a
    // created control's widget is left alone.
    if (!IsCreated())
        delete Control->Widget;
}

QWidget* TControl::MakeWidget(QWidget* parent)
{
    QWidget* widget = Widget();
    // A control whose NewWidget gives null gets the plain window's widget instead.
    if (!widget)
        return TWindow::MakeWidget(parent);
    widget->setParent(parent);
    return widget;
}

void TControl::SetTitle(std::string_view text)
{
    // Stored in either case, so a widget made later starts with this text.
    Data().Title = text;
    if (Control->Widget)
        ShowText(*Control->Widget, ToQt(text));
    else
        TWindow::SetTitle(text);
}

bool TControl::Find(TMessage& message)
{
    // Buttons send no focus notices, and a probe sets none off. The message itself goes on to
    // TWindow::Find in each case.
    bool tellsFocus = IsCreated() && !qobject_cast<QAbstractButton*>(Control->Widget);
    if (message.What == TMessage::Kind::Message && !message.Probe && tellsFocus) {
        if (message.Id == msg::SetFocus)
            Notify(notice::SetFocus);
        else if (message.Id == msg::KillFocus)
            Notify(notice::KillFocus);
    }
    return TWindow::Find(message);
}
