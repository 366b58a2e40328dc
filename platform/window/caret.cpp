/*
 * Draws the blinking mark as a child widget over the window's client. Show and Hide move a count
 * and Place sets the rectangle; each then calls Refresh, which decides whether the mark is seen
 * and restarts its blinking.
 */
#include "platform/window/caret.h"

#include "platform/qt/painter.h"
#include "platform/qt/plain.h"

#include <QApplication>
#include <QPainter>

// A small widget over the text: blinking paints nothing else anew.
struct TCaret::Impl : public QWidget
{
    explicit Impl(TWindow& window) : QWidget(host::Client(window)), Window(window)
    {
        // Clicks go through to the text beneath, and the mark does not take the focus on which its
        // own visibility depends.
        setAttribute(Qt::WA_TransparentForMouseEvents);
        setFocusPolicy(Qt::NoFocus);
        hide();
    }

    void Refresh()
    {
        bool show = Count > 0 && Window.HasFocus();
        setVisible(show);
        Lit = true;
        // A flash time of 1000 ms gives a half period of 500. At zero or below the timer stops and
        // the mark stays lit.
        int period = QApplication::cursorFlashTime() / 2;
        if (show && period > 0)
            Blink.start(period, this);
        else
            Blink.stop();
        update();
    }

    void timerEvent(QTimerEvent*) override
    {
        // A lost focus is noticed at the next tick; Refresh then hides the mark and stops the
        // timer.
        if (!Window.HasFocus()) {
            Refresh();
            return;
        }
        Lit = !Lit;
        update();
    }

    void paintEvent(QPaintEvent*) override
    {
        if (!Lit)
            return;
        QPainter painter(this);
        painter.setCompositionMode(QPainter::RasterOp_SourceXorDestination); // seen on every ground
        painter.fillRect(rect(), Qt::white);
    }

    TWindow& Window;
    QBasicTimer Blink;
    int Count = 0;
    bool Lit = true;
};

TCaret::TCaret(TWindow& window) : State(std::make_unique<Impl>(window)) {}

TCaret::~TCaret() = default;

void TCaret::Place(const TRect& place)
{
    Where = place;
    State->setGeometry(ToQt(place));
    if (auto* client = dynamic_cast<ClientWidget*>(host::Client(State->Window)))
        client->Caret = ToQt(place);
    State->Refresh();
}

void TCaret::Show()
{
    ++State->Count;
    State->Refresh();
}

void TCaret::Hide()
{
    --State->Count;
    State->Refresh();
}
