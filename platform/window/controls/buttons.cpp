// Texts, frames and whatever is pressed.

#include "platform/qt/bitmap.h"
#include "platform/qt/control.h"

#include <QButtonGroup>
#include <QCheckBox>
#include <QGroupBox>
#include <QLabel>
#include <QPushButton>
#include <QRadioButton>

QWidget* TStatic::NewWidget()
{
    auto* label = new Host<QLabel>(*this);
    // Keeps Qt from reading a text such as "<b>" as markup.
    label->setTextFormat(Qt::PlainText);
    return label;
}

void TStatic::SetAlign(TextAlign align)
{
    Qt::Alignment side = align == TextAlign::Right    ? Qt::AlignRight
                         : align == TextAlign::Center ? Qt::AlignHCenter
                                                      : Qt::AlignLeft;
    auto& label = host::WidgetOf<QLabel>(*this);
    // Only the horizontal side is replaced; the vertical part is carried over from the label, as
    // setAlignment sets both at once.
    label.setAlignment(side | (label.alignment() & Qt::AlignVertical_Mask));
}

void TStatic::SetPicture(uint32_t picture, int size)
{
    host::WidgetOf<QLabel>(*this).setPixmap(QPixmap::fromImage(PictureOf(picture, size).Data().Image));
}

QWidget* TGroupBox::NewWidget()
{
    return new Host<QGroupBox>(*this);
}

QWidget* TButton::NewWidget()
{
    auto* button = new Host<QPushButton>(*this);
    button->setAutoDefault(false); // the dialog decides what Enter presses
    host::On(*this, *button, &QPushButton::clicked, [this] { host::Press(*this); });
    return button;
}

void TButton::SetDefault(bool on)
{
    host::WidgetOf<QPushButton>(*this).setDefault(on);
}

void TButton::SetPicture(uint32_t picture)
{
    auto& button = host::WidgetOf<QPushButton>(*this);
    // Once the button has an icon, ShowText in control.cpp sends later titles to the tooltip, so
    // they do not appear beside the picture.
    button.setIcon(QPixmap::fromImage(PictureOf(picture, 16).Data().Image));
    button.setText({});
    // The words move to the tooltip, without the & that marks an access key.
    button.setToolTip(ToQt(Title()).remove('&'));
}

QWidget* TCheckBox::NewWidget()
{
    auto* box = new Host<QCheckBox>(*this);
    // Qt sends clicked for a person's click but not for setCheckState, so a SetCheck by the
    // program does not come back as a press.
    host::On(*this, *box, &QCheckBox::clicked, [this] { host::Press(*this); });
    return box;
}

CheckState TCheckBox::GetCheck() const
{
    switch (host::WidgetOf<QCheckBox>(*this).checkState()) {
    case Qt::Checked:
        return CheckState::Checked;
    case Qt::PartiallyChecked:
        return CheckState::Indeterminate;
    default:
        return CheckState::Unchecked;
    }
}

void TCheckBox::SetCheck(CheckState state)
{
    auto& box = host::WidgetOf<QCheckBox>(*this);
    // Setting PartiallyChecked makes Qt turn the box into a three-state one. The former setting is
    // saved here and put back below, so the program can show the third state in a box whose clicks
    // do not offer it.
    bool reachable = box.isTristate();
    box.setCheckState(state == CheckState::Checked         ? Qt::Checked
                      : state == CheckState::Indeterminate ? Qt::PartiallyChecked
                                                           : Qt::Unchecked);
    box.setTristate(reachable); // a person who leaves the third state does not come back to it
}

void TCheckBox::SetThreeState(bool on)
{
    host::WidgetOf<QCheckBox>(*this).setTristate(on);
}

QWidget* TRadioButton::NewWidget()
{
    auto* radio = new Host<QRadioButton>(*this);
    // Sent only by the button that was clicked; the one that loses its mark through this reports
    // nothing.
    host::On(*this, *radio, &QRadioButton::clicked, [this] { host::Press(*this); });
    return radio;
}

bool TRadioButton::IsChecked() const
{
    return host::WidgetOf<QRadioButton>(*this).isChecked();
}

void TRadioButton::Check()
{
    host::WidgetOf<QRadioButton>(*this).setChecked(true);
}

// A group keeps one of its buttons checked, unless the program says otherwise.
void TRadioButton::Uncheck()
{
    // Qt does not let the checked button of an exclusive group be unchecked, so both kinds of
    // exclusiveness are lifted first: that of a QButtonGroup and that among sibling buttons. With
    // the first of three checked, none is checked afterwards.
    auto& radio = host::WidgetOf<QRadioButton>(*this);
    QButtonGroup* group = radio.group();
    if (group)
        group->setExclusive(false);
    radio.setAutoExclusive(false);
    radio.setChecked(false);
    // Only a button without a QButtonGroup goes back to excluding its siblings; otherwise the
    // group does that.
    radio.setAutoExclusive(!group);
    if (group)
        group->setExclusive(true);
}
