#pragma once
// The page for what a vote screen shows beside its question. It edits the sheet's look and feel.

#include "app/common/behaviors/behavior_sheet.h"

struct TimerControls
{
    uint32_t Dialog;
    uint32_t ResponseFigure, ResponseBar, TimeFigure, TimeBar; // check boxes, as the next two
    uint32_t Missing, Remaining;
    uint32_t Seconds, SecondsSpin, MissingLimit, MissingSpin;
    std::span<const BehaviorField> Fields = {}; // of the tool's record, where the page has any
};

class TimerPage : public BehaviorPage
{
public:
    static constexpr uint32_t OwnSettings = 7458; // the check box that every such page has

    TimerPage(BehaviorSheet& sheet, const TimerControls& controls);
    void SetupWindow() override;

protected:
    void ShowRecord() override;
    void ReadControls() override;
    bool CheckControls() override;
    void ControlUsed(uint32_t id) override;

private:
    void UpdateControls();

    TimerControls Ids;
};
