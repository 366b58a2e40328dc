// The files of an exercise: which are read, which are written, and in which order.

#include "convert4/engine/exercise.h"

#include "convert4/engine/definitions.h"
#include "convert4/engine/dos_text.h"
#include "convert4/engine/styles.h"
#include "convert4/old/loaders.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "core/util/strings.h"
#include "info/conversion/add_templates.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/lists.h"
#include "info/datafiles/tools/questions.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/host/text.h"

#include <map>

namespace {

// With its backslash; empty for a path that leads through no master meeting.
std::string MasterFolderOf(const std::string& path)
{
    // The search runs in capitals but the cut is made in the original, which keeps its spelling;
    // rfind takes the innermost master where there are several.
    const std::string mark = std::string(_MasterExt) + '\\';
    const size_t at = host::Upper(path).rfind(mark);
    return at == std::string::npos ? "" : path.substr(0, at + mark.size());
}

// A sub-meeting uses the files of its master where it has none of its own.
std::string OwnOrMasters(const std::string& path, bool own)
{
    const std::string master = MasterFolderOf(path);
    // Swaps the folder and keeps the file name. A path outside any master comes back as it is, and
    // the caller finds out whether the file is there.
    return own || master.empty() ? path : master + path.substr(host::FolderOf(path).size());
}

// Files keep their records by id. Of two with the same id the later one counts.
template <typename Old, typename Convert>
auto ConvertById(const std::vector<Old>& records, Convert convert)
{
    // The map drops duplicates and sorts: ids 3, 1, 3 come out as 1 and the last 3. The order of
    // `records` decides which duplicate wins, so convert before sorting them by place. The map
    // holds pointers into `records`, which must not change meanwhile.
    std::map<int, const Old*> byId;
    for (const Old& record : records)
        byId[record.Id] = &record;
    std::vector<decltype(convert(records[0]))> converted;
    converted.reserve(byId.size());
    for (const auto& [id, record] : byId)
        converted.push_back(convert(*record));
    return converted;
}

template <typename File, typename Header, typename Record>
bool SaveRecords(const std::string& path, void (*defaults)(Header&), int16_t highestId,
                 const std::vector<Record>& records)
{
    Header header;
    defaults(header);
    header.HighestId = std::max<int16_t>(highestId, 0);
    if constexpr (requires { header.Untitled; })
        header.Untitled = 0; // it has a name, and is nothing to throw away when it closes
    return File().Create(path, header, records) == filecode::Done;
}

std::map<int, int16_t> KindsOf(const ZT4ChoiceFile& choices)
{
    // The later scale wins here as in ConvertById, so the kind belongs to the scale that gets
    // written.
    std::map<int, int16_t> kinds;
    for (const DosChoicePrompt& choice : choices.Records)
        kinds[choice.Id] = KindOf(choice.Kind);
    return kinds;
}

// Every group has a text and a scale of its own, whatever numbers they bear.
void MakeIdsDistinct(std::vector<tWQUESTION0x01_tag>& groups)
{
    // A set swallows duplicates, so it is as large as `groups` just when all ids differ; its first
    // element is the smallest and must be above 0. Texts and scales are judged apart: text ids 4,
    // 4, 7 become 1, 2, 3 while scale ids 2, 5, 6 stay.
    std::set<int> stems, choices;
    for (const tWQUESTION0x01_tag& group : groups) {
        stems.insert(group.Stem.Id);
        choices.insert(group.Choice.Id);
    }
    const auto areDistinct = [&](const std::set<int>& ids) { return ids.size() == groups.size() && *ids.begin() > 0; };
    for (int16_t id = 0; tWQUESTION0x01_tag & group : groups) {
        ++id;
        group.Stem.Id = areDistinct(stems) ? group.Stem.Id : id;
        group.Choice.Id = areDistinct(choices) ? group.Choice.Id : id;
    }
}

// The scales with the ids 1, 2, 3 and so on; none when one of the first `count` is missing.
std::vector<DosChoicePrompt> InSequence(const ZT4ChoiceFile& file, size_t count)
{
    std::vector<DosChoicePrompt> choices = ConvertById(file.Records, [](const auto& choice) { return choice; });
    // Ids are unique and ascending by now, so reaching `count` proves that none is missing, and
    // choices[i] has the id i + 1. With a count of 3, the ids 1, 2, 5 leave two scales, and the
    // result is empty.
    std::erase_if(choices, [&](const auto& choice) { return choice.Id < 1 || size_t(choice.Id) > count; });
    return choices.size() == count ? choices : std::vector<DosChoicePrompt>();
}

} // namespace

