// List boxes and combo boxes: entries with a text and a value.

#include "platform/qt/bitmap.h"
#include "platform/qt/control.h"

#include <QComboBox>
#include <QLineEdit>
#include <QListWidget>
#include <QPainter>
#include <QStyledItemDelegate>
#include <QWheelEvent>

// What both hold: the toolkit's rows, and which of them is chosen.
struct TListControl::Entries
{
    virtual ~Entries() = default;
    virtual QWidget& Widget() = 0;
    virtual QAbstractItemModel& Model() = 0;
    // The row, or -1 for none; Choose takes the same values.
    virtual int Chosen() = 0;
    virtual void Choose(int index) = 0;
    virtual QString Written() { return {}; } // what a person has typed beside the rows
    virtual void Write(const QString&) {}

    // An index outside the rows gives an invalid place without data, so GetString then returns an
    // empty text and GetItemData 0.
    QModelIndex At(int index) { return Model().index(index, 0); }
    // Looked at by AddString alone.
    bool Sorted = false;
    bool Many = false; // several can be chosen, and the toolkit keeps them
};

int TListControl::AddString(std::string_view text, intptr_t data)
{
    int at = GetCount();
    if (List().Sorted) {
        at = 0;
        // Passes equal entries too, so a new one goes behind those it equals: "pear" added to
        // "Apple", "Pear" gets index 2. The rows have to be in order already for this to find the
        // right place.
        while (at < GetCount() && host::CompareNoCase(GetString(at), text) <= 0)
            at++;
    }
    return InsertString(at, text, data);
}

int TListControl::InsertString(int index, std::string_view text, intptr_t data)
{
    Entries& list = List();
    // Silences what the widget tells, so the parent hears of no selection. The model's own signals
    // still reach the widget, and the new row shows.
    QSignalBlocker quiet(&list.Widget());
    // An index outside the list means the end.
    int at = index < 0 || index > GetCount() ? GetCount() : index;
    // Choice and written text are noted before the row comes in, because the toolkit may change
    // both by itself: a combo box that was empty chooses its first entry.
    int chosen = list.Chosen();
    QString written = list.Written();
    list.Model().insertRow(at);
    list.Model().setData(list.At(at), ToQt(text), Qt::DisplayRole);
    list.Model().setData(list.At(at), qlonglong(data), Qt::UserRole);
    if (!list.Many)
        list.Choose(chosen < 0 ? -1 : chosen + (at <= chosen));
    // Has to follow Choose, which puts the chosen entry's text over what was written.
    list.Write(written);
    return at;
}

void TListControl::DeleteString(int index)
{
    Entries& list = List();
    QSignalBlocker quiet(&list.Widget());
    int chosen = list.Chosen();
    QString written = list.Written();
    // Fails for an index outside the list, and then nothing has changed.
    if (!list.Model().removeRow(index))
        return;
    // With 3 chosen, deleting 1 makes it 2, deleting 5 leaves it at 3, and deleting 3 leaves none
    // chosen.
    if (!list.Many)
        list.Choose(index == chosen ? -1 : chosen - (index < chosen));
    // If the chosen entry itself goes, the text that belonged to it is not brought back.
    if (index != chosen)
        list.Write(written);
}

void TListControl::ClearList()
{
    QSignalBlocker quiet(&List().Widget());
    List().Model().removeRows(0, GetCount());
}

int TListControl::GetCount() const
{
    return List().Model().rowCount();
}

std::string TListControl::GetString(int index) const
{
    return FromQt(List().At(index).data(Qt::DisplayRole).toString());
}

intptr_t TListControl::GetItemData(int index) const
{
    return intptr_t(List().At(index).data(Qt::UserRole).toLongLong());
}

void TListControl::SetItemPicture(int index, const TBitmap& picture)
{
    List().Model().setData(List().At(index), QPixmap::fromImage(picture.Data().Image), Qt::DecorationRole);
}

int TListControl::GetSelIndex() const
{
    return List().Chosen();
}

