#include "core/grid/cells/control_mgr.h"

#include "core/grid/grid_pane.h"

#include <gtest/gtest.h>

TEST(ControlMgr, TellsItsControlsInTheOrderInWhichTheyCame)
{
    struct Control : CellControl
    {
        using CellControl::CellControl;
        void Draw(const CellItem&, TDC&, const TRect&) const override {}
    };
    GridPane pane(nullptr);
    ControlMgr controls;
    for (const int type : {103, 101, 102})
        controls.Register(std::make_unique<Control>(pane, CellType(type)));
    EXPECT_TRUE(controls.UnRegisterControl(CellType(101)));
    EXPECT_FALSE(controls.UnRegisterControl(CellType(101)));

    std::vector<int> told;
    for (CellType type = CellType::None; controls.EnumRegControls(type);)
        told.push_back(int(type));
    EXPECT_EQ(told, (std::vector{103, 102}));
    CellType unknown = CellType(101);
    EXPECT_FALSE(controls.EnumRegControls(unknown));
}
