/*
 * Merges the votes of several sub-meetings into new data sets of a master meeting, with a new
 * roster of all who take part. Run checks and confirms, then Work reads everything in Survey,
 * makes the roster and merges each exercise; a failure after that leads to TakeBack. Map is the
 * thread through it all: each entry ties a row of the new roster to a sub-meeting and a row there,
 * so it must be complete before votes are merged. What is left out or doubtful is gathered in
 * lists for the log and the closing message.
 */
#include "app/shell/consolidation.h"

#include "app/common/data/merge_votes.h"
#include "app/group/data/group_kinds.h"
#include "app/polling/poll/disk_trouble.h"
#include "app/polling/poll/polled_roster.h"
#include "app/shell/copied_votes.h"
#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/dates.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/item_statistics.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/pair_scores.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/datafiles/votes/vote_matrix.h"
#include "info/meetings/consolidation_request.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/item_meanings.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "platform/host/clock.h"
#include "platform/host/files/failures.h"
#include "platform/host/text.h"

#include <algorithm>
#include <limits>
#include <map>
#include <ranges>
#include <set>

namespace text {
constexpr uint32_t Confirm = 29135, NobodyLeft = 29136;
constexpr uint32_t SaveFirst = 43100, NoTarget = 43101, NoNewRoster = 43102, TooMany = 43103, Working = 43104;
constexpr uint32_t Unreadable = 43105, NoLog = 43106, NotMerged = 43107, LeftOut = 43108, AndMore = 43109;
constexpr uint32_t LogHead = 43110, LogTaken = 43111, LogParticipant = 43112, LogNoRoster = 43113, LogRoster = 43114;
constexpr uint32_t LogMerged = 43115, LogOtherRoster = 43116, LogOwnFile = 43117, LogUnreadable = 43118;
constexpr uint32_t LogFailed = 43119, LogNoStatistics = 43120, LogOtherItem = 43121, LogVotes = 43122,
                   LogOlderItem = 43124;
constexpr uint32_t Paired = 43125, LogPaired = 43126, DataSetOf = 43127;
constexpr uint32_t NoFreeDataSet = 43123;
constexpr uint32_t LogNoVotes = 43130, OneSubMeeting = 43131, SubMeetings = 43132, Repeated = 43133,
                   LogRepeated = 43134;
constexpr uint32_t LogCopy = 43135, LogCopiedVotes = 43138, LogAnswered = 43139, Shared = 43136, LogShared = 43137;
} // namespace text

namespace {

// For its life the folder is the one whose roster, groups and votes documents take.
class InFolder
{
public:
    // Before is copied in the initializer, ahead of SetPath, or there would be nothing to go back
    // to. Test the object before use: the folder may not have been entered.
    InFolder(MtgDocManager& manager, const std::string& folder) : Paths(manager.Paths()), Before(Paths)
    {
        Entered = Paths.SetPath(folder);
        Paths.UpdateIniPaths();
    }
    // Restores the paths also when entering failed. Objects that depend on the folder must be
    // declared after this one, so that they are destroyed first.
    ~InFolder()
    {
        Paths.Copy(Before);
        Paths.UpdateIniPaths();
    }
    explicit operator bool() const { return Entered; }

private:
    IniPathManager& Paths;
    CPathManager Before;
    bool Entered;
};

// The beginning of a text that can fill a page.
std::string InOneLine(std::string_view label)
{
    // A label of 75 characters gives its first 60 and three dots; one of exactly 60 stays whole.
    // Line breaks become spaces, so that it fits one line of the log.
    constexpr size_t longest = 60;
    std::string text(label.substr(0, longest));
    std::ranges::replace(text, '\n', ' ');
    return label.size() > longest ? text + "..." : text;
}

using PolledItems = std::set<std::pair<int, int>>; // with their criteria

// A file that cannot be opened gives an empty set, the same as one without votes.
PolledItems PolledIn(const std::string& path)
{
    PolledItems items;
    VoteDataFile file;
    if (file.OpenExisting(path) == filecode::Done)
        file.ForEach([&](int, const tWQMDDATARECORDHEADER0x01_tag& header, const auto& row) {
            if (HasVotes(header, row))
                items.emplace(header.ItemId, header.CriterionId);
        });
    return items;
}

void MarkVoters(const VoteMatrix& votes, std::span<tCONSPARSRVY_tag> people)
{
    // Only sets marks and never clears one, so it can run over several data sets in turn. Rows
    // beyond the shorter of votes and people are passed over.
    for (int column = 0; column < votes.Cols(); ++column)
        for (int row = 0; row < std::min(votes.Rows(), int(people.size())); ++row)
            if (IsOwnAnswer(votes.GetColHeaders()[size_t(column)], votes.At(row, column)))
                people[size_t(row)].Voted = 1;
}

// Any is also true for answers in columns that are not raw; Keys leaves these out, or one press
// could count more than once.
struct Tally
{
    bool Any = false;
    int64_t Keys = 0; // that were pressed: without the scores and words that are made of them
};

Tally CountVotes(const VoteMatrix& votes)
{
    Tally tally;
    for (int column = 0; column < votes.Cols(); ++column) {
        const auto& record = votes.GetColHeaders()[size_t(column)];
        const auto answers =
            std::ranges::count_if(votes.Column(column), [&](int16_t vote) { return IsOwnAnswer(record, vote); });
        tally.Any |= answers > 0;
        // Five answers in a raw column and five in one made from it give Keys 5, with Any true.
        tally.Keys += record.Variant == votevariant::Raw ? answers : 0;
    }
    return tally;
}

std::string CountOf(size_t subMeetings)
{
    return subMeetings == 1 ? GetString(text::OneSubMeeting) : FormatText(GetString(text::SubMeetings), {subMeetings});
}

// One data set of one sub-meeting, cut down to the items that the master shares. Date is when its
// file was last changed, in seconds.
struct SubVotes
{
    int SubMeeting; // its place in the request
    int DataSet;    // where they are in it
    int64_t Date;
    VoteMatrix Votes;
};

// A group set, question set or list of the master meeting.
struct Exercise
{
    std::string File;
    ItemMeanings Items;
    std::map<int, std::vector<SubVotes>> DataSets; // each becomes a new one: 0 of the newest votes, -1 of those before
    std::vector<std::pair<int, int64_t>> Older;    // sub-meetings with votes that are not taken, and when these ended
};

// Written down for each data set that is made, so that TakeBack can find and delete it.
struct NewVotes
{
    std::string File;
    int DataSet, Before; // the second was the current one
};

class Consolidation
{
public:
    // Request and Filter are references, so the request must outlive this object. Target is built
    // from Filter, which is declared before it and therefore ready.
    Consolidation(MtgDocManager& manager, const ConsolidStruct& request)
        : Manager(manager), Request(request), Filter(request.Filter),
          Target(request.MasterPath + (Filter.IntoSubMeeting ? std::string(_ConsSubMtg) + '\\' : ""))
    {
    }

