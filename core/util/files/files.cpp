#include "core/util/files/files.h"

#include "core/util/dates.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "core/util/strings.h"
#include "platform/host/clock.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"

#include <algorithm>

using host::PathParts;

Presence FilePresence(std::string_view path, bool evenEmpty)
{
    std::vector<FileInfo> files(1);
    const PathParts parts = host::SplitPath(path);
    const FileError error =
        path.find_first_of("*?") == std::string_view::npos
            ? host::GetFileInfo(path, files[0])
            : host::ListFolder(parts.Drive + parts.Dir, parts.Name + parts.Ext, host::ListKind::Files, files);
    if (error != FileError::None)
        return error == FileError::NotFound || error == FileError::BadName ? Presence::NotThere : Presence::Unknown;
    const auto counts = [&](const FileInfo& info) { return !info.Folder && (evenEmpty || info.Size > 0); };
    return std::ranges::any_of(files, counts) ? Presence::There : Presence::NotThere;
}

bool _fileExists(std::string_view path, bool evenEmpty)
{
    return FilePresence(path, evenEmpty) != Presence::NotThere;
}

bool _dirExists(std::string_view path)
{
    return host::FolderExists(path);
}

bool _drvExists(char letter)
{
    return host::FolderExists(std::string(1, letter) + ":\\");
}

bool _hasSubDirs(std::string_view path)
{
    return !host::ListFolder(path, "*", host::ListKind::Folders).empty();
}

bool _IsFloppyDrive(char letter)
{
    const char drive = host::UpperChar(letter);
    return (drive == 'A' || drive == 'B') && host::KindOfDrive(drive) == host::DriveKind::Removable;
}

bool _IsCDROM(char letter)
{
    return host::KindOfDrive(letter) == host::DriveKind::Cdrom;
}

bool _IsUNC(std::string_view)
{
    return false;
}

bool _isValidName(std::string_view path)
{
    const PathParts parts = host::SplitPath(path);
    const std::string name = parts.Name + parts.Ext;
    const bool hidden = name.starts_with('.');
    if (hidden || _strclip(name).empty() || name.find_first_of(":|<>\"*?") != std::string::npos)
        return false;
    return std::none_of(_OpSys_names.begin(), _OpSys_names.end(),
                        [&](std::string_view device) { return host::SameNoCase(device, parts.Name); });
}

std::string _changeExt(std::string_view path, std::string_view extension)
{
    const PathParts parts = host::SplitPath(path);
    return path.empty() ? "" : parts.Drive + parts.Dir + parts.Name + std::string(extension);
}

std::string setFilePath(std::string_view path, std::string_view extension)
{
    return extension.empty() ? std::string(path) : _changeExt(path, extension);
}

std::string _GetFileDate(std::string_view path, bool lastAccess)
{
    FileInfo info;
    if (host::GetFileInfo(path, info) != FileError::None || info.Folder)
        return "";
    const host::DateTime date = host::ToLocalTime((lastAccess ? info.Used : info.Changed).Seconds);
    return FormatWinDate(date.Day, date.Month, date.Year);
}

int _copyFile(std::string_view from, std::string_view to)
{
    if (from.empty())
        return 0;
    if (to.empty() || host::NativePath(from) == host::NativePath(to))
        return -2;
    TFile source;
    if (source.Open(from, TFile::Access::Read, TFile::Create::Never, TFile::Share::Exclusive) != FileError::None)
        return -1;
    const FileError error = host::ReplaceFile(to, [&](TFile& copy) { return host::CopyContent(source, copy); });
    if (error == FileError::None)
        return 1;
    return source.Error() == FileError::None ? -2 : -1;
}

bool _ZTRenameFile(std::string_view from, std::string_view to)
{
    FileInfo info;
    const FileError found = host::GetFileInfo(from, info);
    if (found == FileError::NotFound)
        return true;
    if (found != FileError::None || info.Folder || info.Size == 0 || host::NativePath(from) == host::NativePath(to))
        return false;
    return host::MoveFile(from, to, host::Existing::Replace) == FileError::None;
}

bool removeFile(std::string_view path, bool recycle)
{
    return (recycle ? host::TrashFile(path) : host::DeleteFile(path)) == FileError::None;
}

bool removeEmptyFile(std::string_view path)
{
    FileInfo info;
    if (host::GetFileInfo(path, info) != FileError::None || info.Folder)
        return false;
    return info.Size > 0 || removeFile(path, false);
}

bool buildArchiveName(std::string& path, char letter)
{
    const std::string extension = host::SplitPath(path).Ext;
    if (extension.size() < 2)
        return false;
    path[path.size() - extension.size() + 1] = letter;
    return true;
}

bool archiveFile(std::string_view path, std::string* archiveName, char letter)
{
    if (!_fileExists(path, false))
        return true;
    std::string archive(path);
    const bool changed = buildArchiveName(archive, letter) && !host::SameNoCase(archive, path);
    if (archiveName)
        *archiveName = archive;
    return changed && _ZTRenameFile(path, archive);
}

int MakeUniquePath(std::string& path, int tool, int start)
{
    constexpr int last = 999;
    const std::string extension(ToolExtension(tool, toolfile::Definition));
    const std::string votes(ToolExtension(tool, toolfile::Votes));
    for (int number = std::max(start, 1); number <= last; ++number) {
        const std::string name = path + std::to_string(number);
        // In a sub-meeting votes lie alone when their set belongs to the master meeting. A new one would inherit them.
        if (_fileExists(name + extension, false) || (!votes.empty() && _fileExists(name + votes + '?', false)))
            continue;
        path = name + extension;
        return number;
    }
    path.clear();
    return last + 1;
}

bool ZTMakeDirectory(std::string_view path)
{
    const FileError error = host::CreateFolder(path);
    return error == FileError::None || (error == FileError::Exists && host::FolderExists(path));
}
