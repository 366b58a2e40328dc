/*
 * Builds the new content of a folder in a hidden sibling and puts it in place at the end. The
 * constructor fixes both paths, Home and Beside; Begin or BeginAsItIs must come next, then the
 * Take functions fill the sibling, and Commit swaps it in. Beside has the same parent as Home, so
 * the last step does not cross drives. The destructor removes what still lies at Beside, so giving
 * up needs no call.
 */
#include "info/meetings/folders/staged_folder.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/meetings/texts.h"
#include "platform/host/files/files.h"

namespace text {
constexpr uint32_t NotPutInPlace = 41011;
}

// All users' data together are no folder to replace.
static std::string HomeOf(const TreeFolder& place)
{
    // An empty result marks a place that cannot be staged. PathBeside passes it on, and Clear
    // answers BadName, so beginning fails with a message before anything is made.
    return place.IsValid() && place.Level() != FolderLevel::Root ? host::RealFolder(place.Path()) : "";
}

static std::string PathBeside(const std::string& folder)
{
    // Without a backslash npos + 1 wraps to 0, and the whole text is the name. "C:\DATA\ANNA"
    // gives "C:\DATA\.ANNA.new".
    const size_t name = folder.rfind('\\') + 1;
    return folder.empty() ? "" : folder.substr(0, name) + '.' + folder.substr(name) + ".new";
}

// Beside is worked out from the member Home, which must therefore be declared before it.
StagedFolder::StagedFolder(const TreeFolder& place) : Place(place), Home(HomeOf(place)), Beside(PathBeside(Home)) {}

StagedFolder::~StagedFolder()
{
    Clear();
}

bool StagedFolder::Answer(FileError error, uint32_t message, const std::string& path) const
{
    if (error != FileError::None)
        BaseApp->DoMessage(message, MsgType::Error, {path});
    return error == FileError::None;
}

// Runs before each beginning too, so that remains of a broken-off run do not mix with the new
// content. Finding nothing to remove is success.
FileError StagedFolder::Clear()
{
    const FileError error = Beside.empty() ? FileError::BadName : host::DropFolder(Beside);
    return error == FileError::NotFound ? FileError::None : error;
}

bool StagedFolder::Begin()
{
    const FileError cleared = Clear();
    // The folder is made only on cleared ground, and whichever step failed supplies the error. The
    // message names the place, not the hidden sibling.
    return Answer(cleared == FileError::None ? host::CreateFolder(Beside) : cleared, text::FolderNotMade, Place.Path());
}

bool StagedFolder::BeginAsItIs()
{
    Replaced = host::ToTrash::Changes;
    const FileError cleared = Clear();
    return Answer(cleared == FileError::None ? host::DoubleFolder(Home, Beside) : cleared, text::FolderNotMade,
                  Place.Path());
}

std::string StagedFolder::File(std::string_view name) const
{
    return host::JoinPath(Beside, name);
}

bool StagedFolder::TakeFile(const std::string& from, std::string_view name)
{
    // After BeginAsItIs a read-only file of this name may lie here and would block the copy. The
    // result is ignored, as there may be no such file.
    host::SetReadOnly(File(name), false);
    return Answer(host::CopyFile(from, File(name)), text::CannotCopy, from);
}

bool StagedFolder::TakeNote(const std::string& from)
{
    return !_fileExists(from, false) || TakeFile(from, Place.ShortName() + std::string(_MtgNoteExt));
}

bool StagedFolder::TakeIni(const TreeFolder& from, std::string_view below)
{
    const std::string name = host::JoinPath(below, _MtgIni);
    // Nothing to do is success: the staged folder has no `below`, or an ini is there already, or
    // the source has none. Only a copy that was tried can fail.
    return !host::FolderExists(File(below)) || host::FileExists(File(name)) || !_fileExists(from.IniPath(), false) ||
           TakeFile(from.IniPath(), name);
}

bool StagedFolder::Commit(Old old)
{
    return Answer(old == Old::None ? host::MoveFile(Beside, Home) : host::ReplaceFolder(Beside, Home, Replaced),
                  text::NotPutInPlace, Place.Path());
}