    bool Run()
    {
        // Each refusal here comes before Work, so nothing has been written and no log appears.
        if (!MayStoreVotesIn(Request.MasterPath) || !ClearDesk() || (Request.Process.Confirm && !Confirm()))
            return false;
        const uint32_t fault = Work();
        if (fault)
            Log(fault, {Culprit});
        // Without a target folder there is nowhere to write the log, so this counts as logged and
        // NoTarget stays the only complaint.
        const bool logged = fault == text::NoTarget || WriteLog();
        Close(fault ? fault : logged ? 0 : text::NoLog);
        if (logged && Request.Process.ShowLog && host::FileExists(LogPath()) &&
            Request.Process.LogMode != ConsLog::None)
            BaseApp->RunNotes({LogPath()});
        // A log that could not be written is told of, but the consolidation still counts as done.
        return !fault;
    }

private:
    // A set of the master that is open would take the merged votes into the folder that it was opened in.
    bool ClearDesk()
    {
        // Only matters when the master is the meeting now open; for another one no document has to
        // be closed.
        if (!host::SameNoCase(Manager.Paths().GetMasterPath(true), Request.MasterPath) ||
            Manager.CloseOtherDocs(nullptr))
            return true;
        BaseApp->UserInfo(text::SaveFirst);
        return false;
    }

    bool Confirm() const
    {
        const CPathManager target(Target);
        const std::string name = Filter.IntoSubMeeting ? std::string(_ConsSubMtg) : target.GetShortMtgName();
        return BaseApp->UserYesNo(FormatText(GetString(text::Confirm), {CountOf(Request.SubMeetings.size()), name})) ==
               control::Yes;
    }

    // Answers the text of what ended it, or 0. The master meeting gets all that was asked for, or nothing.
    uint32_t Work()
    {
        const ZTWaitMessage wait(Request.Owner ? Request.Owner : Manager.MainWindow(), GetString(text::Working));
        Log(text::LogHead, {CPathManager(Request.MasterPath).GetShortMtgName(), Now()});
        // Reading, counting and the checks for folder and room come before the roster is made.
        // Their failures therefore need no TakeBack.
        if (!Survey())
            return text::Unreadable;
        if (Map.empty())
            return text::NobodyLeft;
        // Map keeps positions as int16_t, so more than 32767 people could not be told apart.
        if (Map.size() > size_t(std::numeric_limits<int16_t>::max()))
            return text::TooMany;

        if (!ZTMakeDirectory(Target) || HoldsOwnArchive(Target))
            return text::NoTarget;
        if (!HasRoom())
            return text::NoFreeDataSet;
        const InFolder inTarget(Manager, Target);
        // Remembered before MakeRoster replaces them, for TakeBack to set again.
        const std::string roster = Manager.Paths().GetCurrent(tool::Roster);
        const std::string groups = Manager.Paths().GetCurrent(tool::Group);
        // The roster must exist before the first merge, as each new data set is made for it. The
        // first exercise that fails ends the merging.
        const uint32_t fault = !inTarget || !MakeRoster() ? text::NoNewRoster
                               : !std::ranges::all_of(Exercises, [&](Exercise& exercise) { return Merge(exercise); })
                                   ? text::NotMerged
                                   : 0;
        if (fault)
            TakeBack(roster, groups);
        else
            Manager.MtgIni()->SetConsDate(Now());
        return fault;
    }

    // Each consolidation takes new data sets.
    bool HasRoom()
    {
        // Each total of an exercise needs a data set of its own: 3 in the target and 2 totals make
        // 5, which must not exceed dataset::Count. Checked for all exercises before the first is
        // written.
        const auto full = std::ranges::find_if(Exercises, [&](const Exercise& exercise) {
            const auto set = MakeSetManager(Request.MasterPath + exercise.File, {.DataFolder = Target});
            return set->DataSets().size() + exercise.DataSets.size() > size_t(dataset::Count);
        });
        Culprit = full == Exercises.end() ? "" : full->File;
        return full == Exercises.end();
    }

