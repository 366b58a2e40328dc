#include "platform/host/ini.h"

#include "platform/host/files/files.h"
#include "platform/host/text.h"

#include <algorithm>

namespace host {

namespace {

constexpr std::string_view Blanks = " \t\r";

std::string Trimmed(std::string_view text)
{
    const size_t first = text.find_first_not_of(Blanks);
    if (first == std::string_view::npos)
        return "";
    return std::string(text.substr(first, text.find_last_not_of(Blanks) - first + 1));
}

bool IsQuoted(std::string_view value)
{
    return value.size() >= 2 && (value.front() == '"' || value.front() == '\'') && value.back() == value.front();
}

// As it must stand in the file to be read again as it is.
std::string Written(std::string_view value)
{
    std::string line(value);
    std::replace_if(
        line.begin(), line.end(), [](char c) { return c == '\r' || c == '\n' || c == '\0'; }, ' ');
    return IsQuoted(line) || Trimmed(line) != line ? '"' + line + '"' : line;
}

} // namespace

bool IniText::Line::IsEntry() const
{
    return !Heading && Trimmed(Text)[0] != ';' && Text.find('=') != std::string::npos;
}

std::string IniText::Line::Key() const
{
    return Trimmed(std::string_view(Text).substr(0, Text.find('=')));
}

std::string IniText::Line::Value() const
{
    const std::string value = Trimmed(std::string_view(Text).substr(Text.find('=') + 1));
    return IsQuoted(value) ? value.substr(1, value.size() - 2) : value;
}

IniText::IniText(std::string_view content)
{
    std::string section;
    while (!content.empty()) {
        const size_t length = std::min(content.find('\n'), content.size());
        Line line{std::string(content.substr(0, length)), section, false};
        content.remove_prefix(std::min(length + 1, content.size()));
        if (line.Text.ends_with('\r'))
            line.Text.pop_back();
        if (const std::string text = Trimmed(line.Text); text.starts_with('[')) {
            line.Heading = true;
            line.Section = section = Trimmed(std::string_view(text).substr(1, text.rfind(']') - 1));
        }
        Lines.push_back(std::move(line));
    }
}

const IniText::Line* IniText::FindLine(std::string_view section, std::string_view key) const
{
    const std::string wanted = Trimmed(key);
    for (const Line& line : Lines)
        if (SameNoCase(line.Section, section) && line.IsEntry() && SameNoCase(line.Key(), wanted))
            return &line;
    return nullptr;
}

std::optional<std::string> IniText::Find(std::string_view section, std::string_view key) const
{
    const Line* line = FindLine(section, key);
    return line ? std::optional(line->Value()) : std::nullopt;
}

std::vector<std::string> IniText::Sections() const
{
    std::vector<std::string> names;
    for (const Line& line : Lines)
        if (line.Heading)
            names.push_back(line.Section);
    return names;
}

std::vector<std::string> IniText::Keys(std::string_view section) const
{
    std::vector<std::string> keys;
    for (const Line& line : Lines)
        if (SameNoCase(line.Section, section) && line.IsEntry())
            keys.push_back(line.Key());
    return keys;
}

size_t IniText::EndOf(std::string_view section) const
{
    const auto belongs = [&](const Line& line) { return SameNoCase(line.Section, section); };
    const auto heading = std::find_if(Lines.begin(), Lines.end(), belongs);
    auto end = std::find_if_not(heading, Lines.end(), belongs);
    while (end != heading && Trimmed((end - 1)->Text).empty())
        --end;
    return static_cast<size_t>(end - Lines.begin());
}

void IniText::Set(std::string_view section, std::string_view key, std::string_view value)
{
    const std::string text = Trimmed(key) + '=' + Written(value);
    if (const Line* line = FindLine(section, key)) {
        Lines[static_cast<size_t>(line - Lines.data())].Text = text;
        return;
    }
    const std::string name(section);
    const std::vector<std::string> sections = Sections();
    if (std::none_of(sections.begin(), sections.end(), [&](const auto& other) { return SameNoCase(other, name); })) {
        if (!Lines.empty() && !Trimmed(Lines.back().Text).empty())
            Lines.push_back({"", Lines.back().Section, false});
        Lines.push_back({'[' + name + ']', name, true});
    }
    Lines.insert(Lines.begin() + static_cast<ptrdiff_t>(EndOf(section)), {text, name, false});
}

void IniText::RemoveKey(std::string_view section, std::string_view key)
{
    while (const Line* line = FindLine(section, key))
        Lines.erase(Lines.begin() + (line - Lines.data()));
}

void IniText::RemoveSection(std::string_view section)
{
    std::erase_if(Lines, [&](const Line& line) { return SameNoCase(line.Section, section); });
}

std::string IniText::Content() const
{
    std::string content;
    for (const Line& line : Lines)
        content += line.Text + "\r\n";
    return content;
}

std::optional<IniText> ReadIni(std::string_view path)
{
    std::string content;
    const FileError error = ReadWholeFile(path, content);
    return error == FileError::None || error == FileError::NotFound ? std::optional(IniText(content)) : std::nullopt;
}

std::optional<IniText> ReadMachineSettings()
{
    return ReadIni("@:\\machine.ini");
}

} // namespace host
