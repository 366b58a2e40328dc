#include "core/grid/cells/control_mgr.h"

#include <algorithm>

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

bool ControlMgr::UnRegisterControl(CellType type)
{
    return std::erase_if(Controls, [type](const auto& control) { return control->Type() == type; }) > 0;
}

bool ControlMgr::EnumRegControls(CellType& type) const
{
    auto next = Controls.begin();
    if (type != CellType::None) {
        next = std::ranges::find(Controls, type, &CellControl::Type);
        next += next != Controls.end();
    }
    type = next == Controls.end() ? CellType::None : (*next)->Type();
    return type != CellType::None;
}
