// Controls that show a number of a range.

#include "platform/host/number_text.h"
#include "platform/qt/control.h"
#include "platform/qt/scrolling.h"
#include "platform/qt/toolkit.h"
#include "platform/window/controls/validator.h"

#include <QApplication>
#include <QKeyEvent>
#include <QProgressBar>
#include <QScrollBar>
#include <QSlider>
#include <QStyleOptionSpinBox>
#include <QStylePainter>

// The buddy is kept as a handle, and each use tests Edit() for null, so the number also works
// without an edit.
struct TUpDown::UpDownImpl
{
    TWindowHandle Buddy{};
    QPointer<QWidget> Watched; // the buddy's, a new one each time that the dialog runs
    int Low = 0, High = 100, Position = 0;

    TEdit* Edit() const { return TWindow::FromHandle<TEdit>(Buddy); }
    // std::clamp needs the lower bound first, and Low may be the greater one: a range from 100 to
    // 0 is clamped between 0 and 100.
    int Within(int position) const { return std::clamp(position, std::min(Low, High), std::max(Low, High)); }
};

namespace {

// Two arrows, one above the other; held down they go on.
class Arrows : public Host<QWidget>
{
public:
    using Host<QWidget>::Host;

    QSize sizeHint() const override { return {fontMetrics().height() + 3, fontMetrics().height() * 7 / 4}; }

protected:
    void paintEvent(QPaintEvent*) override
    {
        QStylePainter painter(this);
        for (bool up : {true, false}) {
            QStyleOptionButton button;
            button.initFrom(this);
            button.rect = Half(up);
            bool down = Held && Up == up;
            button.state |= down ? QStyle::State_Sunken : QStyle::State_Raised;
            painter.drawPrimitive(QStyle::PE_PanelButtonBevel, button);

            QStyleOption arrow;
            arrow.initFrom(this);
            arrow.rect = button.rect.adjusted(2, 1, -2, -1);
            painter.drawPrimitive(up ? QStyle::PE_IndicatorArrowUp : QStyle::PE_IndicatorArrowDown, arrow);
        }
    }
    void mousePressEvent(QMouseEvent* event) override
    {
        Held = true;
        Up = event->position().y() < height() / 2.0;
        // The first step comes at once, the second after 400 ms, and from then on timerEvent sets
        // the pace to 60 ms, so a short click steps once.
        Step();
        Repeat.start(400, this);
        update();
    }
    void mouseReleaseEvent(QMouseEvent*) override
    {
        Held = false;
        Repeat.stop();
        update();
    }
    void timerEvent(QTimerEvent*) override
    {
        Repeat.start(60, this);
        Step();
    }

private:
    QRect Half(bool up) const
    {
        int middle = height() / 2;
        return up ? QRect(0, 0, width(), middle) : QRect(0, middle, width(), height() - middle);
    }

    void Step()
    {
        if (auto* owner = static_cast<TUpDown*>(Window()))
            host::Guarded([&] { owner->Step(Up ? 1 : -1); });
    }

    QBasicTimer Repeat;
    bool Held = false, Up = false;
};

// The arrow keys step in the edit, too.
class ArrowKeys : public QObject
{
public:
    // As a child of the edit's widget the filter goes when that goes, not when the up-down does.
    // So it shares the link, and eventFilter looks through it at each key press.
    ArrowKeys(TUpDown& owner, QWidget& edit) : QObject(&edit), Owner(owner.Data().Link)
    {
        edit.installEventFilter(this);
    }
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() != QEvent::KeyPress || !*Owner)
            return false;
        int key = static_cast<QKeyEvent*>(event)->key();
        if (key != Qt::Key_Up && key != Qt::Key_Down)
            return false;
        host::Guarded([&] { static_cast<TUpDown*>(*Owner)->Step(key == Qt::Key_Up ? 1 : -1); });
        // Up and Down end here; the edit does not get them.
        return true;
    }

private:
    std::shared_ptr<TWindow*> Owner;
};

} // namespace

TUpDown::TUpDown(TWindow* parent, uint32_t id, TEdit* buddy, const TRect& bounds)
    : TControl(parent, id, {}, bounds), State(std::make_unique<UpDownImpl>())
{
    SetBuddy(buddy);
}

TUpDown::~TUpDown() = default;

QWidget* TUpDown::NewWidget()
{
    return new Arrows(*this);
}

// A new widget of the edit needs a new filter, so this has to be called again for it. With the
// same widget it returns early, lest filters pile up. A null edit leaves the former buddy in
// place.
void TUpDown::SetBuddy(TEdit* edit)
{
    if (!edit || State->Watched == edit->Widget())
        return;
    State->Buddy = edit->Handle();
    State->Watched = edit->Widget();
    new ArrowKeys(*this, *edit->Widget());
}

