#pragma once

#include "app/polling/keypads/vote_loan.h"
#include "app/shell/modules.h"
#include "core/app/base_app.h"

class ZentaraApp : public zt5xbaseApp, public VoteLender
{
public:
    explicit ZentaraApp(const ProgramModules& modules);
    ~ZentaraApp() override;

    void InitInstance() override;
    void Start(); // the document manager with all tools, then the main window
    void SetupViewChild(baseMDIChild& child, TView& view) override;
    void CreateGadgets(TControlBar& bar, bool viewGadgets) override;

    VoteLoan AcquireVoteManager(TWindowHandle window) override;
    bool Find(TMessage& message) override;

private:
    intptr_t EvConsolidate(uintptr_t, intptr_t request);
    TDocument* EvKeypadTest(uintptr_t runMode, intptr_t);
    void EvActiveRosterChanged();

    ProgramModules Loaded;
    std::unique_ptr<VoteManager> Votes; // made for the first poll
};
