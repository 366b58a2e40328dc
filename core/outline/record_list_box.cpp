#include "core/outline/record_list_box.h"

constexpr NodePictures Marks{
    .Open = 10008, .Closed = 10006, .Node = 10004, .Checked = 10010, .Unchecked = 10012, .Arrow = 10016};

int SelectorListBox::ToggleItem(int row)
{
    TNode* node = GetNodeAtIndex(row);
    if (!node)
        return -1;
    node->SetTagged(!node->IsTagged());
    Invalidate(false);
    return row;
}

bool SelectorListBox::GetTagState(int row) const
{
    const TNode* node = GetNodeAtIndex(row);
    return node && node->IsTagged();
}

void SelectorListBox::NumberNodes(TNode& parent)
{
    for (size_t i = 0; i < parent.Children().size(); i++)
        parent.Children()[i]->SetOrder(int(i));
}

static std::unique_ptr<TNodeView> Marked(std::unique_ptr<TNodeView> view)
{
    view->SetPictures(Marks);
    return view;
}

AgendaListBox::AgendaListBox(TWindow* parent, uint32_t id, const TRect& bounds)
    : RecordListBox(parent, id, bounds, Marked(std::make_unique<LabelView>()))
{
    ChangeStyle(WindowStyle::SunkenEdge, WindowStyle::None);
}

void AgendaListBox::RowNoticed(int code)
{
    if (code == notice::Selected || code == notice::SetFocus)
        ScrollItemIntoView();
    RecordListBox::RowNoticed(code);
}

StemListBox::StemListBox(TWindow* parent, uint32_t id, const TRect& bounds)
    : RecordListBox(parent, id, bounds, Marked(std::make_unique<LabelView>()))
{
    ChangeStyle(WindowStyle::SunkenEdge, WindowStyle::None);
}

void StemListBox::LoadItems(std::span<const tWSTEM0x01_tag> stems, std::span<const PostFixItem> behind)
{
    LoadItems(stems);
    for (int row = 0; row < GetCount(); row++) {
        TNode& node = *GetNodeAtIndex(row);
        node.TNode::SetTagged(false);
        if (size_t(row) < behind.size())
            node.PostFix = behind[size_t(row)];
    }
    RecalcHeight();
}

PickemListBox::PickemListBox(TWindow* parent, uint32_t id, const TRect& bounds)
    : RecordListBox(parent, id, bounds, Marked(std::make_unique<NameView>()))
{
}
