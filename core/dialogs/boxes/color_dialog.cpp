/*
 * Lets a colour be picked and edited on a copy of the caller's palette. Clicks and edits go
 * through Manager, which works on that copy, and CmOk writes back to the caller; leaving in
 * another way changes nothing there. The caller's colours and index are held by reference, so both
 * must outlive the dialog.
 */
#include "core/dialogs/boxes/color_dialog.h"

#include <algorithm>

namespace dialog {
constexpr uint32_t Color = 1756;
}

namespace {

constexpr uint32_t change = 3031, paletteGroup = 6037, current = 6038, first = 6039;
constexpr size_t wholePalette = 16;

constexpr auto helpRows = [] {
    // Four fixed rows and one for each of the 16 colour fields, 20 in all, built at compile time.
    std::array<THelpContext, 4 + wholePalette> rows{};
    rows[0] = {.Topic = 8219000, .Control = dialog::Color};
    rows[1] = {.Topic = 8120127, .Control = change};
    rows[2] = {.Topic = 8900000, .Control = paletteGroup};
    rows[3] = {.Topic = 8120126, .Control = current};
    for (uint32_t i = 0; i < wholePalette; ++i)
        rows[4 + i] = {.Topic = 8120125, .Control = first + i};
    return rows;
}();

} // namespace

// Manager is built from Palette, so Palette must stay declared before it in the class.
ZTColorDialog::ZTColorDialog(TWindow* parent, std::span<TColor> colors, int& index)
    : ZTDialog(parent, dialog::Color), CallerColors(colors), CallerIndex(index), Palette(colors.begin(), colors.end()),
      Manager(*this, Palette, current, first)
{
    // With 4 colours, the fields 6043 to 6054 are removed and 6039 to 6042 remain.
    for (auto unused = uint32_t(colors.size()); unused < wholePalette; ++unused)
        delete Item(first + unused); // its place goes, too
}

bool ZTColorDialog::Find(TMessage& message)
{
    using Self = ZTColorDialog;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::EvColorChange>(change),
    };
    // The colour fields are known by asking Manager and not by the table, which names single
    // commands. A probe is answered without acting on it.
    if (message.What == TMessage::Kind::Notice && Manager.IsColor(message.Id)) {
        if (!message.Probe)
            EvColor(message.Id, message.Code);
        return true;
    }
    return Answer(table, *this, message) || ZTDialog::Find(message);
}

void ZTColorDialog::SetupWindow()
{
    ZTDialog::SetupWindow();
    EnableItem(current, false);
    EnableItem(control::Ok, false);
    // Manager is told of the index even when it is negative; the second test then keeps a negative
    // one from counting as a choice and from being added to `first` below.
    bool isChosen = Manager.SetColorIndex(CallerIndex) && CallerIndex >= 0;
    EnableItem(change, isChosen);
    if (isChosen)
        Item(first + uint32_t(CallerIndex))->SetFocus();
}

// The small palettes stand for fixed things, so a hasty double click changes none of their colours.
void ZTColorDialog::EvColor(uint32_t id, int code)
{
    if (code == notice::Clicked) {
        Manager.UpdateColor(id);
        EnableItem(change);
        // Only a full palette of 16 can be edited by double click; a smaller one takes the change
        // button.
        EnableItem(control::Ok);
    } else if (code == notice::DoubleClicked && Palette.size() == wholePalette)
        Edited(Manager.EditColor(id));
}

void ZTColorDialog::Edited(bool changed)
{
    if (!changed)
        return;
    Changed = true;
    EnableItem(control::Ok);
}

void ZTColorDialog::CmOk()
{
    // The copy has as many colours as the caller's span, so it fits. The index is written in
    // either case, as a choice may change without any colour being edited.
    if (Changed)
        std::copy(Palette.begin(), Palette.end(), CallerColors.begin());
    CallerIndex = Manager.CurrentIndex();
    ZTDialog::CmOk();
}

std::span<const THelpContext> ZTColorDialog::HelpRows() const
{
    return helpRows;
}
