#pragma once
// The parts of a dialog's layout, for the toolkit's own box and grid layouts to arrange.

#include "platform/resource/dialog_text.h"

#include <QLayoutItem>
#include <QPointer>
#include <QWidget>

#include <functional>
#include <memory>
#include <vector>

// Distances grow with the font.
struct Measures
{
    Measures(const QWidget& widget, int textChars);
    int Char, Line;
    int TextWidth;                // of the widest line, longer texts break
    int Margin, Gap;              // around a dialog, between its parts
    int ButtonWidth, FieldHeight; // at least
};

// One control in the place that is given to it.
class ControlCell : public QLayoutItem
{
public:
    // `place` moves the control, unless the program has put it elsewhere.
    using Mover = std::function<void(QWidget&, const QRect&)>;
    static bool GrowsTall(const resource::DialogItem& item);
    ControlCell(QWidget& widget, const resource::DialogItem& item, const Measures& measures, Mover place);

    bool FillsWidth = false;
    int Width = 0; // 0: its own
    bool GoesWhenHidden = false;
    bool Middle = false; // in the middle of a place that is higher than it
    int Lower = 0;       // how far below the top of its place it stands

    QSize sizeHint() const override;
    QSize minimumSize() const override { return sizeHint(); }
    QSize maximumSize() const override { return {QLAYOUTSIZE_MAX, QLAYOUTSIZE_MAX}; }
    Qt::Orientations expandingDirections() const override;
    void setGeometry(const QRect& place) override;
    QRect geometry() const override { return Place; }
    bool isEmpty() const override;
    bool hasHeightForWidth() const override { return Wraps; }
    int heightForWidth(int width) const override;

private:
    QSize NaturalSize() const;

    QWidget& Widget;
    const resource::DialogItem& Item;
    Measures Sizes;
    Mover Move;
    QRect Place;
    bool Wraps;
};

// Several things in one place, which is large enough for each.
class Overlay : public QLayoutItem
{
public:
    std::vector<std::unique_ptr<QLayoutItem>> Items;

    QSize sizeHint() const override { return Largest(&QLayoutItem::sizeHint); }
    QSize minimumSize() const override { return Largest(&QLayoutItem::minimumSize); }
    QSize maximumSize() const override { return {QLAYOUTSIZE_MAX, QLAYOUTSIZE_MAX}; }
    Qt::Orientations expandingDirections() const override;
    void setGeometry(const QRect& place) override;
    QRect geometry() const override { return Place; }
    bool isEmpty() const override { return Items.empty(); }
    bool hasHeightForWidth() const override;
    int heightForWidth(int width) const override;

private:
    QSize Largest(QSize (QLayoutItem::*size)() const) const;
    QRect Place;
};

// A frame with something inside.
class Framed : public QLayoutItem
{
public:
    Framed(QWidget& frame, QMargins margins, std::unique_ptr<QLayoutItem> inner, ControlCell::Mover place)
        : Frame(frame), Margins(margins), Inner(std::move(inner)), Move(std::move(place))
    {
    }

    QSize sizeHint() const override { return Around(Inner->sizeHint()); }
    QSize minimumSize() const override { return Around(Inner->minimumSize()); }
    QSize maximumSize() const override { return {QLAYOUTSIZE_MAX, QLAYOUTSIZE_MAX}; }
    Qt::Orientations expandingDirections() const override { return Inner->expandingDirections() | Qt::Horizontal; }
    void setGeometry(const QRect& place) override;
    QRect geometry() const override { return Place; }
    bool isEmpty() const override { return false; }
    bool hasHeightForWidth() const override { return Inner->hasHeightForWidth(); }
    int heightForWidth(int width) const override;

private:
    QSize Around(QSize inner) const;

    QWidget& Frame;
    QMargins Margins;
    std::unique_ptr<QLayoutItem> Inner;
    ControlCell::Mover Move;
    QRect Place;
};

// A widget that fills its place and holds what is arranged in it.
class Page : public QLayoutItem
{
public:
    Page(QWidget& holder, int margin, std::unique_ptr<QLayoutItem> inner)
        : Holder(holder), Margins(margin, margin, margin, margin), Inner(std::move(inner))
    {
    }

    QSize sizeHint() const override { return Inner->sizeHint().grownBy(Margins); }
    QSize minimumSize() const override { return Inner->minimumSize().grownBy(Margins); }
    QSize maximumSize() const override { return {QLAYOUTSIZE_MAX, QLAYOUTSIZE_MAX}; }
    Qt::Orientations expandingDirections() const override { return Inner->expandingDirections(); }
    void setGeometry(const QRect& place) override;
    QRect geometry() const override { return Holder.geometry(); }
    bool isEmpty() const override { return false; }
    bool hasHeightForWidth() const override { return Inner->hasHeightForWidth(); }
    int heightForWidth(int width) const override;

private:
    QWidget& Holder;
    QMargins Margins;
    std::unique_ptr<QLayoutItem> Inner;
};
