#pragma once
// Takes archives apart. Nothing is written before the whole archive is known to be sound.

#include "platform/host/files/files.h"

#include <string>
#include <string_view>
#include <vector>

class zt5xbaseApp;
struct ArchiveFolder;
struct ArchiveMember;

class Expander
{
public:
    // Without a target the members go into the current folder. The archive is removed only when all came out.
    Expander(zt5xbaseApp& app, std::string_view path, std::string_view target, bool removeArchive);

    // False when anything failed, which the person has been told; a member that they decline is no failure.
    bool Expand(bool askEach = false); // and offers to convert files of an older release
    bool Unpack(bool askEach = false); // without that offer

private:
    Presence IniBeside() const;
    bool Put(const std::string& folder, const ArchiveMember& member);

    zt5xbaseApp& App;
    std::string Path, Target;
    bool RemoveArchive;
};

bool IsFolderIni(std::string_view path); // that of a user, meeting or sub-meeting
bool ReadArchive(zt5xbaseApp& app, const std::string& path, std::vector<ArchiveFolder>& folders); // says why not
void OfferConversion(zt5xbaseApp& app, std::string_view folder); // when a file in it is outdated