void TListControl::SetSelIndex(int index)
{
    QSignalBlocker quiet(&List().Widget());
    // An index behind the last entry chooses none, as -1 does.
    List().Choose(index < GetCount() ? index : -1);
}

std::string TListControl::GetSelString() const
{
    return GetSelIndex() < 0 ? "" : GetString(GetSelIndex());
}

namespace {

// Looks behind `after` first, then on from the top.
template <class Fits>
int FindEntry(const TListControl& list, int after, const Fits& fits)
{
    int count = list.GetCount();
    // The entry at `after` comes last. With 5 entries and `after` 3 the order is 4, 0, 1, 2, 3;
    // with -1 it starts at 0. An empty list never gets to the division by its count.
    for (int step = 1; step <= count; step++) {
        int at = (std::max(after, -1) + step) % count;
        if (fits(list.GetString(at)))
            return at;
    }
    return -1;
}

} // namespace

int TListControl::FindString(std::string_view beginning, int after) const
{
    return FindEntry(*this, after, [&](std::string_view entry) {
        // An entry shorter than the beginning is compared whole and so does not fit.
        return host::SameNoCase(entry.substr(0, beginning.size()), beginning);
    });
}

int TListControl::FindExactString(std::string_view text, int after) const
{
    return FindEntry(*this, after, [&](std::string_view entry) { return host::SameNoCase(entry, text); });
}

void TListControl::SetSorted(bool on)
{
    // Rows already there are not put in order, and InsertString goes on placing entries where it
    // is told.
    List().Sorted = on;
}

// List boxes.

struct TListBox::ListImpl : TListControl::Entries
{
    ListImpl(TListBox& box, bool many) : Box(box) { Many = many; }
    // Asks for the widget at each call and keeps no pointer, as the control can drop its widget
    // for another.
    QListWidget& List() { return host::WidgetOf<QListWidget>(Box); }
    QWidget& Widget() override { return List(); }
    QAbstractItemModel& Model() override { return *List().model(); }
    int Chosen() override
    {
        // In a list for a single choice the current row can be without selection, which counts as
        // none. Where several can be chosen, the current row counts whether selected or not.
        return List().currentItem() && (Many || List().currentItem()->isSelected()) ? List().currentRow() : -1;
    }
    void Choose(int index) override { List().setCurrentRow(index, QItemSelectionModel::ClearAndSelect); }

    TListBox& Box;
    // The delegate that draws the columns refers to this very vector, so it has to live as long as
    // the widget does.
    std::vector<int> TabStops; // in characters
};

namespace {

// Draws a text with tabs in columns.
class ColumnDelegate : public QStyledItemDelegate
{
public:
    ColumnDelegate(QObject* parent, const std::vector<int>& stops) : QStyledItemDelegate(parent), Stops(stops) {}

    void paint(QPainter* painter, const QStyleOptionViewItem& item, const QModelIndex& index) const override
    {
        QStringList columns = index.data().toString().split('\t');
        // Draws background, selection and picture as well, so it has to come before the other
        // columns.
        QStyledItemDelegate::paint(painter, item, index); // the first column, see displayText
        int width = item.fontMetrics.averageCharWidth();
        bool selected = item.state & QStyle::State_Selected;
        painter->setPen(item.palette.color(selected ? QPalette::HighlightedText : QPalette::Text));
        // Column i starts at stop i - 1. Columns without a stop of their own are not drawn.
        for (int i = 1; i < columns.size() && i <= int(Stops.size()); i++) {
            QRect cell = item.rect;
            // Stops count from the left edge of the row, not from the column before. With stops 10
            // and 20 and an average width of 7 pixels, the second column starts at 70 and the
            // third at 140.
            cell.setLeft(cell.left() + Stops[size_t(i - 1)] * width);
            painter->drawText(cell, Qt::AlignVCenter | Qt::TextSingleLine, columns[i]);
        }
    }
    // Gives the base class only what stands before the first tab, or it would draw the whole text
    // under the columns.
    QString displayText(const QVariant& value, const QLocale&) const override
    {
        return value.toString().section('\t', 0, 0);
    }

private:
    const std::vector<int>& Stops;
};

} // namespace

