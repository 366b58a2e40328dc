/*
 * Supplies the cell controls of the roster sheet: a check box that toggles in place, and edit
 * fields for name, weight, port and address. Before an edit, the name and weight fields ask the
 * view whether it is allowed; the weight, port and address fields validate what was typed, by the
 * sheet's keypad table where that matters. A refusal shows its message and returns false.
 * MakeParCellControls builds one control for each cell type, for the grid pane to register.
 */
#include "app/roster/views/par_cells.h"

#include "app/roster/data/keypad_table.h"
#include "app/roster/views/par_grid.h"
#include "core/app/base_app.h"
#include "core/grid/grid_font.h"
#include "info/workspace/keypad_ports.h"
#include "platform/draw/colors.h"
#include "platform/host/number_text.h"

namespace text {
constexpr uint32_t AddressNotServed = 19421, AddressMissing = 19422, AddressZero = 19423;
constexpr uint32_t PortNotActive = 19424, PortMissing = 19425, WeightOutOfRange = 19426, WeightMissing = 19427;
constexpr uint32_t NumberOutOfRange = 20098;
} // namespace text

namespace {

constexpr std::string_view Ticked = "1", Unticked = "0";

class ParActiveCtrl : public CellControl
{
public:
    explicit ParActiveCtrl(GridPane& pane) : CellControl(pane, parcell::Check) {}

    // The look depends on the cell's text alone: "1" gets a tick, anything else an empty box.
    void Draw(const CellItem& item, TDC& dc, const TRect& cell) const override
    {
        const TRect box = BoxIn(cell);
        dc.FillRect(cell, ColorOf(SystemColor::Window));
        dc.FrameRect(box, ColorOf(SystemColor::DarkShadow));
        if (item.Text != Ticked)
            return;
        // Scales the tick with the box. In a box 24 wide and high, at(3, 6) lies 6 to the right
        // and 12 down.
        const auto at = [&](int x, int y) { // in twelfths
            return TPoint{box.left + box.Width() * x / 12, box.top + box.Height() * y / 12};
        };
        dc.SetPen({ColorOf(SystemColor::WindowText), 2});
        dc.Polyline(std::array{at(3, 6), at(5, 9), at(9, 3)});
    }

    void SetReadOnly(CellItem&, bool) override {}
    void SetSelected(CellItem&, bool) override {}
    // There is no editor to open; a click in the box or the space bar changes the value at once.
    bool BeginEdit(CellItem&) override { return true; }

    void LButtonDown(CellItem& item, const TMouseEvent& event) override
    {
        // Tested before SetCurrent, so that nothing this call does to the grid can alter where the
        // click fell. A click beside the box only makes the cell current.
        const bool inBox = BoxIn(Pane.CellRect(item.Place)).Contains(event.At);
        SetCurrent(item, true);
        if (inBox)
            Toggle(item);
    }

    // The second press of a quick pair counts as a click of its own, so two fast clicks toggle
    // twice.
    void LButtonDblClk(CellItem& item, const TMouseEvent& event) override { LButtonDown(item, event); }

    void KeyDown(CellItem& item, const TKeyEvent& event) override
    {
        if (event.Key == key::Space)
            Toggle(item);
    }

private:
    // Centres a square that leaves at least 2 pixels on each side. In a cell of 70 by 18, with
    // GridPixels(12) giving 12, it starts 29 from the left and 3 from the top.
    static TRect BoxIn(const TRect& cell)
    {
        const int size = std::min({GridPixels(12), cell.Width() - 4, cell.Height() - 4});
        return {{cell.left + (cell.Width() - size) / 2, cell.top + (cell.Height() - size) / 2}, TSize{size, size}};
    }

    void Toggle(CellItem& item)
    {
        // Any text but "1", an empty one included, turns into "1".
        SetData(item, item.Text == Ticked ? Unticked : Ticked);
        Tell(msg::GridSetDirty, item);
    }
};

class ParEdit : public GridEdit
{
public:
    ParEdit(ParGridPane& pane, CellType type, int limit = 0) : GridEdit(pane, type, limit), Sheet(pane) {}

protected:
    // Text that is no whole number gives -1, which lies below every range used here and so fails
    // the check.
    int Number() const { return host::WholeNumber(GetText()).value_or(-1); }
    // Shows the message with both bounds when the number is outside them; the bounds themselves
    // are allowed.
    bool IsWithin(int lowest, int highest, uint32_t otherwise = text::NumberOutOfRange) const
    {
        return (Number() >= lowest && Number() <= highest) || Refuse(otherwise, {lowest, highest});
    }

