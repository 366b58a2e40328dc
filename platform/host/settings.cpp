/*
 * Answers queries on ini files and changes them, holding no content in memory between calls: each
 * query reads the file anew into an IniText. Changes go through ChangeIni, which reads, alters and
 * rewrites the text inside the callback it gives to ReplaceFile. The registry functions use the
 * same machinery on one file, where SectionOf turns a root and a key into a section name.
 */
#include "platform/host/settings.h"

#include "platform/host/files/files.h"
#include "platform/host/ini.h"
#include "platform/host/text.h"

#include <algorithm>
#include <charconv>
#include <functional>

namespace {

using host::IniText;

IniText ReadIni(const std::string& path)
{
    std::string content;
    host::ReadWholeFile(path, content);
    return IniText(content);
}

// The file is read inside the callback, so the change applies to what the file holds at that
// moment and not to what a caller read earlier.
bool ChangeIni(const std::string& path, const std::function<void(IniText&)>& change)
{
    const auto rewrite = [&](TFile& file) {
        std::string content;
        const FileError error = host::ReadWholeFile(path, content);
        // A missing file counts as an empty one, so the first write can create it. After any other
        // error the change is given up, as writing would put the new entry in place of all the old
        // ones.
        if (error != FileError::None && error != FileError::NotFound)
            return false;
        IniText text(content);
        change(text);
        content = text.Content();
        return file.Write(content.data(), content.size()) == content.size();
    };
    return host::ReplaceFile(path, rewrite) == FileError::None;
}

// Writes nothing when the file is known to hold nothing to remove.
bool RemoveFromIni(const std::string& path, const std::function<void(IniText&)>& remove)
{
    std::string content;
    // Without a file there is nothing to remove, which counts as success; other read errors do
    // not.
    if (const FileError error = host::ReadWholeFile(path, content); error != FileError::None)
        return error == FileError::NotFound;
    IniText text(content);
    // Taken from the IniText and not from the raw content, so that only what `remove` does counts
    // as a difference. `remove` can run twice, here on a trial copy and again in ChangeIni, so it
    // must bear repeating.
    const std::string before = text.Content();
    remove(text);
    return text.Content() == before || ChangeIni(path, remove);
}

} // namespace

TProfile::TProfile(std::string_view path) : Path(host::FullPath(path)) {}

std::string TProfile::GetString(std::string_view section, std::string_view key, std::string_view otherwise) const
{
    return Find(section, key).value_or(std::string(otherwise));
}

int TProfile::GetInt(std::string_view section, std::string_view key, int otherwise) const
{
    const std::string text = GetString(section, key);
    // A missing key and an empty value both give `otherwise`. Text that is there but does not
    // start with a number gives 0, and "12px" gives 12.
    if (text.empty())
        return otherwise;
    int value = 0; // also for what is no number
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

std::optional<std::string> TProfile::Find(std::string_view section, std::string_view key) const
{
    return ReadIni(Path).Find(section, key);
}

std::vector<std::string> TProfile::Sections() const
{
    return ReadIni(Path).Sections();
}

std::vector<std::string> TProfile::Keys(std::string_view section) const
{
    return ReadIni(Path).Keys(section);
}

bool TProfile::WriteString(std::string_view section, std::string_view key, std::string_view value)
{
    // When the value already stands there, the file is left untouched.
    if (const std::optional<IniText> text = host::ReadIni(Path); text && text->Find(section, key) == value)
        return true;
    return ChangeIni(Path, [&](IniText& text) { text.Set(section, key, value); });
}

bool TProfile::WriteInt(std::string_view section, std::string_view key, int value)
{
    return WriteString(section, key, std::to_string(value));
}

bool TProfile::RemoveKey(std::string_view section, std::string_view key)
{
    return RemoveFromIni(Path, [&](IniText& text) { text.RemoveKey(section, key); });
}

bool TProfile::RemoveSection(std::string_view section)
{
    return RemoveFromIni(Path, [&](IniText& text) { text.RemoveSection(section); });
}

namespace host {

namespace {

constexpr const char* RegistryFile = "@:\\registry.ini";

std::string SectionOf(RegistryRoot root, std::string_view key)
{
    // "Software\App\" and "Software\App" must name the same section, for LocalMachine
    // "LocalMachine\Software\App".
    while (key.ends_with('\\'))
        key.remove_suffix(1);
    return (root == RegistryRoot::LocalMachine ? "LocalMachine\\" : "CurrentUser\\") + std::string(key);
}

} // namespace

std::optional<std::string> ReadRegistry(RegistryRoot root, std::string_view key, std::string_view name)
{
    return TProfile(RegistryFile).Find(SectionOf(root, key), name);
}

bool WriteRegistry(RegistryRoot root, std::string_view key, std::string_view name, std::string_view value)
{
    return TProfile(RegistryFile).WriteString(SectionOf(root, key), name, value);
}

bool DeleteRegistryValue(RegistryRoot root, std::string_view key, std::string_view name)
{
    return TProfile(RegistryFile).RemoveKey(SectionOf(root, key), name);
}

bool DeleteRegistryKey(RegistryRoot root, std::string_view key)
{
    const std::string top = SectionOf(root, key);
    // The backslash after `top` limits the match to whole key names: deleting "App" takes
    // "App\Sub" along but leaves "Apple".
    return ChangeIni(RegistryFile, [&](IniText& text) {
        for (const std::string& section : text.Sections())
            if (SameNoCase(section, top) || SameNoCase(section.substr(0, top.size() + 1), top + '\\'))
                text.RemoveSection(section);
    });
}

std::string MachineSetting(std::string_view section, std::string_view key, std::string_view otherwise)
{
    return TProfile("@:\\machine.ini").GetString(section, key, otherwise);
}

} // namespace host
