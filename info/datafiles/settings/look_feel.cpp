/*
 * Supplies the default look and feel of a meeting, copies parts of it between records, and loads
 * and saves it through one SettingsKind. The defaults come from two tables indexed by slot, one
 * for colours and one for fonts. Copying and merging pick most fields by their position in the
 * record, not by name, so moving a field in the record changes what is copied. A merge changes the
 * meeting's record in place and leaves the tool's alone.
 */
#include "info/datafiles/settings/look_feel.h"

#include "core/richtext/font_sizes.h"
#include "info/datafiles/settings/settings_kind.h"

#include <array>
#include <cstddef>

namespace {

// Marks a slot without a default. It has to be negative, as 0 is a valid palette index; that is
// why the table is signed.
constexpr int8_t Kept = -1;

// Palette indexes: 0 agenda background, 1 agenda text, 2 polling background, 3 polling text, 4 graph background,
// 5 graph text, 6 counters, 7 frames of bars.
constexpr int8_t Colours[96] = {
    0,    0,    0,    2,    2,    2,    2,    2,    // 0
    2,    2,    2,    2,    Kept, 2,    Kept, Kept, // 8
    4,    4,    4,    15,   1,    1,    1,    1,    // 16
    1,    Kept, 1,    Kept, Kept, 3,    3,    3,    // 24
    3,    Kept, 3,    3,    Kept, 3,    3,    3,    // 32
    3,    3,    6,    6,    6,    6,    3,    3,    // 40
    5,    5,    5,    5,    7,    Kept, 5,    5,    // 48
    5,    5,    5,    5,    6,    10,   9,    12,   // 56
    5,    7,    3,    3,    3,    3,    Kept, Kept, // 64
    Kept, 3,    3,    3,    3,    2,    2,    3,    // 72
    6,    5,    5,    5,    4,    4,    Kept, Kept, // 80
    Kept, Kept, Kept, Kept, Kept, Kept, Kept, Kept  // 88
};

struct DefaultFont
{
    int16_t Size;
    bool Bold = false;
};
constexpr int OldBarValueFont = 20;
constexpr DefaultFont Fonts[] = {
    {14},       {28}, {24}, {24},       {24},       {8},  {28}, {24},       {24}, {24},       // 0
    {24},       {24}, {24}, {16},       {10},       {10}, {10}, {18, true}, {22}, {18, true}, // 10
    {12, true}, {16}, {14}, {14},       {10},       {14}, {12}, {12},       {8},  {24},       // 20
    {18},       {22}, {24}, {12, true}, {10, true}, {72}, {14}                                // 30
};
// The loop over this table also indexes the record's fonts, so an entry too many or too few would
// shift or miss slots.
static_assert(std::size(Fonts) == 37);

tWFONTDESC_tag Describe(const DefaultFont& font)
{
    tWFONTDESC_tag desc;
    desc.Font = DefaultLogFont(font.Bold ? 700 : 400);
    desc.Style = font.Bold ? 1 : 0;
    desc.Size = font.Size;
    return desc;
}

} // namespace