TListBox::TListBox(TWindow* parent, uint32_t id, const TRect& bounds, bool multiSelect)
    : TListControl(parent, id, {}, bounds), Box(std::make_unique<ListImpl>(*this, multiSelect))
{
}

TListBox::~TListBox() = default;

TListControl::Entries& TListBox::List() const
{
    return *Box;
}

QWidget* TListBox::NewWidget()
{
    auto* list = new ScrollHost<QListWidget>(*this);
    // The mode is read from the flag kept outside the widget, so a choice made before the widget
    // exists still holds.
    list->setSelectionMode(Box->Many ? QAbstractItemView::ExtendedSelection : QAbstractItemView::SingleSelection);
    // The view measures one row and takes the others to be as high, which keeps long lists quick.
    list->setUniformItemSizes(true);
    host::On(*this, *list, &QListWidget::itemSelectionChanged, [this] { host::Tell(*this, notice::Selected); });
    host::On(*this, *list, &QListWidget::itemDoubleClicked, [this] { host::Tell(*this, notice::DoubleClicked); });
    return list;
}

void TListBox::SetManySelect(bool on)
{
    // The flag and the widget's mode have to change together: Chosen, InsertString and
    // DeleteString go by the flag.
    Box->Many = on;
    Box->List().setSelectionMode(on ? QAbstractItemView::ExtendedSelection : QAbstractItemView::SingleSelection);
}

void TListBox::SetReadOnly()
{
    // Rows can no longer be selected, and the window's own background shows that there is nothing
    // to choose.
    Box->List().setSelectionMode(QAbstractItemView::NoSelection);
    Box->List().viewport()->setBackgroundRole(QPalette::Window);
}

// In ascending order, as the rows are asked from the top.
std::vector<int> TListBox::GetSelIndexes() const
{
    std::vector<int> selected;
    for (int i = 0; i < GetCount(); i++) {
        if (IsSelected(i))
            selected.push_back(i);
    }
    return selected;
}

void TListBox::SetSel(int index, bool selected)
{
    QSignalBlocker quiet(Box->List());
    // There is no item for an index outside the list, and nothing happens then.
    if (QListWidgetItem* item = Box->List().item(index))
        item->setSelected(selected);
}

bool TListBox::IsSelected(int index) const
{
    QListWidgetItem* item = Box->List().item(index);
    return item && item->isSelected();
}

int TListBox::GetTopIndex() const
{
    // Asks which row lies just inside the upper left corner. Without one the row is -1, which
    // becomes 0.
    return std::max(0, Box->List().indexAt({1, 1}).row());
}

void TListBox::SetTopIndex(int index)
{
    if (QListWidgetItem* item = Box->List().item(index))
        Box->List().scrollToItem(item, QAbstractItemView::PositionAtTop);
}

void TListBox::SetTabStops(const std::vector<int>& characters)
{
    // Stored first, because the delegate draws from this vector. The delegate has the list as its
    // parent and goes with it.
    Box->TabStops = characters;
    Box->List().setItemDelegate(new ColumnDelegate(&Box->List(), Box->TabStops));
}

// Combo boxes.

struct TComboBox::ComboImpl : TListControl::Entries
{
    ComboImpl(TComboBox& owner, Kind kind, int limit) : Owner(owner), What(kind), Limit(limit) {}
    QComboBox& Combo() { return host::WidgetOf<QComboBox>(Owner); }
    QWidget& Widget() override { return Combo(); }
    QAbstractItemModel& Model() override { return *Combo().model(); }
    int Chosen() override { return Combo().currentIndex(); }
    void Choose(int index) override { Combo().setCurrentIndex(index); }
    QString Written() override { return Combo().currentText(); }
    void Write(const QString& text) override { Combo().setEditText(text); } // only where one can write

    TComboBox& Owner;
    // Starts as the constructor was told and can change only from DropDownList to DropDown, in
    // SetEditable.
    Kind What;
    int Limit;
};

