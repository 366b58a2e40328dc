#pragma once
// Ini files, and the registry that stands in one settings file of the user's.

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// One ini file. Sections and keys are found in any letter case; values are trimmed and lose one pair of quotes.
// A write keeps comments and order, and is on disk when the call returns.
class TProfile
{
public:
    explicit TProfile(std::string_view path); // stays with this file when the current folder changes

    std::string GetString(std::string_view section, std::string_view key, std::string_view otherwise = "") const;
    int GetInt(std::string_view section, std::string_view key, int otherwise = 0) const;
    std::optional<std::string> Find(std::string_view section, std::string_view key) const;
    std::vector<std::string> Sections() const;
    std::vector<std::string> Keys(std::string_view section) const;

    bool WriteString(std::string_view section, std::string_view key, std::string_view value);
    bool WriteInt(std::string_view section, std::string_view key, int value);
    bool RemoveKey(std::string_view section, std::string_view key);
    bool RemoveSection(std::string_view section);

private:
    std::string Path;
};

namespace host {

enum class RegistryRoot
{
    LocalMachine,
    CurrentUser
};
std::optional<std::string> ReadRegistry(RegistryRoot root, std::string_view key, std::string_view name);
bool WriteRegistry(RegistryRoot root, std::string_view key, std::string_view name, std::string_view value);
bool DeleteRegistryValue(RegistryRoot root, std::string_view key, std::string_view name);
bool DeleteRegistryKey(RegistryRoot root, std::string_view key); // with all below it

// The machine's own settings (drives, ports): `machine.ini` in the folder ZENTARA_HOME, else `~/.local/share/zentara`.
std::string MachineSetting(std::string_view section, std::string_view key, std::string_view otherwise = "");

} // namespace host
