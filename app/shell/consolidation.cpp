#include "app/shell/consolidation.h"

#include "app/group/data/group_kinds.h"
#include "app/polling/poll/polled_roster.h"
#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/dates.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/datafiles/votes/vote_matrix.h"
#include "info/meetings/consolidation_request.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "platform/host/clock.h"
#include "platform/host/text.h"

#include <limits>
#include <map>

namespace text {
constexpr uint32_t Confirm = 29135, NobodyLeft = 29136;
constexpr uint32_t SaveFirst = 43100, NoTarget = 43101, NoNewRoster = 43102, TooMany = 43103, Working = 43104;
constexpr uint32_t Incomplete = 43105, NoLog = 43106;
constexpr uint32_t LogHead = 43110, LogTaken = 43111, LogParticipant = 43112, LogNoRoster = 43113, LogRoster = 43114;
constexpr uint32_t LogMerged = 43115, LogOtherRoster = 43116, LogOwnFile = 43117, LogUnreadable = 43118;
constexpr uint32_t LogFailed = 43119, LogNoStatistics = 43120;
} // namespace text

namespace {

constexpr int CurrentSet = -1; // in place of a data set's number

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

// Logical groups and membership words are worked out for everybody, also for those who were away.
bool IsAnswer(const tWQMDDATARECORDHEADER0x01_tag& record, int16_t value)
{
    return value != NoVote && !IsLogicalGroup(record.Kind) &&
           (record.Variant != votevariant::GroupSlices || value != 0);
}

bool MarkVoters(const std::string& path, std::span<tCONSPARSRVY_tag> people)
{
    VoteDataFile file;
    const auto mark = [&](int, const auto& record, const auto& votes) {
        for (int row = 0; row < std::min(file.Width(), int(people.size())); ++row)
            if (IsAnswer(record, votes[row]))
                people[size_t(row)].Voted = 1;
    };
    return file.Open(path) == filecode::Done && file.ForEach(mark) >= filecode::Nothing;
}

struct Tally
{
    bool Any = false;
    int64_t Keys = 0; // that were pressed: without the scores and words that are made of them
};

struct SubVotes
{
    int SubMeeting; // its place in the request
    std::string Path;
    int Width;
};

// A group set, question set or list of the master meeting.
struct Exercise
{
    std::string File;
    std::map<int, std::vector<SubVotes>> DataSets; // each becomes a new one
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
        if (!ClearDesk() || (Request.Process.Confirm && !Confirm()))
            return false;
        const uint32_t fault = Work();
        const bool logged = fault == text::NoTarget || WriteLog();
        if (fault || Faults > 0 || !logged)
            BaseApp->UserWarning(fault ? fault : Faults > 0 ? text::Incomplete : text::NoLog);
        if (logged && Request.Process.ShowLog && host::FileExists(LogPath()) &&
            Request.Process.LogMode != ConsLog::None)
            BaseApp->RunNotes({LogPath()});
        return !fault && Faults == 0;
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
        return BaseApp->UserYesNo(FormatText(GetString(text::Confirm), {Request.SubMeetings.size(), name})) ==
               control::Yes;
    }

