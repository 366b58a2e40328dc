#pragma once
// The help window: a list of all pages at the left, the chosen one at the right.

#include "notes/page_view.h"
#include "platform/window/controls.h"
#include "platform/window/frame.h"

#include <vector>

class HelpWindow : public TFrameWindow
{
public:
    HelpWindow(std::vector<HelpPage> pages, uint32_t topic);
    void ShowPages(std::vector<HelpPage> pages, uint32_t topic);

    bool Find(TMessage& message) override;
    void SetupWindow() override;

protected:
    void Layout() override;

private:
    void Open(uint32_t topic); // remembers the way back
    void ShowTopic(uint32_t topic);
    void EvChosen();
    void CmBack();
    void CeBack(TCommandEnabler& enabler);

    std::vector<HelpPage> Pages;
    std::vector<uint32_t> Seen; // the way here; the page shown stands last
    TListBox* List;
    PageView* View;
};

// One page in front of everything, closed by a key, a click or a look elsewhere.
class HelpPopup : public TFrameWindow
{
public:
    HelpPopup(const HelpPage& page);
    bool PreProcessMsg(TMessage& message) override;
    bool Find(TMessage& message) override;
    void SetupWindow() override;

private:
    void EvActivate(uintptr_t active, intptr_t);
    HelpPage Page;
    PageView* View;
};