    // All is read before anything is written. Where the disk has failed, "there is none" may not have been true.
    bool Survey()
    {
        // Compared with the count at the end, because a failed disk can make a file look absent
        // without an error here.
        const uint64_t failures = host::DiskFailures();
        for (int tool : WantedTools())
            for (const std::string& file : FilesOf(Request.MasterPath, tool)) {
                Exercise& exercise = Exercises.emplace_back(Exercise{file, {}, {}});
                if (!LoadItems(exercise.Items, Request.MasterPath + file))
                    return Fault(text::LogUnreadable, Request.MasterPath + file);
            }
        const NameArray& names = Request.SubMeetings;
        std::vector<std::vector<std::string>> leftOut(names.size()); // of a copy nobody need know
        // All votes are found first, since copies can only be recognised by comparing the
        // sub-meetings with each other.
        for (size_t sub = 0; sub < names.size(); ++sub)
            for (Exercise& exercise : Exercises)
                if (!FindVotes(exercise, int(sub), leftOut[sub]))
                    return false;
        // For each sub-meeting the place of the one it is a copy of, or a negative number. Copies
        // lose all their votes here, before single copied votes are looked for among the rest.
        const std::vector<int> originals = FindOriginals(CountedVotes());
        for (size_t sub = 0; sub < names.size(); ++sub)
            if (originals[sub] >= 0) {
                LeaveOut(text::LogCopy, {names[sub], names[size_t(originals[sub])]});
                DropVotes([=](const SubVotes& votes) { return votes.SubMeeting == int(sub); });
            }
        LeaveOutCopies();
        // Comes last because voters are marked by the votes that remain. Somebody whose answers
        // were all copied is then no voter on their account.
        for (size_t sub = 0; sub < names.size(); ++sub)
            if (originals[sub] < 0 && !TakePeople(int(sub), leftOut[sub]))
                return false;
        return host::DiskFailures() == failures || Fault(text::LogUnreadable, Request.MasterPath);
    }

    // Files of an earlier release are converted when their document opens.
    bool LoadItems(ItemMeanings& items, const std::string& path)
    {
        // If loading fails, the document is opened hidden and closed again, and loading is tried
        // once more. A second failure is final.
        if (items.Load(*MakeSetManager(path)))
            return true;
        if (ToolSetDoc* opened = Manager.OpenToolDocument(runmode::Hidden, path))
            Manager.CloseDocument(*opened);
        return items.Load(*MakeSetManager(path));
    }

    // Groups first: the statistics of the others are split by them.
    std::vector<int> WantedTools() const
    {
        std::vector<int> tools;
        for (auto [tool, wanted] :
             {std::pair{tool::Group, Filter.Groups}, {tool::Question, Filter.Questions}, {tool::List, Filter.Lists}})
            if (wanted)
                tools.push_back(tool);
        return tools;
    }

    static std::vector<std::string> FilesOf(const std::string& folder, int tool)
    {
        return FileList(folder, ToolMask(tool, toolfile::Definition), false);
    }

    std::unique_ptr<FileSetManager> VotesOn(const Exercise& exercise, const std::string& folder) const
    {
        // The definition comes from the master and the votes from the given folder, so that all
        // sub-meetings are read against the same exercise.
        return MakeSetManager(Request.MasterPath + exercise.File, {.Master = true, .DataFolder = folder});
    }

    std::vector<std::vector<Ballots>> CountedVotes()
    {
        // Indexed by the place in the request. A sub-meeting without votes keeps its empty entry,
        // so that the indexes of callers stay right.
        std::vector<std::vector<Ballots>> all(Request.SubMeetings.size());
        for (Exercise& exercise : Exercises)
            for (SubVotes& found : std::views::join(std::views::values(exercise.DataSets)))
                if (Counts(exercise))
                    all[size_t(found.SubMeeting)].push_back({exercise.File, found.Date, found.Votes});
        return all;
    }

    // Votes that were copied belong to those who finished first.
    void LeaveOutCopies()
    {
        const std::vector<std::vector<Ballots>> all = CountedVotes();
        std::vector<std::pair<int64_t, size_t>> finished; // and which sub-meeting it was
        // A sub-meeting finished when its newest votes were stored. One without votes gets 0 and
        // sorts first; equal times keep the order of the request.
        for (size_t sub = 0; sub < all.size(); ++sub) {
            finished.emplace_back(0, sub);
            for (const Ballots& votes : all[sub])
                finished[sub].first = std::max(finished[sub].first, votes.Date);
        }
        std::ranges::sort(finished);
        // Goes from the last to the first, so that an original still has all its votes when later
        // ones are compared with it. With ends at 100, 200 and 300 the pairs are 300 with 100, 300
        // with 200, then 200 with 100.
        for (size_t last = finished.size(); last-- > 0;)
            for (size_t first = 0; first < last; ++first)
                LeaveOutCopies(all, finished[last].second, finished[first].second);
        // Matrices that have lost all their answers go, or they would still pass for votes of that
        // sub-meeting.
        DropVotes([](const SubVotes& votes) { return !CountVotes(votes.Votes).Any; });
    }

