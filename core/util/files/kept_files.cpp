#include "core/util/files/kept_files.h"

#include "core/util/files/names.h"
#include "platform/host/files/files.h"

#include <algorithm>
#include <sstream>

namespace {

struct KeptFile
{
    std::string Path, Content;
};

std::vector<KeptFile> Read(const std::string& text)
{
    std::vector<KeptFile> files;
    std::istringstream in(text);
    size_t size = 0;
    for (KeptFile file; std::getline(in, file.Path) && in >> size && in.get() == '\n' && size <= text.size();) {
        file.Content.resize(size);
        if (in.read(file.Content.data(), std::streamsize(size)))
            files.push_back(file);
    }
    return files;
}

// Somebody has gone on with it from elsewhere, on another machine. A change takes seconds.
bool IsLaterThan(const KeptFile& file, const FileInfo& kept)
{
    constexpr int64_t aMinute = 60;
    FileInfo now;
    return host::GetFileInfo(file.Path, now) == FileError::None && now.Changed.Seconds > kept.Changed.Seconds + aMinute;
}

} // namespace

KeptFiles::KeptFiles(std::string_view programFolder) : Path(std::string(programFolder) + std::string(_KeptFiles)) {}

bool KeptFiles::Keep(const std::vector<std::string>& files, std::string& failed)
{
    std::string all, content;
    for (const std::string& file : files) {
        failed = file;
        if (host::ReadWholeFile(file, content) != FileError::None)
            return false;
        all += file + '\n' + std::to_string(content.size()) + '\n' + content;
    }
    failed = Path;
    return host::ReplaceFile(Path, all) == FileError::None;
}

bool KeptFiles::Drop(std::string& failed)
{
    failed = Path;
    return host::DeleteFile(Path) == FileError::None;
}

void KeptFiles::PutBack()
{
    std::string text, now;
    FileInfo info;
    if (host::GetFileInfo(Path, info) != FileError::None || host::ReadWholeFile(Path, text) != FileError::None)
        return;
    const std::vector<KeptFile> files = Read(text);
    const auto isLater = [&](const KeptFile& file) { return IsLaterThan(file, info); };
    bool isBack = true;
    if (std::ranges::none_of(files, isLater))
        for (const auto& [path, content] : files)
            if (host::ReadWholeFile(path, now) != FileError::None || now != content)
                isBack = host::ReplaceFile(path, content) == FileError::None && isBack;
    if (isBack)
        host::DeleteFile(Path);
}
