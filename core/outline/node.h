#pragma once
// One entry of an outline, with the entries below it.

#include "core/richtext/text_layout.h"

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

class TNodeView;

class TNode
{
public:
    using List = std::vector<std::unique_ptr<TNode>>;

    TNode() = default;
    virtual ~TNode() = default;
    TNode(const TNode&) = delete;
    TNode& operator=(const TNode&) = delete;

    TNode* Parent() const { return Above; }
    const List& Children() const { return Below; } // as they stand on the screen, from the top
    int Level() const { return Above && Above->Above ? Above->Level() + 1 : 0; }
    TNodeView* View() const { return Painter; }

    // Shows whether it is open, also when its last child has gone.
    bool HasChildList() const { return HadChildren; }
    bool IsOpen() const { return Open; }
    void SetOpen(bool open) { Open = open; }

    bool IsTagged() const { return Tagged; }
    virtual void SetTagged(bool on) { Tagged = on; }

    // What the record behind it says.
    virtual int GetRecId() const { return -1; }
    virtual std::string_view GetText() const { return {}; }
    virtual int GetOrder() const { return -1; }
    virtual void SetOrder(int order) {}

    std::optional<PostFixItem> PostFix; // shown at the right-hand end of the row

private:
    friend class TOutliner;
    TNode* Above = nullptr;
    TNodeView* Painter = nullptr;
    List Below;
    bool HadChildren = false, Open = false, Tagged = false;
};
