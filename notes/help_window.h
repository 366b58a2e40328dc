#pragma once
// The help window: all books and their pages at the left, the chosen page at the right.

#include "notes/help_shelf.h"
#include "notes/page_view.h"
#include "platform/window/controls/controls.h"
#include "platform/window/frames/frame.h"

#include <vector>

class HelpWindow : public TDecoratedFrame
{
public:
    HelpWindow(HelpShelf shelf, uint32_t topic);
    void ShowShelf(HelpShelf shelf, uint32_t topic);

    bool Find(TMessage& message) override;
    void SetupWindow() override;
    void Layout() override;

private:
    void FillTree();
    void Open(uint32_t topic); // remembers the way back
    void ShowTopic(uint32_t topic);
    void EvChosen();
    void CmBack();
    void CeBack(TCommandEnabler& enabler);

    HelpShelf Shelf;
    std::vector<uint32_t> Seen; // the way here; the topic shown stands last
    TTreeWindow* Tree;
    PageView* View;
};