void defaultMtgBehaviors0x05(tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    // The record is not cleared first, because kept colour slots must survive. This is why zeros
    // are written out here too, and why the caller should pass a record that already holds
    // something valid.
    lookFeel.Version = 5;
    lookFeel.LocalTimer = 0;
    lookFeel.BarState = 3;
    lookFeel.Unused5 = 0;
    lookFeel.CountDown = 0;
    lookFeel.CountDownSeconds = 30;
    lookFeel.Unused11 = 0;
    lookFeel.AutoNonResponders = 0;
    lookFeel.NonResponderLimit = 5;
    lookFeel.ShowRemaining = 1;
    lookFeel.LocalSounds = lookFeel.SoundFiles = 0;
    lookFeel.QuarterCue = 3;
    lookFeel.ScreenCue = 1;
    lookFeel.EndCue = 2;
    lookFeel.Unused25 = 0;
    lookFeel.SoundsOn = 0;
    lookFeel.LocalColours = lookFeel.LocalFonts = 0;
    for (size_t i = 0; i < std::size(Colours); ++i)
        if (Colours[i] != Kept)
            lookFeel.Colours[i] = static_cast<uint8_t>(Colours[i]);

    for (size_t i = 0; i < std::size(Fonts); ++i)
        lookFeel.Fonts[i] = Describe(Fonts[i]);
    // Must follow the loop, which fills slot 20 like the others. Only the LOGFONT is replaced: the
    // size of 12 and the bold style from the table remain.
    LOGFONT& old = lookFeel.Fonts[OldBarValueFont].Font;
    old = LOGFONT();
    old.Width = 5;
    old.Weight = 700;
    old.OutPrecision = 1;
    old.ClipPrecision = 2;
    old.Quality = 1;
    std::strcpy(old.FaceName, "MS Sans Serif");
}

tWMTGLOOKFEEL0x05_tag& transferMtgBehaviors(tWMTGLOOKFEEL0x05_tag& to, const tWMTGLOOKFEEL0x05_tag& from,
                                            eBEHEDITTYPE kind)
{
    static constexpr FieldRange polling[] = {{3, 2}, {9, 2}, {13, 4}};
    // A kind other than these three copies nothing and returns the target unchanged.
    if (kind == eBEHEDITTYPE::All || kind == eBEHEDITTYPE::LookAndFeel)
        to = from;
    else if (kind == eBEHEDITTYPE::Polling)
        CopyFields(to, from, polling);
    return to;
}

void MergeLAFLocal(tWMTGLOOKFEEL0x05_tag& to, const tWMTGLOOKFEEL0x05_tag& tool)
{
    static constexpr FieldRange ownTimer[] = {{3, 14}};
    // Used when the tool has no timer of its own. These ranges lie within ownTimer, so a few timer
    // fields come from the tool in either case and the rest stay the meeting's.
    static constexpr FieldRange meetingTimer[] = {{5, 2}, {9, 4}};
    static constexpr FieldRange ownSounds[] = {{18, 7}, {29, 1}};
    // Source and target must differ, as memcpy does not allow them to overlap.
    if (&to == &tool)
        return;

    to.LocalTimer = tool.LocalTimer;
    // The two arrays differ in length and so in type; naming the span gives both branches a common
    // one.
    CopyFields(to, tool, tool.LocalTimer ? std::span<const FieldRange>(ownTimer) : meetingTimer);
    to.LocalSounds = tool.LocalSounds;
    if (tool.LocalSounds)
        CopyFields(to, tool, ownSounds);
    to.LocalColours = tool.LocalColours;
    if (tool.LocalColours)
        std::memcpy(to.Colours, tool.Colours, sizeof to.Colours);
    to.LocalFonts = tool.LocalFonts;
    // Sizes come from the tool even without fonts of its own: a meeting font of size 28 with a
    // tool size of 24 keeps its face and becomes 24.
    for (size_t i = 0; i < std::size(to.Fonts); ++i) {
        if (tool.LocalFonts)
            to.Fonts[i] = tool.Fonts[i];
        else
            to.Fonts[i].Size = tool.Fonts[i].Size;
        // Runs for each slot after its size is final, whether or not the whole font was taken.
        ConvertFontDesc(to.Fonts[i]);
    }
}

namespace {

constexpr SettingsKind MeetingStyle("5.00-MTGSTYLE",
                                    SettingsPart{25, 5, Without::OnlyDefaults, defaultMtgBehaviors0x05});

} // namespace

int loadMtgBehaviors(std::string_view path, tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    return MeetingStyle.Load(path, lookFeel);
}

int saveMtgBehaviors(std::string_view path, const tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    return MeetingStyle.Save(path, lookFeel);
}

int defaultMtgBehaviorFile(std::string_view path)
{
    return MeetingStyle.SaveMissing(path);
}
