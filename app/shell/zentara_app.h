#pragma once

#include "app/shell/modules.h"
#include "core/app/base_app.h"

class ZentaraApp : public zt5xbaseApp
{
public:
    explicit ZentaraApp(const ProgramModules& modules);

    void InitInstance() override;
    void Start(); // the document manager with all tools, then the main window
    void SetupViewChild(baseMDIChild& child, TView& view) override;
    void CreateGadgets(TControlBar& bar, bool viewGadgets) override;

private:
    ProgramModules Loaded;
};
