/*
 * Gathers the vote files that a change would touch, then answers questions about them or erases
 * the touched votes. The Add methods append places to Found and the other methods only read it, so
 * they speak of what was there when it was added. Files reached through a FileSetManager are kept
 * when a matching record holds votes or when they cannot be read, while AddAll and AddOfRoster
 * take them from the folder listing with the default change. Erasing leaves Found as it is, so Any
 * stays true afterwards.
 */
#include "info/workspace/documents/touched_votes.h"

#include "core/app/base_app.h"
#include "core/app/format_text.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/user_manager.h"
#include "info/toolfiles/set_transfer.h"
#include "info/workspace/files/path_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>
#include <set>

namespace text {
constexpr uint32_t OneDataSet = 40021, DataSets = 40022, InSubMeeting = 40023;
}

namespace {

using Header = tWQMDDATARECORDHEADER0x01_tag;

// ChangedItem::All is tested first, so it matches a record whatever the kind; otherwise a
// criterion is compared with the record's CriterionId and an item goes through IsOfItem.
bool IsMeant(const Header& header, const ChangedItem& change)
{
    return change.Id == ChangedItem::All ||
           (change.Is == ChangedItem::Kind::Criterion ? header.CriterionId == change.Id : IsOfItem(header, change.Id));
}

// What cannot be read may hold some.
bool HoldsVotes(const std::string& path, const ChangedItem& change)
{
    VoteDataFile file;
    // Tells a missing file from an unreadable one: only the latter counts as holding votes.
    if (const int code = file.OpenExisting(path); code != filecode::Done)
        return _fileExists(path, false);
    bool found = false;
    const int code = file.ForEach([&](int, const Header& header, const auto& votes) {
        found = found || (IsMeant(header, change) && HasVotes(header, votes));
    });
    return found || code != filecode::Done;
}

std::string Joined(const std::vector<std::string>& parts, std::string_view between)
{
    std::string text;
    // The separator depends on the text so far: "a" and "b" give "a, b", but an empty first part
    // puts no separator before the second.
    for (const std::string& part : parts)
        text.append(text.empty() ? "" : between).append(part);
    return text;
}

} // namespace

std::vector<VoteFile> VotesOfMeeting(const std::string& folder)
{
    std::vector<VoteFile> all;
    for (int tool : {tool::Group, tool::Question, tool::List})
        for (const FileInfo& file :
             host::ListFolder(folder, ToolMask(tool, toolfile::Votes) + '?', host::ListKind::Files)) {
            // Stays empty when getVoteRoster gives no positive result; AddOfRoster then counts the
            // file as a match. Files of size 0 are left out.
            std::string roster;
            if (file.Size > 0)
                all.push_back({file, host::SplitPath(file.Name).Name,
                               getVoteRoster(folder + file.Name, roster) > 0 ? roster : ""});
        }
    return all;
}

void TouchedVotes::Add(const FileSetManager& set, const ChangedItem& change)
{
    for (const auto& there : InAllMeetings(set))
        for (int number : there->DataSets())
            AddDataSet(*there, number, change);
}

void TouchedVotes::AddCurrent(const FileSetManager& set, const ChangedItem& change)
{
    AddDataSet(set, set.GetDataSet(), change);
}

void TouchedVotes::Add(const TouchedVotes& others)
{
    // Repeated places are kept. The argument must be another object, as a vector cannot insert a
    // range of its own elements.
    Found.insert(Found.end(), others.Found.begin(), others.Found.end());
}

void TouchedVotes::AddDataSet(const FileSetManager& set, int number, const ChangedItem& change)
{
    // The statistics path is stored whether or not that file exists; EraseIn tests for it later.
    if (const std::string votes = set.GetDataPath(number); _fileExists(votes, false) && HoldsVotes(votes, change))
        Found.push_back({set.GetName(), CPathManager(set.GetFolder()).GetSubMeetingName(), number, votes,
                         set.GetDisplayPath(number), change});
}

void TouchedVotes::AddAll(const std::string& folder)
{
    // The empty statistics path makes EraseIn pass over that step, and the empty change stands for
    // ChangedItem::All.
    for (const VoteFile& votes : VotesOfMeeting(folder))
        Found.push_back({votes.Set, "", 0, folder + votes.File.Name, "", {}});
}