std::string Exercise::Source(int column, int dataSet) const
{
    const std::string path = SourceBase + std::string(_CrvDOSTable[Tool][column]);
    return dataSet == NoDataSet ? path : path + _getHexidecimal(dataSet);
}

std::string Exercise::Target(int column, int dataSet) const
{
    const std::string path = TargetBase + std::string(ToolExtension(Tool, column));
    return dataSet == NoDataSet ? path : path + _getHexidecimal(dataSet);
}

bool Exercise::Has(int column, int dataSet) const
{
    return _fileExists(Source(column, dataSet), false);
}

// A record with an id that no file can hold tells of damage.
template <typename File>
bool Exercise::Load(File& file, const std::string& path)
{
    // A cut file that still gave records counts as sound and is reported. A whole file without
    // records is sound too, so callers that need records must ask for them.
    bool sound = file.Load(path) && (file.Whole || !file.Records.empty());
    // The agenda is left out of this check: its topics get their ids from their place, in
    // CvtTopic.
    if constexpr (requires { file.Head.HighestId; } && !std::is_same_v<File, ZT4AgnFile>)
        sound = sound && std::ranges::none_of(file.Records, [](const auto& record) { return record.Id < 0; });
    Complete = Complete && !file.DiskFailed;
    if (!sound)
        Report.CannotRead(path);
    else if (!file.Whole)
        Report.IsCut(path);
    return sound;
}

// All that the overwritten exercise had goes to the trash, but for its backup.
bool Exercise::ClearTarget()
{
    const std::string folder = host::FolderOf(TargetBase);
    const auto old = MakeSetManager(Tool, folder, TargetBase.substr(folder.size()));
    // Stops at the first file that cannot be moved. Write then writes nothing, so old and new
    // files do not mix.
    for (const std::string& path : old->Files())
        if (path != old->PathOf(toolfile::Archive) && host::TrashFile(path) != FileError::None) {
            Report.CannotWrite(path);
            return false;
        }
    return true;
}

// Texts and scales without a main file are what an earlier attempt has left, and must fit the main file that comes now.
void Exercise::Write(int column, int dataSet, const Saver& save)
{
    // The first call clears the target, later ones do not. By then the callers have read what
    // defines the exercise, so a source that cannot be read leaves the target untouched.
    if (!std::exchange(Begun, true) && How == Mode::Overwrite)
        Complete = ClearTarget();
    // Where the main file stays, the other files without a data set stay as they are too, and data
    // sets alone may be added.
    if (!Complete || (WasThere && dataSet == NoDataSet))
        return;
    const std::string path = Target(column, dataSet);
    const Presence there = FilePresence(path, false);
    const bool defines = column == toolfile::Choices || column == toolfile::Stems;
    if (there == Presence::There && !(Defined && defines))
        return;
    // A presence that cannot be told counts as a failure and nothing is saved, as the file might
    // be there. Calls after a failure return above, which also holds back the main file.
    Complete = there != Presence::Unknown && save(path);
    if (!Complete)
        Report.CannotWrite(path);
    Added = true;
}

void Exercise::Finish(const Saver& saveMainFile)
{
    // An exercise without a main file in the source gets none in the target. The converters call
    // this after all their other writes.
    if (Defined)
        Write(toolfile::Definition, NoDataSet, saveMainFile);
}

void Exercise::Convert()
{
    // A person's choice counts as defined without a look at the disk, so a main file that is
    // missing gets reported when the converter tries to read it.
    Defined = How != Mode::Found || Has(toolfile::Definition);
    const Presence there = FilePresence(Target(toolfile::Definition), false);
    // While this is unknown there is no telling whether the target must be kept, so nothing is
    // converted.
    if (there == Presence::Unknown)
        return Report.CannotWrite(Target(toolfile::Definition));
    WasThere = Defined && there == Presence::There && How != Mode::Overwrite;
    // The order must follow the tool ids from tool::Agenda on, as the distance from it is the
    // index below.
    constexpr void (Exercise::*tools[])() = {&Exercise::CvtAgnTool, &Exercise::CvtGrpTool, &Exercise::CvtQstTool,
                                             &Exercise::CvtLstTool, &Exercise::CvtParTool};
    (this->*tools[Tool - tool::Agenda])();
    if (WasThere && !Added)
        ++Report.LeftAlone;
}