    void LeaveOutCopies(std::span<const std::vector<Ballots>> all, size_t sub, size_t original)
    {
        // The sub-meetings must be related as a whole before their files are compared. Then only
        // votes of the same file can be copies of each other.
        if (AreRelated(all[sub], all[original]))
            for (const Ballots& votes : all[sub])
                for (const Ballots& there : all[original])
                    if (votes.File == there.File && MayBeRelated(votes, there) &&
                        LeaveOutCopied(votes.Votes, there.Votes)) {
                        LeaveOut(text::LogCopiedVotes,
                                 {Request.SubMeetings[sub], votes.File, Request.SubMeetings[original]});
                        // What is left on an item that both still have cannot be judged here, so
                        // it stays and is told of.
                        if (HaveSameItem(votes.Votes, there.Votes)) // corrected or repeated, or other people's
                            TellOfShared(votes.File, int(original), int(sub));
                    }
    }

    void DropVotes(const std::function<bool(const SubVotes&)>& wanted)
    {
        for (Exercise& exercise : Exercises) {
            for (auto& votes : std::views::values(exercise.DataSets))
                std::erase_if(votes, wanted);
            // A total without sources is removed, as HasRoom counts the totals and Merge goes
            // through each.
            std::erase_if(exercise.DataSets, [](const auto& total) { return total.second.empty(); });
        }
    }

    // It may have a set of its own under that name.
    static bool LoadOwnItems(ItemMeanings& items, const std::string& own)
    {
        // Having no file of its own is no failure: items then keeps the meanings that the caller
        // put in, those of the master.
        return !host::FileExists(own) || items.Load(*MakeSetManager(own));
    }

    // Its file; empty when there is none.
    std::string ActiveRoster(const std::string& folder) const
    {
        const CMtgIni ini(folder + std::string(_MtgIni));
        // Without a roster in the ini file, votes may still name one that is gone. MakeGoneRoster
        // is tried on the last voted data set, and the name is then asked for again.
        if (ini.GetRosterFile().empty())
            for (const Exercise& exercise : Exercises)
                if (const auto set = VotesOn(exercise, folder); !set->VotedDataSets().empty())
                    set->MakeGoneRoster(set->VotedDataSets().back());
        const std::string name = ini.GetRosterFile();
        return !name.empty() && host::FileExists(folder + name) ? name : "";
    }

    // Who of a sub-meeting takes part, and with which votes. False when a file cannot be read.
    bool TakePeople(int sub, std::span<const std::string> leftOut)
    {
        const std::string& name = Request.SubMeetings[size_t(sub)];
        const std::string folder = Request.MasterPath + name + '\\';
        const std::string rosterName = ActiveRoster(folder);
        // No failure: the sub-meeting is left out with a line in the log, and the others go on.
        if (rosterName.empty()) {
            LeaveOut(Manager.Users().HasData(folder) ? text::LogNoRoster : text::LogNoVotes, {name});
            return true;
        }
        // Declared before the loan, so the roster is given back while the folder is still the
        // current one.
        const InFolder inSub(Manager, folder);
        const DocLoan loan = Manager.Lend(folder + rosterName);
        auto* roster = loan.As<PolledRoster>();
        Participants people;
        if (!roster || !roster->LoadParticipants(people))
            return Fault(text::LogUnreadable, folder + rosterName);

        // Kept to see at the end whether anything was told about this sub-meeting.
        const size_t before = Omitted.size();
        for (const std::string& line : leftOut)
            Tell(Omitted, line);
        std::vector<tCONSPARSRVY_tag> taken;
        // When non-responders are skipped everybody starts unmarked and only votes mark them.
        // Otherwise each row that is not empty takes part from the start.
        for (const tWPARTICIPANT0x02_tag& person : people)
            taken.push_back({.Voted = !Filter.SkipNonResponders && !IsEmptyRow(person)});
        for (const Exercise& exercise : Exercises)
            for (const SubVotes& votes : std::views::join(std::views::values(exercise.DataSets)))
                if (votes.SubMeeting == sub) {
                    // Votes that were restored may be of more people than the roster of that name has.
                    taken.resize(std::max(taken.size(), size_t(votes.Votes.Rows())),
                                 {.Voted = !Filter.SkipNonResponders});
                    MarkVoters(votes.Votes, taken);
                    Log(text::LogVotes, {name, exercise.File, votes.DataSet + 1, rosterName});
                }
        // Brings both lists to the same length for the loops below. Votes with 12 rows on a roster
        // of 10 add anonymous people for rows 10 and 11.
        for (size_t row = people.size(); row < taken.size(); ++row)
            people.push_back(AnonymousParticipant(int(row), 0, 0));
        int known = 0; // a roster ends in empty rows
        // Three named rows and two empty ones, of which one has voted, make 4.
        for (size_t row = 0; row < people.size(); ++row)
            known += taken[row].Voted || !IsEmptyRow(people[row]);
        // known is counted before FilterSelection gets the list, so the log can set those selected
        // against all who were there.
        Log(text::LogTaken, {name, roster->FilterSelection(taken, Filter), known});
        for (size_t row = 0; row < people.size(); ++row) {
            if (!taken[row].Voted)
                continue;
            // Voters and Map grow together, so the same index means the same person in both. A
            // roster that does not use weights may still have some stored, hence the 1.
            tWPARTICIPANT0x02_tag& person = Voters.emplace_back(people[row]);
            person.Weight = roster->UsesWeights() ? person.Weight : int16_t(1);
            // The third person taken, from row 7 of sub-meeting 1, becomes {1, 2, 7}. The middle
            // number is the row in the new roster and must equal the index in Map.
            Map.push_back({int16_t(sub), int16_t(Map.size()), int16_t(row)});
            if (Request.Process.LogMode == ConsLog::Detailed)
                People += Line(text::LogParticipant, {name, person.Name.View(), Map.size()});
        }
        // A set that only the sub-meeting has cannot be merged, as the master has no exercise for
        // it. It is told of if it has data sets.
        for (int tool : WantedTools())
            for (const std::string& file : FilesOf(folder, tool))
                if (!host::FileExists(Request.MasterPath + file) && !MakeSetManager(folder + file)->DataSets().empty())
                    LeaveOut(text::LogOwnFile, {name, file});
        // Said only when no other line of this sub-meeting has already explained why votes are
        // missing.
        if (Omitted.size() == before && !HasVoted(sub))
            LeaveOut(text::LogNoVotes, {name});
        // The first sub-meeting that gets here with a group set decides; later ones do not change
        // it.
        if (Groups.empty())
            Groups = CMtgIni(folder + std::string(_MtgIni)).GetCur(CMtgIni::Tool::Group);
        return true;
    }

