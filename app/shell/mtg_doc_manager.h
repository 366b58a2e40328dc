#pragma once
// The document manager of a run. Until meetings can be opened it holds one plain document, so that windows, menus and
// show time can be used.

#include "platform/window/docview.h"

#include <string>

class zt5xbaseApp;

namespace cmd {
inline constexpr uint32_t NewDocument = 24330, CloseDocument = 24332;
}

class MtgDocManager : public TDocManager
{
public:
    explicit MtgDocManager(zt5xbaseApp& app);

    void Init();                         // how the main window is first shown
    void UpdateMtgShw();                 // the show modes changed
    TDocument* GetCurrentDoc() override; // or else the first open one

    bool Find(TMessage& message) override;

private:
    void CmInitUsrManager();
    void CmNew();
    void CmClose();
    void CeClose(TCommandEnabler& enabler);
    void EvUserName(uintptr_t, intptr_t name);
    void EvMtgName(uintptr_t, intptr_t name);
    void EvSubMtgName(uintptr_t, intptr_t name);

    zt5xbaseApp& App;
    TDocTemplate Plain;
};
