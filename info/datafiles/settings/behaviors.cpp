/*
 * Loads, saves and creates the settings files for questions, lists, groups, rosters and agendas,
 * and copies chosen parts of such settings from one record to another. A constant SettingsKind for
 * each sort pairs its own record with a look-and-feel record, and the load, save and default
 * functions hand their work to it. The transfer functions work in memory alone: tables of byte
 * ranges say which bytes belong to which part of the editing.
 */
#include "info/datafiles/settings/behaviors.h"

#include "info/datafiles/settings/look_feel.h"
#include "info/datafiles/settings/settings_kind.h"

namespace {

// The type of the record follows from the `defaults` function, so a kind cannot be paired with
// defaults for another record. The second part is the same for all kinds built here.
template <typename Behaviors>
constexpr auto Kind(std::string_view check, int version, void (*defaults)(Behaviors&))
{
    return SettingsKind(check, SettingsPart{25, version, Without::OnlyDefaults, defaults},
                        SettingsPart{11264, 5, Without::OnlyDefaults, defaultMtgBehaviors0x05});
}

constexpr auto Question = Kind("5.00-QUESTSTYLE", 1, defaultQstBehaviors0x01);
constexpr auto List = Kind("5.00-LISTSTYLE", 2, defaultListBehaviors0x02);
constexpr auto Group = Kind("5.00-GRPBEH", 2, defaultGrpBehaviors0x02);
constexpr auto Roster = Kind("5.00-PARTICIPANT", 2, defaultParBehaviors0x02);
// Written out in full because its second part differs from the one the helper supplies, both in
// its first number and in using Without::AsItWas.
constexpr SettingsKind Agenda("5.00-AGNBEH", SettingsPart{25, 1, Without::OnlyDefaults, defaultAgnBehaviors0x01},
                              SettingsPart{10240, 5, Without::AsItWas, defaultMtgBehaviors0x05});

using enum eBEHEDITTYPE;

// Offsets and sizes in the records.
constexpr EditPart QuestionParts[] = {
    {Polling, {{2, 4}, {8, 6}, {1298, 12}, {1372, 6}}},
    {Graphs, {{1310, 2}, {1316, 20}, {1338, 28}, {1368, 4}, {1942, 6146}}},
    {LookAndFeel},
    {Choices, {{1388, 6}, {1654, 20}, {1934, 4}}},
};
// A pair {2, 14} covers bytes 2 to 15. The ranges must follow the layout of the record: moving a
// field does not break the build, but the wrong bytes would be copied. ItemEditor's bytes 1418 to
// 1425 lie inside those of Items, 1396 to 1429, so the two parts share them. LookAndFeel lists no
// bytes, as those settings have a record of their own.
constexpr EditPart ListParts[] = {
    {Polling, {{2, 14}, {1302, 8}, {1312, 2}, {1376, 12}}},
    {Graphs, {{1314, 2}, {1320, 20}, {1342, 28}, {1372, 4}}},
    {LookAndFeel},
    {Items, {{1396, 34}}},
    {Choices, {{1430, 16}, {1452, 2}, {1510, 2}}},
    {ItemEditor, {{1418, 8}}},
};
// Has no entry for Items or ItemEditor, unlike the table for lists. Bytes between the ranges, such
// as 10 and 11, belong to no part.
constexpr EditPart GroupParts[] = {
    {Polling, {{2, 8}, {12, 2}, {1298, 8}}},
    {Graphs, {{1306, 2}, {1310, 16}}},
    {LookAndFeel},
    {Choices, {{1336, 5}, {2374, 4}}},
};

} // namespace

int loadQstBehaviors(std::string_view path, tWQMDBEHAVIORS0x01_tag& behaviors, tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    return Question.Load(path, behaviors, lookFeel);
}

int saveQstBehaviors(std::string_view path, const tWQMDBEHAVIORS0x01_tag& behaviors,
                     const tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    return Question.Save(path, behaviors, lookFeel);
}

int defaultQstBehFile(std::string_view path)
{
    return Question.SaveMissing(path);
}

