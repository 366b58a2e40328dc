#pragma once

#include "info/meetings/sheet/base_page.h"

// Leads to the settings of the whole system.
class StartupPage : public ActionPage
{
public:
    explicit StartupPage(UserDlg& sheet);

    bool Applies() const override;

private:
    bool MayEnter() override;
    void Refresh(bool entered) override;
    void Run(uint32_t action) override;
    void DoAccess();
};
