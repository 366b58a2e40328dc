#include "upconvert/zt_convert.h"

#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/installation.h"
#include "info/conversion/folder_walk.h"
#include "info/meetings/folders/file_kinds.h"
#include "platform/host/files/trees.h"
#include "platform/host/text.h"
#include "upconvert/template_set.h"

#include <algorithm>
#include <istream>
#include <ostream>

namespace {

constexpr std::string_view DataRoot = "\\ZT5XDATA\\", UsualBackups = "\\ZT5XDATA\\CONVERT";

constexpr std::string_view Usage = "The options with the [] around them are optional.\n"
                                   "Usage : ztcvt32 [-convert=] -src= [-dst=] [-backup=] [-verbose=]\n"
                                   "\t[-error=] [-log=]\n";

std::string NameOf(const std::string& path)
{
    const host::PathParts parts = host::SplitPath(path);
    return parts.Name + parts.Ext;
}

// The letter in the middle of a tool's extensions.
char LetterOf(ConvertKind kind)
{
    return "?lqgp"[static_cast<int>(kind) - static_cast<int>(ConvertKind::Agenda)];
}

// An earlier copy, which may be that of the original, stays: another one gets a number, as "QUIZ (2).WQM".
bool CopyInto(const std::string& folder, const std::string& path)
{
    const host::PathParts parts = host::SplitPath(path);
    std::string copy = host::JoinPath(folder, parts.Name + parts.Ext);
    Presence taken = host::AskForFile(copy);
    for (int number = 2; taken == Presence::There; ++number) {
        if (SameContent(path, copy))
            return true;
        copy = host::JoinPath(folder, parts.Name + " (" + std::to_string(number) + ')' + parts.Ext);
        taken = host::AskForFile(copy);
    }
    return taken == Presence::NotThere && ZTMakeDirectory(folder) && host::CopyFile(path, copy) == FileError::None;
}

} // namespace

bool ZTConvert::Run(const std::vector<std::string>& arguments)
{
    if (arguments.empty()) {
        Console << Usage;
        return true;
    }
    ParseArguments(arguments, Settings);
    if (Settings.convertKind == ConvertKind::Overall) {
        OverallConversion();
    } else if (!Settings.sourcePath.empty()) {
        Convert();
    } else {
        OutputMessage(Verbosity::Medium, "No source path specified.\n");
        Failed = true;
    }
    return !Failed;
}

std::string ZTConvert::GetSystemDir()
{
    const auto installed = InstallationValue("InstallDir");
    return installed ? host::JoinPath(*installed, "SYSTEM") + '\\' : "";
}

void ZTConvert::OverallConversion()
{
    const auto data = InstallationValue("DataDir");
    if (!data) {
        Failed = true;
        return;
    }
    Console << "Please wait while converting files..." << std::flush;
    for (const auto& [kind, folder] : {std::pair(ConvertKind::System, GetSystemDir()), {ConvertKind::Root, *data}}) {
        Settings.convertKind = kind;
        Settings.sourcePath = folder;
        if (!folder.empty() && !Aborted)
            Convert();
    }
}

void ZTConvert::Convert()
{
    if (!OpenLog()) {
        Failed = true;
        return;
    }
    const ConvertKind kind = Settings.convertKind;
    if (kind == ConvertKind::File)
        ConvertNamedFiles();
    else if (kind >= ConvertKind::Agenda && kind <= ConvertKind::Roster)
        ConvertToolFiles();
    else
        ConvertTree();
    if (kind != ConvertKind::System)
        ConvertSystemClusters();
    if (Log.IsOpen() && !(Log.Flush() && Log.Close() == FileError::None))
        Failed = true;
}

bool ZTConvert::OpenLog()
{
    if (Settings.logPath.empty())
        return true;
    Settings.errorLevel = OnError::Skip; // nobody would see the question
    return ZTMakeDirectory(host::FolderOf(host::FullPath(Settings.logPath))) &&
           Log.Open(Settings.logPath, TFile::Access::ReadWrite, TFile::Create::Always) == FileError::None;
}

