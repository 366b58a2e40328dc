#pragma once
// The widgets of a window that draws itself: edges and scroll bars outside, the client inside.

#include "platform/qt/host.h"

#include <QScrollBar>

// Where the window draws and its children live.
class ClientWidget : public Host<QWidget>
{
public:
    ClientWidget(TWindow& owner, QWidget* parent);
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;
    QRect Caret; // where a composed character is being typed
};

class OuterWidget : public QWidget
{
public:
    OuterWidget(TWindow& owner, QWidget* parent, Qt::WindowFlags flags = {});

    void LayOut();
    QSize FrameExtra() const; // what edges and bars take

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;

private:
    int EdgeWidth() const;
    std::shared_ptr<TWindow*> Owner;
};

// What a widget that is a window of its own does with closing, activation and its state; true: dealt with.
bool TopLevelEvent(const std::shared_ptr<TWindow*>& owner, QWidget& widget, QEvent& event);

// The toolkit's flags for a style.
Qt::WindowFlags FlagsOf(WindowStyle style);
// A window of its own, not a part of its parent's client.
bool IsOwnWindow(WindowStyle style);
