#pragma once
// Lets a person choose a colour of a palette, and change the palette.

#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/controls/palette_manager.h"

#include <vector>

class ZTColorDialog : public ZTDialog
{
public:
    // Up to 16 colours. OK writes the number of the chosen one, and the colours when one was changed.
    ZTColorDialog(TWindow* parent, std::span<TColor> colors, int& index);

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void CmOk() override;
    std::span<const THelpContext> HelpRows() const override;

private:
    void EvColor(uint32_t id, int code);
    void EvColorChange() { Edited(Manager.EditColorDbx()); }
    void Edited(bool changed);

    std::span<TColor> CallerColors;
    int& CallerIndex;
    std::vector<TColor> Palette;
    PalManager Manager;
};
