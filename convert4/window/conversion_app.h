#pragma once
// The program that turns data of version 4 into meetings.

#include "core/app/base_app.h"

class TZt4to5App : public zt5xbaseApp
{
public:
    static bool IsInstalled(); // its modules are there
    TZt4to5App();

    void InitInstance() override;
    void InitMainWindow() override;
    void SetupViewChild(baseMDIChild&, TView&) override {} // it has no documents

    // "-unregister", or a beginning of it, takes the program's keys out of the registry; every other start enters them.
    static void ProcessCmdLine(const std::vector<std::string>& arguments);

private:
    static void RegisterInfo();
    static void UnRegisterInfo();
};
