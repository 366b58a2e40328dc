/*
 * Shows a tree whose lines the callers know by number. Items leads from a number to its item, and
 * the item carries the number under NumberRole for the way back; 0 stands for no line, or for the
 * root in Add and FirstChild. Add, Delete, Clear and Select block the widget's signals and so send
 * no notice. Expand does not, so a line opened by the program is filled like one opened by hand.
 */
#include "platform/qt/bitmap.h"
#include "platform/qt/control.h"

#include <QTreeWidget>

#include <unordered_map>

struct TTreeWindow::TreeImpl
{
    std::unordered_map<Node, QTreeWidgetItem*> Items;
    Node Last = 0;
    QTreeWidgetItem* At(Node node) const
    {
        auto found = Items.find(node);
        return found == Items.end() ? nullptr : found->second;
    }
};

namespace {

constexpr int NumberRole = Qt::UserRole, DataRole = Qt::UserRole + 1;

QTreeWidget& WidgetOf(const TTreeWindow& tree)
{
    return host::WidgetOf<QTreeWidget>(tree);
}
TTreeWindow::Node NodeOf(const QTreeWidgetItem* item)
{
    return item ? item->data(0, NumberRole).toUInt() : 0;
}

} // namespace

TTreeWindow::TTreeWindow(TWindow* parent, uint32_t id, const TRect& bounds)
    : TControl(parent, id, {}, bounds), Tree(std::make_unique<TreeImpl>())
{
}

TTreeWindow::~TTreeWindow() = default;

QWidget* TTreeWindow::NewWidget()
{
    auto* tree = new ScrollHost<QTreeWidget>(*this);
    tree->setHeaderHidden(true);
    tree->setUniformRowHeights(true);
    host::On(*this, *tree, &QTreeWidget::itemSelectionChanged, [this] { host::Tell(*this, notice::Selected); });
    host::On(*this, *tree, &QTreeWidget::itemDoubleClicked, [this] { host::Tell(*this, notice::DoubleClicked); });
    host::On(*this, *tree, &QTreeWidget::expanded, [this] {
        // Finds the opened lines that still wear the mark of SetExpandable. The mark goes before
        // Expanding is called, so a line is asked once, and its arrow vanishes if it stays
        // childless. The numbers are gathered first because a line added or deleted in Expanding
        // would change Items during the walk.
        std::vector<Node> opened;
        for (const auto& [node, item] : Tree->Items) {
            if (item->isExpanded() && item->childIndicatorPolicy() == QTreeWidgetItem::ShowIndicator) {
                item->setChildIndicatorPolicy(QTreeWidgetItem::DontShowIndicatorWhenChildless);
                opened.push_back(node);
            }
        }
        for (Node node : opened)
            Expanding(node);
    });
    return tree;
}

void TTreeWindow::SetExpandable(Node node)
{
    if (QTreeWidgetItem* item = Tree->At(node))
        item->setChildIndicatorPolicy(QTreeWidgetItem::ShowIndicator);
}

TTreeWindow::Node TTreeWindow::Add(Node parent, std::string_view text, intptr_t data, uint32_t picture)
{
    QSignalBlocker quiet(WidgetOf(*this));
    // Parent 0 puts the line at the top level; a number that is not in Items adds nothing and
    // returns 0.
    QTreeWidgetItem* above = parent ? Tree->At(parent) : WidgetOf(*this).invisibleRootItem();
    if (!above)
        return 0;
    auto* item = new QTreeWidgetItem(above, {ToQt(text)});
    // Counts from 1, which keeps 0 free for "none".
    Node node = ++Tree->Last;
    item->setData(0, NumberRole, node);
    item->setData(0, DataRole, qlonglong(data));
    if (picture)
        item->setIcon(0, QPixmap::fromImage(PictureOf(picture).Data().Image));
    Tree->Items[node] = item;
    return node;
}

void TTreeWindow::Delete(Node node)
{
    QTreeWidgetItem* item = Tree->At(node);
    if (!item)
        return;
    // Deleting an item also deletes the items below it, so these go first, one by one; otherwise
    // Items would keep pointers to them.
    while (Node below = FirstChild(node))
        Delete(below);
    QSignalBlocker quiet(WidgetOf(*this));
    Tree->Items.erase(node);
    delete item;
}

void TTreeWindow::Clear()
{
    QSignalBlocker quiet(WidgetOf(*this));
    WidgetOf(*this).clear();
    // Last is not set back, so a number from before finds nothing instead of a new line.
    Tree->Items.clear();
}

TTreeWindow::Node TTreeWindow::GetSel() const
{
    QTreeWidgetItem* item = WidgetOf(*this).currentItem();
    // Qt can have a current item that is not selected; that counts as no selection.
    return item && item->isSelected() ? NodeOf(item) : 0;
}

void TTreeWindow::Select(Node node)
{
    QSignalBlocker quiet(WidgetOf(*this));
    WidgetOf(*this).setCurrentItem(Tree->At(node));
}

void TTreeWindow::Expand(Node node, bool open)
{
    if (QTreeWidgetItem* item = Tree->At(node))
        item->setExpanded(open);
}

std::string TTreeWindow::GetText(Node node) const
{
    QTreeWidgetItem* item = Tree->At(node);
    return item ? FromQt(item->text(0)) : "";
}

void TTreeWindow::SetText(Node node, std::string_view text)
{
    if (QTreeWidgetItem* item = Tree->At(node))
        item->setText(0, ToQt(text));
}

intptr_t TTreeWindow::GetItemData(Node node) const
{
    QTreeWidgetItem* item = Tree->At(node);
    return item ? intptr_t(item->data(0, DataRole).toLongLong()) : 0;
}

TTreeWindow::Node TTreeWindow::ParentOf(Node node) const
{
    QTreeWidgetItem* item = Tree->At(node);
    return item ? NodeOf(item->parent()) : 0;
}

TTreeWindow::Node TTreeWindow::FirstChild(Node node) const
{
    QTreeWidgetItem* item = node ? Tree->At(node) : WidgetOf(*this).invisibleRootItem();
    return item ? NodeOf(item->child(0)) : 0;
}

TTreeWindow::Node TTreeWindow::NextSibling(Node node) const
{
    QTreeWidgetItem* item = Tree->At(node);
    if (!item)
        return 0;
    // A line at the top level has no parent() in Qt, so the hidden root stands in. Behind the last
    // sibling child() gives null, and NodeOf makes it 0, which ends a walk.
    QTreeWidgetItem* above = item->parent() ? item->parent() : WidgetOf(*this).invisibleRootItem();
    return NodeOf(above->child(above->indexOfChild(item) + 1));
}
