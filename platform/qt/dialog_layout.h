#pragma once
// Finds the place of everything in a dialog: labels of a column are aligned, fields share the width, texts break where
// they must, and the buttons stand where this desktop has them.

#include "platform/qt/cells.h"

#include <QObject>
#include <span>
#include <unordered_map>

class DialogLayout : public QObject
{
public:
    // The widgets of an item: the control, and the label that names it.
    struct Widgets
    {
        QWidget* Control = nullptr;
        QWidget* Label = nullptr;
        QWidget* Arrows = nullptr;
    };
    using Finder = std::function<Widgets(const resource::DialogItem&)>;

    DialogLayout(QWidget& client, const resource::DialogText& text, Finder find);

    QSize Needed();                 // what the content takes at least
    void Arrange();                 // in the client as large as it is now
    std::function<void()> Wanted;   // called when the content changed its size
    std::function<void()> Arranged; // called when everything has its place

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    using Cell = std::unique_ptr<QLayoutItem>;
    using Item = resource::DialogItem;

    Cell Build();
    Cell BuildColumn(std::span<const Item> items);
    Cell BuildRow(const Item& row);
    Cell BuildButtons(const Item& row);
    Cell BuildItem(const Item& item);
    Cell BuildField(const Item& item);
    std::unique_ptr<ControlCell> CellOf(QWidget& widget, const Item& item);
    Cell LabelOf(const Item& item);
    void Place(QWidget& widget, const QRect& place);

    QWidget& Client;
    const resource::DialogText& Text;
    Finder Find;
    Measures Sizes;
    std::unordered_map<const QWidget*, QRect> Given; // moved by the program since: left alone
    bool Arranging = false;
};
