#include "app/consolidation/consolidation.h"

#include "app/common/data/merge_votes.h"
#include "app/group/data/group_kinds.h"
#include "app/polling/poll/disk_trouble.h"
#include "app/polling/poll/polled_roster.h"
#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/dates.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/item_statistics.h"
#include "info/datafiles/tools/roster.h"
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
#include <set>

namespace text {
constexpr uint32_t Confirm = 29135, NobodyLeft = 29136;
constexpr uint32_t SaveFirst = 43100, NoTarget = 43101, NoNewRoster = 43102, TooMany = 43103, Working = 43104;
constexpr uint32_t Unreadable = 43105, NoLog = 43106, NotMerged = 43107, LeftOut = 43108;
constexpr uint32_t LogHead = 43110, LogTaken = 43111, LogParticipant = 43112, LogNoRoster = 43113, LogRoster = 43114;
constexpr uint32_t LogMerged = 43115, LogOtherRoster = 43116, LogOwnFile = 43117, LogUnreadable = 43118;
constexpr uint32_t LogFailed = 43119, LogNoStatistics = 43120, LogOtherItem = 43121, LogVotes = 43122;
constexpr uint32_t NoFreeDataSet = 43123, LogNoVotes = 43130, OneSubMeeting = 43131, SubMeetings = 43132;
} // namespace text

namespace {

// For its life the folder is the one whose roster, groups and votes documents take.
class InFolder
{
public:
    InFolder(MtgDocManager& manager, const std::string& folder) : Paths(manager.Paths()), Before(Paths)
    {
        Entered = Paths.SetPath(folder);
        Paths.UpdateIniPaths();
    }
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

void MarkVoters(const VoteMatrix& votes, std::span<tCONSPARSRVY_tag> people)
{
    for (int column = 0; column < votes.Cols(); ++column)
        for (int row = 0; row < std::min(votes.Rows(), int(people.size())); ++row)
            if (IsOwnAnswer(votes.GetColHeaders()[size_t(column)], votes.At(row, column)))
                people[size_t(row)].Voted = 1;
}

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
        tally.Keys += record.Variant == votevariant::Raw ? answers : 0;
    }
    return tally;
}

// The beginning of a text that can fill a page.
std::string InOneLine(std::string text)
{
    constexpr size_t longest = 60;
    std::ranges::replace(text, '\n', ' ');
    return text.size() > longest ? text.substr(0, longest) + "..." : text;
}

std::string CountOf(size_t subMeetings)
{
    return subMeetings == 1 ? GetString(text::OneSubMeeting) : FormatText(GetString(text::SubMeetings), {subMeetings});
}

struct SubVotes
{
    int SubMeeting; // its place in the request
    VoteMatrix Votes;
};

// A group set, question set or list of the master meeting.
struct Exercise
{
    std::string File;
    ItemMeanings Items;
    std::map<int, std::vector<SubVotes>> DataSets; // each becomes a new one
};

struct NewVotes
{
    std::string File;
    int DataSet, Before; // the second was the current one
};

class Consolidation
{
public:
    Consolidation(MtgDocManager& manager, const ConsolidStruct& request)
        : Manager(manager), Request(request), Filter(request.Filter),
          Target(request.MasterPath + (Filter.IntoSubMeeting ? std::string(_ConsSubMtg) + '\\' : ""))
    {
    }

    bool Run()
    {
        if (!MayStoreVotesIn(Request.MasterPath) || !ClearDesk() || (Request.Process.Confirm && !Confirm()))
            return false;
        const uint32_t fault = Work();
        if (fault)
            Log(fault, {Culprit});
        const bool logged = fault == text::NoTarget || WriteLog();
        Close(fault ? fault : logged ? 0 : text::NoLog);
        if (logged && Request.Process.ShowLog && host::FileExists(LogPath()) &&
            Request.Process.LogMode != ConsLog::None)
            BaseApp->RunNotes({LogPath()});
        return !fault;
    }

private:
    // A set of the master that is open would take the merged votes into the folder that it was opened in.
    bool ClearDesk()
    {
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
        if (!Survey())
            return text::Unreadable;
        if (Map.empty())
            return text::NobodyLeft;
        if (Map.size() > size_t(std::numeric_limits<int16_t>::max()))
            return text::TooMany;

        if (!ZTMakeDirectory(Target) || HoldsOwnArchive(Target))
            return text::NoTarget;
        if (!HasRoom())
            return text::NoFreeDataSet;
        const InFolder inTarget(Manager, Target);
        const std::string roster = Manager.Paths().GetCurrent(tool::Roster);
        const std::string groups = Manager.Paths().GetCurrent(tool::Group);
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
        const uint64_t failures = host::DiskFailures();
        for (int tool : WantedTools())
            for (const std::string& file : FilesOf(Request.MasterPath, tool))
                if (!LoadItems(Exercises.emplace_back(Exercise{file, {}, {}}).Items, Request.MasterPath + file))
                    return Fault(text::LogUnreadable, Request.MasterPath + file);
        for (size_t sub = 0; sub < Request.SubMeetings.size(); ++sub)
            if (!Survey(int(sub)))
                return false;
        return host::DiskFailures() == failures || Fault(text::LogUnreadable, Request.MasterPath);
    }

