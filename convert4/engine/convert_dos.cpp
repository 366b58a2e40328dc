/*
 * Directs a conversion by the file type in the settings. A single exercise goes straight to an
 * Exercise object; a whole folder is walked, and ConvertFolder picks the exercises out of the
 * files of each folder. Failures do not stop the walk but gather in Report, while each way sets
 * Log to where its log belongs. TakeReport is called afterwards: it needs that path, writes the
 * log and leaves an empty report for the next conversion.
 */
#include "convert4/engine/convert_dos.h"

#include "convert4/engine/exercise.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/conversion/folder_walk.h"
#include "platform/host/text.h"

#include <utility>

namespace {

constexpr std::string_view LogName = "convert.log";

// Of a file that is converted; else none.
int ToolOfExtension(std::string_view extension)
{
    using namespace toolfile;
    for (int id = tool::Agenda; id <= tool::Roster; ++id)
        for (const int column : {Definition, Behaviours, Choices, Stems, Votes, Display}) {
            // In the columns from Votes on, only the first three characters are compared and the
            // fourth may be anything, since true subtracts as 1. A roster is not looked for in
            // those columns.
            const bool numbered = column >= Votes;
            if (!(numbered && id == tool::Roster) && extension.size() == 4 &&
                host::SameNoCase(extension.substr(0, 4 - numbered), _CrvDOSTable[id][column]))
                return id;
        }
    return tool::None;
}

} // namespace

void ConvertDos::CvtDostoWin()
{
    if (Settings.FileType == WholeFolder)
        return CvtAllTools();
    if (Settings.FileType < tool::Agenda || Settings.FileType > tool::Roster)
        return;
    // The target names an exercise, not a folder, so its folder is one step up: C:\\A\\ROOM gives
    // C:\\A.
    const std::string target = host::FullPath(Settings.Target), folder = host::FullPath(target + "\\..");
    // Set before the folder is made, so that a failure to make it has a log path too; TakeReport
    // clears the path if nothing can be written there.
    Log = host::JoinPath(folder, LogName);
    if (!ZTMakeDirectory(folder))
        return Report.CannotWrite(folder);
    const auto mode = Settings.Overwrite ? Exercise::Mode::Overwrite : Exercise::Mode::Chosen;
    Exercise(Settings.FileType, host::FullPath(Settings.Source), target, mode, Report).Convert();
}

void ConvertDos::CvtAllTools()
{
    if (Settings.Source.find('\\') == std::string::npos)
        return;
    const std::string source = host::FullPath(Settings.Source);
    // The last part of the source is made anew below the target: C:\\OLD\\SALES into D:\\NEW gives
    // D:\\NEW\\SALES.
    const std::string root = host::JoinPath(Settings.Target, source.substr(source.rfind('\\') + 1));
    Log = host::JoinPath(root, LogName);
    for (const WalkedFolder& folder : dirTreeCollector(source)) {
        // Relies on each walked path beginning with the source as spelled here. What is left is
        // empty for the source itself, or begins with a backslash: \\MAY gives
        // D:\\NEW\\SALES\\MAY.
        const std::string target = root + folder.Path.substr(source.size());
        if (!folder.Whole)
            Report.CannotRead(folder.Path);
        else if (!ZTMakeDirectory(target))
            Report.CannotWrite(target);
        else
            ConvertFolder(folder.Path, folder.Files, target);
    }
}

// Whichever file of an exercise comes first has all of it converted.
void ConvertDos::ConvertFolder(const std::string& source, const std::vector<std::string>& files,
                               const std::string& target)
{
    // Keyed by tool and upper-case name, so exercises of different tools may share a name, and the
    // case of a file name does not matter.
    std::set<std::pair<int, std::string>> done;
    std::vector<std::string> rostersFirst = files; // else votes bring them along, and they seem to have been there
    std::ranges::stable_partition(rostersFirst, [](const std::string& file) {
        return ToolOfExtension(host::SplitPath(file).Ext) == tool::Roster;
    });
    for (const std::string& file : rostersFirst) {
        const host::PathParts parts = host::SplitPath(file);
        const int tool = ToolOfExtension(parts.Ext);
        const bool templates = host::SameNoCase(parts.Name, _ChoiceFile);
        Exercise exercise(tool, host::JoinPath(source, parts.Name), host::JoinPath(target, parts.Name),
                          Exercise::Mode::Found, Report);
        // The order of the tests matters. Criteria templates are taken before the tool is asked
        // for, and an exercise is entered in the set only after its file was found, so a missing
        // file does not keep another file of that exercise from converting it.
        if (templates && host::SameNoCase(parts.Ext, CriteriaTemplateExt))
            exercise.CvtLstTemplateFile();
        else if (tool == tool::None || !_fileExists(host::JoinPath(source, file), false) ||
                 !done.emplace(tool, host::Upper(parts.Name)).second)
            continue;
        else if (templates && tool == tool::Question)
            exercise.CvtQstTemplateFile();
        else
            exercise.Convert();
        if (Meanwhile)
            Meanwhile();
    }
}

ConversionReport ConvertDos::TakeReport()
{
    ConversionReport report = std::exchange(Report, {});
    // A file of a master meeting, or a roster, is met once for each who uses it.
    std::set<std::string> told;
    std::erase_if(report.Problems, [&](const std::string& line) { return !told.insert(line).second; });
    std::string lines;
    for (const std::string& problem : report.Problems)
        lines += problem + '\n';
    // Without problems no file is written. Then, as after a failed write, the path is cleared, so
    // that LogPath names only a log that exists.
    if (lines.empty() || host::ReplaceFile(Log, lines) != FileError::None)
        Log.clear();
    return report;
}
