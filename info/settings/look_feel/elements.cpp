/*
 * Holds one table of screens with their colours and fonts, and answers from it what the settings
 * pages ask. A screen and each element on it carry a mask of tools, and ScreensOf tests first the
 * one and then the other. Names are looked up in the same table without regard to the tool. The
 * rows keep the order of the table, which pages use to turn a row back into a screen.
 */
#include "info/settings/look_feel/elements.h"

#include "core/app/base_app.h"
#include "core/util/files/tool_files.h"

#include <algorithm>

namespace {

// Who shows a screen or an element: a bit for each tool, and the first for the meeting as a whole.
constexpr int Meeting = 1 << tool::None, Agenda = 1 << tool::Agenda, Group = 1 << tool::Group,
              Question = 1 << tool::Question, List = 1 << tool::List, Roster = 1 << tool::Roster;
// Polling leaves out the agenda, and All adds it again.
constexpr int Polling = Meeting | Group | Question | List | Roster, All = Polling | Agenda;
// An element's mask only narrows its screen's. Plots contains the agenda's bit, but on a Polling
// screen that has no effect, because the screen is already passed over for the agenda.
constexpr int Lists = Meeting | List, NotGroups = All & ~Group, Plots = NotGroups & ~Question;

struct Element
{
    // The index into the record's Colours or Fonts, depending on the list it stands in. The same
    // number means different things in the two: colour 20 and font 20 are unrelated.
    uint8_t Number;
    uint32_t Name;
    int Tools = All;
};
struct Screen
{
    // Colours and fonts have separate lists, and either may be empty: the curtain has a colour but
    // no font.
    uint32_t Caption;
    int Tools;
    std::vector<Element> Colours, Fonts;

    const std::vector<Element>& Of(ElementKind kind) const { return kind == ElementKind::Colour ? Colours : Fonts; }
};

namespace text {
constexpr uint32_t AgendaScreens = 19731, KeypadTestScreen = 19820, ListScreens = 19741, PollScreens = 19750,
                   GraphScreens = 19762, NamesScreens = 19781, Curtain = 19729, LastKeypadFont = 19821;
}
constexpr int LastKeypadFont = 35; // on no screen's list: only its cluster reaches it

// clang-format off
const Screen Screens[] = {
    {text::AgendaScreens, Meeting | Agenda,
     {{20, 19732}, {21, 19733}, {23, 19735}, {22, 19734}, {0, 19710}, {1, 19711}, {2, 19712}, {24, 19736}},
     {{1, 19732}, {2, 19733}, {3, 19794}, {4, 19735}}},
    {text::KeypadTestScreen, Meeting,
     {{80, 19813}, {81, 19814}, {82, 19815}, {84, 19816}, {85, 19817}},
     {{33, 19818}, {34, 19819}}},
    {text::ListScreens, Lists,
     {{29, 19742}, {34, 19747}, {31, 19744}, {3, 19713}, {4, 19714}, {5, 19715}, {6, 19716}, {30, 19743}, {32, 19745}},
     {{6, 19742}, {7, 19747}, {9, 19744}}},
    {text::PollScreens, Polling,
     {{37, 19751}, {38, 19752}, {40, 19754}, {41, 19755}, {42, 19756}, {43, 19757}, {44, 19758}, {45, 19759},
      {46, 19760}, {47, 19761}, {76, 19795, Lists}, {77, 19798, Lists}, {10, 19720}, {9, 19719}, {13, 19723},
      {11, 19721}, {78, 19811}, {79, 19812}},
     {{10, 19751}, {11, 19752}, {13, 19754}, {14, 19758}, {15, 19759}, {16, 19760}, {17, 19761}, {29, 19795, Lists},
      {30, 19796, Lists}, {31, 19797, Lists}, {32, 19812}}},
    {text::GraphScreens, Polling,
     {{48, 19763}, {49, 19764}, {50, 19765, Plots}, {51, 19766}, {54, 19769}, {55, 19770, NotGroups}, {56, 19771, Plots},
      {57, 19772, Plots}, {58, 19773, Plots}, {52, 19767}, {59, 19774}, {60, 19775}, {61, 19776}, {62, 19777},
      {63, 19778}, {64, 19779}, {65, 19780, NotGroups}, {16, 19726}, {17, 19727, Plots}, {18, 19728}},
     {{18, 19763}, {19, 19764}, {21, 19766}, {22, 19769}, {23, 19770, NotGroups}, {20, 19765, Lists},
      {24, 19771, Lists}, {25, 19779}}},
    {text::NamesScreens, Polling,
     {{66, 19782}, {67, 19783}, {69, 19785}, {8, 19718}},
     {{27, 19782}, {26, 19783}}},
    {text::Curtain, Meeting, {{19, 19730}}, {}},
};
// clang-format on

} // namespace

std::vector<LookScreen> ScreensOf(ElementKind kind, int tool)
{
    std::vector<LookScreen> screens;
    for (const Screen& screen : Screens) {
        // The shift binds tighter than the &, so this tests the bit of the tool. A screen with
        // nothing of this kind is left out, so the curtain is not offered for fonts.
        if (!(screen.Tools & 1 << tool) || screen.Of(kind).empty())
            continue;
        screens.push_back({screen.Caption, {}});
        for (const Element& element : screen.Of(kind)) {
            // For a group, the graph screens keep 13 of their 20 colours: five are masked by Plots
            // and two by NotGroups.
            if (element.Tools & 1 << tool)
                screens.back().Elements.push_back(element.Number);
        }
    }
    return screens;
}

int CountOf(ElementKind kind)
{
    // These counts also cover numbers that no screen lists, such as font 0, for which NameOf gives
    // an empty text. Loops over all elements must expect that.
    return kind == ElementKind::Colour ? 96 : 40;
}

std::string NameOf(ElementKind kind, int element)
{
    for (const Screen& screen : Screens) {
        // A number stands on one screen at most within its kind, so the first find is the only
        // one.
        if (auto found = std::ranges::find(screen.Of(kind), element, &Element::Number); found != screen.Of(kind).end())
            return GetString(found->Name);
    }
    // Font 35 is not in the table, so its name has to be supplied here.
    return kind == ElementKind::Font && element == LastKeypadFont ? GetString(text::LastKeypadFont) : "";
}

bool MayJoinCluster(ElementKind kind, int element)
{
    // Both ends are included: colours 61, 62 and 63 stay out of clusters, while 60 and 64 may
    // join. Fonts have no such limit.
    constexpr int firstBand = 61, lastBand = 63;
    return kind == ElementKind::Font || element < firstBand || element > lastBand;
}
