/*
 * Lets the user edit a copy of the mode settings on four property pages and hands the copy back
 * only after OK. Each page has a table that ties check boxes to byte offsets in the record, so the
 * base page loads and stores them without knowing the fields. SetupWindow carries the record into
 * the controls and Apply carries the controls into the record. Derived pages add the values that
 * are not plain check boxes and decide which controls are enabled, which is worked out again after
 * each command.
 */
#include "info/settings/show_modes_sheet.h"

#include "core/dialogs/bases/property_sheet.h"
#include "records/settings.h"

#include <cstddef>

namespace {

namespace dialog {
constexpr uint32_t Bars = 1878, Windows = 1879, Mouse = 1880, Other = 1881;
}
namespace text {
constexpr uint32_t Caption = 19652;
}

using Modes = tWAPPMODE0x01_tag;

// A check box, the byte that it shows, and its help.
struct Switch
{
    uint32_t Control;
    size_t Offset;
    uint32_t Topic;
};

// The page keeps a reference to the record and a span over the table, so both must outlive it. The
// tables here are static, and the record is declared before the pages in RunMtgshw.
class MtgModePage : public ZTPropertyPage
{
public:
    MtgModePage(TPropertySheet& sheet, uint32_t templateId, uint32_t topic, Modes& modes,
                std::span<const Switch> switches)
        : ZTPropertyPage(sheet, templateId), Edited(modes), Help{{topic, 0, templateId}}, Switches(switches)
    {
        // The first help row covers the page itself; each switch then adds one for its own box.
        for (const Switch& one : switches)
            Help.push_back({one.Topic, 0, one.Control});
    }

    void SetupWindow() override
    {
        ZTPropertyPage::SetupWindow();
        for (const Switch& one : Switches)
            ZTCheck(one.Control, ByteOf(one));
        // This reads the check boxes, so it must follow the loop that sets them.
        EnableDependents();
    }

    void EvCommand(uint32_t id, int code) override
    {
        // Runs for every command, whichever control sent it, so derived pages need no handler of
        // their own for each box.
        EnableDependents();
        ZTPropertyPage::EvCommand(id, code);
    }

    bool Apply(TNotify&) override
    {
        // A disabled box is read like any other, so its state is stored too.
        for (const Switch& one : Switches)
            ByteOf(one) = ZTIsChecked(one.Control);
        return true;
    }

    std::span<const THelpContext> HelpRows() const override { return Help; }

protected:
    virtual void EnableDependents() {}
    void AddHelp(uint32_t topic, std::initializer_list<uint32_t> controls)
    {
        for (uint32_t control : controls)
            Help.push_back({topic, 0, control});
    }

    Modes& Edited;

private:
    // The offset counts bytes from the start of the record. Apply writes exactly one byte through
    // this reference, so a field listed in a table must be one byte wide; of a wider one only the
    // first byte would change.
    uint8_t& ByteOf(const Switch& one) { return reinterpret_cast<uint8_t*>(&Edited)[one.Offset]; }

    std::vector<THelpContext> Help;
    std::span<const Switch> Switches;
};

class MtgModeMenu : public MtgModePage
{
public:
    MtgModeMenu(TPropertySheet& sheet, Modes& modes) : MtgModePage(sheet, dialog::Bars, 8215200, modes, Table) {}

private:
    static constexpr uint32_t ToolBar = 6938, EditBar = 6937, AtTop = 6936;
    static constexpr uint32_t ShowToolBar = 6942, ShowEditBar = 6941, ShowAtTop = 6940;
    // The design and show time boxes for the same bar share a help topic, such as 8215212 for both
    // tool bars. The table is static, so it can be passed to the base constructor before this
    // object is complete.
    static constexpr Switch Table[] = {
        {6939, offsetof(Modes, Design.MenuBar), 8215211},
        {ToolBar, offsetof(Modes, Design.ToolBar), 8215212},
        {EditBar, offsetof(Modes, Design.EditBar), 8215213},
        {AtTop, offsetof(Modes, Design.AtTop), 8215214},
        {6935, offsetof(Modes, Design.StatusBar), 8215216},
        {ShowToolBar, offsetof(Modes, Showtime.ToolBar), 8215212},
        {ShowEditBar, offsetof(Modes, Showtime.EditBar), 8215213},
        {ShowAtTop, offsetof(Modes, Showtime.AtTop), 8215214},
        {6934, offsetof(Modes, Showtime.StatusBar), 8215216},
    };