int loadLmdBehaviors(std::string_view path, tWLMDBEHAVIORS0x02_tag& behaviors, tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    const int code = List.Load(path, behaviors, lookFeel);
    // Whatever the file held in this field, a successful load leaves 2 in it, and saving the same
    // record writes that 2 back. After a failed load the field is not touched here.
    if (code == filecode::Done)
        behaviors.Unused7956 = 2;
    return code;
}

int saveLmdBehaviors(std::string_view path, const tWLMDBEHAVIORS0x02_tag& behaviors,
                     const tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    return List.Save(path, behaviors, lookFeel);
}

// Despite its general name this one is for the settings of lists.
int defaultBehaviorFile(std::string_view path)
{
    return List.SaveMissing(path);
}

int loadGrpBehaviors(std::string_view path, tWGMDBEHAVIORS0x02_tag& behaviors, tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    return Group.Load(path, behaviors, lookFeel);
}

int saveGrpBehaviors(std::string_view path, const tWGMDBEHAVIORS0x02_tag& behaviors,
                     const tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    return Group.Save(path, behaviors, lookFeel);
}

int defaultGrpBehFile(std::string_view path)
{
    return Group.SaveMissing(path);
}

int loadAgnBehaviors(std::string_view path, tWAGNBEHAVIORS0x01_tag& behaviors, tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    return Agenda.Load(path, behaviors, lookFeel);
}

int saveAgnBehaviors(std::string_view path, const tWAGNBEHAVIORS0x01_tag& behaviors,
                     const tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    return Agenda.Save(path, behaviors, lookFeel);
}

int defaultAgnBehFile(std::string_view path)
{
    return Agenda.SaveMissing(path);
}

int loadParBehaviors(std::string_view path, tWPARBEHAVIORS0x02_tag& behaviors, tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    // A missing file is no error for rosters: both records get their defaults and the answer is
    // Done, without a file being written. The other load functions pass the path on without this
    // check.
    if (_fileExists(path, false))
        return Roster.Load(path, behaviors, lookFeel);
    // Both records have to be filled, since a caller that gets Done will use them both.
    defaultParBehaviors0x02(behaviors);
    defaultMtgBehaviors0x05(lookFeel);
    return filecode::Done;
}

int saveParBehaviors(std::string_view path, const tWPARBEHAVIORS0x02_tag& behaviors,
                     const tWMTGLOOKFEEL0x05_tag& lookFeel)
{
    return Roster.Save(path, behaviors, lookFeel);
}

// Puts a file on disk, which loading defaults for a missing one does not do.
int defaultParBehFile(std::string_view path)
{
    return Roster.SaveMissing(path);
}

// Handles the question record alone. A caller that transfers look and feel has to copy that
// separate record itself.
tWQMDBEHAVIORS0x01_tag& transferQstBehaviors(tWQMDBEHAVIORS0x01_tag& to, const tWQMDBEHAVIORS0x01_tag& from,
                                             eBEHEDITTYPE kind)
{
    return TransferPart(to, from, kind, QuestionParts);
}

tWLMDBEHAVIORS0x02_tag& transferListBehaviors(tWLMDBEHAVIORS0x02_tag& to, const tWLMDBEHAVIORS0x02_tag& from,
                                              eBEHEDITTYPE kind)
{
    return TransferPart(to, from, kind, ListParts);
}

tWGMDBEHAVIORS0x02_tag& transferGrpBehaviors(tWGMDBEHAVIORS0x02_tag& to, const tWGMDBEHAVIORS0x02_tag& from,
                                             eBEHEDITTYPE kind)
{
    return TransferPart(to, from, kind, GroupParts);
}

// Agendas have no table of parts: the whole record is copied whatever kind is asked for. The
// unnamed parameter keeps the call the same as for the other records.
tWAGNBEHAVIORS0x01_tag& transferAgnBehaviors(tWAGNBEHAVIORS0x01_tag& to, const tWAGNBEHAVIORS0x01_tag& from,
                                             eBEHEDITTYPE)
{
    return to = from;
}
