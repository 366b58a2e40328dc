/*
 * Turns a command line into settings. Both parsers, one for separate arguments and one for a
 * single line, find pairs of word and value and pass them to Apply, which looks the word up in a
 * table and lets the entry's function store the value. Unknown words, unknown kinds and levels out
 * of range change nothing and are not reported, so the caller's defaults remain.
 */
#include "upconvert/settings.h"

#include "core/app/cmd_line.h"
#include "platform/host/text.h"

#include <cstdlib>

namespace {

using enum ConvertKind;
constexpr std::pair<std::string_view, ConvertKind> Kinds[] = {
    {"ROOT", Root},  {"USR", User},      {"MTG", Meeting},  {"MST", Master},      {"SUB", SubMeeting},
    {"AGN", Agenda}, {"LST", List},      {"QST", Question}, {"GRP", Group},       {"PAR", Roster},
    {"FILE", File},  {"SYSTEM", System}, {"SYS", System},   {"OVERALL", Overall}, {"ALL", Overall},
};

void SetKind(ConvertKind& kind, const std::string& value)
{
    // Upper and lower case count as the same. A value that matches no word leaves the kind as it
    // was.
    for (const auto& [word, named] : Kinds)
        if (host::SameNoCase(word, value))
            kind = named;
}

// Any other word is the lowest level.
template <typename Level>
void SetLevel(Level& level, const std::string& value)
{
    // strtol gives 0 for text that is no number, and for an empty value.
    const long number = host::SameNoCase(value, "medium") ? 1
                        : host::SameNoCase(value, "high") ? 2
                                                          : std::strtol(value.c_str(), nullptr, 10);
    // "3" or "-1" leaves the level as it was. The cast relies on both enumerations listing their
    // three levels from 0 in this order: for errors 1 is Ask, for verbosity Medium.
    if (number >= 0 && number <= 2)
        level = static_cast<Level>(number);
}

struct Option
{
    std::string_view Word;
    // A plain function pointer, so the functions in the table cannot capture anything.
    void (*Set)(tCVTSETTINGS_tag& settings, const std::string& value);
};
constexpr Option Options[] = {
    {"convert", [](auto& settings, const auto& value) { SetKind(settings.convertKind, value); }},
    {"src", [](auto& settings, const auto& value) { settings.sourcePath = value; }},
    {"dst", [](auto& settings, const auto& value) { settings.destinationPath = value; }},
    {"backup", [](auto& settings, const auto& value) { settings.backupPath = value; }},
    {"verbose", [](auto& settings, const auto& value) { SetLevel(settings.verbosity, value); }},
    {"error", [](auto& settings, const auto& value) { SetLevel(settings.errorLevel, value); }},
    {"log", [](auto& settings, const auto& value) { settings.logPath = value; }},
};

// A word that is no option changes nothing.
void Apply(std::string_view word, const std::string& value, tCVTSETTINGS_tag& settings)
{
    // When an option is given twice, the later value replaces the earlier one.
    for (const Option& option : Options)
        if (host::SameNoCase(option.Word, word))
            option.Set(settings, value);
}

} // namespace

void ParseArguments(const std::vector<std::string>& arguments, tCVTSETTINGS_tag& settings)
{
    const auto isOption = [](const std::string& argument) {
        return argument.starts_with('-') || argument.starts_with('/');
    };
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string& argument = arguments[i];
        const size_t sign = argument.find('=');
        if (sign == std::string::npos || !isOption(argument))
            continue;
        // "-src=" followed by "old" takes "old" as its value. If the next argument starts with "-"
        // or "/", the value is empty instead.
        const bool follows = sign + 1 == argument.size() && i + 1 < arguments.size() && !isOption(arguments[i + 1]);
        // "-dst=a=b" gives the word "dst" and the value "a=b". Moving i on keeps a value that was
        // taken from the next argument from being read as an argument itself.
        Apply(argument.substr(1, sign - 1), follows ? arguments[++i] : argument.substr(sign + 1), settings);
    }
}

void ParseCmdLine(std::string_view line, tCVTSETTINGS_tag& settings)
{
    using Kind = ZTCmdLine::Kind;
    ZTCmdLine tokens(line, false);
    std::string word;
    // A value counts just when it directly follows a switch. One that opens the line or follows
    // another value ends the reading, and what was applied before it stays. A switch without a
    // value is forgotten at the next switch.
    for (Kind before = Kind::Begin, kind; (kind = tokens.NextToken()) != Kind::End; before = kind) {
        if (kind == Kind::Switch)
            word = tokens.Token();
        else if (kind == Kind::Value && before != Kind::Switch)
            return;
        else if (kind == Kind::Value)
            Apply(word, tokens.Token(), settings);
    }
}
