/*
 * Reads an archive into memory, decodes it, and writes its members below the target folder. Expand
 * runs Unpack and then offers the conversion. Unpack asks IniBeside whether the archive is stale,
 * has ReadArchive decode it, and passes the members one by one to Put. The ini of the top folder
 * is written last and marks the unpacking as done, so a run that broke off can be repeated.
 */
#include "info/meetings/archive/expander.h"

#include "core/app/base_app.h"
#include "core/util/files/file_filter.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/conversion/outdated_files.h"
#include "info/meetings/archive/archive_format.h"
#include "info/meetings/texts.h"
#include "info/toolfiles/convert_files.h"
#include "platform/host/text.h"

#include <algorithm>
#include <new>

namespace text {
constexpr uint32_t ArchiveNotOpened = 17142, ArchiveDamaged = 17143, NoArchive = 17144, TakeMemberOut = 17644;
constexpr uint32_t ArchiveTooLarge = 41018;
} // namespace text

bool IsFolderIni(std::string_view path)
{
    const host::PathParts parts = host::SplitPath(path);
    const std::string name = parts.Name + parts.Ext;
    return host::SameNoCase(name, _MtgIni) || host::SameNoCase(name, _UsrIni);
}

// A small archive may hold more than the memory does.
bool ReadArchive(zt5xbaseApp& app, const std::string& path, std::vector<ArchiveFolder>& folders)
try {
    // The try spans the function, so running out of memory is caught both while reading and while
    // decoding.
    std::string bytes;
    if (host::ReadWholeFile(path, bytes) != FileError::None) {
        app.DoMessage(text::ArchiveNotOpened, {path});
        return false;
    }
    const ArchiveFault fault = DecodeArchive(bytes, folders);
    if (fault != ArchiveFault::None)
        app.DoMessage(fault == ArchiveFault::NoArchive ? text::NoArchive : text::ArchiveDamaged, {path});
    return fault == ArchiveFault::None;
} catch (const std::bad_alloc&) {
    // Gives back what was decoded so far before the message is shown.
    folders = {};
    app.DoMessage(text::ArchiveTooLarge, MsgType::Error, {path});
    return false;
}

void OfferConversion(zt5xbaseApp& app, std::string_view folder)
{
    if (HasOutdatedFiles(std::string(folder)))
        ConvertMtg(app.MainWindow(), folder);
}

Expander::Expander(zt5xbaseApp& app, std::string_view path, std::string_view target, bool removeArchive)
    : App(app), Path(host::FullPath(path)), Target(target.empty() ? host::CurrentFolder() : host::FullPath(target)),
      RemoveArchive(removeArchive)
{
}

// An archived folder has no ini. One that has got it back has all its files back too.
Presence Expander::IniBeside() const
{
    const host::PathParts parts = host::SplitPath(Path);
    // Archives with other extensions are not tied to an ini, so they do not count as stale.
    if (!FileFilter::Only("USC|MSC|MTC|SMC").Takes(parts.Ext))
        return Presence::NotThere;
    const std::string folder = parts.Drive + parts.Dir;
    const Presence ofMeeting = FilePresence(folder + std::string(_MtgIni), false);
    // Unknown for the meeting's ini is passed on at once; the user's ini is looked for only when
    // the other is absent.
    return ofMeeting == Presence::NotThere ? FilePresence(folder + std::string(_UsrIni), false) : ofMeeting;
}

bool Expander::Expand(bool askEach)
{
    if (!Unpack(askEach))
        return false;
    OfferConversion(App, Target);
    return true;
}

bool Expander::Unpack(bool askEach)
{
    // A stale archive counts as success with nothing written, and its removal does not depend on
    // RemoveArchive. Unknown must stop here, since unpacking into a folder that has its files back
    // could put old ones over newer ones.
    if (const Presence ini = IniBeside(); ini == Presence::There) {
        removeFile(Path, true); // it is stale
        return true;
    } else if (ini == Presence::Unknown) {
        App.DoMessage(text::ArchiveNotOpened, {Path});
        return false;
    }
    std::vector<ArchiveFolder> folders;
    if (!ReadArchive(App, Path, folders))
        return false;

    // The ini of the top folder comes last: from then on the archive counts as stale.
    std::ranges::stable_partition(folders, [](const ArchiveFolder& folder) { return !folder.Name.empty(); });
    bool all = true;
    for (ArchiveFolder& folder : folders) {
        const std::string path = folder.Name.empty() ? Target : host::JoinPath(Target, folder.Name);
        if (!ZTMakeDirectory(path)) {
            App.DoMessage(text::FolderNotMade, {path});
            return false;
        }
        // Within its folder the ini goes last as well, which makes that of the top folder the very
        // last member.
        std::ranges::stable_partition(folder.Members, [](const ArchiveMember& one) { return !IsFolderIni(one.Name); });
        for (const ArchiveMember& member : folder.Members) {
            // A declined member does not end the run, but it keeps the archive from being removed,
            // which still holds that member.
            if (askEach && App.DoMessage(text::TakeMemberOut, {member.Name}) != control::Yes)
                all = false;
            else if (!Put(path, member))
                return false;
        }
    }
    if (RemoveArchive && all) {
        host::SetReadOnly(Path, false);
        if (host::DeleteFile(Path) != FileError::None) // then it is stale, and goes the next time
            App.DoMessage(text::CannotDelete, {Path});
    }
    return true;
}

bool Expander::Put(const std::string& folder, const ArchiveMember& member)
{
    const std::string path = host::JoinPath(folder, member.Name);
    FileError error = host::ReplaceFile(path, member.Content);
    // A locked file that could not be removed when the folder was archived.
    std::string there;
    // Equal content counts as written, so a read-only file that is already as archived does not
    // stop the run.
    if (error == FileError::ReadOnly && host::ReadWholeFile(path, there) == FileError::None && there == member.Content)
        error = FileError::None;
    if (error != FileError::None) {
        App.DoMessage(text::CannotUseFile, {path});
        return false;
    }
    // The date is set after the content, because writing changes it.
    if (member.Time)
        host::SetFileDate(path, *member.Time);
    return true;
}
