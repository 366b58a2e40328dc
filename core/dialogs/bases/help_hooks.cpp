/*
 * Builds a report on one control for authors of help: the named range its number falls in, its
 * distance from the start of that range, its topic and the help file.
 */
#include "core/dialogs/bases/help_hooks.h"

#include "core/app/base_app.h"

#include <algorithm>
#include <iterator>

namespace {

struct ControlRange
{
    std::string_view Name;
    uint32_t First, Last;
};
// Both ends belong to a range. No two ranges overlap, so their order doesn't change what the
// search finds; a new one must keep to that. Numbers such as 6820 to 6829 lie in none.
constexpr ControlRange ranges[] = {
    {"BTN_APP_MIN", 3001, 3051},    {"BTN_USRMGN_MIN", 3332, 3343}, {"CTL_LSTBEH_MIN", 4578, 4782},
    {"CTL_DSP_MIN", 6257, 6507},    {"CTL_USRMGN_MIN", 6508, 6758}, {"CTL_MTGTOOL_MIN", 6759, 6819},
    {"CTL_MTGBEH_MIN", 6830, 6881}, {"CTL_MTGWRK_MIN", 6882, 6932}, {"CTL_MTGSHW_MIN", 6933, 6983},
    {"CTL_KEYDEF_MIN", 6984, 7034}, {"CTL_MTGVAR_MIN", 7035, 7163}, {"CTL_USRWIZ_MIN", 7164, 7214},
    {"CTL_TMPGEN_MIN", 7215, 7265}, {"CTL_PURGE_MIN", 7266, 7316},  {"CTL_ACCSSLVL_MIN", 7317, 7367},
    {"CTL_MTGEXP_MIN", 7368, 7418},
};

} // namespace

std::string HelpUFindHooks(uint32_t topic, uint32_t control, std::string_view from, HelpKind kind)
{
    std::string_view type = kind == HelpKind::Page ? "Page help" : "Whats this help";
    std::string file = GetString(ZtHelpManager::HelpFileOf(int(topic)));
    auto range = std::find_if(std::begin(ranges), std::end(ranges),
                              [=](const ControlRange& one) { return control >= one.First && control <= one.Last; });
    // Control 6260 lies between 6257 and 6507, so it reads "CTL_DSP_MIN + 3".
    if (range != std::end(ranges))
        return FormatText("%s + %d uses the Help Id of %d\nType: %s\nFrom: %s\nHelp file: %s",
                          {range->Name, control - range->First, topic, type, from, file});
    std::string text =
        FormatText("Could not find MIN and MAX range for control %d with Help Id of %d\nType: %s\nFrom: %s",
                   {control, topic, type, from});
    // Outside the ranges, the file is named only when there is a topic; topic 0 leaves that line
    // out.
    return topic ? text + "\nHelp file: " + file : text;
}