    // Always returns false, so it can end a condition: the message appears only when the tests
    // before it fail.
    static bool Refuse(uint32_t why, const TextArguments& arguments = {})
    {
        BaseApp->DoMessage(why, MsgType::Information, arguments);
        return false;
    }

    ParGridPane& Sheet;
};

class ParNameCtrl : public ParEdit
{
public:
    explicit ParNameCtrl(ParGridPane& pane) : ParEdit(pane, parcell::Name, 25) {}

    bool BeginEdit(CellItem& item) override
    {
        // EndEdit is not told which cell it closes, so the row is noted here.
        Row = item.Place.Row;
        return Sheet.AskView(msg::MayEditName) && ParEdit::BeginEdit(item);
    }

    // Who gets a name takes part; who loses it does not.
    bool EndEdit() override
    {
        const GridCell name = ParCell(ParColumn::Name, Row);
        // Must be read before the base class stores the new text. From empty to "Ann" ticks
        // Active, from "Ann" to empty unticks it, and from "Ann" to "Bob" leaves it as it is.
        const bool wasNameless = Sheet.GetData(name).empty();
        if (!ParEdit::EndEdit())
            return false;
        if (Sheet.GetData(name).empty() != wasNameless)
            Sheet.SetData(ParCell(ParColumn::Active, Row), wasNameless ? Ticked : Unticked);
        return true;
    }

private:
    int Row = 0;
};

class ParWeightCtrl : public ParEdit
{
public:
    explicit ParWeightCtrl(ParGridPane& pane) : ParEdit(pane, parcell::Weight) {}

    bool BeginEdit(CellItem& item) override { return Sheet.AskView(msg::MayEditWeight) && ParEdit::BeginEdit(item); }

    bool Validate(const CellItem&) override
    {
        constexpr int highest = 10000;
        // An empty field is refused, but a weight of 0 is accepted.
        return GetText().empty() ? Refuse(text::WeightMissing) : IsWithin(0, highest, text::WeightOutOfRange);
    }
};

class ParPortCtrl : public ParEdit
{
public:
    explicit ParPortCtrl(ParGridPane& pane) : ParEdit(pane, parcell::Port) {}

    bool Validate(const CellItem&) override
    {
        // Without a keypad table the port may be left empty or be any number from 1 to PortCount.
        // With one, it must be filled in and active.
        if (GetText().empty())
            return !Sheet.Keypads || Refuse(text::PortMissing);
        if (!Sheet.Keypads)
            return IsWithin(1, PortCount);
        return ActivePort(*Sheet.Keypads, Number()) ||
               Refuse(text::PortNotActive, {GetPortString(ActivePortMask(*Sheet.Keypads))});
    }
};

class ParAddrCtrl : public ParEdit
{
public:
    explicit ParAddrCtrl(ParGridPane& pane) : ParEdit(pane, parcell::Address) {}

    bool Validate(const CellItem& item) override
    {
        constexpr int highest = 999;
        if (GetText().empty())
            return !Sheet.Keypads || Refuse(text::AddressMissing);
        // The general range comes first and holds for everybody. The stricter rules below need a
        // keypad table and an active person, so an inactive one may keep an address that no port
        // serves.
        if (!IsWithin(0, highest))
            return false;
        if (!Sheet.Keypads || !Sheet.NumberIn(ParColumn::Active, item.Place.Row))
            return true;
        // Address 0 means no keypad, which an active person may have only if the view says that
        // the roster is named.
        if (Number() == 0)
            return Sheet.AskView(msg::IsRosterNamed) || Refuse(text::AddressZero);
        const int number = Sheet.NumberIn(ParColumn::Port, item.Place.Row);
        const tWPADSETUP_tag* port = ActivePort(*Sheet.Keypads, number); // a wrong port is found when it is saved
        if (!port || (Number() >= port->LowestAddress && Number() <= port->HighestAddress))
            return true;
        return Refuse(text::AddressNotServed, {number, +port->LowestAddress, +port->HighestAddress});
    }
};

} // namespace

// The caller owns the controls, but they keep a reference to the pane, which must outlive them.
std::vector<std::unique_ptr<CellControl>> MakeParCellControls(ParGridPane& pane)
{
    std::vector<std::unique_ptr<CellControl>> controls;
    controls.push_back(std::make_unique<ParNameCtrl>(pane));
    controls.push_back(std::make_unique<ParActiveCtrl>(pane));
    controls.push_back(std::make_unique<ParWeightCtrl>(pane));
    controls.push_back(std::make_unique<ParPortCtrl>(pane));
    controls.push_back(std::make_unique<ParAddrCtrl>(pane));
    return controls;
}
