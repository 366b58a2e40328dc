/*
 * Keeps logic equations in numbered groups in one file, which is read whole into a Logic, changed
 * in memory and written back whole. The same BinaryFile serves both steps, so WriteLogic must
 * follow a ReadLogic on the same Logic. Counts in the headers are worked out from the vectors on
 * writing. The last function stands apart and reads the highest group id from a QmdFile.
 */
#include "info/datafiles/tools/groups.h"

#include "info/datafiles/base/numbered_text.h"

namespace {

constexpr std::string_view Check = "5.00-LOGIC";

struct Group
{
    int Id = 0;
    std::vector<NumberedText> Equations;
};

struct Logic
{
    BinaryFile File{Check};
    tWLOGICFILEHDR0x01_tag Header;
    std::vector<Group> Groups;

    Group* Find(int id)
    {
        const auto found = std::ranges::find(Groups, id, &Group::Id);
        return found == Groups.end() ? nullptr : &*found;
    }
};

// Reads up to the count in the group's header, but stops early when the content runs out. A group
// that is cut short keeps the equations read so far and still counts as taken; only a missing
// group header gives false.
bool TakeGroup(std::string_view& content, Group& group)
{
    tWLOGICGRPHDR0x01_tag header;
    if (!TakeRecord(content, header))
        return false;
    group = {header.Id, {}};
    NumberedText equation;
    for (int i = 0; i < header.Count && TakeText<tWLOGICSUBHDR0x01_tag>(content, equation); ++i)
        group.Equations.push_back(equation);
    return true;
}

Presence ReadLogic(std::string_view path, Logic& logic)
{
    std::string content;
    if (const Presence found = ReadTextFile(logic.File, path, content); found != Presence::There)
        return found;
    std::string_view rest = content;
    // Content without a full header is Unknown and not NotThere, so that saveLogicEquation does
    // not take it for a new file and write over it.
    if (!TakeRecord(rest, logic.Header))
        return Presence::Unknown;
    Group group;
    for (int i = 0; i < logic.Header.Count && TakeGroup(rest, group); ++i)
        logic.Groups.push_back(group);
    return Presence::There;
}

// Two groups with 3 and 0 equations give a file header with count 2, a group header with 3, three
// texts, and a group header with 0. HighestId is written as it stands, so callers must have raised
// it before.
bool WriteLogic(Logic& logic)
{
    logic.Header.Version = logic.Header.RecordVersion = 1;
    logic.Header.Count = static_cast<int16_t>(logic.Groups.size());
    std::string content = StartTextFile(Check);
    PutRecord(content, logic.Header);
    for (const Group& group : logic.Groups) {
        PutRecord(content, tWLOGICGRPHDR0x01_tag{1, 1, int16_t(group.Id), int16_t(group.Equations.size())});
        for (const NumberedText& equation : group.Equations)
            PutText<tWLOGICSUBHDR0x01_tag>(content, equation, LongestEquation + 1);
    }
    return logic.File.Replace(content) && logic.File.Close() == FileError::None;
}

} // namespace

void defaultLogicFileHdr0x01(tWLOGICFILEHDR0x01_tag& header)
{
    header = {.Version = 1, .RecordVersion = 1};
}

void defaultLogicGrpHdr0x01(tWLOGICGRPHDR0x01_tag& header)
{
    header = {.Version = 1, .RecordVersion = 1};
}

void defaultLogicSubHdr0x01(tWLOGICSUBHDR0x01_tag& header)
{
    header = {.Version = 1};
}

// True means that the file could be read. If the group or the equation is not in it, the text is
// empty; a missing file gives false.
bool loadLogicEquation(std::string_view path, std::string& text, int groupId, int equationId)
{
    text.clear();
    Logic logic;
    if (ReadLogic(path, logic) != Presence::There)
        return false;
    Group* group = logic.Find(groupId);
    if (const NumberedText* equation = group ? FindText(group->Equations, equationId) : nullptr)
        text = equation->Text;
    return true;
}

bool saveLogicEquation(std::string_view path, const std::string& text, int16_t& groupId, int newGroupId, int equationId)
{
    Logic logic;
    // A missing file passes, and the save then starts from no groups.
    if (text.size() > LongestEquation || ReadLogic(path, logic) == Presence::Unknown)
        return false;
    // A groupId of -1 stands for a new group: with newGroupId 7 the equation goes into group 7,
    // which is added if it is not there.
    const auto id = static_cast<int16_t>(groupId == -1 ? newGroupId : groupId);
    if (!logic.Find(id))
        logic.Groups.push_back({id, {}});
    // Looked up again after the push, since adding a group may move the others in memory.
    std::vector<NumberedText>& equations = logic.Find(id)->Equations;
    if (NumberedText* equation = FindText(equations, equationId))
        equation->Text = text;
    else
        equations.push_back({equationId, text});
    // Only ever raised: with 5 stored, saving into group 3 leaves 5.
    logic.Header.HighestId = std::max(logic.Header.HighestId, id);
    if (!WriteLogic(logic))
        return false;
    // Set only after the write, so a failed save leaves the caller's id at -1 and can be tried
    // again.
    groupId = id;
    return true;
}

bool changeLogicEquations(std::string_view path,
                          const std::function<bool(int groupId, LogicEquations& equations)>& change)
{
    Logic logic;
    // A missing file counts as success, and `change` is not called.
    if (const Presence found = ReadLogic(path, logic); found != Presence::There)
        return found == Presence::NotThere;
    bool changed = false;
    for (Group& group : logic.Groups) {
        LogicEquations equations;
        for (const NumberedText& equation : group.Equations)
            equations[equation.Id] = equation.Text;
        // `change` works on a copy, so when it answers false its edits are dropped and the group
        // stays as it was.
        if (!change(group.Id, equations))
            continue;
        changed = true;
        // The group is rebuilt from the copy in the copy's order. If nothing is left in it, the
        // group itself remains with no equations.
        group.Equations.clear();
        for (const auto& [id, text] : equations)
            group.Equations.push_back({id, text});
    }
    return !changed || WriteLogic(logic);
}

void defaultGmdWeight0x01(tWWEIGHTDEF0x01_tag& weights, int id)
{
    weights = {.Version = 1, .Id = static_cast<int16_t>(id)};
}

int getMaxGroup(std::string_view path)
{
    QmdFile file;
    if (file.OpenHeader(path) == filecode::CannotRead)
        return file.DiskFailed() ? filecode::CannotRead : 0;
    const int16_t highest = file.GetHeader().HighestId;
    // Read as unsigned, so that ids above 32767 do not come out negative: a stored -1 gives 65535.
    return static_cast<uint16_t>(highest);
}