void TouchedVotes::AddOfRoster(const std::string& folder, const std::string& roster)
{
    for (const VoteFile& votes : VotesOfMeeting(folder))
        if (votes.Roster.empty() || host::SameNoCase(votes.Roster, roster))
            Found.push_back({votes.Set, "", 0, folder + votes.File.Name, "", {}});
}

bool TouchedVotes::AreInSeveralDataSets() const
{
    // Comparing with the first place is enough: if none differs from it, all are equal. With
    // nothing found the lambda is not called, so front() is not reached on an empty list.
    return std::ranges::any_of(Found, [&](const Place& place) { return place.DataSet != Found.front().DataSet; });
}

bool TouchedVotes::MayGo(TWindow* parent) const
{
    // Stops at the first folder that is refused, and is true when nothing was found.
    return std::ranges::all_of(Found,
                               [&](const Place& place) { return MayUseFolder(parent, host::FolderOf(place.Votes)); });
}

std::set<int> TouchedVotes::Rows() const
{
    std::set<int> rows;
    for (const Place& place : Found) {
        VoteDataFile file;
        if (file.OpenExisting(place.Votes) == filecode::Done)
            file.ForEach([&](int, const Header& header, const auto& votes) {
                // The position in a record's votes is the roster row, so the same row from several
                // records or files merges in the set.
                for (int row = 0; row < file.Width(); ++row)
                    if (IsOwnAnswer(header, votes[row]))
                        rows.insert(row);
            });
    }
    return rows;
}

std::string TouchedVotes::Where(int id) const
{
    std::vector<std::string> meetings;
    std::set<std::string> done;
    // A sub-meeting is written at its first place, and done keeps its later places from writing it
    // again. One without a matching id is left out.
    for (const Place& first : Found) {
        std::vector<int> numbers;
        for (const Place& place : Found)
            if (place.SubMeeting == first.SubMeeting && (id == ChangedItem::All || id == place.What.Id))
                numbers.push_back(place.DataSet + 1);
        if (numbers.empty() || !done.insert(first.SubMeeting).second)
            continue;
        // unique drops only neighbours, so the numbers must be sorted first: places in data sets
        // 1, 0 and 1 give 2, 1, 2, which become "1, 2".
        std::ranges::sort(numbers);
        numbers.erase(std::ranges::unique(numbers).begin(), numbers.end());
        std::vector<std::string> names;
        for (int number : numbers)
            names.push_back(std::to_string(number));
        const std::string sets =
            FormatText(GetString(names.size() > 1 ? text::DataSets : text::OneDataSet), {Joined(names, ", ")});
        meetings.push_back(
            first.SubMeeting.empty() ? sets : FormatText(GetString(text::InSubMeeting), {first.SubMeeting, sets}));
    }
    return Joined(meetings, "; ");
}

std::string TouchedVotes::Sets() const
{
    std::set<std::string> names;
    for (const Place& place : Found)
        names.insert(place.Set);
    return Joined({names.begin(), names.end()}, ", ");
}

bool TouchedVotes::EraseIn(const Place& place, std::string& failed)
{
    const bool criterion = place.What.Is == ChangedItem::Kind::Criterion;
    const int id = place.What.Id;
    // A path that is empty or has no file counts as gone, and so do codes from filecode::Nothing
    // upward. Only a lower code is a failure, and then failed names the file.
    const auto isGone = [&](const std::string& path, auto erase) {
        if (path.empty() || !_fileExists(path, false) || erase(path, id) >= filecode::Nothing)
            return true;
        failed = path;
        return false;
    };
    return isGone(place.Votes, [&](const std::string& path,
                                   int of) { return criterion ? eraseCritData(path, of) : eraseQstData(path, of); }) &&
           isGone(place.Statistics, criterion ? eraseDspData : eraseQstDspData);
}

bool TouchedVotes::Erase(std::string& failed) const
{
    // Stops at the first failure; what was erased in earlier places stays erased.
    return std::ranges::all_of(Found, [&](const Place& place) { return EraseIn(place, failed); });
}