void Exercise::CvtQstTool()
{
    ZT4QmdFile index;
    ZT4StemFile stems;
    ZT4ChoiceFile choices;
    // Both or neither: texts and scales come from the same folder, so that their ids belong
    // together.
    const bool own = Has(toolfile::Stems) && Has(toolfile::Choices);
    const std::string indexPath = OwnOrMasters(Source(toolfile::Definition), Defined);
    // A main file of its own must load and have questions. Where neither the exercise nor its
    // master has one, the index stays empty and the votes go by the texts alone.
    if (((Defined || _fileExists(indexPath, false)) && !Load(index, indexPath)) ||
        !Load(stems, OwnOrMasters(Source(toolfile::Stems), own)) ||
        !Load(choices, OwnOrMasters(Source(toolfile::Choices), own)) || (Defined && index.Records.empty()))
        return;

    // Votes are counted by the scale of their question; those of a text without a question by the first scale.
    const std::map<int, int16_t> kinds = KindsOf(choices);
    // A question may name a scale that the file lacks; it then counts as label choices.
    const auto kindOf = [&](int id) { return kinds.contains(id) ? kinds.at(id) : pollkind::LabelChoices; };
    const auto questions =
        ConvertById(index.Records, [&](const auto& old) { return CvtQuestion(old, kindOf(old.ChoiceId)); });
    // Files borrowed from the master serve to read the data sets and are not copied, unless a main
    // file here needs them beside it.
    if (own || Defined) {
        CvtChoiceFile(choices);
        CvtStemFile(stems);
    }
    // The order may change from here on. The conversions above let the later of two equal ids win,
    // which is told by the order in the file.
    SortByPlace(index.Records);
    SortByPlace(stems.Records);
    SortByPlace(choices.Records);
    std::vector<Poll> polls;
    // Questions come before the bare texts. The -1 fills the place where lists put the id of a
    // criterion.
    for (const tDQMDREC_tag& question : index.Records)
        polls.push_back({question.Id, -1, kindOf(question.ChoiceId)});
    for (const tDSTEM_tag& stem : stems.Records)
        polls.push_back({stem.Id, -1, KindOf(choices.Records.empty() ? 0 : choices.Records[0].Kind)});
    CvtBehaviorFile();
    CvtDataSets(polls);
    Finish([&](const auto& path) {
        return SaveRecords<QmdFile>(path, defaultQmdSet0x01, index.Head.HighestId, questions);
    });
}

void Exercise::CvtLstTool()
{
    // This stays unfilled without a main file; its values are used in the saver below, which
    // Finish passes on just when Defined.
    tDLMDSET_tag old;
    if (Defined && loadZT4LmdFile(Source(toolfile::Definition), old) != filecode::Done)
        return Report.CannotRead(Source(toolfile::Definition));

    // A list may have had no items or no criteria yet; that is no reason to empty one that has.
    ZT4StemFile items;
    ZT4ChoiceFile criteria;
    const auto load = [&](auto& file, int column) {
        const std::string path = OwnOrMasters(Source(column), Has(column));
        // A missing file is accepted where the target's main file stays, or where the target has
        // no such file to lose. Otherwise Load reports it and the conversion ends.
        const bool mayBeEmpty = WasThere || (Defined && !_fileExists(Target(column), false));
        return (mayBeEmpty && !_fileExists(path, false)) || Load(file, path);
    };
    if (!load(items, toolfile::Stems) || !load(criteria, toolfile::Choices))
        return;
    if (Defined || Has(toolfile::Choices))
        CvtChoiceFile(criteria);
    if (Defined || Has(toolfile::Stems))
        CvtStemFile(items);

    SortByPlace(items.Records);
    SortByPlace(criteria.Records);
    std::vector<Poll> polls;
    // Criteria outside, items inside: 2 criteria and 3 items give 6 polls, the first three for the
    // first criterion.
    for (const DosChoicePrompt& criterion : criteria.Records)
        for (const tDSTEM_tag& item : items.Records)
            polls.push_back({item.Id, criterion.Id, KindOf(criterion.Kind)});
    CvtBehaviorFile();
    CvtDataSets(polls);
    Finish([&](const std::string& path) {
        tWLMDSET0x01_tag set;
        defaultListSet0x01(set);
        set.Unused2 = old.Value260;
        set.Unused4 = old.Value262;
        set.Untitled = 0;
        return saveLmdFile(path, set) == filecode::Done;
    });
}

void Exercise::CvtGrpTool()
{
    ZT4GmdFile old;
    // The votes cannot be converted without the groups, so a main file is loaded even when there
    // are just data sets here, then from the master.
    if (!Load(old, OwnOrMasters(Source(toolfile::Definition), Defined)) || old.Records.empty())
        return;
    const std::vector<tWQUESTION0x01_tag> groups = ConvertById(old.Records, CvtGroup);
    CvtBehaviorFile();
    ForEachDataSet<ZT4GroupDataFile>(toolfile::Votes, [&](const ZT4GroupDataFile& answers, int dataSet) {
        const VoteSet votes = CvtGroupVotes(answers, groups);
        // The display is counted from the converted votes and not read from an old file.
        WriteDataSet(toolfile::Display, dataSet, CountGroupVotes(votes, groups));
        WriteDataSet(toolfile::Votes, dataSet, votes);
    });
    if (Defined)
        CvtGrpMethodFile(old.Head, groups);
}

