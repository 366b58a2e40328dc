/*
 * Turns the description of a dialog into a tree of layout items and gives the controls their
 * places. Build takes the measures and walks the items, with columns, rows, groups and tabs
 * nesting through BuildItem. Needed asks such a tree for its size, and Arrange spreads one over
 * the client. The tree is built anew for each call and thrown away after it, so changed texts and
 * fonts and removed controls count at the next one. What lasts is Given, the geometry each widget
 * last got here, by which Place notices that the program has moved it. A resize of the client
 * arranges again, while a layout request only calls Wanted.
 */
#include "platform/qt/dialog_layout.h"

#include "platform/qt/host.h"
#include "platform/qt/tab_pane.h"
#include "platform/window/application.h"

#include <QBoxLayout>
#include <QEvent>
#include <QGridLayout>
#include <QGroupBox>
#include <QLabel>
#include <QStyle>
#include <QStyleOptionGroupBox>

#include <algorithm>

using resource::DialogItem;
using Kind = DialogItem::Kind;

namespace {

// Lists and the like stand below their labels, everything else beside them.
bool LabelAbove(const DialogItem& item)
{
    return item.Above || item.What == Kind::List || item.What == Kind::Tree || (item.IsField() && item.Lines > 1);
}

// LabelOf is only called for items that pass this, so the text of other kinds gets no cell of its
// own.
bool HasLabel(const DialogItem& item)
{
    return (item.IsField() || item.What == Kind::Row) && !item.Text.empty();
}

// What is not tall is centred in its row, and so is its label; a tall item and its label start at
// the top.
bool IsTall(const DialogItem& item)
{
    return item.What == Kind::Column || item.What == Kind::Group || item.What == Kind::Tabs ||
           item.What == Kind::Stack || item.What == Kind::Picture || LabelAbove(item);
}

bool AnyOf(const std::vector<DialogItem>& items, bool (*is)(const DialogItem&))
{
    return std::any_of(items.begin(), items.end(), is);
}

// What takes the room that is left, so that frames and fields end at one line.
bool GrowsWide(const DialogItem& item)
{
    return item.What == Kind::Text || item.What == Kind::Group || (item.IsField() && !item.Chars) ||
           AnyOf(item.Items, GrowsWide);
}
// Looks through all levels, so a list deep inside a group also makes the rows around it stretch.
bool GrowsTall(const DialogItem& item)
{
    return ControlCell::GrowsTall(item) || AnyOf(item.Items, GrowsTall);
}

// Something to fill in or choose: a text beside it explains, and does not make the dialog wide.
bool IsWorked(const DialogItem& item)
{
    return item.IsField() || item.What == Kind::Check || item.What == Kind::Radio || AnyOf(item.Items, IsWorked);
}

// Without margins, as layouts are nested here and the style's margins would add up at each level.
// Frames, pages and Arrange bring their own.
template <class Layout>
std::unique_ptr<Layout> MakeLayout(int gap)
{
    auto layout = std::make_unique<Layout>();
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(gap);
    return layout;
}

// Lets the style place the contents in a trial box of 1000 by 1000 and reads the margins from
// that. QRect counts its right edge as the last pixel inside, hence the 1: contents ending at 989
// leave a margin of 10.
QMargins GroupMargins(const QGroupBox& box, int gap)
{
    QStyleOptionGroupBox option;
    option.initFrom(&box);
    option.text = box.title();
    option.lineWidth = 1;
    option.subControls = QStyle::SC_GroupBoxFrame | QStyle::SC_GroupBoxLabel;
    option.rect = QRect(0, 0, 1000, 1000);
    QRect inner = box.style()->subControlRect(QStyle::CC_GroupBox, &option, QStyle::SC_GroupBoxContents, &box);
    return QMargins(inner.left(), inner.top(), 1000 - inner.right() - 1, 1000 - inner.bottom() - 1) +
           QMargins(gap, gap, gap, gap);
}

// Of a control that is no longer here.
std::unique_ptr<QLayoutItem> Nothing()
{
    return std::make_unique<QSpacerItem>(0, 0);
}

// Where this desktop has the button in a row that begins at the left; help stands apart.
int PlaceInRow(const DialogItem& button, const QStyle& style)
{
    bool affirmativeLast = style.styleHint(QStyle::SH_DialogButtonLayout) == 3; // as GNOME has it
    // Only the order of the numbers counts, and 0 marks what stays at the left. Buttons 1, 2 and 9
    // come out as 9, 1, 2, or as 9, 2, 1 where the affirmative one is last.
    switch (button.Id) {
    case 9:
        return 0;
    case 1:
    case 6:
        return affirmativeLast ? 9 : 2;
    case 2:
        return affirmativeLast ? 5 : 8;
    case 7:
        return affirmativeLast ? 6 : 3;
    default:
        return affirmativeLast ? 4 : 7;
    }
}

} // namespace

