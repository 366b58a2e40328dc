/*
 * Creates a field for each colour of the caller's palette and one more for the current colour, and
 * keeps them in step with it. Field i has the number firstId + i, which is how a number from a
 * message leads back to a colour. Changes are written straight into the caller's palette, and
 * UpdateColorControls then brings the fields up to date.
 */
#include "core/dialogs/controls/palette_manager.h"

#include "platform/draw/colors.h"
#include "platform/window/dialogs/choosers.h"

PalManager::PalManager(TWindow& parent, std::span<TColor> colors, uint32_t currentId, uint32_t firstId)
    : Parent(parent), Colors(colors), FirstId(firstId),
      Current(new ZTColorControl(&parent, currentId, ColorOf(SystemColor::Window)))
{
    for (size_t i = 0; i < colors.size(); ++i)
        Fields.push_back(new ZTColorControl(&parent, firstId + uint32_t(i), colors[i]));
    if (!Fields.empty())
        Fields.front()->ChangeStyle(WindowStyle::None, WindowStyle::TabStop); // the arrow keys reach the others
}

bool PalManager::SetColorIndex(int index)
{
    // -1 is allowed and means no current colour; its field then shows the window colour. A refused
    // index leaves the current one as it was.
    if (index < -1 || index >= int(Colors.size()))
        return false;
    Index = index;
    Current->SetColor(index < 0 ? ColorOf(SystemColor::Window) : Colors[size_t(index)]);
    return true;
}

void PalManager::UpdateColorControls()
{
    for (size_t i = 0; i < Fields.size(); ++i)
        Fields[i]->SetColor(Colors[i]);
    // Setting the same index again repaints the field of the current colour, whose entry may have
    // changed.
    SetColorIndex(Index);
}

bool PalManager::EditColor(uint32_t id)
{
    UpdateColor(id);
    return EditColorDbx();
}

bool PalManager::EditColorDbx()
{
    if (Index < 0)
        return false;
    // The chooser is given the whole palette and not just the one colour, so the answer comes from
    // comparing all entries with this copy.
    const std::vector<TColor> before(Colors.begin(), Colors.end());
    const TColor start = Colors[size_t(Index)];
    std::optional<TColor> chosen = ChooseColor(&Parent, start, Colors);
    if (chosen && *chosen != start)
        Colors[size_t(Index)] = *chosen;
    UpdateColorControls();
    return !std::equal(before.begin(), before.end(), Colors.begin());
}