void Exercise::CvtGrpMethodFile(const tDGMDSET_tag& oldSet, std::vector<tWQUESTION0x01_tag> groups)
{
    // The list came by value, so new ids do not reach the caller's groups.
    MakeIdsDistinct(groups);
    std::vector<tWQMDREC0x01_tag> index;
    std::vector<tWSTEM0x01_tag> stems;
    std::vector<ChoicePrompt> choices;
    for (const tWQUESTION0x01_tag& group : groups) {
        defaultQmdRec0x01(index.emplace_back(), -1);
        toQuestion(group, index.back());
        stems.push_back(group.Stem);
        choices.push_back({group.Choice, group.Prompt});
    }
    Write(toolfile::Stems, NoDataSet,
          [&](const auto& path) { return SaveRecords<StemFile>(path, defaultStemSet0x01, 0, stems); });
    Write(toolfile::Choices, NoDataSet,
          [&](const auto& path) { return SaveRecords<ChoiceFile>(path, defaultChoiceSet0x02, 0, choices); });
    Finish([&](const auto& path) { return SaveRecords<QmdFile>(path, defaultQmdSet0x01, oldSet.HighestId, index); });
}

void Exercise::CvtParTool()
{
    ZT4ParticipantNameFile old;
    // Without a main file here nothing is read, and the behaviour file is all that may be
    // converted.
    if (Defined && (!Load(old, Source(toolfile::Definition)) || old.Records.empty()))
        return;
    CvtBehaviorFile();
    Finish([&](const std::string& path) {
        tWPARSET0x02_tag set;
        const Participants participants = CvtRoster(old.Head, old.Records, set);
        return ParticipantFile().Create(path, set, participants) == filecode::Done;
    });
}

void Exercise::CvtAgnTool()
{
    ZT4AgnFile old;
    if (Defined && (!Load(old, Source(toolfile::Definition)) || old.Records.empty()))
        return;
    const std::string master = MasterFolderOf(SourceBase);
    const bool intoMaster = TargetBase.find(host::Lower(_MasterExt)) != std::string::npos;
    std::vector<tWAGNTOPIC0x01_tag> topics;
    for (const tDAGNS_tag& topic : old.Records) {
        topics.push_back(CvtTopic(topic, static_cast<int>(topics.size())));
        const std::string file = DosFileNameOf(topic.ToolFile.Whole());
        // This looks for the old file name, as it searches the old folders; ToolFile already holds
        // the name with today's extension.
        const Presence inMaster = master.empty() ? Presence::NotThere : FilePresence(master + file, false);
        if (inMaster == Presence::Unknown)
            return Report.CannotRead(master);
        // What only a sub-meeting has would be looked for in vain in its master.
        const bool ofSubMeeting = !master.empty() && _fileExists(host::FolderOf(SourceBase) + file, false);
        // A file that the old master has is not the agenda's own. One that it lacks is, unless the
        // agenda goes into a master and no old sub-meeting holds the file.
        topics.back().OwnFolder = inMaster == Presence::NotThere && (!intoMaster || ofSubMeeting);
    }
    CvtBehaviorFile();
    Finish([&](const auto& path) { return SaveRecords<AgendaFile>(path, defaultAgendaSet0x01, 0, topics); });
}

void Exercise::CvtChoiceFile(const ZT4ChoiceFile& old)
{
    // The conversion sits in the saver, so it does not run when Write keeps what is there.
    Write(toolfile::Choices, NoDataSet, [&](const std::string& path) {
        return SaveRecords<ChoiceFile>(path, defaultChoiceSet0x02, old.Head.HighestId,
                                       ConvertById(old.Records, CvtChoice));
    });
}

void Exercise::CvtStemFile(const ZT4StemFile& old)
{
    Write(toolfile::Stems, NoDataSet, [&](const std::string& path) {
        return SaveRecords<StemFile>(path, defaultStemSet0x01, old.Head.HighestId, ConvertById(old.Records, CvtStem));
    });
}

