/*
 * Finds the sets that votes depend on but that do not lie beside them, sends them along, and
 * settles on arrival which set the votes go by. On the way out SetsBehindVotes gathers the design
 * files of the master's sets under the MASTERSETS folder. On the way in SettleVotes runs an
 * Arrival, which compares each set brought along with the master's, copies it beside the votes
 * where needed, clears MASTERSETS and then asks about votes that came without a set. Both ways
 * find the votes through MissingSets, so they agree on what is missing.
 */
#include "info/meetings/folders/travelling_votes.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/files/item_meanings.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/host/text.h"

#include <algorithm>
#include <set>

namespace text {
constexpr uint32_t TakeVotesWithoutSet = 41052;
}

namespace {

constexpr std::string_view SetsFolder = "MASTERSETS";
constexpr int ToolsWithVotes[] = {tool::Group, tool::Question, tool::List}; // the votes of the others name the first

using Set = std::unique_ptr<FileSetManager>;

bool IsThere(const FileSetManager& set)
{
    return _fileExists(set.GetDefPath(), true);
}

// Those that the folder of these files does not hold, and has votes on.
std::vector<Set> MissingSets(const std::vector<std::string>& files)
{
    std::vector<Set> sets;
    // The key is the name in capitals with the extension for votes, so several vote files of one
    // set give one entry, also when their names differ in case.
    std::set<std::string> known;
    for (int tool : ToolsWithVotes)
        for (const std::string& path : files) {
            const host::PathParts parts = host::SplitPath(path);
            const std::string votes(ToolExtension(tool, toolfile::Votes));
            // Only the beginning of the extension has to match, so vote files with more behind it
            // count too. The insertion comes last: a file that fails the other tests must not use
            // up the key of a real one.
            if (!host::SameNoCase(parts.Ext.substr(0, votes.size()), votes) || !IsPollData(path) ||
                !known.insert(host::Upper(parts.Name) + votes).second)
                continue;
            Set set = MakeSetManager(tool, parts.Drive + parts.Dir, parts.Name);
            if (!IsThere(*set))
                sets.push_back(std::move(set));
        }
    return sets;
}

// What cannot be read fits nothing.
bool Fits(const FileSetManager& votes, const FileSetManager& own, const FileSetManager& other)
{
    ItemMeanings ours, theirs;
    if (!ours.Load(own) || !theirs.Load(other))
        return false;
    // Each data set must be readable to its end and agree in every header. A number whose file
    // does not exist does not count against the fit.
    return std::ranges::all_of(votes.DataSets(), [&](int number) {
        VoteDataFile file;
        bool fits = true;
        // The result is gathered across calls: once false it stays false, even if later headers
        // agree.
        const auto check = [&](int, const auto& header, const auto&) { fits = fits && ours.Agrees(theirs, header); };
        const std::string path = votes.GetDataPath(number);
        return !_fileExists(path, false) ||
               (file.OpenExisting(path) == filecode::Done && file.ForEach(check) == filecode::Done && fits);
    });
}

// Answers false so that `|| Told(path)` tells of a failure and passes it on in one expression.
bool Told(const std::string& path)
{
    DoMessage(text::CannotUseFile, {path});
    return false;
}

bool DeleteAll(const std::vector<std::string>& paths)
{
    // Stops at the first file that resists; those before it are already gone.
    return std::ranges::all_of(paths, [](const std::string& path) {
        // Windows does not delete a read-only file, so the mark goes first.
        host::SetReadOnly(path, false);
        return host::DeleteFile(path) == FileError::None || Told(path);
    });
}

// Works on the folder where it has arrived, while the master is found through `place`, since the
// arrived folder need not lie below it yet.
class Arrival
{
public:
    Arrival(const std::string& arrived, const TreeFolder& place, std::string& ownSets)
        : Folder(arrived), Sets(host::JoinPath(arrived, SetsFolder)),
          Master(place.Level() == FolderLevel::SubMeeting ? place.Parent().Path() : ""), OwnSets(ownSets)
    {
    }