// The text is kept by reference and must outlive the layout, which the client owns as its child.
// The measures are provisional until Build takes them again.
DialogLayout::DialogLayout(QWidget& client, const resource::DialogText& text, Finder find)
    : QObject(&client), Client(client), Text(text), Find(std::move(find)), Sizes(client, 0)
{
    client.installEventFilter(this);
}

// False lets the client handle the event itself as well.
bool DialogLayout::eventFilter(QObject*, QEvent* event)
{
    if (event->type() == QEvent::Resize)
        Arrange();
    else if (event->type() == QEvent::LayoutRequest && Wanted)
        host::Guarded(Wanted);
    return false;
}

void DialogLayout::Place(QWidget& widget, const QRect& place)
{
    // A widget that has not been placed yet is moved in any case. One that no longer lies where it
    // was put here belongs to the program.
    auto given = Given.find(&widget);
    if (given != Given.end() && given->second != widget.geometry())
        return;
    widget.setGeometry(place);
    // Holds what the widget took, not what it was offered: its minimum or maximum size may change
    // the place, and that must not look like a move by the program.
    Given[&widget] = widget.geometry();
}

// The cell keeps a reference to the item and a callback into this layout, so it may outlive
// neither.
std::unique_ptr<ControlCell> DialogLayout::CellOf(QWidget& widget, const Item& item)
{
    return std::make_unique<ControlCell>(widget, item, Sizes,
                                         [this](QWidget& one, const QRect& place) { Place(one, place); });
}

DialogLayout::Cell DialogLayout::LabelOf(const Item& item)
{
    // Static because the cell refers to it after this method has returned. As a Space it neither
    // wraps nor fills the width.
    static const Item label{.What = Kind::Space};
    QWidget* widget = Find(item).Label;
    if (!widget)
        return Nothing();
    auto cell = CellOf(*widget, label);
    cell->Middle = !IsTall(item);
    return cell;
}

// The control, with its arrows when it has some.
DialogLayout::Cell DialogLayout::BuildField(const Item& item)
{
    Widgets widgets = Find(item);
    if (!widgets.Control)
        return Nothing();
    auto cell = CellOf(*widgets.Control, item);
    cell->Middle = !IsTall(item);
    if (!widgets.Arrows)
        return cell;
    // Gives the arrows the height of a field; as a picture button they would be square, so their
    // own width is set below.
    static const Item arrows{.What = Kind::Button, .Picture = 1}; // as high as the edit
    auto row = MakeLayout<QHBoxLayout>(0);
    row->addItem(cell.release());
    auto beside = CellOf(*widgets.Arrows, arrows);
    beside->Width = widgets.Arrows->sizeHint().width();
    row->addItem(beside.release());
    // An edit of fixed width leaves room over; the stretch takes it, so that the arrows stay
    // beside the edit.
    if (item.Chars)
        row->addStretch(1);
    return row;
}

DialogLayout::Cell DialogLayout::BuildItem(const Item& item)
{
    switch (item.What) {
    case Kind::Row:
        return BuildRow(item);
    case Kind::Buttons:
        return BuildButtons(item);
    case Kind::Column:
        return BuildColumn(item.Items);
    case Kind::Space:
        return std::make_unique<QSpacerItem>(0, Sizes.Gap, QSizePolicy::Minimum, QSizePolicy::Fixed);
    // Each part becomes a column of one, which also brings its label along.
    case Kind::Stack: {
        auto stack = std::make_unique<Overlay>();
        for (const Item& inner : item.Items)
            stack->Items.push_back(BuildColumn({&inner, 1}));
        return stack;
    }
    case Kind::Tabs: {
        if (!Find(item).Control)
            return Nothing();
        auto pages = std::make_unique<Overlay>();
        for (const Item& tab : item.Items)
            pages->Items.push_back(std::make_unique<Page>(*Find(tab).Control, Sizes.Gap * 2, BuildColumn(tab.Items)));
        auto& pane = static_cast<TabPane&>(*Find(item).Control);
        return std::make_unique<Framed>(pane, pane.Margins(), std::move(pages),
                                        [this](QWidget& one, const QRect& place) { Place(one, place); });
    }
    case Kind::Group: {
        // Without its box the content of a group is still arranged, only unframed.
        if (!Find(item).Control)
            return BuildColumn(item.Items);
        auto& box = static_cast<QGroupBox&>(*Find(item).Control);
        return std::make_unique<Framed>(box, GroupMargins(box, Sizes.Gap), BuildColumn(item.Items),
                                        [this](QWidget& one, const QRect& place) { Place(one, place); });
    }
    default:
        return BuildField(item);
    }
}

