#pragma once
// The keypad test: a field for each keypad of the port table, which lights up when that keypad is heard.

#include "app/polling/keypads/keypad_driver.h"
#include "app/polling/keypads/vote_loan.h"
#include "info/workspace/views/base_view.h"

#include <map>
#include <optional>
#include <span>

class Timer;

// Its document has no file. One that is open comes to the front. Null, after a message, when it cannot run.
zt5xbsedoc* OpenKeypadTest(MtgDocManager& manager, int runMode);

class KeypadTestView : public ztbseview
{
public:
    explicit KeypadTestView(zt5xbsedoc& document); // not OK without keypads
    ~KeypadTestView() override;

    const std::map<KeypadId, int>& Heard() const { return Keys; } // each with its last key

    std::vector<uint32_t> GetToolBarIds() override;
    bool Find(TMessage& message) override;
    bool CanClose() override { return TWindowView::CanClose(); } // nothing can be lost
    void SetupWindow() override;
    void CleanupWindow() override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;

private:
    bool Listen();
    void ArmDriverCheck();
    void PaintPort(TDC& dc, const TRect& place, std::span<const KeypadId> keypads) const;
    TColor Colour(int number) const;

    void EvVotesReady();
    void EvDriverCheck();
    void EvSize();
    bool VnKeypadsChanged();
    bool VnLook();
    void CmAdvance();
    void CmEnd() { CloseWindow(); }
    void CmAgain();

    VoteLoan Loan;
    std::unique_ptr<Timer> DriverCheck;
    std::vector<KeypadId> Keypads;
    std::map<KeypadId, int> Keys;
    std::optional<KeyPress> Last;
};
