#pragma once
// A list of entries that are partly nested: each parent opens and closes the entries below it. Tells its parent window
// like a list box: another row was selected, a row was double-clicked, the focus came or went. A click on the
// tag of a row selects it and tells `notice::Changed`; tagging is the parent's business.

#include "core/outline/node_view.h"
#include "core/outline/row_stack.h"
#include "platform/window/controls/controls.h"

class TOutliner : public TControl
{
public:
    TOutliner(TWindow* parent, uint32_t id, const TRect& bounds = {});

    TNodeView* AddView(std::unique_ptr<TNodeView> view);

    // The tree. What was added shows after UpdateRows. A null parent is the root.
    TNode* AddNode(TNode* parent, std::unique_ptr<TNode> node, TNodeView* view);
    TNode* InsertNode(TNode* parent, std::unique_ptr<TNode> node, TNodeView* view, int index); // among its siblings
    bool DeleteNode(TNode* node); // and all below it; nothing is selected afterwards
    void SetChildList(TNode* parent, TNode::List children, TNodeView* view); // in place of those it had
    void ClearList();
    void UpdateRows(); // nothing is selected afterwards

    // Rows.
    int GetCount() const { return int(Rows.size()); }
    TNode* GetNodeAtIndex(int row) const; // null when there is none
    TNode* GetSelectedNode() const { return GetNodeAtIndex(Selected); }
    int GetSelIndex() const { return Selected; } // -1: none
    void SetSelIndex(int row);                   // tells nobody
    int FindNode(int recId) const;               // its row, or -1
    int SelAtRecId(int id);                      // selects it, too
    bool DeleteNodeAtIndex(int row) { return DeleteNode(GetNodeAtIndex(row)); }
    bool MoveNodeAtIndex(int row, bool down); // by one place among its siblings
    void OpenChildList(int row);
    void CloseChildList(int row);
    int GetTopIndex() const { return Stack.Top(); }
    void SetTopIndex(int row);
    TRect ItemRect(int row) const; // empty while it is out of sight

    // Looks, of all views.
    void SetDefaultColor(const OutlineColors& colors);
    void SetDefaultFont(const LOGFONT& font);
    void SetDefaultFont(const tWFONTDESC_tag& desc) { SetDefaultFont(FontDescToLogFont(desc)); }
    void SetLocks(const LockSet& locks);
    void SetImportLocks(const EdtImportLocks& locks);
    void SetDefaultLocks(const EdtDefaultLocks& locks);
    void SetNodeViewProp(IdString kind);
    void SetEnableArrow(bool on);
    void SetCheckable(bool on); // whether rows show their tags
    void ToggleScrollBar(bool show);
    TColor GetCurrentBkgColor() const { return ScreenColor(Colors.Background); }
    void RecalcHeight(); // after texts or looks have changed
    void Invalidate(bool erase = true) { RecalcHeight(); }
    void ScrollItemIntoView(); // asks the parent to

    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;
    std::string GetClassName() override { return "TOutliner"; }

protected:
    // The children of `parent` were moved, or one was deleted.
    virtual void ReorderNodes(TNode& parent) {}
    // Tells the parent window.
    virtual void RowNoticed(int code) { Notify(code); }
    void DeleteNodes() { Root.Below.clear(); }

private:
    void AddRows(const TNode& parent);
    int Measure(int row) const;
    template <class Action>
    void ForViews(Action action);
    void Select(int row);
    void Scrolled();

    void EvSize();
    void EvVScroll(TScrollEvent& event);
    bool ClickedTag(TPoint at);
    void EvButtonDown(TMouseEvent& event);
    void EvLButtonDblClk(TMouseEvent& event);
    void EvKeyDown(TKeyEvent& event);
    void EvSetFocus();
    void EvKillFocus();

    TNode Root;
    std::vector<std::unique_ptr<TNodeView>> Views;
    std::vector<TNode*> Rows;
    RowStack Stack;
    int Selected = -1;
    OutlineColors Colors;
};
