// The page for what a vote screen shows of responses and time.

#include "info/settings/look_feel/look_feel_page.h"

namespace {

namespace dialog {
constexpr uint32_t CountDown = 1913;
}
constexpr uint32_t ToolHelp = 1920;
constexpr uint32_t CountFigure = 7437, CountBar = 7438, ListMissing = 7440, Remaining = 7445;
constexpr uint32_t TimeFigure = 7447, TimeBar = 7448;
// Figure and Bar are bits that can be joined: 3 stands for both, 0 for neither.
constexpr int Figure = 1, Bar = 2, OpensByItself = 2;

using Record = tWMTGLOOKFEEL0x05_tag;
// The part runs from BarState up to LocalSounds, without the latter. It depends on the order of
// the record's fields: one put between the two becomes part of this page's data.
constexpr LookPart TimerPart = {
    &Record::LocalTimer, {{offsetof(Record, BarState), offsetof(Record, LocalSounds) - offsetof(Record, BarState)}}};

// An edit with its arrows.
struct NumberField
{
    // The arrows must have the id that follows the edit's, as with 7449 and 7450. Edit is declared
    // first, so it exists when Spin is given its address.
    NumberField(TWindow* page, uint32_t id, int low, int high) : Edit(page, id), Spin(page, id + 1, &Edit)
    {
        Spin.SetRange(low, high);
    }
    void Show(int value, bool usable)
    {
        Spin.SetPos(value);
        Edit.Enable(usable);
        Spin.Enable(usable);
    }
    // Where the text is not valid, as it can be halfway through typing, the caller's value is
    // kept.
    int Value(int otherwise) { return Edit.IsValid() ? std::atoi(Edit.GetText().c_str()) : otherwise; }

    TEdit Edit;
    TUpDown Spin;
};

// Data goes both ways as a whole: TransferToControls shows all fields of Copy, and EvCommand reads
// all of them back, whichever control has changed.
class LAFCntTimers : public LAFPage
{
public:
    explicit LAFCntTimers(MtgLAFPropDlg& sheet) : LAFPage(sheet, dialog::CountDown, &TimerPart, ToolHelp)
    {
        AddHelp(8124000, {dialog::CountDown});
        AddHelp(8124100, {ToolHelp});
        AddHelp(8124011, {CountFigure});
        AddHelp(8124012, {CountBar});
        AddHelp(8124014, {ListMissing});
        AddHelp(8124015, {Missing.Edit.Id(), Missing.Spin.Id()});
        AddHelp(8124021, {Remaining});
        AddHelp(8124031, {TimeFigure, Seconds.Edit.Id(), Seconds.Spin.Id()});
        AddHelp(8124032, {TimeBar});
    }

    void EvCommand(uint32_t id, int code) override
    {
        // Since all controls are read at once, a notice that came while they were still being
        // filled would overwrite fields of Copy not yet shown. Such notices are turned away before
        // anything is read.
        if (IsShowing() || !IsVisible() || (code != notice::Clicked && code != notice::Changed))
            return;
        Copy.BarState = BitsOf(CountFigure, CountBar);
        Copy.CountDown = BitsOf(TimeFigure, TimeBar);
        Copy.ShowRemaining = ZTIsChecked(Remaining);
        Copy.AutoNonResponders = ZTIsChecked(ListMissing) ? OpensByItself : 0;
        Copy.NonResponderLimit = int8_t(Missing.Value(Copy.NonResponderLimit));
        Copy.CountDownSeconds = int16_t(Seconds.Value(Copy.CountDownSeconds));
        Edited();
    }

private:
    int16_t BitsOf(uint32_t figure, uint32_t bar) const
    {
        // With only the bar ticked this gives 0 * 1 + 1 * 2 = 2.
        return int16_t(ZTIsChecked(figure) * Figure + ZTIsChecked(bar) * Bar);
    }

    void TransferToControls() override
    {
        // Any nonzero AutoNonResponders shows as ticked, while EvCommand writes 2 for it. The
        // unary plus makes a plain int of the member.
        const std::pair<uint32_t, int> boxes[] = {
            {CountFigure, Copy.BarState & Figure}, {CountBar, Copy.BarState & Bar},
            {TimeFigure, Copy.CountDown & Figure}, {TimeBar, Copy.CountDown & Bar},
            {Remaining, +Copy.ShowRemaining},      {ListMissing, +Copy.AutoNonResponders},
        };
        for (auto [id, on] : boxes) {
            ZTCheck(id, on);
            EnableItem(id, IsEditable());
        }
        Missing.Show(Copy.NonResponderLimit, IsEditable());
        Seconds.Show(Copy.CountDownSeconds, IsEditable());
    }

    NumberField Missing{this, 7449, 1, 30}, Seconds{this, 7443, 0, 999};
};

} // namespace

void AddCountDownPage(MtgLAFPropDlg& sheet)
{
    new LAFCntTimers(sheet);
}