    bool Settle()
    {
        std::vector<FileInfo> files;
        if (host::ListFolder(Folder, "*", host::ListKind::Files, files) != FileError::None)
            return Told(Folder);
        // The list is complete before SettleOne copies a set into the folder, so the copies do not
        // enter the search.
        std::vector<std::string> paths;
        for (const FileInfo& file : files)
            paths.push_back(host::JoinPath(Folder, file.Name));
        std::vector<Set> unknown;
        for (Set& votes : MissingSets(paths)) {
            // Three cases: a set that came along is settled at once. If none came but the master
            // has one of that name, nothing shows whether the questions are the same, so the
            // person will decide. If neither is there, the votes stay as they are.
            const Set own = In(Sets, *votes);
            if (IsThere(*own)) {
                if (!SettleOne(*votes, *own))
                    return false;
            } else if (!Master.empty() && IsThere(*In(Master, *votes)))
                unknown.push_back(std::move(votes));
        }
        // The sets can go only now that all have been compared. If that fails, the person is not
        // asked any more.
        return DropSets() && Decide(unknown);
    }

private:
    static Set In(const std::string& folder, const FileSetManager& set)
    {
        return MakeSetManager(set.GetTool(), folder, set.GetName());
    }

    // A set of the sub-meeting's own goes before that of its master, and a total takes what is the same in both.
    bool SettleOne(const FileSetManager& votes, const FileSetManager& own)
    {
        const bool masterHas = !Master.empty() && IsThere(*In(Master, votes));
        if (masterHas && Fits(votes, own, *In(Master, votes)))
            return true;
        // A line is due only where the set departs from one the master has. If the master has
        // none, the set is copied without a line.
        if (masterHas)
            OwnSets += votes.GetName() + '\n';
        return own.Copy(Folder, own.GetName(), false) || Told(own.GetDefPath());
    }

    // A person's own folder of that name keeps what else it holds.
    bool DropSets() const
    {
        for (int tool : ToolsWithVotes)
            for (const FileInfo& info :
                 host::ListFolder(Sets, ToolMask(tool, toolfile::Definition), host::ListKind::Files))
                if (!DeleteAll(MakeSetManager(tool, Sets, host::SplitPath(info.Name).Name)->DesignFiles()))
                    return false;
        // The result is not looked at: the folder may hold other files and stay, or may not exist
        // at all.
        host::RemoveFolder(Sets);
        return true;
    }

    bool Decide(const std::vector<Set>& unknown) const
    {
        std::string names;
        for (const Set& votes : unknown)
            names += (names.empty() ? "" : ", ") + votes->GetName();
        // Without unknown sets there is no question. Yes keeps the votes on the master's sets; any
        // other answer deletes their data files, and only a failed deletion gives false.
        return unknown.empty() ||
               BaseApp->UserYesNo(FormatText(GetString(text::TakeVotesWithoutSet), {names}),
                                  zt5xbaseApp::Default::Second) == control::Yes ||
               std::ranges::all_of(unknown, [](const Set& votes) { return DeleteAll(votes->DataFiles()); });
    }

    const std::string Folder, Sets, Master; // the last is empty when the place is no sub-meeting
    std::string& OwnSets;
};

} // namespace

// A set that the sub-meeting has beside its votes is not among the missing ones and is not
// gathered here. One that the master lacks as well is left out without a message.
FolderFiles SetsBehindVotes(const TreeFolder& folder, const std::vector<std::string>& files)
{
    FolderFiles sets{std::string(SetsFolder)};
    if (folder.Level() == FolderLevel::SubMeeting)
        for (const Set& votes : MissingSets(files))
            if (const Set own = MakeSetManager(votes->GetTool(), folder.Parent().Path(), votes->GetName());
                IsThere(*own))
                std::ranges::move(own->DesignFiles(), std::back_inserter(sets.Paths));
    return sets;
}

bool SettleVotes(const std::string& arrived, const TreeFolder& place, std::string& ownSets)
{
    return Arrival(arrived, place, ownSets).Settle();
}