// A grid: labels at the left, fields at the right, everything else across.
DialogLayout::Cell DialogLayout::BuildColumn(std::span<const Item> items)
{
    auto grid = MakeLayout<QGridLayout>(Sizes.Gap);
    grid->setHorizontalSpacing(Sizes.Gap * 3 / 2);
    // All spare width goes to the fields; the first column stays as wide as its widest label.
    grid->setColumnStretch(1, 1);
    bool onlyButtons = std::all_of(items.begin(), items.end(), [](auto& item) { return item.What == Kind::Button; });
    bool grows = false;
    int row = 0;
    for (const Item& item : items) {
        bool labelled = HasLabel(item);
        // A label above takes a row of its own. An edit and then a list, both labelled, fill row 0
        // with label and edit, row 1 with the list's label and row 2 with the list.
        if (labelled && LabelAbove(item))
            grid->addItem(LabelOf(item).release(), row++, 0, 1, 2);
        Cell cell = BuildItem(item);
        // A column of nothing but buttons makes them all equally wide. Spacers and nested layouts
        // are no control cells, hence the cast.
        if (auto* control = dynamic_cast<ControlCell*>(cell.get()); control && onlyButtons)
            control->FillsWidth = true;
        bool tall = GrowsTall(item);
        grows |= tall;
        grid->setRowStretch(row, tall);
        if (labelled && !LabelAbove(item)) {
            grid->addItem(LabelOf(item).release(), row, 0);
            grid->addItem(cell.release(), row++, 1);
        } else
            grid->addItem(cell.release(), row++, 0, 1, 2);
    }
    // The row after the last one is empty. Without a stretch there, the spare height would be
    // shared out between the items.
    if (!grows)
        grid->setRowStretch(row, 1); // what is left stays below
    return grid;
}

DialogLayout::Cell DialogLayout::BuildRow(const Item& row)
{
    auto box = MakeLayout<QHBoxLayout>(Sizes.Gap * 3 / 2);
    bool grows = false;
    for (const Item& item : row.Items) {
        Cell cell;
        if (HasLabel(item) && LabelAbove(item))
            cell = BuildColumn({&item, 1});
        else {
            if (HasLabel(item))
                box->addItem(LabelOf(item).release());
            cell = BuildItem(item);
        }
        bool wide = GrowsWide(item);
        grows |= wide;
        box->addItem(cell.release());
        // Even gives all items the same share, otherwise only those that grow get one. Labels
        // added before them stay at 0.
        box->setStretch(box->count() - 1, row.Even || wide);
    }
    if (!grows && !row.Even)
        box->addStretch(1);
    return box;
}

DialogLayout::Cell DialogLayout::BuildButtons(const Item& row)
{
    std::vector<const Item*> buttons;
    int width = 0;
    for (const Item& item : row.Items) {
        if (!Find(item).Control)
            continue;
        buttons.push_back(&item);
        // No cell is marked GoesWhenHidden yet, so hidden buttons count too and the width stays
        // the same when one appears.
        width = std::max(width, CellOf(*Find(item).Control, item)->sizeHint().width());
    }
    const QStyle& style = *Client.style();
    std::stable_sort(buttons.begin(), buttons.end(),
                     [&](const Item* a, const Item* b) { return PlaceInRow(*a, style) < PlaceInRow(*b, style); });

    auto box = MakeLayout<QHBoxLayout>(Sizes.Gap);
    bool apart = false;
    for (const Item* item : buttons) {
        // Puts in one stretch, before the first button whose place is above 0. For places 0, 2 and
        // 8 it comes before the second; by the third, apart is already true.
        if (!std::exchange(apart, apart || PlaceInRow(*item, style) > 0) && PlaceInRow(*item, style) > 0)
            box->addStretch(1);
        auto cell = CellOf(*Find(*item).Control, *item);
        cell->GoesWhenHidden = true;
        cell->Width = width;
        cell->Lower = Sizes.Gap;
        box->addItem(cell.release());
    }
    return box;
}

DialogLayout::Cell DialogLayout::Build()
{
    Sizes = Measures(Client, 50);
    // With nothing to fill in, texts may take six tenths of the screen, 1152 of 1920 pixels,
    // instead of 50 characters.
    if (!AnyOf(Text.Items, IsWorked)) // a message
        Sizes.TextWidth = screen::Area().Width() * 6 / 10;
    return BuildColumn(Text.Items);
}

QSize DialogLayout::Needed()
{
    Cell content = Build();
    QSize size = content->sizeHint();
    // Texts break at the hinted width, so the height has to be asked for again at that width.
    if (content->hasHeightForWidth())
        size.setHeight(content->heightForWidth(size.width()));
    return size + QSize(2 * Sizes.Margin, 2 * Sizes.Margin);
}

void DialogLayout::Arrange()
{
    // Placing widgets can lead back here; the inner call leaves the work to the one that is
    // running.
    if (std::exchange(Arranging, true))
        return;
    Cell content = Build();
    int margin = Sizes.Margin;
    content->setGeometry(Client.rect().adjusted(margin, margin, -margin, -margin));
    // Cleared before the callback, so that Arranged may itself ask for another arrangement.
    Arranging = false;
    if (Arranged)
        Arranged();
}
