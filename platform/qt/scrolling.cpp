/*
 * Passes what happens on a scroll bar to a callback as scroll events. Slider actions and the
 * release of the slider arrive as two signals, and both go through one shared function that stays
 * silent once the window pointer is null.
 */
#include "platform/qt/scrolling.h"

#include "platform/qt/host.h"

#include <QScrollBar>

namespace host {

namespace {

TScrollEvent::Kind KindOf(int action)
{
    switch (action) {
    case QAbstractSlider::SliderSingleStepAdd:
        return TScrollEvent::Kind::LineDown;
    case QAbstractSlider::SliderSingleStepSub:
        return TScrollEvent::Kind::LineUp;
    case QAbstractSlider::SliderPageStepAdd:
        return TScrollEvent::Kind::PageDown;
    case QAbstractSlider::SliderPageStepSub:
        return TScrollEvent::Kind::PageUp;
    case QAbstractSlider::SliderToMinimum:
        return TScrollEvent::Kind::Top;
    case QAbstractSlider::SliderToMaximum:
        return TScrollEvent::Kind::Bottom;
    default:
        return TScrollEvent::Kind::Track;
    }
}

} // namespace

void TellScrolling(QScrollBar& bar, const std::shared_ptr<TWindow*>& window, std::function<void(TScrollEvent)> tell)
{
    auto report = [&bar, window, tell = std::move(tell)](TScrollEvent::Kind how) {
        Guarded([&] {
            if (!*window)
                return;
            InputScope input;
            // The signal comes when the slider position has moved but the value has not followed
            // yet, so value() would still give the old place.
            tell({.How = how, .Position = bar.sliderPosition()});
        });
    };
    QObject::connect(&bar, &QScrollBar::actionTriggered, &bar, [report](int action) {
        if (action != QAbstractSlider::SliderNoAction)
            report(KindOf(action));
    });
    QObject::connect(&bar, &QScrollBar::sliderReleased, &bar, [report] { report(TScrollEvent::Kind::Position); });
}

} // namespace host
