#include "convert4/engine/convert_dos.h"

#include "convert4/engine/exercise.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "core/util/strings.h"
#include "info/conversion/folder_walk.h"
#include "info/meetings/folders/staged_folder.h"
#include "info/toolfiles/set_transfer.h"
#include "info/workspace/files/ini_files.h"
#include "info/workspace/files/path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/host/text.h"

#include <set>
#include <utility>

namespace {

constexpr std::string_view LogName = "convert.log";

// Of a file that is converted; else none.
int ToolOfExtension(std::string_view extension)
{
    using namespace toolfile;
    for (int id = tool::Agenda; id <= tool::Roster; ++id)
        for (const int column : {Definition, Behaviours, Choices, Stems, Votes, Display}) {
            const bool numbered = column >= Votes;
            if (!(numbered && id == tool::Roster) && extension.size() == 4 &&
                host::SameNoCase(extension.substr(0, 4 - numbered), _CrvDOSTable[id][column]))
                return id;
        }
    return tool::None;
}

// Votes on participants, and those of a data set that there is no more.
bool HasNoPlace(std::string_view extension)
{
    const bool numbered = extension.size() == 4 && _getDecimal(host::UpperChar(extension.back())) >= 0;
    for (int id = tool::Group; id <= tool::Roster; ++id)
        if (host::SameNoCase(extension.substr(0, 3), _CrvDOSTable[id][toolfile::Votes]))
            return id == tool::Roster || !numbered;
    return false;
}

} // namespace

void ConvertDos::CvtDostoWin()
{
    if (Settings.FileType == WholeFolder)
        return CvtAllTools();
    if (Settings.FileType < tool::Agenda || Settings.FileType > tool::Roster)
        return;
    const std::string target = host::FullPath(Settings.Target), folder = host::FullPath(target + "\\..");
    Log = host::JoinPath(folder, LogName);
    if (!ZTMakeDirectory(folder))
        return Report.CannotWrite(folder);
    const std::string source = host::FullPath(Settings.Source);
    if (Settings.Overwrite)
        return ReplaceExercise(source, target);
    Exercise(Settings.FileType, source, target, Exercise::Mode::Chosen, Report).Convert();
}

// The whole meeting changes in one step, as its sub-meetings may have votes on the old exercise.
void ConvertDos::ReplaceExercise(const std::string& source, const std::string& target)
{
    const auto old = MakeSetManager(Settings.FileType, host::FolderOf(target), target.substr(target.rfind('\\') + 1));
    const TreeFolder folder{CPathManager(old->GetFolder())};
    StagedFolder staged(folder.UpTo(FolderLevel::Meeting), StagedFolder::Failures::LeftToCaller);
    const auto remove = [&](const std::string& path) {
        const bool isBackup = path == old->PathOf(toolfile::Archive);
        const FileError error = isBackup ? FileError::None : host::DeleteFile(staged.Staged(path));
        return error == FileError::None || error == FileError::NotFound;
    };
    if (!host::SameNoCase(folder.Path() + '\\', old->GetFolder()) || !staged.BeginAsItIs() ||
        !std::ranges::all_of(AllFilesOf(*old), remove))
        return Report.CannotWrite(old->GetDefPath());

    ConversionReport made;
    Exercise(Settings.FileType, source, staged.Staged(target), Exercise::Mode::Chosen, made).Convert();
    if (!made.Unwritten && !_fileExists(staged.Staged(old->GetDefPath()), false))
        made.CannotRead(source + std::string(_CrvDOSTable[Settings.FileType][toolfile::Definition])); // it is empty
    if (!made.Unread.empty())
        return Report.IsNotReplaced(old->GetDefPath(), made.Unread);
    if (made.Unwritten || !staged.Commit(StagedFolder::Old::Recycle))
        return Report.CannotWrite(old->GetDefPath());
    // Where the person last was in the old one.
    CMtgIni(old->GetFolder() + std::string(_MtgIni)).RemoveFileData(old->GetName() + old->GetDefExt());
    std::ranges::move(made.Problems, std::back_inserter(Report.Problems));
    std::ranges::move(made.Remarks, std::back_inserter(Report.Remarks));
}

void ConvertDos::CvtAllTools()
{
    if (Settings.Source.find('\\') == std::string::npos)
        return;
    const std::string source = host::FullPath(Settings.Source);
    const std::string root = host::JoinPath(Settings.Target, source.substr(source.rfind('\\') + 1));
    Log = host::JoinPath(root, LogName);
    for (const WalkedFolder& folder : dirTreeCollector(source)) {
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
    std::set<std::pair<int, std::string>> done;
    std::vector<std::string> rostersFirst = files; // else votes bring them along, and they seem to have been there
    std::ranges::stable_partition(rostersFirst, [](const std::string& file) {
        return ToolOfExtension(host::SplitPath(file).Ext) == tool::Roster;
    });
    for (const std::string& file : rostersFirst) {
        const host::PathParts parts = host::SplitPath(file);
        const int tool = ToolOfExtension(parts.Ext);
        const bool templates = host::SameNoCase(parts.Name, _ChoiceFile);
        if (HasNoPlace(parts.Ext))
            Report.PassesOver(host::JoinPath(source, file));
        Exercise exercise(tool, host::JoinPath(source, parts.Name), host::JoinPath(target, parts.Name),
                          Exercise::Mode::Found, Report);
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
    std::erase_if(report.Remarks, [&](const std::string& line) { return !told.insert(line).second; });
    for (const auto* group : {&report.Problems, &report.Remarks})
        for (const std::string& line : *group)
            lines += line + '\n';
    if (lines.empty() || host::ReplaceFile(Log, lines) != FileError::None)
        Log.clear();
    return report;
}