namespace {

// Tells when its list opens and closes.
class ComboWidget : public Host<QComboBox>
{
public:
    using Host<QComboBox>::Host;
    void showPopup() override
    {
        Tell(notice::DropDown); // the list may be filled only now
        QComboBox::showPopup();
    }
    void hidePopup() override
    {
        // Has to be read before the base class hides the list.
        const bool wasOpen = view()->isVisible(); // this is also called whenever the box itself hides
        QComboBox::hidePopup();
        if (wasOpen)
            Tell(notice::CloseUp);
    }
    // Scrolling past a box that has not the focus must not change it.
    void wheelEvent(QWheelEvent* event) override
    {
        // An ignored wheel event goes on to what is around the box, so a view that holds it
        // scrolls on.
        if (hasFocus())
            QComboBox::wheelEvent(event);
        else
            event->ignore();
    }

private:
    void Tell(int code)
    {
        // Without a window behind the widget there is nobody to tell. The cast holds because only
        // TComboBox makes this widget.
        if (auto* combo = static_cast<TComboBox*>(Window()))
            host::Guarded([&] { host::Tell(*combo, code); });
    }
};

} // namespace

TComboBox::TComboBox(TWindow* parent, uint32_t id, Kind kind, int limit, const TRect& bounds)
    : TListControl(parent, id, {}, bounds), Box(std::make_unique<ComboImpl>(*this, kind, limit))
{
}

TComboBox::~TComboBox() = default;

TListControl::Entries& TComboBox::List() const
{
    return *Box;
}

QWidget* TComboBox::NewWidget()
{
    auto* combo = new ComboWidget(*this);
    combo->setMaxVisibleItems(16);
    // Both notices come from the widget's signals, so the methods that block those stay silent or
    // tell by hand.
    host::On(*this, *combo, &QComboBox::currentIndexChanged, [this] { host::Tell(*this, notice::Selected); });
    host::On(*this, *combo, &QComboBox::editTextChanged, [this] { host::Tell(*this, notice::Changed); });
    if (Box->What == Kind::DropDown)
        MakeEditable(*combo);
    return combo;
}

void TComboBox::MakeEditable(QComboBox& combo)
{
    auto* line = new Host<QLineEdit>(*this);
    // The box first has to be editable, which gives it a line and a completer of its own. The line
    // is then replaced, and the completer can be taken away only while there is a line.
    combo.setEditable(true);
    combo.setLineEdit(line);
    // The Enter key does not add what was typed to the entries.
    combo.setInsertPolicy(QComboBox::NoInsert);
    // A completer would change the typed text into that of an entry.
    combo.setCompleter(nullptr); // what is typed stays what it is
    // 0 means no limit here, but to the toolkit it would mean that nothing can be typed.
    if (Box->Limit)
        line->setMaxLength(Box->Limit);
}

void TComboBox::SetEditable()
{
    // A second call finds the kind already changed and leaves the line as it is.
    if (std::exchange(Box->What, Kind::DropDown) != Kind::DropDown)
        MakeEditable(Box->Combo());
}

std::string TComboBox::GetText() const
{
    return FromQt(Box->Combo().currentText());
}

void TComboBox::SetText(std::string_view text)
{
    if (Box->What == Kind::DropDownList) {
        // Such a box shows only its entries, so the text picks the one equal to it but for case,
        // or none. Nobody is told.
        SetSelIndex(FindExactString(text));
        return;
    }
    QSignalBlocker quiet(Box->Combo());
    // Chosen before the text is written, since choosing overwrites it. With an entry "Red", the
    // text "red" chooses that entry but is shown as "red".
    Box->Combo().setCurrentIndex(FindExactString(text));
    Box->Combo().setEditText(ToQt(text));
    // The blocked widget stays silent, so the change is told by hand.
    host::Tell(*this, notice::Changed);
}

void TComboBox::ShowList(bool show)
{
    // Both calls reach the overrides in ComboWidget, so the parent is told as when a person does
    // it.
    show ? Box->Combo().showPopup() : Box->Combo().hidePopup();
}