    void EnableDependents() override
    {
        // The position matters only while the tool bar or the edit bar is shown. The menu bar and
        // status bar have no say in it, and the two groups are judged separately.
        EnableItem(AtTop, ZTIsChecked(ToolBar) || ZTIsChecked(EditBar));
        EnableItem(ShowAtTop, ZTIsChecked(ShowToolBar) || ZTIsChecked(ShowEditBar));
    }
};

class MtgModeWindow : public MtgModePage
{
public:
    MtgModeWindow(TPropertySheet& sheet, Modes& modes) : MtgModePage(sheet, dialog::Windows, 8215100, modes, Table)
    {
        // These three buttons stand for one field, so they cannot be in the table and get their
        // help rows here.
        AddHelp(8215131, {Maximized});
        AddHelp(8215132, {Normal});
        AddHelp(8215133, {Minimized});
    }

    void SetupWindow() override
    {
        MtgModePage::SetupWindow();
        // 0 checks Minimized, 1 checks Normal, and any other value checks Maximized.
        ZTCheck(Edited.MainWindow == 0 ? Minimized : Edited.MainWindow == 1 ? Normal : Maximized, true);
    }

    bool Apply(TNotify& notify) override
    {
        // The reverse of SetupWindow: 2 for Maximized, otherwise 1 or 0 from Normal. A record that
        // came with 5 is shown as maximized and stored as 2.
        Edited.MainWindow = ZTIsChecked(Maximized) ? 2 : ZTIsChecked(Normal);
        return MtgModePage::Apply(notify);
    }

private:
    static constexpr uint32_t Maximized = 6947, Normal = 6946, Minimized = 6945;
    static constexpr Switch Table[] = {
        {6951, offsetof(Modes, DesignMaximised), 8215111},
        {6950, offsetof(Modes, SingleTool), 8215113},
        {6949, offsetof(Modes, SingleDesignFile), 8215114},
        {6948, offsetof(Modes, SingleEditor), 8215115},
    };
};

class MtgModeMouse : public MtgModePage
{
public:
    MtgModeMouse(TPropertySheet& sheet, Modes& modes) : MtgModePage(sheet, dialog::Mouse, 8215300, modes, Table)
    {
        // Both sliders are members with initializers, so they exist by the time this body asks for
        // their ids.
        AddHelp(8215321, {Wake.Id(), 6960, 6962, 6963});
        AddHelp(8215322, {Delay.Id(), 6961, 6964, 6965});
    }

    void SetupWindow() override
    {
        MtgModePage::SetupWindow();
        // The range goes in before the position, so that a negative position already lies within
        // it. The two sliders differ: this one has nine places, the other eight.
        Wake.SetRange(-3, 5);
        Wake.SetPosition(Edited.PointerWake);
        Delay.SetRange(-3, 4);
        Delay.SetPosition(Edited.PointerDelay);
    }

    bool Apply(TNotify& notify) override
    {
        Edited.PointerWake = int16_t(Wake.GetPosition());
        Edited.PointerDelay = int16_t(Delay.GetPosition());
        return MtgModePage::Apply(notify);
    }

private:
    // The ids from 6958 to 6965 must stay consecutive: they are the two sliders and the six
    // controls that share their help rows, and EnableDependents walks them as one range.
    static constexpr uint32_t Stays = 6956, ToCorner = 6954, FirstOfSliders = 6958, LastOfSliders = 6965;
    static constexpr Switch Table[] = {
        {Stays, offsetof(Modes, PointerStays), 8215311},
        {ToCorner, offsetof(Modes, PointerToCorner), 8215315},
    };

    void EnableDependents() override
    {
        // While the Stays box is checked, the corner box and both sliders with their companions
        // are disabled.
        EnableItem(ToCorner, !ZTIsChecked(Stays));
        for (uint32_t id = FirstOfSliders; id <= LastOfSliders; ++id)
            EnableItem(id, !ZTIsChecked(Stays));
    }

    TSlider Wake{this, 6958}, Delay{this, 6959};
};

constexpr Switch OtherSwitches[] = {
    {6966, offsetof(Modes, ConfirmExit), 8215411},
    {6969, offsetof(Modes, DisplayNotice), 8215412},
    {6970, offsetof(Modes, SpellCheckInShowtime), 8215413},
};

} // namespace

bool RunMtgshw(tWAPPMODE0x01_tag& modes, TWindow* parent)
{
    // The pages write into this copy when they are applied, so leaving the sheet any other way
    // than by OK drops the changes.
    Modes edited = modes;
    ZTPropertySheet sheet(parent, text::Caption, {.HelpButton = true, .ApplyButton = false});
    MtgModeMenu bars(sheet, edited);
    MtgModeWindow windows(sheet, edited);
    MtgModeMouse mouse(sheet, edited);
    MtgModePage other(sheet, dialog::Other, 8215400, edited, OtherSwitches);
    if (sheet.Execute() != control::Ok)
        return false;
    modes = edited;
    return true;
}
