#pragma once
// Says which program starts, and for whom it was installed. Goes by itself after ten seconds.

#include "core/dialogs/timer.h"
#include "platform/window/dialogs/dialog.h"

#include <optional>

class SplashDlg : public TDialog
{
public:
    explicit SplashDlg(TWindow* parent);
    void SetupWindow() override;
    void CleanupWindow() override;

private:
    TStatic Picture;
    std::optional<OneShotCommandTimer> Leave;
};
