#pragma once
// Ties a row of colour fields to a palette: one colour is the current one and shows in a field of its own, and each can
// be changed.

#include "core/dialogs/controls/color_control.h"

#include <span>
#include <vector>

class PalManager
{
public:
    // The fields of the colours are numbered from `firstId` on. The palette is the caller's and must stay.
    PalManager(TWindow& parent, std::span<TColor> colors, uint32_t currentId, uint32_t firstId);

    int CurrentIndex() const { return Index; } // -1 none
    bool SetColorIndex(int index);
    bool IsColor(uint32_t id) const { return id >= FirstId && id < FirstId + Fields.size(); }
    void UpdateColor(uint32_t id) { SetColorIndex(int(id - FirstId)); }
    void UpdateColorControls();

    // These let a person change a colour. True when the palette is another now.
    bool EditColor(uint32_t id);
    bool EditColorDbx(); // the current one

private:
    TWindow& Parent;
    std::span<TColor> Colors;
    uint32_t FirstId;
    std::vector<ZTColorControl*> Fields;
    ZTColorControl* Current;
    int Index = -1;
};