// Low may be above High, which turns the arrows round in Step; the validator needs the ends
// sorted. Position is not touched: GetPos clamps it when it is read.
void TUpDown::SetRange(int low, int high)
{
    State->Low = low;
    State->High = high;
    if (TEdit* edit = State->Edit())
        edit->SetValidator(std::make_unique<TRangeValidator>(std::min(low, high), std::max(low, high)));
}

// What was typed into the edit counts.
int TUpDown::GetPos() const
{
    TEdit* edit = State->Edit();
    // In a range from 1 to 10 a typed "25" counts as 10; text that is no whole number counts as
    // the last Position. The edit's text stays as it is.
    return State->Within(edit ? host::WholeNumber(edit->GetText()).value_or(State->Position) : State->Position);
}

void TUpDown::SetPos(int position)
{
    State->Position = State->Within(position);
    if (TEdit* edit = State->Edit())
        edit->SetText(std::to_string(State->Position));
}

void TUpDown::Step(int by)
{
    // Starts from what GetPos reads in the edit. With Low 100 and High 0, up from 40 leads to 39.
    // At an end of the range SetPos clamps the step away, and no notice goes out.
    int before = GetPos();
    SetPos(before + (State->Low <= State->High ? by : -by));
    if (TEdit* edit = State->Edit())
        edit->SetSelection(0, -1);
    if (State->Position != before)
        host::Tell(*this, notice::Selected);
}

// A slider.

QWidget* TSlider::NewWidget()
{
    auto* slider = new Host<QSlider>(*this, Qt::Horizontal);
    slider->setTickPosition(QSlider::TicksBelow);
    // Changes by the program are to stay silent, so SetRange and SetPosition block this signal.
    host::On(*this, *slider, &QSlider::valueChanged, [this] { host::Tell(*this, notice::Selected); });
    return slider;
}

void TSlider::SetRange(int low, int high, int tick)
{
    auto& slider = host::WidgetOf<QSlider>(*this);
    QSignalBlocker quiet(slider);
    slider.setRange(low, high);
    slider.setTickInterval(std::max(tick, 1));
    slider.setPageStep(std::max(tick, 1));
}

int TSlider::GetPosition() const
{
    return host::WidgetOf<QSlider>(*this).value();
}

void TSlider::SetPosition(int position)
{
    auto& slider = host::WidgetOf<QSlider>(*this);
    QSignalBlocker quiet(slider);
    slider.setValue(position);
}

// A bar that fills.

QWidget* TGauge::NewWidget()
{
    return new Host<QProgressBar>(*this);
}

void TGauge::SetRange(int low, int high)
{
    host::WidgetOf<QProgressBar>(*this).setRange(low, high);
}

void TGauge::SetValue(int value)
{
    // Qt ignores a value outside the range: it is not clamped, and the bar stays as it was.
    host::WidgetOf<QProgressBar>(*this).setValue(value);
}

// A scroll bar that stands by itself.

TScrollBar::TScrollBar(TWindow* parent, uint32_t id, ::ScrollBar direction, const TRect& bounds)
    : TControl(parent, id, {}, bounds), Direction(direction)
{
}

QWidget* TScrollBar::NewWidget()
{
    bool across = Direction == ::ScrollBar::Horizontal;
    auto* bar = new Host<QScrollBar>(*this, across ? Qt::Horizontal : Qt::Vertical);
    bar->setFocusPolicy(Qt::NoFocus);
    // The events go to the parent as scroll messages, with Bar telling it which bar sent them;
    // without a parent they are dropped.
    host::TellScrolling(*bar, Data().Link, [this, across](TScrollEvent event) {
        event.Bar = this;
        if (Parent())
            Parent()->SendEvent(across ? msg::HScroll : msg::VScroll, event);
    });
    return bar;
}

int TScrollBar::Thickness()
{
    return Toolkit().style()->pixelMetric(QStyle::PM_ScrollBarExtent);
}

void TScrollBar::SetInfo(const TScrollInfo& info)
{
    auto& bar = host::WidgetOf<QScrollBar>(*this);
    QSignalBlocker quiet(bar);
    // The range comes before the value, since Qt clamps the value to the range in force. A Max
    // below Min, say 0 to -1, becomes 0 to 0, with nothing to scroll.
    bar.setRange(info.Min, std::max(info.Min, info.Max));
    bar.setPageStep(std::max(info.Page, 1));
    bar.setSingleStep(std::max(info.Line, 1));
    bar.setValue(info.Position);
}
