#pragma once
// The cell controls of one pane, by the type of the cells that they serve.

#include "core/grid/cells/cell_control.h"

#include <memory>
#include <vector>

class ControlMgr
{
public:
    bool Register(std::unique_ptr<CellControl> control); // false when its type is taken
    CellControl* GetControlFromID(CellType type) const;  // null when there is none
    bool UnRegisterControl(CellType type);
    void UnRegisterAll() { Controls.clear(); }
    int GetRegControlCount() const { return static_cast<int>(Controls.size()); }
    // From None to the first type, from each to the next; None and false behind the last.
    bool EnumRegControls(CellType& type) const;

private:
    std::vector<std::unique_ptr<CellControl>> Controls;
};
