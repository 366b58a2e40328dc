#pragma once
// The frame of a child window of the multiple-document kind: title, buttons and edges as the desktop's style draws
// them. Without thick frame it is a thin line, and when the window fills the client of the main window, nothing.

#include "platform/window/frames/frame.h"

#include <QStyleOptionTitleBar>
#include <QWidget>

#include <memory>
#include <optional>

class QMenuBar;

class MdiFrame : public QWidget
{
public:
    MdiFrame(TMDIChild& owner, QWidget* parent);
    void SetState(Qt::WindowState state);
    void Arrange(); // after the client or the style has changed

protected:
    void changeEvent(QEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void leaveEvent(QEvent* event) override;

private:
    bool HasTitle() const;
    QStyleOptionTitleBar Title() const;
    QRect TitleRect() const;
    void LayOut();
    QStyle::SubControl ButtonAt(QPoint at) const;
    Qt::Edges EdgesAt(QPoint at) const;
    QRect Dragged(QPoint by) const;
    void Run(QStyle::SubControl button);

    struct Drag
    {
        Qt::Edges Edges; // none: the whole window moves
        QPoint From;
        QRect Before;
    };

    std::shared_ptr<TWindow*> Owner;
    Qt::WindowState State = Qt::WindowNoState;
    QRect Normal; // the place when it neither fills the client nor is minimized
    QStyle::SubControl Pressed = QStyle::SC_None, Hot = QStyle::SC_None;
    std::optional<Drag> Dragging;
};

namespace host {

// The buttons of a child that fills the client; null: none does.
void ShowChildButtons(QMenuBar& bar, TMDIChild* child);

} // namespace host