    // People may have been sorted into groups long before anything is asked.
    bool Counts(const Exercise& exercise) const
    {
        // Group votes count for copies and for having voted only when neither questions nor lists
        // were asked for.
        const bool onlyGroups = !Filter.Questions && !Filter.Lists;
        return onlyGroups || GetToolId(host::SplitPath(exercise.File).Ext) != tool::Group;
    }

    bool HasVoted(int sub) const
    {
        return std::ranges::any_of(Exercises, [&](const Exercise& exercise) {
            return Counts(exercise) && std::ranges::any_of(exercise.DataSets, [&](const auto& total) {
                       return std::ranges::count(total.second, sub, &SubVotes::SubMeeting) > 0;
                   });
        });
    }

    // What somebody has looked at last does not matter. Newer votes than those that are taken are told of. The numbers
    // of two sub-meetings do not belong together, as one may have rehearsed, or joined later: their newest votes do,
    // those that were taken last. Each total is cut by the same groups, so these are the newest.
    bool FindVotes(Exercise& exercise, int sub, std::vector<std::string>& leftOut)
    {
        const std::string& name = Request.SubMeetings[size_t(sub)];
        const std::string folder = Request.MasterPath + name + '\\', rosterName = ActiveRoster(folder);
        if (rosterName.empty())
            return true;
        // Kept aside and not told at once: Survey drops these lines if the sub-meeting turns out
        // to be a copy.
        const auto leaveOut = [&](uint32_t line, const TextArguments& arguments) {
            leftOut.push_back(FormatText(GetString(line), arguments));
        };
        const auto set = VotesOn(exercise, folder);
        std::vector<int> numbers = set->VotedDataSets(), older;
        const bool newestOnly = Filter.CurrentDataSetOnly || set->GetTool() == tool::Group;
        // With voted sets 0, 2, 5 and 6 and 5 the newest of this roster, 0 and 2 become older and
        // 5 and 6 stay. If the newest is not among them, all stay.
        if (const auto newest = std::ranges::find(numbers, set->NewestDataSetOf(rosterName));
            newestOnly && newest != numbers.end()) {
            older.assign(numbers.begin(), newest);
            numbers.erase(numbers.begin(), newest);
        }
        // Starts from the meanings in the master and loads the sub-meeting's own over them, so
        // that items whose meaning differs can be found.
        ItemMeanings items = exercise.Items;
        if (!LoadOwnItems(items, folder + exercise.File))
            return Fault(text::LogUnreadable, folder + exercise.File);

        PolledItems polled;
        int newer = 0; // data sets with votes
        for (int number : numbers | std::views::reverse) {
            const std::string path = set->GetDataPath(number);
            std::string roster;
            VoteMatrix votes;
            if (!_fileExists(path, false))
                continue;
            // Collected before the roster is compared, so items in a set that is then left out are
            // not reported again as polled only earlier.
            polled.merge(PolledIn(path));
            const int width = getVoteRoster(path, roster);
            if (width > 0 && !host::SameNoCase(roster, rosterName)) {
                leaveOut(text::LogOtherRoster, {name, exercise.File, number + 1, roster});
                // Such a set still takes up a place in the count, which shifts the totals of the
                // older ones.
                ++newer;
                continue;
            }
            if (width <= 0 || loadVoteMatrix(path, votes, width) < filecode::Nothing)
                return Fault(text::LogUnreadable, path);
            // The total is minus the number of newer sets with votes. If of sets 3, 2, 1 and 0
            // only 2 has none, then 3 goes to 0, 1 to -1 and 0 to -2. Where only the newest are
            // wanted, all go to 0.
            const int total = newestOnly ? 0 : -newer;
            // Counted before columns are removed, so that a set with nothing but foreign items
            // keeps its place.
            newer += CountVotes(votes).Any;
            std::set<std::string> others;
            const auto isOther = [&](const auto& record) { return !items.Agrees(exercise.Items, record); };
            // Built while the foreign columns are still there, since afterwards their part in the
            // scores could not be known.
            const ScoresWithout scores(votes, isOther);
            votes.KeepColumns([&](const auto& record) {
                if (isOther(record))
                    others.insert(items.LackingIn(exercise.Items, record));
                return !isOther(record) && !scores.Drops(record);
            });
            // Scores that stay are brought in line with the columns that are left.
            for (int column = 0; column < votes.Cols(); ++column)
                scores.Update(votes.GetColHeaders()[size_t(column)], votes.Column(column));
            others.erase("");
            for (const std::string& item : others)
                leaveOut(text::LogOtherItem, {name, exercise.File, InOneLine(item)});
            // Nothing that the master shares was answered, so the set does not become a source.
            if (!CountVotes(votes).Any)
                continue;
            FileInfo file;
            if (host::GetFileInfo(path, file) != FileError::None)
                return Fault(text::LogUnreadable, path);
            exercise.DataSets[total].push_back({sub, number, file.Changed.Seconds, std::move(votes)});
        }
        // These sets are not merged. They are read only to tell what was polled in them and not
        // since.
        for (int number : older | std::views::reverse) {
            const std::string path = set->GetDataPath(number);
            if (std::string roster; getVoteRoster(path, roster) > 0 && !host::SameNoCase(roster, rosterName)) {
                leaveOut(text::LogOtherRoster, {name, exercise.File, number + 1, roster});
                continue;
            }
            // The date is kept for TellOfShared, which can recognise a copy by the same time of
            // change.
            if (FileInfo file; host::GetFileInfo(path, file) == FileError::None)
                exercise.Older.emplace_back(sub, file.Changed.Seconds);
            PolledItems before = PolledIn(path);
            std::set<std::string> missing;
            for (const auto& [item, criterion] : before)
                if (!polled.contains({item, criterion})) {
                    // If the item was polled since under another criterion, the line names the
                    // criterion as well; otherwise the item alone will do.
                    const bool onlyThis = std::ranges::count(polled, item, &PolledItems::value_type::first) > 0;
                    missing.insert(onlyThis ? items.TextOf(item, criterion) : items.TextOf(item));
                }
            // An item told of for set 4 is then not told of again for set 2.
            polled.merge(before);
            missing.erase("");
            for (const std::string& item : missing)
                leaveOut(text::LogOlderItem, {name, exercise.File, InOneLine(item), number + 1});
        }
        return true;
    }

