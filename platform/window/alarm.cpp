/*
 * Wraps a single-shot Qt timer: Set starts it, Clear stops it, and its timeout calls the given
 * function through host::Guarded.
 */
#include "platform/window/alarm.h"

#include "platform/qt/host.h"
#include "platform/qt/toolkit.h"

#include <QApplication>
#include <QTimer>

struct TAlarm::Impl
{
    QTimer Timer;
};

TAlarm::TAlarm(std::function<void()> ring)
{
    Toolkit();
    State = std::make_unique<Impl>();
    State->Timer.setSingleShot(true);
    // Qt's default coarse timers may miss their time by 5 percent, 50 ms in a second.
    State->Timer.setTimerType(Qt::PreciseTimer);
    QObject::connect(&State->Timer, &QTimer::timeout, [ring = std::move(ring)] { host::Guarded(ring); });
}

TAlarm::~TAlarm() = default;

void TAlarm::Set(int milliseconds)
{
    State->Timer.start(milliseconds);
}

void TAlarm::Clear()
{
    State->Timer.stop();
}