    // Answers the text of what ended it, or 0.
    uint32_t Work()
    {
        const ZTWaitMessage wait(Request.Owner ? Request.Owner : Manager.MainWindow(), GetString(text::Working));
        Log(text::LogHead, {CPathManager(Request.MasterPath).GetShortMtgName(), Now()});
        for (int tool : WantedTools())
            for (const std::string& file : FilesOf(Request.MasterPath, tool))
                Exercises.push_back({file, {}});
        for (int sub = 0; sub < int(Request.SubMeetings.size()); ++sub)
            Survey(sub);
        if (Map.empty())
            return text::NobodyLeft;
        if (Map.size() > size_t(std::numeric_limits<int16_t>::max()))
            return text::TooMany;

        if (!ZTMakeDirectory(Target) || HoldsOwnArchive(Target))
            return text::NoTarget;
        const InFolder inTarget(Manager, Target);
        if (!inTarget || !MakeRoster())
            return text::NoNewRoster;
        for (const Exercise& exercise : Exercises)
            Merge(exercise);
        Manager.MtgIni()->SetConsDate(Now());
        return 0;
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

    // A sub-meeting that was copied or merged from a plain meeting names no current roster until it is opened.
    static std::string RosterOf(const std::string& folder, const CMtgIni& ini)
    {
        const std::string current = ini.GetCur(CMtgIni::Tool::Roster);
        const std::vector<std::string> all = FilesOf(folder, tool::Roster);
        return current.empty() && all.size() == 1 ? all.front() : current;
    }

    // Who of a sub-meeting takes part, and with which votes.
    void Survey(int sub)
    {
        const std::string& name = Request.SubMeetings[size_t(sub)];
        const std::string folder = Request.MasterPath + name + '\\';
        const CMtgIni ini(folder + std::string(_MtgIni));
        const std::string rosterName = RosterOf(folder, ini);
        if (rosterName.empty() || !host::FileExists(folder + rosterName))
            return Log(text::LogNoRoster, {name});
        const InFolder inSub(Manager, folder);
        const DocLoan loan = Manager.Lend(folder + rosterName);
        auto* roster = loan.As<PolledRoster>();
        Participants people;
        if (!roster || !roster->LoadParticipants(people))
            return Fault(text::LogUnreadable, {folder + rosterName});

        std::vector<tCONSPARSRVY_tag> taken(people.size(), {.Voted = !Filter.SkipNonResponders});
        for (Exercise& exercise : Exercises)
            FindVotes(exercise, sub, folder, ini, rosterName, taken);
        Log(text::LogTaken, {name, roster->FilterSelection(taken, Filter), people.size()});
        for (size_t row = 0; row < people.size(); ++row) {
            if (!taken[row].Voted)
                continue;
            Map.push_back({int16_t(sub), int16_t(Map.size()), int16_t(row)});
            if (Request.Process.LogMode == ConsLog::Detailed)
                People += Line(text::LogParticipant, {name, people[row].Name.View(), Map.size()});
        }
        for (int tool : WantedTools())
            for (const std::string& file : FilesOf(folder, tool))
                if (!host::FileExists(Request.MasterPath + file))
                    Log(text::LogOwnFile, {name, file});
        if (Groups.empty())
            Groups = ini.GetCur(CMtgIni::Tool::Group);
    }

    void FindVotes(Exercise& exercise, int sub, const std::string& folder, const CMtgIni& ini,
                   const std::string& rosterName, std::span<tCONSPARSRVY_tag> taken)
    {
        const auto set = MakeSetManager(Request.MasterPath + exercise.File, {.Master = true, .DataFolder = folder});
        std::vector<int> numbers = set->DataSets();
        if (Filter.CurrentDataSetOnly && !numbers.empty()) {
            const int current = ini.GetFileSet(exercise.File);
            numbers = {set->HasDataSet(current) ? current : numbers.back()};
        }
        for (int number : numbers) {
            const std::string path = set->GetDataPath(number);
            std::string roster;
            if (!_fileExists(path, false))
                continue;
            const int width = getVoteRoster(path, roster);
            if (width > 0 && !host::SameNoCase(roster, rosterName))
                Log(text::LogOtherRoster, {Request.SubMeetings[size_t(sub)], exercise.File, number + 1, roster});
            else if (width <= 0 || !MarkVoters(path, taken))
                Fault(text::LogUnreadable, {path});
            else
                exercise.DataSets[Filter.CurrentDataSetOnly ? CurrentSet : number].push_back({sub, path, width});
        }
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
        Log(text::LogRoster, {parts.Name, Map.size()});
        IniPathManager& paths = Manager.Paths();
        if (Filter.Groups && !Groups.empty() && host::FileExists(Request.MasterPath + Groups))
            paths.SetCurrent(tool::Group, Groups);
        return paths.SetCurrent(tool::Roster, parts.Name + parts.Ext);
    }

    void Merge(const Exercise& exercise)
    {
        if (exercise.DataSets.empty())
            return;
        ToolSetDoc* opened = Manager.OpenToolDocument(runmode::Hidden, Request.MasterPath + exercise.File);
        auto* document = dynamic_cast<PollingDoc*>(opened);
        for (const auto& [number, sources] : exercise.DataSets)
            if (!document || !MergeDataSet(*document, sources))
                Fault(text::LogFailed, {exercise.File});
        if (opened)
            Manager.CloseDocument(*opened);
    }

    bool MergeDataSet(PollingDoc& document, std::span<const SubVotes> sources)
    {
        const int before = document.GetDataSet();
        if (!document.NewDataSet())
            return false;
        Tally all;
        for (const SubVotes& source : sources) {
            VoteMatrix matrix;
            const bool read = loadVoteMatrix(source.Path, matrix, source.Width) >= filecode::Nothing;
            const Tally own = read ? CountVotes(matrix, source.SubMeeting) : Tally();
            if (!read || (own.Any && !document.MergeVotes(matrix, source.SubMeeting, Map))) {
                // Some of the sub-meetings would pass for all of them.
                document.DiscardData();
                document.LoadDataSet(before, false);
                return false;
            }
            all = {all.Any || own.Any, all.Keys + own.Keys};
        }
        if (!all.Any)
            return document.LoadDataSet(before, false);
        Log(text::LogMerged, {document.GetFileName(), all.Keys, sources.size(), document.GetDataSet() + 1});
        if (!document.ComputeDisplayData())
            Fault(text::LogNoStatistics, {document.GetFileName()});
        return Manager.Paths().SaveFileInfo({.Name = document.GetFileName()}, document.GetDataSet());
    }

    Tally CountVotes(const VoteMatrix& matrix, int sub) const
    {
        Tally tally;
        for (const tCONSPARMAP_tag& entry : Map) {
            if (entry.SubMeeting != sub || entry.Participant >= matrix.Rows())
                continue;
            for (int column = 0; column < matrix.Cols(); ++column) {
                const auto& record = matrix.GetColHeaders()[size_t(column)];
                const bool answer = IsAnswer(record, matrix.At(entry.Participant, column));
                tally.Any |= answer;
                tally.Keys += answer && record.Variant == votevariant::Raw;
            }
        }
        return tally;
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

    void Fault(uint32_t line, const TextArguments& arguments)
    {
        ++Faults;
        Log(line, arguments);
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
    std::string People; // their lines come last, or they would bury the outcome
    int Faults = 0;
};

} // namespace

bool Consolidate(MtgDocManager& manager, const ConsolidStruct& request)
{
    return Consolidation(manager, request).Run();
}
