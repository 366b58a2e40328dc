#include "core/app/start_options.h"

#include "core/app/cmd_line.h"
#include "core/util/files/names.h"
#include "core/util/files/path_names.h"
#include "core/util/files/tool_files.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"

#include <algorithm>
#include <charconv>

namespace {

namespace text {
enum : uint32_t
{
    StrayWord = 16408,
    ValueMissing = 16409,
    SwitchMissing = 16410,
    UnknownSwitch = 16411,
    UnknownValue = 16412,
    NoAccessLevel = 16413,
    CommandFileUnnamed = 16414,
    CommandFileWithoutDrive = 16415,
    CommandFileUnreadable = 16416,
    CommandFileMissing = 16417,
    NoMeetingPath = 16418,
    ToolFileUnnamed = 16419,
    ToolUnknown = 16421,
    CommandFileTooLong = 16422
};
}

constexpr size_t commandFileRoom = 511; // for the lines of a command file together

// The folders and the name of a path, each made of plain components.
std::vector<std::string> Components(std::string_view path)
{
    std::vector<std::string> parts;
    for (std::string_view name : FolderNamesIn(path))
        if (!name.empty())
            parts.emplace_back(name);
    return parts;
}

class Reader
{
public:
    Reader(std::string_view program, const TellFault& tell) : Program(program), Tell(tell) {}

    enum class Source
    {
        Program,
        CommandFile
    };
    void Read(std::string_view line, Source source)
    {
        ZTCmdLine tokens(line);
        using Kind = ZTCmdLine::Kind;
        Kind before = Kind::Begin;
        std::string name;
        for (Kind kind; (kind = tokens.NextToken()) != Kind::End; before = kind) {
            const std::string& token = tokens.Token();
            if (kind == Kind::Word && source == Source::Program) {
                if (before == Kind::Begin)
                    ReadFile(token);
                else
                    Tell(text::StrayWord, {token});
            } else if (kind == Kind::Switch) {
                if (before == Kind::Switch)
                    return Tell(text::ValueMissing, {token});
                name = host::Lower(token);
                if (name != "path" && name != "tool" && name != "file" && name != "access")
                    Tell(text::UnknownSwitch, {token});
            } else if (kind == Kind::Value) {
                if (before != Kind::Switch)
                    return Tell(text::SwitchMissing, {token});
                Take(name, token);
            }
        }
        CompleteToolFile();
    }

    StartOptions Found;

private:
    void Take(const std::string& name, const std::string& value)
    {
        if (name == "path") {
            std::string path = MeetingPathOf(value, Program);
            path.empty() ? Tell(text::NoMeetingPath, {value}) : void(Found.Path = path);
        } else if (name == "tool")
            TakeTool(value);
        else if (name == "file")
            TakeFile(value);
        else if (name == "access") {
            int level = 0;
            std::from_chars(value.data(), value.data() + value.size(), level);
            level > 0 ? void(Found.Access = level) : Tell(text::NoAccessLevel, {value});
        }
    }

    void TakeTool(const std::string& value)
    {
        static constexpr std::string_view names[] = {"agn", "grp", "qst", "lst", "par"};
        auto known = std::find(std::begin(names), std::end(names), host::Lower(value));
        if (known == std::end(names))
            return Tell(text::UnknownValue, {value, "tool"});
        Found.Tool = int(known - std::begin(names)) + 1;
    }

    void TakeFile(const std::string& value)
    {
        host::PathParts parts = host::SplitPath(value);
        if (parts.Name.empty())
            return Tell(text::ToolFileUnnamed, {value});
        Found.ToolFile = parts.Name;
        HasExtension = GetToolId(parts.Ext) != tool::None;
        if (HasExtension)
            Found.ToolFile += parts.Ext;
    }

    // The file's own extension says more than a switch.
    void CompleteToolFile()
    {
        if (Found.ToolFile.empty())
            return;
        if (HasExtension)
            Found.Tool = GetToolId(host::SplitPath(Found.ToolFile).Ext);
        else if (!Found.Tool) {
            Tell(text::ToolUnknown, {Found.ToolFile});
            Found.ToolFile.clear();
        } else {
            Found.ToolFile += _CrvWINTable[size_t(Found.Tool)][toolfile::Definition];
            HasExtension = true;
        }
    }

    void ReadFile(const std::string& name)
    {
        host::PathParts parts = host::SplitPath(name);
        if (parts.Name.empty())
            return Tell(text::CommandFileUnnamed, {});
        std::string drive = parts.Drive;
        if (drive.empty() && !parts.Dir.empty()) {
            drive = host::SplitPath(Program).Drive;
            if (drive.empty())
                return Tell(text::CommandFileWithoutDrive, {});
        }
        std::string folder = drive.empty() ? std::string(Program) : drive;
        if (!drive.empty() && !parts.Dir.starts_with('\\'))
            folder += '\\';
        std::string path = host::JoinPath(folder + parts.Dir, parts.Name + (parts.Ext.empty() ? ".CFG" : parts.Ext));

        std::string text;
        if (!host::FileExists(path))
            return Tell(text::CommandFileMissing, {path});
        if (host::ReadWholeFile(path, text) != FileError::None)
            return Tell(text::CommandFileUnreadable, {path});
        Read(JoinLines(text), Source::CommandFile);
    }

    std::string JoinLines(std::string_view text)
    {
        std::string all;
        while (!text.empty()) {
            size_t end = std::min(text.find('\n'), text.size());
            std::string line(text.substr(0, end));
            text.remove_prefix(std::min(end + 1, text.size()));
            if (line.ends_with('\r'))
                line.pop_back();
            line += ' ';
            if (all.size() + line.size() < commandFileRoom)
                all += line;
            else
                Tell(text::CommandFileTooLong, {line});
        }
        return all;
    }

    std::string_view Program;
    const TellFault& Tell;
    bool HasExtension = false;
};

} // namespace

StartOptions ReadCommandLine(std::string_view line, std::string_view program, const TellFault& tell)
{
    Reader reader(program, tell);
    reader.Read(line, Reader::Source::Program);
    return reader.Found;
}

std::string MeetingPathOf(std::string_view given, std::string_view program)
{
    host::PathParts parts = host::SplitPath(given);
    std::string drive = parts.Drive.empty() ? host::SplitPath(program).Drive : parts.Drive;
    if (drive.empty() || parts.Dir.empty())
        return {};

    std::vector<std::string> folders = Components(parts.Dir);
    // A name that carries another extension than a master meeting's is a file in the meeting.
    std::string name = parts.Name + parts.Ext;
    if (!name.empty() && (parts.Ext.empty() || IsMasterName(name)))
        folders.push_back(name);
    if (std::any_of(folders.begin(), folders.end(), [](const std::string& f) { return f == "." || f == ".."; }))
        return {};

    std::string_view root = _reserved_names[0];
    if (!folders.empty() && host::SameNoCase(folders.front(), root))
        folders.erase(folders.begin());
    if (std::any_of(folders.begin(), folders.end(), [&](auto& folder) { return host::SameNoCase(folder, root); }))
        return {};

    // User and meeting, and a sub-meeting only of a master meeting.
    if (folders.size() < 2 || folders.size() > 3)
        return {};
    if (folders.size() == 3 && !IsMasterName(folders[1]))
        folders[1] += _MasterExt;
    std::string path = drive + "\\" + std::string(root);
    for (const std::string& folder : folders)
        path += "\\" + folder;
    return path;
}