    bool MakeRoster()
    {
        std::string path =
            Target + std::string(_ConsPar) + std::string(ToolExtension(tool::Roster, toolfile::Definition));
        // A roster of an earlier consolidation is not overwritten. The name without its last
        // character is the stem from which MakeUniquePath seeks a free one.
        if (_fileExists(path, true)) {
            path = Target + std::string(_ConsPar.substr(0, _ConsPar.size() - 1));
            MakeUniquePath(path, tool::Roster, 1);
        }
        if (path.empty() || !makeConsParFile(path, Map, Voters, Request.SubMeetings))
            return false;
        const host::PathParts parts = host::SplitPath(path);
        // Set only after the file was made, because TakeBack deletes the roster of this name.
        // After a failure above it stays empty and nothing is deleted.
        Roster = parts.Name;
        Log(text::LogRoster, {parts.Name, Map.size()});
        IniPathManager& paths = Manager.Paths();
        // The sub-meeting's group set becomes current only if the master has a file of that name.
        if (Filter.Groups && !Groups.empty() && host::FileExists(Request.MasterPath + Groups))
            paths.SetCurrent(tool::Group, Groups);
        return paths.SetCurrent(tool::Roster, parts.Name + parts.Ext);
    }

    bool Merge(Exercise& exercise)
    {
        if (exercise.DataSets.empty())
            return true;
        // Sources are compared before AlignRuns changes their run numbers. The map is sorted, so
        // total -1 is merged before 0 and the newest votes get their data set last.
        for (auto& [total, sources] : exercise.DataSets) {
            if (Counts(exercise))
                TellOfShared(exercise, sources);
            AlignRuns(exercise, sources);
        }
        ToolSetDoc* opened = Manager.OpenToolDocument(runmode::Hidden, Request.MasterPath + exercise.File);
        // A document that did not open, or is of another type, gives null here and so a fault. The
        // one that did open is closed below in either case.
        auto* document = dynamic_cast<PollingDoc*>(opened);
        const bool several = exercise.DataSets.size() > 1;
        const bool merged = document && std::ranges::all_of(exercise.DataSets, [&](const auto& dataSet) {
                                return MergeDataSet(*document, dataSet.second, several);
                            });
        if (opened)
            Manager.CloseDocument(*opened);
        return merged || Fault(text::LogFailed, exercise.File);
    }

    // Only people know whether others have voted in a copy since, or the same ones again.
    void TellOfShared(const Exercise& exercise, std::span<SubVotes> sources)
    {
        // Each pair of sources is looked at once. Sets that were not taken are then compared by
        // their date alone, and only with those of another sub-meeting.
        for (size_t i = 0; i < sources.size(); ++i) {
            for (SubVotes& later : sources.subspan(i + 1))
                if (MayBeRelated({exercise.File, sources[i].Date, sources[i].Votes},
                                 {exercise.File, later.Date, later.Votes}))
                    TellOfShared(exercise.File, sources[i].SubMeeting, later.SubMeeting);
            for (const auto& [sub, date] : exercise.Older)
                if (sub != sources[i].SubMeeting && date == sources[i].Date)
                    TellOfShared(exercise.File, sources[i].SubMeeting, sub);
        }
    }

