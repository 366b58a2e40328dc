#include "app/common/behaviors/timer_page.h"

#include "core/util/meanwhile.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/base/field_copy.h"
#include "info/pollscreens/screens/vote_painters.h"

#include <utility>

namespace topic {
constexpr uint32_t Timer = 8124100, OwnSettings = 8120030, ResponseFigure = 8124011, ResponseBar = 8124012;
constexpr uint32_t Missing = 8124014, MissingLimit = 8124015, Remaining = 8124021;
constexpr uint32_t TimeFigure = 8124031, TimeBar = 8124032, Seconds = 8124034;
} // namespace topic

namespace {

using Look = tWMTGLOOKFEEL0x05_tag;

constexpr int mostSeconds = 999, mostMissing = 30;
constexpr uint8_t missingShowsByItself = 2;
constexpr FieldRange timerFields[] = {
    {offsetof(Look, BarState), offsetof(Look, LocalSounds) - offsetof(Look, BarState)}};

} // namespace

TimerPage::TimerPage(BehaviorSheet& sheet, const TimerControls& controls)
    : BehaviorPage(sheet, {controls.Dialog, topic::Timer, controls.Fields}), Ids(controls)
{
    AddHelp(OwnSettings, topic::OwnSettings);
    AddHelp(Ids.ResponseFigure, topic::ResponseFigure);
    AddHelp(Ids.ResponseBar, topic::ResponseBar);
    AddHelp(Ids.TimeFigure, topic::TimeFigure);
    AddHelp(Ids.TimeBar, topic::TimeBar);
    AddHelp(Ids.Missing, topic::Missing);
    AddHelp(Ids.MissingLimit, topic::MissingLimit);
    AddHelp(Ids.Remaining, topic::Remaining);
    AddHelp(Ids.Seconds, topic::Seconds);
}

void TimerPage::SetupWindow()
{
    BehaviorPage::SetupWindow();
    SetUpNumber(Ids.SecondsSpin, 0, mostSeconds);
    SetUpNumber(Ids.MissingSpin, 1, mostMissing);
}

void TimerPage::ShowRecord()
{
    BehaviorPage::ShowRecord();
    ZTCheck(OwnSettings, Book.LookFeel.LocalTimer);
    UpdateControls();
}

void TimerPage::ControlUsed(uint32_t id)
{
    if (id == OwnSettings)
        UpdateControls();
}

void TimerPage::UpdateControls()
{
    const Meanwhile loading(Loading, true);
    const bool own = ZTIsChecked(OwnSettings);
    const Look& look = Book.LookFeel;
    const std::pair<uint32_t, int> checks[] = {
        {Ids.ResponseFigure, look.BarState & barstate::Figure},
        {Ids.ResponseBar, look.BarState & barstate::Bar},
        {Ids.TimeFigure, look.CountDown & barstate::Figure},
        {Ids.TimeBar, look.CountDown & barstate::Bar},
        {Ids.Missing, int(look.AutoNonResponders)},
        {Ids.Remaining, int(look.ShowRemaining)},
    };
    for (auto [id, on] : checks) {
        ZTCheck(id, own && on);
        EnableItem(id, own);
    }
    SetNumber(Ids.SecondsSpin, look.CountDownSeconds);
    SetNumber(Ids.MissingSpin, look.NonResponderLimit);
    for (uint32_t id : {Ids.Seconds, Ids.SecondsSpin, Ids.MissingLimit, Ids.MissingSpin})
        EnableItem(id, own);
    if (!own)
        for (uint32_t edit : {Ids.Seconds, Ids.MissingLimit})
            SetItemText(edit, "");
}

bool TimerPage::CheckControls()
{
    return !ZTIsChecked(OwnSettings) || BehaviorPage::CheckControls();
}

void TimerPage::ReadControls()
{
    BehaviorPage::ReadControls();
    Look& look = Book.LookFeel;
    look.LocalTimer = ZTIsChecked(OwnSettings);
    if (!look.LocalTimer)
        return CopyFields<Look>(look, _MtgLookFeel, timerFields);

    const auto state = [&](uint32_t figure, uint32_t bar) {
        return int16_t((ZTIsChecked(figure) ? barstate::Figure : 0) | (ZTIsChecked(bar) ? barstate::Bar : 0));
    };
    look.BarState = state(Ids.ResponseFigure, Ids.ResponseBar);
    look.CountDown = state(Ids.TimeFigure, Ids.TimeBar);
    look.CountDownSeconds = int16_t(GetNumber(Ids.SecondsSpin));
    look.AutoNonResponders = ZTIsChecked(Ids.Missing) ? missingShowsByItself : 0;
    look.NonResponderLimit = int8_t(GetNumber(Ids.MissingSpin));
    look.ShowRemaining = ZTIsChecked(Ids.Remaining);
}