void Exercise::CvtBehaviorFile()
{
    const std::string source = Source(toolfile::Behaviours);
    const Presence found = FilePresence(source, false);
    const bool has = found != Presence::NotThere;
    if (found == Presence::Unknown) {
        Complete = false;
        return Report.CannotRead(source);
    }
    if (!has && How == Mode::Found)
        return;
    Write(toolfile::Behaviours, NoDataSet, [&](const std::string& path) {
        // The `::` is needed because the member of the same name hides the global function. A
        // style that cannot be read is reported, but it is the result of saving that decides
        // whether the exercise goes on.
        const ConvertedStyle style = ::CvtBehaviorFile(Tool, source, path);
        if (has && !style.Read)
            Report.CannotRead(source);
        return style.Saved;
    });
}

template <typename File>
void Exercise::ForEachDataSet(int column, const std::function<void(const File&, int dataSet)>& convert)
{
    for (int dataSet = 0; dataSet < DataSets; ++dataSet) {
        File old;
        // A data set that cannot be read is reported by Load and skipped; those after it still get
        // their turn.
        if (Has(column, dataSet) && Load(old, Source(column, dataSet)))
            convert(old, dataSet);
    }
}

template <typename Set>
void Exercise::WriteDataSet(int column, int dataSet, const Set& set)
{
    if (set.Records.empty())
        return;
    // The roster is tried first, and even when Write then finds the data set in the target and
    // leaves it alone.
    CvtRosterNamed(set.Head.Roster.Str());
    Write(column, dataSet, [&](const std::string& path) { return set.Save(path); });
}

void Exercise::CvtDataSets(std::span<const Poll> polls)
{
    ForEachDataSet<ZT4DisplayDataFile>(toolfile::Display, [&](const ZT4DisplayDataFile& old, int dataSet) {
        WriteDataSet(toolfile::Display, dataSet, CvtDisplays(old, polls));
    });
    ForEachDataSet<ZT4VoteDataFile>(toolfile::Votes, [&](const ZT4VoteDataFile& old, int dataSet) {
        WriteDataSet(toolfile::Votes, dataSet, CvtVotes(old, polls));
    });
}

// Votes bring along who gave them. Other exercises use that roster too, so one that is there always stays.
void Exercise::CvtRosterNamed(const std::string& name)
{
    const host::PathParts parts = host::SplitPath(name);
    // The name is noted before it is checked, so data sets that share a roster bring it along
    // once, and a bad name is not checked again. Capitals make spellings that differ in case the
    // same.
    if (!Rosters.insert(host::Upper(name)).second || !_isValidName(name) || GetToolId(parts.Ext) != tool::Roster)
        return;
    // The count is put back afterwards, or a roster that is already there would add to the
    // exercises left alone.
    const int leftAlone = Report.LeftAlone;
    Exercise(tool::Roster, host::FolderOf(SourceBase) + parts.Name, host::FolderOf(TargetBase) + parts.Name,
             Mode::Found, Report)
        .Convert();
    Report.LeftAlone = leftAlone;
}

void Exercise::AddToTemplates(std::span<const tWTEMPLATERECORD0x02_tag> templates)
{
    const std::string path = host::FolderOf(TargetBase) + std::string(_ChoiceFile) + std::string(TemplateFileExt);
    if (!AddTemplates(path, templates))
        Report.CannotWrite(path);
}

void Exercise::CvtQstTemplateFile()
{
    ZT4StemFile stems;
    ZT4ChoiceFile file;
    if (!Load(stems, Source(toolfile::Stems)) || !Load(file, Source(toolfile::Choices)))
        return;
    // Texts go by place and scales by id: the first text in order gets scale 1. Three texts need
    // the scales 1, 2 and 3; any with higher ids are passed over.
    const std::vector<DosChoicePrompt> choices = InSequence(file, stems.Records.size());
    if (choices.size() != stems.Records.size())
        return Report.CannotRead(Source(toolfile::Choices));
    SortByPlace(stems.Records);
    std::vector<tWTEMPLATERECORD0x02_tag> templates;
    for (size_t i = 0; i < choices.size(); ++i)
        templates.push_back(CvtQuestionTemplate(stems.Records[i], choices[i]));
    AddToTemplates(templates);
}

void Exercise::CvtLstTemplateFile()
{
    const std::string path = SourceBase + std::string(CriteriaTemplateExt);
    ZT4ChoiceFile file;
    if (!Load(file, path))
        return;
    // The count includes duplicates, so the ids must run from 1 without gap or repetition. Ids 1,
    // 2, 2 ask for three scales and find two, and no template is added.
    const std::vector<DosChoicePrompt> choices = InSequence(file, file.Records.size());
    if (choices.size() != file.Records.size())
        return Report.CannotRead(path);
    AddToTemplates(ConvertById(choices, CvtCriterionTemplate));
}