    void TellOfShared(const std::string& file, int one, int other)
    {
        Tell(SharedVotes, FormatText(GetString(text::LogShared),
                                     {file, Request.SubMeetings[size_t(one)], Request.SubMeetings[size_t(other)]}));
    }

    // Where a vote was repeated in some sub-meetings only, its last run is what the others' votes belong to. In a quiz
    // the first answers count.
    void AlignRuns(const Exercise& exercise, std::span<SubVotes> sources)
    {
        using Runs = std::map<std::pair<int, int>, int>;
        // A record that is not in the map yet starts at 0, so the first run seen always replaces
        // it.
        const auto lastOf = [](Runs& runs, const auto& record) -> int& {
            return runs[{record.ItemId, record.CriterionId}];
        };
        Runs most;
        std::vector<Runs> own(sources.size());
        for (size_t i = 0; i < sources.size(); ++i)
            for (const auto& record : sources[i].Votes.GetColHeaders())
                for (int* last : {&lastOf(most, record), &lastOf(own[i], record)})
                    *last = std::max<int>(*last, record.Run);
        std::set<int> uneven;
        for (size_t i = 0; i < sources.size(); ++i)
            for (auto& record : sources[i].Votes.GetColHeaders())
                if (const int fewer = lastOf(most, record) - lastOf(own[i], record)) {
                    record.Run = int16_t(record.Run + (exercise.Items.HasCorrectAnswer(record.ItemId) ? 0 : fewer));
                    uneven.insert(record.ItemId);
                }
        for (int item : uneven)
            Tell(Repeated,
                 FormatText(GetString(exercise.Items.HasCorrectAnswer(item) ? text::LogAnswered : text::LogRepeated),
                            {exercise.File, InOneLine(exercise.Items.TextOf(item))}));
    }

    // The runs of each item in their order, whichever sub-meeting has them.
    VoteMatrix EmptyColumnsFor(std::span<const SubVotes> sources) const
    {
        std::vector<tWQMDDATARECORDHEADER0x01_tag> records;
        for (const SubVotes& source : sources) {
            // A sub-meeting from which nobody was taken adds no columns; they would stay empty.
            if (!std::ranges::count(Map, source.SubMeeting, &tCONSPARMAP_tag::SubMeeting))
                continue;
            for (const auto& record : source.Votes.GetColHeaders()) {
                // The first column of a later run of the same item and criterion: with runs 1 and
                // 3 present, run 2 goes before 3. If there is none, the column goes to the end.
                const auto later = std::ranges::find_if(records, [&](const auto& known) {
                    return known.ItemId == record.ItemId && known.CriterionId == record.CriterionId &&
                           known.Run > record.Run;
                });
                if (std::ranges::none_of(records, [&](const auto& known) { return isEqual(known, record); }))
                    records.insert(later, record)->Version = 1;
            }
        }
        VoteMatrix columns;
        // Without people or columns the result stays an empty matrix, in which MergeDataSet then
        // finds no answers.
        if (columns.CreateMatrix(int(Map.size()), int(records.size())) > 0)
            columns.GetColHeaders() = std::move(records);
        return columns;
    }

    // Stores the votes of all sub-meetings at once: those of some would pass for the whole. Of several totals, people
    // are told what each holds: only they know which polls belong together.
    bool MergeDataSet(PollingDoc& document, std::span<const SubVotes> sources, bool several)
    {
        VoteMatrix all = EmptyColumnsFor(sources);
        Tally tally;
        size_t subMeetings = 0; // those who voted may have been left out
        std::string held;
        for (const SubVotes& source : sources) {
            MergeVoteColumns(all, int(Map.size()), source.Votes, source.SubMeeting, Map,
                             [](const auto&) { return true; });
            // The tally is taken again after each source: if Keys goes from 40 to 65 the
            // sub-meeting is named in held, if it stays at 40 it is not. exchange hands out the
            // count from before.
            const int64_t before = std::exchange(tally, CountVotes(all)).Keys;
            if (tally.Keys == before)
                continue;
            const std::string& name = Request.SubMeetings[size_t(source.SubMeeting)];
            held += (subMeetings++ ? ", " : "") + FormatText(GetString(text::DataSetOf), {source.DataSet + 1, name});
        }
        // Ends before NewDataSet, so that no empty data set is left behind. This is a success.
        if (!tally.Any)
            return true;
        // The rows are already in the order of the new roster, so each one is mapped to itself, as
        // if all came from one sub-meeting.
        std::vector<tCONSPARMAP_tag> rows;
        for (int16_t row = 0; row < all.Rows(); ++row)
            rows.push_back({0, row, row});

        const int before = document.GetDataSet();
        if (!document.NewDataSet(Roster + std::string(ToolExtension(tool::Roster, toolfile::Definition))))
            return false;
        // Noted as soon as the data set exists, so that it is deleted again if MergeVotes fails.
        Made.push_back({document.GetFileName(), document.GetDataSet(), before});
        if (!document.MergeVotes(all, 0, rows))
            return false;
        Log(text::LogMerged, {document.GetFileName(), tally.Keys, CountOf(subMeetings), document.GetDataSet() + 1});
        if (several)
            Tell(Pairs,
                 FormatText(GetString(text::LogPaired), {document.GetFileName(), document.GetDataSet() + 1, held}));
        // Missing statistics do not undo the merge, as the votes themselves are stored. They get a
        // line in the log.
        if (!document.ComputeDisplayData())
            Log(text::LogNoStatistics, {document.GetFileName()});
        return Manager.Paths().SaveFileInfo({.Name = document.GetFileName()}, document.GetDataSet());
    }

