#include "info/meetings/folders/staged_folder.h"

#include "core/app/base_app.h"
#include "core/util/files/file_manager.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/meetings/texts.h"
#include "platform/host/files/files.h"

namespace text {
constexpr uint32_t NotPutInPlace = 41011;
}

namespace {

// Nobody is troubled with what cannot be tidied away: it is hidden, and goes the next time.
FileManager Quiet(const std::string& folder)
{
    return FileManager({}, folder, [](uint32_t, const std::string&) { return 0u; });
}

} // namespace

StagedFolder::StagedFolder(const TreeFolder& place)
    : Place(place), Beside(place.IsValid() ? place.Parent().File('.' + place.Name() + ".new") : "")
{
}

StagedFolder::~StagedFolder()
{
    Clear();
}

bool StagedFolder::Clear()
{
    if (Beside.empty())
        return false;
    FileError error = host::RemoveTree(Beside);
    if (error == FileError::ReadOnly) {
        Quiet(Beside).ChangeReadOnly(false, FileFilter::All(), FileManager::SubFolders::Include);
        error = host::RemoveTree(Beside);
    }
    return error == FileError::None || error == FileError::NotFound;
}

bool StagedFolder::Begin()
{
    if (Clear() && host::CreateFolder(Beside) == FileError::None)
        return true;
    DoMessage(text::FolderNotMade, {Place.Path()});
    return false;
}

std::string StagedFolder::File(std::string_view name) const
{
    return host::JoinPath(Beside, name);
}

bool StagedFolder::TakeFile(const std::string& from, std::string_view name)
{
    host::SetReadOnly(File(name), false);
    if (host::CopyFile(from, File(name)) == FileError::None)
        return true;
    DoMessage(text::CannotCopy, {from});
    return false;
}

bool StagedFolder::TakeNote(const std::string& from)
{
    return !_fileExists(from, false) || TakeFile(from, Place.ShortName() + std::string(_MtgNoteExt));
}

bool StagedFolder::Commit(Old old)
{
    const FileError error =
        old == Old::None ? host::MoveFile(Beside, Place.Path()) : host::SwapFolders(Beside, Place.Path());
    if (error != FileError::None) {
        BaseApp->DoMessage(text::NotPutInPlace, MsgType::Error, {Place.Path()});
        return false;
    }
    if (old == Old::Recycle)
        Quiet(Beside).DeleteFiles(FileFilter::All(), {.SubFolders = true});
    return true;
}
