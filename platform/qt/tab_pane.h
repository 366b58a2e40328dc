#pragma once
// Tabs above a frame, in which the caller lays what belongs to the chosen one.

#include "platform/qt/host.h"

#include <QTabBar>

class TTabControl;

class TabPane : public Host<QWidget>
{
public:
    explicit TabPane(TTabControl& owner);
    QMargins Margins() const; // around what lies in the frame

    QTabBar* Bar;
    bool Quiet = false; // the program turns the pages itself

protected:
    void resizeEvent(QResizeEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    QRect Frame() const;
};
