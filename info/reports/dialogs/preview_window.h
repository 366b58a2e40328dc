#pragma once
// Shows the pages of a report, one or two at a time, in the place of the main window.

#include "platform/window/application.h"
#include "platform/window/frames/frame.h"

class TPrintout;
class ZTPreviewPage;

namespace cmd {
inline constexpr uint32_t PreviousPage = 24500, NextPage = 24501, OnePage = 24502, TwoPages = 24503;
inline constexpr uint32_t ClosePreview = 24505, PrintPreviewed = 24506;
} // namespace cmd

class ZTPreviewWin : public TDecoratedFrame
{
public:
    ZTPreviewWin(TPrintout& printout, TSize paper);

    bool Run(TWindow* mainWindow); // until it is closed; true when the pages shall be printed
    const std::string& PageText() const { return Numbers->Text(); }

    bool Find(TMessage& message) override;
    bool PreProcessMsg(TMessage& message) override;
    void Layout() override;

private:
    int LastShown() const { return First + TwoUp; }
    void ShowPages(int first, bool twoUp);
    void End(bool print);

    void PPR_Previous() { ShowPages(First - 1, TwoUp); }
    void PPR_Next() { ShowPages(First + 1, TwoUp); }
    void PPR_OneUp() { ShowPages(First, false); }
    void PPR_TwoUp() { ShowPages(First, true); }
    void PPR_Done() { End(false); }
    void CloseAndPrint() { End(true); }
    void PPR_PreviousEnable(TCommandEnabler& enabler) { enabler.Enable(First > 1); }
    void PPR_NextEnable(TCommandEnabler& enabler) { enabler.Enable(LastShown() < PageCount); }
    void PPR_OneUpEnable(TCommandEnabler& enabler) { enabler.SetCheck(!TwoUp); }
    void PPR_TwoUpEnable(TCommandEnabler& enabler);

    const int PageCount;
    const TSize Paper;
    int First = 1;
    bool TwoUp = false;
    ZTPreviewPage *Left, *Right;
    TTextGadget* Numbers;
    TModalLoop* Loop = nullptr;
};

// Where one sheet, or two, lie in a window of this size.
std::vector<TRect> LayoutPages(TSize window, TSize paper, int pages);