std::vector<std::string> ZTConvert::FindFiles(const std::string& folder, const std::string& mask,
                                              std::string_view ifNone)
{
    std::vector<FileInfo> files;
    if (host::ListFolder(folder, mask, host::ListKind::Files, files) != FileError::None || files.empty()) {
        OutputMessage(Verbosity::Medium, std::string(ifNone));
        Failed = true;
    }
    std::vector<std::string> paths;
    for (const FileInfo& file : files)
        paths.push_back(folder + file.Name);
    return paths;
}

void ZTConvert::ConvertNamedFiles()
{
    const std::string name = NameOf(Settings.sourcePath);
    std::vector<std::string> paths = {Settings.sourcePath};
    if (name.find_first_of("*?") != std::string::npos)
        paths = FindFiles(host::FolderOf(Settings.sourcePath), name,
                          "The specified path does not contain any files or there was a problem with the \n"
                          "file name you entered.");
    for (const std::string& path : paths) {
        if (const auto kind = ValidateFileExt(path))
            ConvertFile(path, *kind);
        else if (!Aborted)
            OutputMessage(Verbosity::Medium, "Unknown file type: " + path + '\n');
    }
}

void ZTConvert::ConvertToolFiles()
{
    const std::string name = Settings.sourcePath.ends_with('*') ? "*" : NameOf(Settings.sourcePath);
    const std::string mask = name + ".?" + LetterOf(Settings.convertKind) + '?';
    for (const std::string& path :
         FindFiles(host::FolderOf(Settings.sourcePath), mask, "This specified tool does not exist.\n"))
        ConvertIfKnown(path);
}

// Copies are kept as they were, those of earlier runs too.
bool ZTConvert::IsBackupFolder(const std::string& folder) const
{
    const std::string full = host::Upper(host::FullPath(folder));
    return full.ends_with(UsualBackups) ||
           (!Settings.backupPath.empty() && full == host::Upper(host::FullPath(Settings.backupPath)));
}

void ZTConvert::ConvertTree()
{
    const auto isBackup = [this](const std::string& folder) { return IsBackupFolder(folder); };
    for (const WalkedFolder& folder : dirTreeCollector(Settings.sourcePath, isBackup)) {
        if (!folder.Whole && !Aborted) {
            Failed = true;
            Aborted = ConvertStatusMessage(Outcome::CannotRead, folder.Path) == Answer::Abort;
        }
        for (const std::string& name : folder.Files)
            ConvertIfKnown(host::JoinPath(folder.Path, name));
    }
}

// An installation has none of its own until somebody changes them.
void ZTConvert::ConvertSystemClusters()
{
    const std::string folder = GetSystemDir();
    for (const std::string_view name : {_ClrClsfile, _FntClsfile})
        if (const std::string path = folder + std::string(name) + std::string(_DefExt); !folder.empty())
            ConvertIfKnown(path);
}

// An empty file counts as missing, and a missing one needs no conversion.
void ZTConvert::ConvertIfKnown(const std::string& path)
{
    if (const auto kind = ValidateFileExt(path); kind && _fileExists(path, false))
        ConvertFile(path, *kind);
}

void ZTConvert::ConvertFile(const std::string& path, FileKind kind)
{
    if (Aborted)
        return;
    Answer answer = Answer::Retry;
    const bool failedBefore = Failed;
    while (answer == Answer::Retry) {
        Failed = failedBefore;
        answer = Attempt(path, kind);
    }
    Aborted = answer == Answer::Abort;
}

