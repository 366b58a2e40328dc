#pragma once
// Brings the file set of a tool into a meeting, where it may take the place of another.

#include "info/workspace/files/file_set_manager.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class CPathManager;
class MtgDocManager;
class TouchedVotes;
class TWindow;

inline constexpr int ToolNameLength = 20; // of sets, templates and backups

using SetList = std::vector<std::unique_ptr<FileSetManager>>;

// What goes when a set is deleted or replaced: its files, and in a master meeting its votes in the sub-meetings.
std::vector<std::string> AllFilesOf(const FileSetManager& set);
// The set as each sub-meeting of its folder has it, but for those that have a set of their own under its name.
SetList InSubMeetings(const FileSetManager& set);
// The same behind the set as the meeting in which it lies has it: wherever votes of it may be.
SetList InAllMeetings(const FileSetManager& set);

// Whether its votes there can go along to a new name; else tells which sub-meeting has a set of its own under that.
bool IsFreeInSubMeetings(TWindow* parent, const FileSetManager& set, const std::string& name);

TouchedVotes VotesOf(const FileSetManager& set); // in all these places; of a roster: those of its people

// control::Yes when nothing stands in the place of the set, or the person lets it go; else No or Cancel.
uint32_t ConfirmReplace(TWindow* parent, const CPathManager& place, const FileSetManager& old, uint32_t question);

enum class WithVotes
{
    No,
    Yes,
    OfSubMeetingsToo // the set moves to another name, and they with it
};

// Each tells what fails. The old set goes to the trash with its votes, and only when the copy is ready beside it.
// Where anything fails, all is as it was, in the sub-meetings too.
bool RenameSet(MtgDocManager& manager, const FileSetManager& set, const std::string& name);
bool TrashSet(MtgDocManager& manager, const FileSetManager& set);
bool InstallSet(MtgDocManager& manager, const FileSetManager& from, const FileSetManager& to,
                WithVotes votes = WithVotes::Yes);
// The same, but that the copy could not be made is left to the caller to tell.
bool ReplaceSet(MtgDocManager& manager, const FileSetManager& from, const FileSetManager& to, WithVotes votes);

// The temporary folder, for one piece of work: empty at its beginning and at its end.
class ScratchFolder
{
public:
    ScratchFolder();
    ~ScratchFolder();
    ScratchFolder(const ScratchFolder&) = delete;
    ScratchFolder& operator=(const ScratchFolder&) = delete;

    const std::string Path; // with its backslash; empty, after a message, when there is none

    bool Expand(const std::string& archive) const; // tells what fails
    std::vector<std::string> Files() const;        // their paths
    std::vector<std::unique_ptr<FileSetManager>> Sets(int tool) const;

private:
    void Clear() const;
};
