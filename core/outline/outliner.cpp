#include "core/outline/outliner.h"

#include "core/richtext/editor/editor_protocol.h"
#include "core/util/meeting/screen_zoom.h"

#include <algorithm>

constexpr int Indent = 15; // of each level

TOutliner::TOutliner(TWindow* parent, uint32_t id, const TRect& bounds)
    : TControl(parent, id, {}, bounds), Stack([this](int row) { return Measure(row); })
{
    ChangeStyle(WindowStyle::None, WindowStyle::TabStop | WindowStyle::VScroll | WindowStyle::SunkenEdge);
}

bool TOutliner::Find(TMessage& message)
{
    using Self = TOutliner;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvVScroll>(msg::VScroll),
        OnMessage<Self, &Self::EvButtonDown>(msg::LButtonDown),
        OnMessage<Self, &Self::EvButtonDown>(msg::RButtonDown), // the menu that follows is about this row
        OnMessage<Self, &Self::EvLButtonDblClk>(msg::LButtonDblClk),
        OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnMessage<Self, &Self::EvKillFocus>(msg::KillFocus),
    };
    return Answer(table, *this, message) || TControl::Find(message);
}

// The tree.

TNodeView* TOutliner::AddView(std::unique_ptr<TNodeView> view)
{
    return Views.emplace_back(std::move(view)).get();
}

TNode* TOutliner::AddNode(TNode* parent, std::unique_ptr<TNode> node, TNodeView* view)
{
    return InsertNode(parent, std::move(node), view, -1);
}

TNode* TOutliner::InsertNode(TNode* parent, std::unique_ptr<TNode> node, TNodeView* view, int index)
{
    TNode& above = parent ? *parent : Root;
    TNode::List& siblings = above.Below;
    node->Above = &above;
    node->Painter = view;
    above.HadChildren = true;
    bool inside = index >= 0 && index < int(siblings.size());
    return siblings.insert(inside ? siblings.begin() + index : siblings.end(), std::move(node))->get();
}

static auto PlaceAmong(const TNode::List& siblings, const TNode* node)
{
    return std::ranges::find(siblings, node, &std::unique_ptr<TNode>::get) - siblings.begin();
}

bool TOutliner::DeleteNode(TNode* node)
{
    if (!node || !node->Above)
        return false;
    TNode& parent = *node->Above;
    parent.Below.erase(parent.Below.begin() + PlaceAmong(parent.Below, node));
    ReorderNodes(parent);
    UpdateRows();
    return true;
}

void TOutliner::SetChildList(TNode* parent, TNode::List children, TNodeView* view)
{
    TNode& above = parent ? *parent : Root;
    above.HadChildren = true;
    above.Below.clear();
    for (std::unique_ptr<TNode>& child : children)
        AddNode(parent, std::move(child), view);
    UpdateRows();
}

void TOutliner::ClearList()
{
    DeleteNodes();
    UpdateRows();
}

void TOutliner::UpdateRows()
{
    Rows.clear();
    AddRows(Root);
    Selected = -1;
    Stack.SetCount(GetCount());
    Scrolled();
}

void TOutliner::AddRows(const TNode& parent)
{
    for (const std::unique_ptr<TNode>& node : parent.Children()) {
        Rows.push_back(node.get());
        if (node->IsOpen())
            AddRows(*node);
    }
}

// Rows.

TNode* TOutliner::GetNodeAtIndex(int row) const
{
    return row >= 0 && row < GetCount() ? Rows[row] : nullptr;
}

void TOutliner::SetSelIndex(int row)
{
    Selected = GetNodeAtIndex(row) ? row : -1;
    if (Selected >= 0)
        Stack.Show(row);
    Scrolled();
}

// A person selects a row.
void TOutliner::Select(int row)
{
    if (row == Selected || !GetNodeAtIndex(row))
        return;
    SetSelIndex(row);
    RowNoticed(notice::Selected);
}

int TOutliner::FindNode(int recId) const
{
    auto found = std::ranges::find(Rows, recId, &TNode::GetRecId);
    return found == Rows.end() ? -1 : int(found - Rows.begin());
}

