/*
 * Raises the look and feel of versions 1 to 4 step by step to version 5. A step loads the defaults
 * of the version it makes and copies the switches over them as bytes; from version 2 on it also
 * takes over colours and fonts that hold a usable value. The defaults of older versions are
 * derived from those of version 5 by undoing what came later. Chain joins the steps for longer
 * ways.
 */
#include "upconvert/records/old_look_feel.h"

#include "info/conversion/field_map.h"
#include "info/datafiles/settings/look_feel.h"
#include "upconvert/records/chain.h"

#include <algorithm>

namespace {

constexpr Carried Switches[] = {carry::Same(2, 31)};
// Leaves out byte 14, so the default of version 5 stands there whatever the old record held.
constexpr Carried SwitchesButTheLimit[] = {carry::Same(2, 13), carry::Same(15, 31)};

// What came with version 5, and what changed with version 4.
constexpr size_t FurtherBarColours[] = {61, 62, 63}, NewestFont = 36;
constexpr size_t GraphFrameColour = 80, StatusFonts[] = {33, 34};
constexpr uint8_t GraphFrameUntilVersion3 = 7;

tWMTGLOOKFEEL0x05_tag CurrentDefaults()
{
    tWMTGLOOKFEEL0x05_tag look;
    defaultMtgBehaviors0x05(look);
    return look;
}

// The defaults only ever grew.
template <typename Look>
void TakeDefaults(Look& look)
{
    tWMTGLOOKFEEL0x05_tag current = CurrentDefaults();
    // A colour of 0 and an empty font count as not set, so they cannot hide the defaults of a
    // later step.
    for (const size_t colour : FurtherBarColours)
        current.Colours[colour] = 0;
    current.Fonts[NewestFont] = {};
    // Gives look its own Version, which the table, starting at byte 2, leaves alone.
    look = {};
    CarryFields(look, current, Switches);
    // The target sets the count: version 2 gets the first 80 colours and 30 fonts, versions 3 and
    // 4 the first 96 and 40.
    std::copy_n(current.Colours, std::size(look.Colours), look.Colours);
    std::copy_n(current.Fonts, std::size(look.Fonts), look.Fonts);
}

// Tells a usable font from an empty or garbled entry. Size 72 passes; size 0 or 73 leaves the
// default in place.
bool WasChosen(const tWFONTDESC_tag& font)
{
    constexpr int lastStyle = 7, largest = 72;
    return font.Style > 0 && font.Style <= lastStyle && font.Size > 0 && font.Size <= largest;
}

// The first so many, where they were set.
template <typename New, typename Old>
void TakeOver(New& look, const Old& old, size_t colours, size_t fonts)
{
    // These are counts, not last places: 79 takes over colours 0 to 78. Neither may exceed the
    // lists of old or look.
    for (size_t i = 0; i < colours; ++i)
        if (old.Colours[i] != 0)
            look.Colours[i] = old.Colours[i];
    for (size_t i = 0; i < fonts; ++i)
        if (WasChosen(old.Fonts[i]))
            look.Fonts[i] = old.Fonts[i];
}

} // namespace

void defaultOldMtgBehaviors0x02(tWMTGLOOKFEEL0x02_tag& look)
{
    TakeDefaults(look);
}

void defaultOldMtgBehaviors0x03(tWMTGLOOKFEEL0x03_tag& look)
{
    constexpr int regular = 400;
    TakeDefaults(look);
    // Place 80 exists from version 3 on; the list of version 2 ends at 79.
    look.Colours[GraphFrameColour] = GraphFrameUntilVersion3;
    for (const size_t font : StatusFonts) {
        look.Fonts[font].Font.Weight = regular;
        look.Fonts[font].Style = 0;
    }
}

void defaultOldMtgBehaviors0x04(tWMTGLOOKFEEL0x04_tag& look)
{
    TakeDefaults(look);
}

void CvtMtgBehaviors0x01to0x02(const tWMTGLOOKFEEL0x01_tag& old, tWMTGLOOKFEEL0x02_tag& look)
{
    defaultOldMtgBehaviors0x02(look);
    // Unlike the later steps, this one takes over no colours or fonts: look keeps the defaults of
    // version 2 for them.
    CarryFields(look, old, Switches);
}

void CvtMtgBehaviors0x02to0x03(const tWMTGLOOKFEEL0x02_tag& old, tWMTGLOOKFEEL0x03_tag& look)
{
    defaultOldMtgBehaviors0x03(look);
    CarryFields(look, old, Switches);
    // Colours 0 to 76 and all 30 old fonts; the places after them keep the defaults of version 3.
    TakeOver(look, old, 77, 30);
}

void CvtMtgBehaviors0x03to0x04(const tWMTGLOOKFEEL0x03_tag& old, tWMTGLOOKFEEL0x04_tag& look)
{
    defaultOldMtgBehaviors0x04(look);
    CarryFields(look, old, Switches);
    // The graph frame at 80 and the status fonts 33 and 34 lie beyond these counts, so they change
    // to the defaults of version 4.
    TakeOver(look, old, 79, 32);
}

void CvtMtgBehaviors0x04to0x05(const tWMTGLOOKFEEL0x04_tag& old, tWMTGLOOKFEEL0x05_tag& look)
{
    // The second copy is needed at the end, when TakeOver has already written over look.
    const tWMTGLOOKFEEL0x05_tag defaults = look = CurrentDefaults();
    CarryFields(look, old, SwitchesButTheLimit);
    TakeOver(look, old, 79, 32);
    // Places 61 to 63 lie within the 79 colours taken over above, so an old value there is
    // replaced by the new default.
    for (const size_t colour : FurtherBarColours)
        look.Colours[colour] = defaults.Colours[colour];
}

void CvtMtgBehaviors0x02to0x04(const tWMTGLOOKFEEL0x02_tag& old, tWMTGLOOKFEEL0x04_tag& look)
{
    Chain(old, CvtMtgBehaviors0x02to0x03, CvtMtgBehaviors0x03to0x04, look);
}

void CvtMtgBehaviors0x01to0x04(const tWMTGLOOKFEEL0x01_tag& old, tWMTGLOOKFEEL0x04_tag& look)
{
    Chain(old, CvtMtgBehaviors0x01to0x02, CvtMtgBehaviors0x02to0x04, look);
}

void CvtMtgBehaviors0x03to0x05(const tWMTGLOOKFEEL0x03_tag& old, tWMTGLOOKFEEL0x05_tag& look)
{
    Chain(old, CvtMtgBehaviors0x03to0x04, CvtMtgBehaviors0x04to0x05, look);
}

void CvtMtgBehaviors0x02to0x05(const tWMTGLOOKFEEL0x02_tag& old, tWMTGLOOKFEEL0x05_tag& look)
{
    Chain(old, CvtMtgBehaviors0x02to0x04, CvtMtgBehaviors0x04to0x05, look);
}

void CvtMtgBehaviors0x01to0x05(const tWMTGLOOKFEEL0x01_tag& old, tWMTGLOOKFEEL0x05_tag& look)
{
    Chain(old, CvtMtgBehaviors0x01to0x04, CvtMtgBehaviors0x04to0x05, look);
}
