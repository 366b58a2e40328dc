/*
 * Sizes and places single controls, and the frames, overlays and pages around them, for the
 * toolkit's layouts. A layout first asks a cell for its size, its height at a given width and the
 * directions it grows in, then hands it a place with setGeometry. Cells that hold others pass the
 * questions and the place on, adding or taking off their margins. A control's size comes from its
 * dialog item, the font measures and the widget's own hint, and is worked out anew at each call.
 * Controls and frames are moved through a callback, so the owner of the layout decides whether
 * they really move.
 */
#include "platform/qt/cells.h"

#include <QFontMetrics>
#include <QGroupBox>
#include <QLabel>

using resource::DialogItem;

Measures::Measures(const QWidget& widget, int textChars)
{
    QFontMetrics font = widget.fontMetrics();
    Char = font.averageCharWidth();
    Line = font.height();
    TextWidth = Char * textChars;
    Gap = Line * 45 / 100;
    Margin = Line * 80 / 100;
    ButtonWidth = Line * 6;
    FieldHeight = Line * 7 / 4;
}

namespace {

// How large a control is when its resource does not say: in characters and lines, 0 for what the toolkit says.
struct Room
{
    int Chars = 0, Lines = 0;
};
// Only asked for what the item leaves at 0. An edit with a line count is taken as 40 characters
// wide, one without as 24.
Room UsualRoom(const DialogItem& item)
{
    switch (item.What) {
    case DialogItem::Kind::Edit:
        return {item.Lines ? 40 : 24, 0};
    case DialogItem::Kind::Combo:
        return {12, 0};
    case DialogItem::Kind::List:
    case DialogItem::Kind::Tree:
        return {30, 8};
    case DialogItem::Kind::Slider:
    case DialogItem::Kind::Gauge:
    case DialogItem::Kind::ScrollBar:
        return {24, 0};
    case DialogItem::Kind::Place:
        return {20, 1};
    default:
        return {};
    }
}

// Edits, boxes and buttons that may stand beside each other are equally high.
bool IsOneField(DialogItem::Kind kind)
{
    return kind == DialogItem::Kind::Edit || kind == DialogItem::Kind::Combo || kind == DialogItem::Kind::Button;
}

// NaturalSize and heightForWidth cast the widget to a label without a check of their own and rely
// on this one.
bool IsText(const DialogItem& item, const QWidget& widget)
{
    return qobject_cast<const QLabel*>(&widget) && item.What == DialogItem::Kind::Text;
}

} // namespace

// The widget and the item are kept by reference, so both must outlive the cell; the measures are
// copied.
ControlCell::ControlCell(QWidget& widget, const DialogItem& item, const Measures& measures, Mover place)
    : Widget(widget), Item(item), Sizes(measures), Move(std::move(place)), Wraps(IsText(item, widget))
{
    // Setting it again would ask for another layout.
    if (Wraps && !static_cast<QLabel&>(widget).wordWrap())
        static_cast<QLabel&>(widget).setWordWrap(true);
    // Only the starting value: the builder of a column may still set it for buttons.
    FillsWidth = Wraps || (item.IsField() && !item.Chars) || item.What == DialogItem::Kind::Line;
}

QSize ControlCell::NaturalSize() const
{
    if (Wraps) {
        auto& label = static_cast<QLabel&>(Widget);
        int longest = label.fontMetrics().size(Qt::TextExpandTabs, label.text()).width() + 2;
        // A text 300 wide with a TextWidth of 200 becomes 200 wide and breaks; a shorter one keeps
        // its own width.
        int width = Item.Chars ? Item.Chars * Sizes.Char : std::min(longest, Sizes.TextWidth);
        return {width, heightForWidth(width)};
    }
    QSize size = Widget.sizeHint();
    Room usual = UsualRoom(Item);
    int chars = Item.Chars ? Item.Chars : usual.Chars;
    int lines = Item.Lines ? Item.Lines : usual.Lines;
    int frame = 2 * Sizes.Gap;
    // Without a count of its own a combo is at least 12 characters wide but grows with its
    // entries. With one the width is fixed: 10 characters of 8, a Gap of 9 and a line of 20 give
    // 80 + 18 + 20 = 118.
    if (Item.What == DialogItem::Kind::Combo && !Item.Chars)
        size.setWidth(std::max(size.width(), chars * Sizes.Char));
    else if (chars)
        size.setWidth(chars * Sizes.Char + frame + (Item.What == DialogItem::Kind::Combo ? Sizes.Line : 0));
    if (lines)
        size.setHeight(lines * Sizes.Line + frame);
    else if (IsOneField(Item.What))
        size.setHeight(std::max(size.height(), Sizes.FieldHeight));
    // Must follow the height, because a button with a picture is made as wide as it is high.
    if (Item.What == DialogItem::Kind::Button)
        size.setWidth(Item.Picture ? size.height() : std::max(size.width() + frame, Sizes.ButtonWidth));
    return size.expandedTo(Widget.minimumSize());
}

