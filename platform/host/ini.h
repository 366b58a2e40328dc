#pragma once
// The text of an ini file, as lines that keep their order, comments and spacing.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace host {

class IniText
{
public:
    explicit IniText(std::string_view content);

    std::optional<std::string> Find(std::string_view section, std::string_view key) const;
    std::vector<std::string> Sections() const;
    std::vector<std::string> Keys(std::string_view section) const;

    void Set(std::string_view section, std::string_view key, std::string_view value);
    void RemoveKey(std::string_view section, std::string_view key);
    void RemoveSection(std::string_view section);

    std::string Content() const;

private:
    struct Line
    {
        std::string Text;
        std::string Section; // the one it stands in
        bool Heading = false;

        bool IsEntry() const;
        std::string Key() const;
        std::string Value() const;
    };
    const Line* FindLine(std::string_view section, std::string_view key) const;
    // Where the next entry of a section belongs: behind its last line that is not blank.
    size_t EndOf(std::string_view section) const;

    std::vector<Line> Lines;
};

// For whoever must tell "no such entry" from "could not be read": nothing is the latter, and a missing file is empty.
std::optional<IniText> ReadIni(std::string_view path);
std::optional<IniText> ReadMachineSettings(); // see settings.h

} // namespace host