    // Files of an earlier release are converted when their document opens.
    bool LoadItems(ItemMeanings& items, const std::string& path)
    {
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

    // Who of a sub-meeting takes part, and with which votes. False when a file cannot be read.
    bool Survey(int sub)
    {
        const std::string& name = Request.SubMeetings[size_t(sub)];
        const std::string folder = Request.MasterPath + name + '\\';
        const CMtgIni ini(folder + std::string(_MtgIni));
        const std::string rosterName = ini.GetRosterFile();
        if (rosterName.empty() || !host::FileExists(folder + rosterName)) {
            LeaveOut(Manager.Users().HasData(folder) ? text::LogNoRoster : text::LogNoVotes, {name});
            return true;
        }
        const InFolder inSub(Manager, folder);
        const DocLoan loan = Manager.Lend(folder + rosterName);
        auto* roster = loan.As<PolledRoster>();
        Participants people;
        if (!roster || !roster->LoadParticipants(people))
            return Fault(text::LogUnreadable, folder + rosterName);

        std::vector<tCONSPARSRVY_tag> taken;
        for (const tWPARTICIPANT0x02_tag& person : people)
            taken.push_back({.Voted = !Filter.SkipNonResponders && !IsEmptyRow(person)});
        const size_t before = Omitted.size();
        bool voted = false;
        for (Exercise& exercise : Exercises)
            if (!FindVotes(exercise, sub, ini, rosterName, taken, voted))
                return false;
        for (int tool : WantedTools())
            for (const std::string& file : FilesOf(folder, tool))
                if (!host::FileExists(Request.MasterPath + file) && !MakeSetManager(folder + file)->DataSets().empty())
                    LeaveOut(text::LogOwnFile, {name, file});
        if (!voted && Omitted.size() == before)
            LeaveOut(text::LogNoVotes, {name});

        Log(text::LogTaken, {name, roster->FilterSelection(taken, Filter), taken.size()});
        for (size_t row = 0; row < taken.size(); ++row) {
            if (!taken[row].Voted)
                continue;
            Map.push_back({int16_t(sub), int16_t(Map.size()), int16_t(row)});
            if (Request.Process.LogMode == ConsLog::Detailed)
                People += Line(text::LogParticipant,
                               {name, row < people.size() ? people[row].Name.Str() : std::string(), Map.size()});
        }
        if (Groups.empty())
            Groups = ini.GetCur(CMtgIni::Tool::Group);
        return true;
    }

    bool FindVotes(Exercise& exercise, int sub, const CMtgIni& ini, const std::string& rosterName,
                   std::vector<tCONSPARSRVY_tag>& people, bool& voted)
    {
        const std::string& name = Request.SubMeetings[size_t(sub)];
        const std::string folder = Request.MasterPath + name + '\\';
        const auto set = MakeSetManager(Request.MasterPath + exercise.File, {.Master = true, .DataFolder = folder});
        std::vector<int> numbers = set->DataSets();
        if (Filter.CurrentDataSetOnly && !numbers.empty()) {
            int current = ini.GetFileSet(exercise.File);
            if (current < 0 || current >= dataset::Count) // none is recorded since another roster became active
                current = set->HighestDataSetOf(rosterName);
            numbers = {current == dataset::None ? numbers.back() : current};
        }
        ItemMeanings items = exercise.Items;
        if (const std::string own = folder + exercise.File; host::FileExists(own) && !items.Load(*MakeSetManager(own)))
            return Fault(text::LogUnreadable, own);

        for (int number : numbers) {
            const std::string path = set->GetDataPath(number);
            std::string roster;
            VoteMatrix votes;
            if (!_fileExists(path, false))
                continue;
            const int width = getVoteRoster(path, roster);
            if (width > 0 && !host::SameNoCase(roster, rosterName)) {
                LeaveOut(text::LogOtherRoster, {name, exercise.File, number + 1, roster});
                continue;
            }
            if (width <= 0 || loadVoteMatrix(path, votes, width) < filecode::Nothing)
                return Fault(text::LogUnreadable, path);
            votes.KeepColumns([&](const auto& record) {
                const bool agrees = items.Agrees(exercise.Items, record);
                const std::string item = agrees ? "" : items.LackingIn(exercise.Items, record);
                if (!item.empty()) // else it was deleted
                    LeaveOut(text::LogOtherItem, {name, exercise.File, InOneLine(item)});
                return agrees;
            });
            if (!CountVotes(votes).Any)
                continue;
            voted = true;
            people.resize(std::max(people.size(), size_t(votes.Rows()))); // restored votes may be of more people
            MarkVoters(votes, people);
            Log(text::LogVotes, {name, exercise.File, number + 1, rosterName});
            exercise.DataSets[Filter.CurrentDataSetOnly ? 0 : number].push_back({sub, std::move(votes)});
        }
        return true;
    }

    bool MakeRoster()
    {
        std::string path =
            Target + std::string(_ConsPar) + std::string(ToolExtension(tool::Roster, toolfile::Definition));
        if (_fileExists(path, true)) {
            path = Target + std::string(_ConsPar.substr(0, _ConsPar.size() - 1));
            MakeUniquePath(path, tool::Roster, 1);
        }
        if (path.empty() || !makeConsParFile(path, Map))
            return false;
        const host::PathParts parts = host::SplitPath(path);
        Roster = parts.Name;
        Log(text::LogRoster, {parts.Name, Map.size()});
        IniPathManager& paths = Manager.Paths();
        if (Filter.Groups && !Groups.empty() && host::FileExists(Request.MasterPath + Groups))
            paths.SetCurrent(tool::Group, Groups);
        return paths.SetCurrent(tool::Roster, parts.Name + parts.Ext);
    }

    bool Merge(const Exercise& exercise)
    {
        if (exercise.DataSets.empty())
            return true;
        ToolSetDoc* opened = Manager.OpenToolDocument(runmode::Hidden, Request.MasterPath + exercise.File);
        auto* document = dynamic_cast<PollingDoc*>(opened);
        const bool merged = document && std::ranges::all_of(exercise.DataSets, [&](const auto& dataSet) {
                                return MergeDataSet(*document, dataSet.second);
                            });
        if (opened)
            Manager.CloseDocument(*opened);
        return merged || Fault(text::LogFailed, exercise.File);
    }

    // Stores the votes of all sub-meetings at once: those of some would pass for the whole.
    bool MergeDataSet(PollingDoc& document, std::span<const SubVotes> sources)
    {
        VoteMatrix all;
        Tally tally;
        size_t subMeetings = 0; // those who voted may have been left out
        for (const SubVotes& source : sources) {
            MergeVoteColumns(all, int(Map.size()), source.Votes, source.SubMeeting, Map,
                             [](const auto&) { return true; });
            const int64_t before = std::exchange(tally, CountVotes(all)).Keys;
            subMeetings += tally.Keys > before;
        }
        if (!tally.Any)
            return true;
        std::vector<tCONSPARMAP_tag> rows;
        for (int16_t row = 0; row < all.Rows(); ++row)
            rows.push_back({0, row, row});

        const int before = document.GetDataSet();
        if (!document.NewDataSet(Roster + std::string(ToolExtension(tool::Roster, toolfile::Definition))))
            return false;
        Made.push_back({document.GetFileName(), document.GetDataSet(), before});
        if (!document.MergeVotes(all, 0, rows))
            return false;
        Log(text::LogMerged, {document.GetFileName(), tally.Keys, CountOf(subMeetings), document.GetDataSet() + 1});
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
        if (!Roster.empty())
            ParSetManager(Target, Roster).Delete();
        Manager.Paths().SetCurrent(tool::Roster, roster);
        Manager.Paths().SetCurrent(tool::Group, groups);
    }

    // Nothing to tell: no box.
    void Close(uint32_t text) const
    {
        if (text || !Omitted.empty())
            BaseApp->UserWarning(FormatText(GetString(text ? text : text::LeftOut), {Culprit}));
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

    void Log(uint32_t line, const TextArguments& arguments) { Lines += Line(line, arguments); }

    void LeaveOut(uint32_t line, const TextArguments& arguments)
    {
        const std::string text = Line(line, arguments);
        if (Omitted.insert(text).second) // else it is of another run or data set
            Lines += text;
    }

    bool Fault(uint32_t line, const std::string& file)
    {
        Culprit = file;
        Log(line, {file});
        return false;
    }

    std::string LogPath() const { return Target + Request.LogName; }

    bool WriteLog() const
    {
        return Request.Process.LogMode == ConsLog::None || !host::FolderExists(Target) ||
               host::ReplaceFile(LogPath(), Lines + "\r\n" + People) == FileError::None;
    }

    MtgDocManager& Manager;
    const ConsolidStruct& Request;
    const tCONSFILTER_tag& Filter;
    const std::string Target; // with its backslash

    std::vector<Exercise> Exercises;
    std::vector<tCONSPARMAP_tag> Map;
    std::string Groups; // the group set that the first sub-meeting was split by
    std::string Lines;
    std::string People;            // their lines come last, or they would bury the outcome
    std::string Culprit;           // the file that ended it
    std::set<std::string> Omitted; // the lines that tell what was left out
    std::string Roster;            // the new one
    std::vector<NewVotes> Made;
};

} // namespace

bool Consolidate(MtgDocManager& manager, const ConsolidStruct& request)
{
    return Consolidation(manager, request).Run();
}
