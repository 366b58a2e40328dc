#include "core/grid/control_mgr.h"

bool ControlMgr::Register(std::unique_ptr<CellControl> control)
{
    if (GetControlFromID(control->Type()))
        return false;
    Controls.push_back(std::move(control));
    return true;
}

CellControl* ControlMgr::GetControlFromID(CellType type) const
{
    for (const std::unique_ptr<CellControl>& control : Controls)
        if (control->Type() == type)
            return control.get();
    return nullptr;
}