    // The master meeting is as it was.
    void TakeBack(const std::string& roster, const std::string& groups)
    {
        for (const auto& [file, dataSet, before] : Made) {
            const auto set = MakeSetManager(Request.MasterPath + file, {.DataFolder = Target});
            for (const std::string& path : {set->GetDataPath(dataSet), set->GetDisplayPath(dataSet)})
                host::DeleteFile(path);
            Manager.Paths().SaveFileInfo({.Name = file}, before);
        }
        // Empty when no roster was made by this run; one that was there before is not touched.
        if (!Roster.empty())
            ParSetManager(Target, Roster).Delete();
        Manager.Paths().SetCurrent(tool::Roster, roster);
        Manager.Paths().SetCurrent(tool::Group, groups);
    }

    // What ended it, what was left out, and what was put together. Nothing to tell: no box.
    void Close(uint32_t text) const
    {
        std::string message = text ? FormatText(GetString(text), {Culprit}) : "";
        // After other faults the lists are withheld: what was taken back needs no account of what
        // was left out.
        if (text == 0 || text == text::NoLog || text == text::NobodyLeft) {
            AddList(message, text::Shared, SharedVotes);
            AddList(message, text::LeftOut, Omitted);
            AddList(message, text::Paired, Pairs);
            AddList(message, text::Repeated, Repeated);
        }
        if (!message.empty())
            BaseApp->UserWarning(message);
    }

    static void AddList(std::string& message, uint32_t heading, const std::vector<std::string>& lines)
    {
        // Of 11 lines the first 8 are shown, followed by a line for the other 3, so that the box
        // does not outgrow the screen. The log has them all.
        constexpr size_t shown = 8;
        if (lines.empty())
            return;
        message += (message.empty() ? "" : "\n\n") + GetString(heading);
        for (const std::string& line : std::span(lines).first(std::min(shown, lines.size())))
            message += "\n" + line;
        if (lines.size() > shown)
            message += "\n" + FormatText(GetString(text::AndMore), {lines.size() - shown});
    }

    // The log.

    static std::string Now()
    {
        const host::DateTime now = host::LocalTime();
        return FormatWinDate(now.Day, now.Month, now.Year) + ' ' + FormatWinTime(now.Hour, now.Minute);
    }

    static std::string Line(uint32_t line, const TextArguments& arguments)
    {
        return FormatText(GetString(line), arguments) + "\r\n";
    }

    // Goes to the log alone; LeaveOut and Tell also keep the line for the box at the end.
    void Log(uint32_t line, const TextArguments& arguments) { Lines += Line(line, arguments); }

    void LeaveOut(uint32_t line, const TextArguments& arguments)
    {
        Tell(Omitted, FormatText(GetString(line), arguments));
    }

    // In the log, and in the box at the end.
    void Tell(std::vector<std::string>& list, const std::string& line)
    {
        if (std::ranges::count(list, line))
            return; // of several data sets
        list.push_back(line);
        Lines += line + "\r\n";
    }

    // Always false, so that a caller can note the file and give up in one statement. Culprit ends
    // up in the message of Run and Close.
    bool Fault(uint32_t line, const std::string& file)
    {
        Culprit = file;
        Log(line, {file});
        return false;
    }

    std::string LogPath() const { return Target + Request.LogName; }

    bool WriteLog() const
    {
        // No log wanted, or no folder to put it in, counts as success. The participants are
        // appended after all other lines.
        return Request.Process.LogMode == ConsLog::None || !host::FolderExists(Target) ||
               host::ReplaceFile(LogPath(), Lines + "\r\n" + People) == FileError::None;
    }

    MtgDocManager& Manager;
    const ConsolidStruct& Request;
    const tCONSFILTER_tag& Filter;
    const std::string Target; // with its backslash

    std::vector<Exercise> Exercises;
    // One entry for each person taken, in the order of the new roster and in step with Voters.
    // Complete after Survey and unchanged from then on.
    std::vector<tCONSPARMAP_tag> Map;
    Participants Voters; // those of the map, as they count in their sub-meeting
    std::string Groups;  // the group set that the first sub-meeting was split by
    std::string Lines;
    std::string People;                   // their lines come last, or they would bury the outcome
    std::string Culprit;                  // the file that ended it
    std::vector<std::string> SharedVotes; // whose people may count twice
    std::vector<std::string> Omitted;     // what was left out, a line each
    std::vector<std::string> Pairs;       // what each of several totals holds
    std::vector<std::string> Repeated;    // what was polled again in some sub-meetings only
    std::string Roster;                   // the new one
    std::vector<NewVotes> Made;
};

} // namespace

bool Consolidate(MtgDocManager& manager, const ConsolidStruct& request)
{
    return Consolidation(manager, request).Run();
}