int TOutliner::SelAtRecId(int id)
{
    int row = FindNode(id);
    if (row >= 0)
        SetSelIndex(row);
    return row;
}

bool TOutliner::MoveNodeAtIndex(int row, bool down)
{
    TNode* node = GetNodeAtIndex(row);
    if (!node)
        return false;
    TNode::List& siblings = node->Above->Below;
    auto from = PlaceAmong(siblings, node), to = from + (down ? 1 : -1);
    if (to < 0 || to >= std::ssize(siblings))
        return false;
    std::swap(siblings[from], siblings[to]);
    ReorderNodes(*node->Above);
    UpdateRows();
    return true;
}

void TOutliner::OpenChildList(int row)
{
    if (TNode* node = GetNodeAtIndex(row)) {
        node->SetOpen(true);
        UpdateRows();
        SetSelIndex(row);
    }
}

static void Close(TNode& node)
{
    node.SetOpen(false);
    for (const std::unique_ptr<TNode>& child : node.Children())
        Close(*child);
}

void TOutliner::CloseChildList(int row)
{
    if (TNode* node = GetNodeAtIndex(row)) {
        Close(*node);
        UpdateRows();
        SetSelIndex(row);
    }
}

void TOutliner::SetTopIndex(int row)
{
    Stack.ScrollTo(row);
    Scrolled();
}

TRect TOutliner::ItemRect(int row) const
{
    if (!GetNodeAtIndex(row) || row < Stack.Top() || row > Stack.PageForward(Stack.Top()) + 1)
        return {};
    int top = Stack.Y(row);
    return TRect(0, top, ClientRect().right, top + Stack.Height(row));
}

int TOutliner::Measure(int row) const
{
    const FixedScreenZoom zoom(ScreenZoom(*this));
    TNode& node = *Rows[row];
    return node.View() ? node.View()->GetHeight(node, ClientRect().Width() - Indent * node.Level()) : 0;
}

// Looks.

template <class Action>
void TOutliner::ForViews(Action action)
{
    for (const std::unique_ptr<TNodeView>& view : Views)
        action(*view);
    RecalcHeight();
}

void TOutliner::SetDefaultColor(const OutlineColors& colors)
{
    Colors = colors;
    ForViews([&](TNodeView& view) { view.SetDefaultColor(colors); });
}

void TOutliner::SetDefaultFont(const LOGFONT& font)
{
    ForViews([&](TNodeView& view) { view.SetDefaultFont(font); });
}

void TOutliner::SetLocks(const LockSet& locks)
{
    SetDefaultLocks(locks.Defaults);
    SetImportLocks(locks);
}

void TOutliner::SetDefaultLocks(const EdtDefaultLocks& locks)
{
    ForViews([&](TNodeView& view) { view.SetDefaultLocks(locks); });
}

void TOutliner::SetImportLocks(const EdtImportLocks& locks)
{
    ForViews([&](TNodeView& view) { view.SetImportLocks(locks); });
}

void TOutliner::SetNodeViewProp(IdString kind)
{
    ForViews([&](TNodeView& view) { view.SetIdString(kind); });
}

void TOutliner::SetEnableArrow(bool on)
{
    ForViews([&](TNodeView& view) { view.SetEnableArrow(on); });
}

void TOutliner::SetCheckable(bool on)
{
    ForViews([&](TNodeView& view) { view.SetCheckable(on); });
}

void TOutliner::ToggleScrollBar(bool show)
{
    ChangeStyle(WindowStyle::VScroll, show ? WindowStyle::VScroll : WindowStyle::None);
    Scrolled();
}

void TOutliner::RecalcHeight()
{
    Stack.ForgetHeights();
    Scrolled();
}

void TOutliner::ScrollItemIntoView()
{
    TRect row = ItemRect(Selected);
    if (Parent() && !row.IsEmpty())
        Parent()->SendEvent(msg::EditorCaretAt, row, Id());
}