QSize ControlCell::sizeHint() const
{
    if (isEmpty())
        return {0, 0};
    QSize size = NaturalSize();
    return {Width ? Width : size.width(), size.height() + Lower};
}

// A place of a given width and height keeps both.
bool ControlCell::GrowsTall(const DialogItem& item)
{
    bool place = item.What == DialogItem::Kind::Place;
    return item.What == DialogItem::Kind::List || item.What == DialogItem::Kind::Tree ||
           (item.IsField() && item.Lines > 1 && !(place && item.Chars));
}

Qt::Orientations ControlCell::expandingDirections() const
{
    Qt::Orientations directions;
    directions.setFlag(Qt::Horizontal, FillsWidth);
    directions.setFlag(Qt::Vertical, GrowsTall(Item));
    return directions;
}

// Layouts give an empty item no room. Without GoesWhenHidden a hidden control keeps its place.
bool ControlCell::isEmpty() const
{
    return GoesWhenHidden && Widget.isHidden();
}

// Only for labels that wrap, as hasHeightForWidth tells. A text without words still takes one
// line.
int ControlCell::heightForWidth(int width) const
{
    auto& label = static_cast<QLabel&>(Widget);
    QRect box = label.fontMetrics().boundingRect(QRect(0, 0, width, 10000), Qt::TextWordWrap | Qt::TextExpandTabs,
                                                 label.text());
    return std::max(box.height(), Sizes.Line) + Lower;
}

void ControlCell::setGeometry(const QRect& place)
{
    Place = place;
    QSize size = NaturalSize();
    if (Width)
        size.setWidth(Width);
    Qt::Orientations grows = expandingDirections();
    if (grows & Qt::Horizontal || size.width() > place.width())
        size.setWidth(place.width());
    // Only now is the width final, and a narrower text needs more lines. Lower is in the result
    // and is added to the top instead.
    if (Wraps)
        size.setHeight(heightForWidth(size.width()) - Lower);
    if (grows & Qt::Vertical)
        size.setHeight(place.height() - Lower);
    int top = place.top() + Lower;
    if (Middle)
        top = place.top() + (place.height() - size.height()) / 2;
    Move(Widget, QRect(QPoint(place.left(), top), size));
}

// Several in one place.

QSize Overlay::Largest(QSize (QLayoutItem::*size)() const) const
{
    // Starts as an invalid size of -1 by -1, which comes back when there are no items.
    QSize largest;
    for (auto& item : Items)
        largest = largest.expandedTo((item.get()->*size)());
    return largest;
}

Qt::Orientations Overlay::expandingDirections() const
{
    Qt::Orientations directions;
    for (auto& item : Items)
        directions |= item->expandingDirections();
    return directions;
}

void Overlay::setGeometry(const QRect& place)
{
    Place = place;
    for (auto& item : Items)
        item->setGeometry(place);
}

bool Overlay::hasHeightForWidth() const
{
    return std::any_of(Items.begin(), Items.end(), [](auto& item) { return item->hasHeightForWidth(); });
}

int Overlay::heightForWidth(int width) const
{
    int height = 0;
    for (auto& item : Items)
        height = std::max(height, item->hasHeightForWidth() ? item->heightForWidth(width) : item->sizeHint().height());
    return height;
}

// A frame.

QSize Framed::Around(QSize inner) const
{
    // At least as wide as the frame asks for, even if the content is narrower.
    return inner.grownBy(Margins).expandedTo({Frame.sizeHint().width(), 0});
}

void Framed::setGeometry(const QRect& place)
{
    Place = place;
    Move(Frame, place);
    Inner->setGeometry(place.marginsRemoved(Margins));
}

// With margins of 10 all round, a width of 200 asks the content for its height at 180 and adds 20.
int Framed::heightForWidth(int width) const
{
    return Inner->heightForWidth(width - Margins.left() - Margins.right()) + Margins.top() + Margins.bottom();
}

// A page.

void Page::setGeometry(const QRect& place)
{
    Holder.setGeometry(place);
    // The content is placed in the holder's own coordinates, which begin at 0, 0, and not in those
    // of the place.
    Inner->setGeometry(Holder.rect().marginsRemoved(Margins));
}

int Page::heightForWidth(int width) const
{
    return Inner->heightForWidth(width - Margins.left() - Margins.right()) + Margins.top() + Margins.bottom();
}
