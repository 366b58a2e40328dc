#pragma once
// The outlines that show the records of the tools: topics of an agenda, items of a list, names to pick from. Each node
// holds a copy of its record; its tag is the record's own mark.

#include "core/outline/outliner.h"
#include "records/agenda.h"
#include "records/names.h"
#include "records/stem.h"

#include <span>

// An outline whose rows can be tagged and moved. The view around it offers only what is allowed.
class SelectorListBox : public TOutliner
{
public:
    using TOutliner::TOutliner;

    bool MoveUp(int row) { return MoveNodeAtIndex(row, false); }
    bool MoveDown(int row) { return MoveNodeAtIndex(row, true); }
    int ToggleItem(int row); // the row, or -1
    bool GetTagState(int row) const;

    struct Actions
    {
        bool Toggle = true, Rename = true, Insert = true, Delete = true, Reorder = true, Edit = true;
    };
    Actions Allowed;
    int AccessLevel = 4;

protected:
    static void NumberNodes(TNode& parent); // gives the records their place as order
};

// Where text and mark of a record lie.
template <class Record>
struct OutlineFields;

template <>
struct OutlineFields<tWAGNTOPIC0x01_tag>
{
    static auto& Text(auto& topic) { return topic.Text; }
    static bool Shown(const tWAGNTOPIC0x01_tag& topic) { return topic.Ticked; }
    static void Show(tWAGNTOPIC0x01_tag& topic, bool on) { topic.Ticked = on; }
};

template <>
struct OutlineFields<tWSTEM0x01_tag>
{
    static auto& Text(auto& stem) { return stem.Text; }
    static bool Shown(const tWSTEM0x01_tag& stem) { return stem.Active; }
    static void Show(tWSTEM0x01_tag& stem, bool on) { stem.Active = on; }
};

template <>
struct OutlineFields<tWPICKEMNAME_tag>
{
    static auto& Text(auto& name) { return name.Name; }
    static bool Shown(const tWPICKEMNAME_tag& name) { return name.Active; }
    static void Show(tWPICKEMNAME_tag& name, bool on) { name.Active = on; }
};

template <class Record>
class RecordNode : public TNode
{
public:
    using Fields = OutlineFields<Record>;

    explicit RecordNode(const Record& record) : Item(record) { TNode::SetTagged(Fields::Shown(record)); }

    void SetTagged(bool on) override
    {
        TNode::SetTagged(on);
        Fields::Show(Item, on);
    }
    int GetRecId() const override { return Item.Id; }
    std::string_view GetText() const override { return Fields::Text(Item); }
    void SetText(std::string_view text) { Fields::Text(Item) = text; } // cut to the record's field
    int GetOrder() const override { return Item.Order; }
    void SetOrder(int order) override { Item.Order = int16_t(order); }

    Record Item;
};
using AgnNode = RecordNode<tWAGNTOPIC0x01_tag>;
using StemNode = RecordNode<tWSTEM0x01_tag>;
using PickemNode = RecordNode<tWPICKEMNAME_tag>;

enum class Load
{
    All,
    ShownOnly
};

// Fills itself from an array of records, in their order.
template <class Record>
class RecordListBox : public SelectorListBox
{
public:
    void LoadItems(std::span<const Record> records, Load which = Load::All)
    {
        DeleteNodes();
        for (const Record& record : records)
            if (which == Load::All || OutlineFields<Record>::Shown(record))
                AddNode(nullptr, std::make_unique<RecordNode<Record>>(record), &View);
        UpdateRows();
    }
    RecordNode<Record>* GetItem(int row) const { return static_cast<RecordNode<Record>*>(GetNodeAtIndex(row)); }

protected:
    RecordListBox(TWindow* parent, uint32_t id, const TRect& bounds, std::unique_ptr<TNodeView> view)
        : SelectorListBox(parent, id, bounds), View(*AddView(std::move(view)))
    {
    }
    TNodeView& View;
};

class AgendaListBox : public RecordListBox<tWAGNTOPIC0x01_tag>
{
public:
    AgendaListBox(TWindow* parent, uint32_t id, const TRect& bounds = {});

protected:
    void ReorderNodes(TNode& parent) override { NumberNodes(parent); }
    void RowNoticed(int code) override; // keeps the selected row in sight of the window around
};

class StemListBox : public RecordListBox<tWSTEM0x01_tag>
{
public:
    StemListBox(TWindow* parent, uint32_t id, const TRect& bounds = {});

    using RecordListBox::LoadItems;
    // With a text at the right-hand end of each row; all rows start untagged.
    void LoadItems(std::span<const tWSTEM0x01_tag> stems, std::span<const PostFixItem> behind);

protected:
    void ReorderNodes(TNode& parent) override { NumberNodes(parent); }
};

// Moving a name changes its row, not its order.
class PickemListBox : public RecordListBox<tWPICKEMNAME_tag>
{
public:
    PickemListBox(TWindow* parent, uint32_t id, const TRect& bounds = {});
};