void TOutliner::Paint(TDC& dc, bool, const TRect& area)
{
    const FixedScreenZoom zoom(ScreenZoom(*this));
    TRect client = ClientRect();
    dc.FillRect(area, ScreenColor(Colors.Background));
    int y = GetCount() ? Stack.Y(Stack.Top()) : 0;
    for (int i = Stack.Top(); i < GetCount() && y < client.bottom; i++) {
        TRect row(0, y, client.right, y + Stack.Height(i));
        y = row.bottom;
        if (!row.Touches(area))
            continue;
        TDCSaver saver(dc);
        const TNode& node = *Rows[i];
        if (i == Selected)
            dc.FillRect(row, ScreenColor(Colors.Text));
        if (node.View())
            node.View()->Paint(dc, {Indent * node.Level(), row.top, row.right, row.bottom}, node, i == Selected);
        if (i == Selected && HasFocus())
            dc.FocusRect(row);
    }
}

// Brings the scroll bar up to date with the rows, and the picture.
void TOutliner::Scrolled()
{
    if (!IsCreated())
        return;
    int last = Stack.LastTop();
    SetScroll(ScrollBar::Vertical,
              {.Min = 0, .Max = last, .Page = std::max(1, GetCount() - last), .Position = Stack.Top()});
    TWindow::Invalidate(false);
}

// Mouse and keyboard.

void TOutliner::EvSize()
{
    Stack.SetRoom(ClientRect().Height());
    RecalcHeight();
}

void TOutliner::EvVScroll(TScrollEvent& event)
{
    if (event.How == TScrollEvent::Kind::LineDown)
        Stack.ScrollDown();
    else if (event.How == TScrollEvent::Kind::LineUp)
        Stack.ScrollUp();
    else
        Stack.ScrollTo(event.Position);
    Scrolled();
}

bool TOutliner::ClickedTag(TPoint at)
{
    const TNode* node = GetSelectedNode();
    {
        const FixedScreenZoom zoom(ScreenZoom(*this));
        if (!node || !node->View() || !node->View()->IsOnTag(*node, at.x - Indent * node->Level()))
            return false;
    }
    RowNoticed(notice::Changed);
    return true;
}

void TOutliner::EvButtonDown(TMouseEvent& event)
{
    SetFocus();
    const int row = Stack.RowAt(event.At.y);
    Select(row);
    if (row >= 0 && event.Button != MouseButton::Right)
        ClickedTag(event.At);
}

void TOutliner::EvLButtonDblClk(TMouseEvent& event)
{
    // Its first click may have brought the row into sight, so that another one lies under the mouse now.
    const TNode* node = Stack.RowAt(event.At.y) < 0 ? nullptr : GetSelectedNode();
    if (!node || ClickedTag(event.At))
        return;
    if (node->HasChildList())
        node->IsOpen() ? CloseChildList(Selected) : OpenChildList(Selected);
    RowNoticed(notice::DoubleClicked);
}

void TOutliner::EvKeyDown(TKeyEvent& event)
{
    const TNode* node = GetSelectedNode();
    int from = std::max(Selected, 0), last = GetCount() - 1;
    switch (last < 0 ? 0 : event.Key) { // an empty one has nowhere to go
    case key::Up:
        if (!Stack.HidesStartOf(from))
            return Select(std::max(from - 1, 0));
        Stack.ScrollUp();
        return Scrolled();
    case key::Down:
        if (!Stack.HidesEndOf(from))
            return Select(std::min(Selected + 1, last));
        Stack.ScrollDown();
        return Scrolled();
    case key::PageUp:
        return Select(std::min(Stack.PageBack(from), std::max(from - 1, 0)));
    case key::PageDown:
        return Select(std::min(std::max(Stack.PageForward(from), from + 1), last));
    case key::Home:
        return Select(0);
    case key::End:
        return Select(last);
    case key::Left:
        if (node && node->IsOpen())
            return CloseChildList(Selected);
        break;
    case key::Right:
        if (node && node->HasChildList() && !node->IsOpen())
            return OpenChildList(Selected);
        break;
    default:
        break;
    }
    DefaultProcessing();
}

void TOutliner::EvSetFocus()
{
    TWindow::Invalidate(false);
    RowNoticed(notice::SetFocus);
}

void TOutliner::EvKillFocus()
{
    TWindow::Invalidate(false);
    RowNoticed(notice::KillFocus);
}