ZTConvert::Answer ZTConvert::Attempt(const std::string& path, FileKind kind)
{
    if (!Settings.backupPath.empty() && !BackUp(path, kind))
        return OutputError("Error saving a copy of " + path + " to " + BackupFolderFor(path) + '\n');
    if (kind == FileKind())
        return Answer::Skip;
    const std::string& given = Settings.destinationPath;
    const std::string destination = given.empty() ? path : host::JoinPath(given, NameOf(path));
    OutputMessage(Verbosity::Medium, "Attempting to convert file: " + path + '\n');
    OutputMessage(Verbosity::High, "Destination path: " + host::FolderOf(destination) + '\n');
    const Folder where = Settings.convertKind == ConvertKind::System ? Folder::OfTheSystem : Folder::OfMeetings;
    const bool isOther = !host::SameNoCase(host::FullPath(destination), host::FullPath(path));
    if (!isOther || !_fileExists(destination, false))
        return ConvertStatusMessage(ConvertByKind(kind, where, path, destination), path);

    // What is replaced goes to the trash; most files need no conversion, and replace nothing.
    const std::string fresh = destination + '~';
    const Outcome outcome = ConvertByKind(kind, where, path, fresh);
    if (_fileExists(fresh, false) && (host::KeepInTrash(destination) != FileError::None ||
                                      host::MoveFile(fresh, destination, host::Existing::Replace) != FileError::None)) {
        host::DeleteFile(fresh);
        Failed = true;
        OutputMessage(Verbosity::Medium, "Error saving file to destination path " + host::FolderOf(destination) + '\n');
        return Answer::Skip;
    }
    return ConvertStatusMessage(outcome, path);
}

// The folders of users and meetings are repeated there, so that files of the same name stay apart.
std::string ZTConvert::BackupFolderFor(const std::string& path) const
{
    const std::string folder = host::FolderOf(host::FullPath(path));
    const size_t root = host::Upper(folder).rfind(DataRoot);
    return host::FullPath(root == std::string::npos
                              ? Settings.backupPath
                              : host::JoinPath(Settings.backupPath, folder.substr(root + DataRoot.size())));
}

bool ZTConvert::BackUp(const std::string& path, FileKind kind) const
{
    std::vector<std::string> files = {path};
    if (IsTemplateSet(kind)) {
        const TemplateSet set(path);
        files = {set.Choices, set.Stems, set.Names};
    }
    return std::ranges::all_of(files, [&](const std::string& file) {
        return !_fileExists(file, true) || CopyInto(BackupFolderFor(path), file);
    });
}

void ZTConvert::OutputMessage(Verbosity level, const std::string& text)
{
    if (Settings.verbosity < level)
        return;
    if (Log.IsOpen())
        Log.Write(text.data(), text.size());
    else
        Console << host::ToUtf8(text) << std::flush;
}

ZTConvert::Answer ZTConvert::OutputError(const std::string& text)
{
    Failed = true;
    OutputMessage(Verbosity::Medium, text);
    if (Settings.errorLevel != OnError::Ask)
        return Settings.errorLevel == OnError::Skip ? Answer::Skip : Answer::Abort;
    OutputMessage(Verbosity::Silent, "Do you want to (A)bort, (R)etry or (S)kip the problem file? ");
    char letter = 'S';
    Answers >> letter;
    letter = host::UpperChar(letter);
    return letter == 'A' ? Answer::Abort : letter == 'R' ? Answer::Retry : Answer::Skip;
}

ZTConvert::Answer ZTConvert::ConvertStatusMessage(Outcome outcome, const std::string& path)
{
    switch (outcome) {
    case Outcome::CannotRead:
        return OutputError("Error opening source file " + path + '\n');
    case Outcome::CannotWrite:
        return OutputError("Error converting file " + path + '\n');
    case Outcome::Converted:
        OutputMessage(Verbosity::Medium, "File " + path + " was converted successfully.\n");
        break;
    case Outcome::Current:
        OutputMessage(Verbosity::Medium, "File " + path + " is current and doesn't need to be converted.\n");
        break;
    case Outcome::NoConversion:
        OutputMessage(Verbosity::High, "File " + path + " cannot be converted.\n");
        break;
    case Outcome::Newer:
    case Outcome::NothingToConvert:
        break;
    }
    return Answer::Skip;
}
