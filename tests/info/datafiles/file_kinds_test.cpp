// What all files of a meeting have in common but for the results of its polls.

#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/settings/clusters.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/settings/look_feel.h"
#include "info/datafiles/settings/palettes.h"
#include "info/datafiles/settings/settings.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/choice_templates.h"
#include "info/datafiles/tools/choices.h"
#include "info/datafiles/tools/groups.h"
#include "info/datafiles/tools/lists.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/tools/stems.h"
#include "info/datafiles/tools/topic_notes.h"
#include "tests/info/datafiles/failing_disk.h"

#include <random>

namespace {

// One path serves all kinds in turn, so each test starts a kind with SaveNew and no file of the
// kind before is left under it.
constexpr const char* Path = "C:\\FILE.DAT";

// A load or a save of default records, without what they say.
template <auto Load, typename... Records>
int LoadAny()
{
    // The records live only for this call. The loader gets them by reference in the order of
    // Records, and its return code is all that the caller sees.
    std::tuple<Records...> records;
    return std::apply([](auto&... record) { return Load(Path, record...); }, records);
}
// Takes the save function and the functions that fill its records as template arguments, so each
// combination becomes a plain function without parameters that fits Kind::Save. The order of
// Default must be the order in which Save expects its records after the path.
template <auto Save, auto... Default>
int SaveDefaults()
{
    // Deduces the record type from the parameter of the fill function, so the table names
    // functions and no types. A fill function with any other signature does not compile here.
    const auto made = []<typename Record>(void (*fill)(Record&)) {
        Record record;
        fill(record);
        return record;
    };
    std::tuple records(made(Default)...);
    return std::apply([](auto&... record) { return Save(Path, record...); }, records);
}

// The savers from here on wrap functions that need more than a path and records. Each makes its
// input anew, so repeated calls start from the same values.
int SaveStem()
{
    tWSTEM0x01_tag stem;
    defaultStem0x01(stem, -1);
    return saveStemRecord(Path, "", stem, Change::Save, KeepPlace::No);
}
int SaveChoice()
{
    tWCHOICE0x04_tag choice;
    tWPROMPT0x01_tag prompt;
    defaultChoice0x04(choice, prompt, -1);
    return saveChoiceRecord(Path, "", choice, prompt, Change::Save, KeepPlace::No);
}
int SaveIndex()
{
    tWQMDSET0x01_tag set;
    tWQMDREC0x01_tag record;
    defaultQmdRec0x01(record, -1);
    return saveQmdRecord(Path, set, record, Change::Save, KeepPlace::No);
}
int SaveTopic()
{
    tWAGNTOPIC0x01_tag topic;
    defaultAgnTopic0x01(topic, -1);
    return saveAgnTopic(Path, topic, Change::Save, KeepPlace::No);
}
int SaveRoster()
{
    return saveParFile(Path, {2, 2}, Participants(1));
}
int SaveTemplate()
{
    tWTEMPLATERECORD0x02_tag record;
    defaultTemplateRecord0x02(record);
    return SaveChoiceTemplateFile(Path, std::span(&record, 1));
}
int SaveCriterion()
{
    tWCHOICE0x04_tag choice;
    tWPROMPT0x01_tag prompt;
    defaultChoice0x04(choice, prompt, -1);
    return saveCritEditBeh(Path, choice, prompt);
}
// The functions that answer with a bool are mapped to file codes, here and in the four functions
// below, so that the tests can treat all kinds alike.
int SavePalette()
{
    return SaveBlackOnWhitePal(Path) ? filecode::Done : filecode::CannotWrite;
}
int SaveNote()
{
    int16_t id = 3;
    return saveTopicNote(Path, "A note", id, 3) ? filecode::Done : filecode::CannotWrite;
}
int LoadNote()
{
    std::string text;
    return loadTopicNote(Path, text, 3) ? filecode::Done : filecode::CannotRead;
}
// Group 3 and equation 1 are the same in each call and in LoadEquation, so a repeated save
// replaces the equation and the load finds it.
int SaveEquation()
{
    int16_t group = 3;
    return saveLogicEquation(Path, "1 & 2", group, 3, 1) ? filecode::Done : filecode::CannotWrite;
}
int LoadEquation()
{
    std::string text;
    return loadLogicEquation(Path, text, 3, 1) ? filecode::Done : filecode::CannotRead;
}

using LookFeel = tWMTGLOOKFEEL0x05_tag;
constexpr auto DefaultLookFeel = defaultMtgBehaviors0x05;

// One row of the table that the tests walk through. Save and Load take no arguments and answer
// with a file code.
struct Kind
{
    const char* Name;
    int (*Save)();
    int (*Load)();
    // Size in bytes after a single Save into a path without a file.
    size_t Length;
    std::vector<size_t> VersionsAt; // of the words that a load tests
};

// Two rows can share a file: "agenda" and "agenda header" both use SaveTopic, but the one load
// tests the word at 27 and the other that at 25. Style files hold a second version 2688 bytes
// before their end (13952 - 11264, 12928 - 10240), the same distance as in the meeting style,
// which holds a LookFeel alone (2713 - 25). Kinds with an empty list are not tested for versions.
const Kind Kinds[] = {
    {"stems", SaveStem, LoadAny<loadStemFile, std::vector<tWSTEM0x01_tag>>, 58 + 1328, {27}},
    {"choices", SaveChoice, LoadAny<loadChoiceNames, std::vector<tWPICKEMNAME_tag>>, 60 + 1706, {27}},
    {"questions", SaveIndex, LoadAny<loadQmdNames, std::vector<tWPICKEMNAME_tag>>, 291 + 56, {79}},
    {"agenda", SaveTopic, LoadAny<loadAgnFile, std::vector<tWAGNTOPIC0x01_tag>>, 1059 + 1848, {27}},
    {"agenda header", SaveTopic, LoadAny<loadAgnSet, tWAGNSET0x01_tag>, 1059 + 1848, {25}},
    {"roster", SaveRoster, LoadAny<loadParFile, tWPARSET0x02_tag, Participants>, 492 + 44, {27}},
    {"roster header", SaveRoster, LoadAny<loadParSet, tWPARSET0x02_tag>, 492 + 44, {25}},
    {"templates",
     SaveTemplate,
     LoadAny<LoadChoiceTemplateFile, std::vector<tWTEMPLATERECORD0x02_tag>>,
     31 + 3040,
     {25, 31}},
    {"list", SaveDefaults<saveLmdFile, defaultListSet0x01>, LoadAny<loadLmdFile, tWLMDSET0x01_tag>, 364, {77}},
    {"question style",
     SaveDefaults<saveQstBehaviors, defaultQstBehaviors0x01, DefaultLookFeel>,
     LoadAny<loadQstBehaviors, tWQMDBEHAVIORS0x01_tag, LookFeel>,
     13952,
     {25, 11264}},
    {"list style",
     SaveDefaults<saveLmdBehaviors, defaultListBehaviors0x02, DefaultLookFeel>,
     LoadAny<loadLmdBehaviors, tWLMDBEHAVIORS0x02_tag, LookFeel>,
     13952,
     {25, 11264}},
    {"group style",
     SaveDefaults<saveGrpBehaviors, defaultGrpBehaviors0x02, DefaultLookFeel>,
     LoadAny<loadGrpBehaviors, tWGMDBEHAVIORS0x02_tag, LookFeel>,
     13952,
     {25, 11264}},
    {"agenda style",
     SaveDefaults<saveAgnBehaviors, defaultAgnBehaviors0x01, DefaultLookFeel>,
     LoadAny<loadAgnBehaviors, tWAGNBEHAVIORS0x01_tag, LookFeel>,
     12928,
     {25, 10240}},
    {"roster style",
     SaveDefaults<saveParBehaviors, defaultParBehaviors0x02, DefaultLookFeel>,
     LoadAny<loadParBehaviors, tWPARBEHAVIORS0x02_tag, LookFeel>,
     13952,
     {25, 11264}},
    {"meeting style", SaveDefaults<saveMtgBehaviors, DefaultLookFeel>, LoadAny<loadMtgBehaviors, LookFeel>, 2713, {25}},
    {"variables",
     SaveDefaults<saveVariables, defaultVariables0x01>,
     LoadAny<loadVariables, tWVARIABLESET0x01_tag>,
     1179,
     {25}},
    {"labels",
     SaveDefaults<saveGraphLabels, defaultDspLabels0x02, defaultDspTitles0x01>,
     LoadAny<loadGraphLabels, tWGRAPHLABELS0x02_tag, tWDSPTITLESET0x01_tag>,
     13602,
     {25}},
    {"subsets", SaveDefaults<saveSubsets, defaultSubset0x02>, LoadAny<loadSubsets, tWSUBSET0x02_tag>, 543, {25}},
    {"criterion", SaveCriterion, LoadAny<loadCritEditBeh, tWCHOICE0x04_tag, tWPROMPT0x01_tag>, 1731, {25, 1471}},
    {"show modes",
     SaveDefaults<saveShowModes, defaultShowModes0x01>,
     LoadAny<loadShowModes, tWAPPMODE0x01_tag>,
     112,
     {25}},
    {"sounds", SaveDefaults<saveSoundSet, defaultSoundSet0x01>, LoadAny<loadSoundSet, tWSOUNDSET0x01_tag>, 4637, {}},
    {"keypads",
     SaveDefaults<saveKeypadSettings, defaultKeypadSettings0x01>,
     LoadAny<loadKeypadSettings, tWPADDEFS0x01_tag>,
     399,
     {25}},
    {"palette", SavePalette, LoadAny<loadPalette, Palette>, 91, {25}},
    {"clusters",
     SaveDefaults<saveClusterSet, defaultFontClusters0x02>,
     LoadAny<loadClusterSet, tWCLUSTERSET0x03_tag>,
     54 + 16 * 27 + 28,
     {}},
    {"notes", SaveNote, LoadNote, 85 + 1030, {}},
    {"equations", SaveEquation, LoadEquation, 85 + 8 + 134, {}},
};

// Returns void because ASSERT_EQ needs that. A failed assertion leaves this function alone, and
// the calling test goes on.
void SaveNew(const Kind& kind)
{
    // Without this a save could add to the records of an earlier test, and the file would not have
    // the Length of its row.
    host::DeleteFile(Path);
    ASSERT_EQ(kind.Save(), filecode::Done);
}

} // namespace

// Checks the size of a fresh file, then lowers and raises each version word by one and expects the
// load to name the direction.
TEST(FileKinds, HaveTheirLengthAndAnswerByTheirVersion)
{
    for (const Kind& kind : Kinds) {
        SCOPED_TRACE(kind.Name);
        SaveNew(kind);
        const std::string current = ContentOf(Path);
        EXPECT_EQ(current.size(), kind.Length);
        EXPECT_EQ(kind.Load(), filecode::Done);
        for (const size_t at : kind.VersionsAt)
            for (const auto& [step, code] : {std::pair(-1, filecode::OlderVersion), {1, filecode::NewerVersion}}) {
                // A fresh copy each time, so that just one version differs from the current file.
                std::string other = current;
                // Changes the low byte of the word alone. That byte has to be 1 to 126 for the
                // step to read as one older or newer: a 0 would turn into 255.
                other[at] = static_cast<char>(other[at] + step);
                host::ReplaceFile(Path, other);
                EXPECT_EQ(kind.Load(), code) << at;
                // A load that refuses a version must not convert or rewrite the file.
                EXPECT_EQ(ContentOf(Path), other);
            }
    }
}

TEST(FileKinds, SurviveASaveThatFails)
{
    for (const Kind& kind : Kinds) {
        SCOPED_TRACE(kind.Name);
        SaveNew(kind);
        // A whole file exists before the disk breaks, so whatever call fails, the load must still
        // find a file it can read.
        BreakEachCallOf(kind.Save, [&] { EXPECT_EQ(kind.Load(), filecode::Done); });
    }
}

TEST(FileKinds, ALoadSaysDoneOnlyWhenItHasReadAllAndChangesNothing)
{
    for (const Kind& kind : Kinds) {
        SCOPED_TRACE(kind.Name);
        SaveNew(kind);
        BreakDiskAtEachCall({.Work = [&] {
            const int code = kind.Load();
            // A failing disk must not pass for another version or for an empty file, so no other
            // code is accepted.
            EXPECT_TRUE(code == filecode::Done || code == filecode::CannotRead) << code;
            return code == filecode::Done;
        }});
    }
}

TEST(FileKinds, ReadOnlyOnesLoadAndCannotBeSaved)
{
    for (const Kind& kind : Kinds) {
        SCOPED_TRACE(kind.Name);
        SaveNew(kind);
        host::SetReadOnly(Path, true);
        EXPECT_EQ(kind.Load(), filecode::Done);
        EXPECT_EQ(kind.Save(), filecode::CannotWrite);
        // Must be undone before the next round, where SaveNew deletes and writes the same path.
        host::SetReadOnly(Path, false);
    }
}

TEST(FileKinds, LeaveSubsetsAsTheyWereWhenTheyAreCut)
{
    // The second pair of parentheses keeps the macro from splitting its argument at the comma
    // between the template arguments.
    ASSERT_EQ((SaveDefaults<saveSubsets, defaultSubset0x02>()), filecode::Done);
    const std::string whole = ContentOf(Path);
    // 100 of 543 bytes still include the version at 25, so the load gets past it and fails for
    // want of data.
    host::ReplaceFile(Path, whole.substr(0, 100));
    tWSUBSET0x02_tag subsets;
    // A value that differs from the default, to show whether the failed load has touched the
    // record.
    subsets.Count = 5;
    EXPECT_EQ(loadSubsets(Path, subsets), filecode::CannotRead);
    EXPECT_EQ(subsets.Count, 5); // as the caller had them
    EXPECT_EQ(subsets.Exclusive, 0);
}

// Cut and altered files are read and saved into; the sanitizers watch.
TEST(FileKinds, DamagedOnesLoadOrAreRefused)
{
    // A fixed seed gives the same damage in each run, so a failure can be repeated.
    std::mt19937 random(5);
    for (const Kind& kind : Kinds) {
        SCOPED_TRACE(kind.Name);
        SaveNew(kind);
        // Saves once more, so that the damaged file is also one that was saved into while it
        // existed.
        kind.Save();
        const std::string whole = ContentOf(Path);
        for (int i = 0; i < 12; ++i) {
            std::string damaged = whole;
            // Alters up to 19 bytes, from offset 25 on and within the next 1500. A file of 112
            // bytes is hit at 25 to 111. The file must be longer than 25 bytes, or the remainder
            // would be taken by zero.
            for (int n = random() % 20; n > 0; --n)
                damaged[25 + random() % std::min<size_t>(damaged.size() - 25, 1500)] = static_cast<char>(random());
            // About half of the rounds also cut the file, to anything from nothing to one byte
            // less than it had.
            if (random() % 2)
                damaged.resize(random() % damaged.size());
            TFile file;
            file.Open(Path, TFile::Access::ReadWrite, TFile::Create::Always);
            file.Write(damaged.data(), damaged.size());
            file.Close();
            // Any code will do here, for the load as for the save after it. What counts is that
            // both come back. The next round starts from `whole` again, so damage does not pile
            // up.
            kind.Load();
            kind.Save();
        }
    }
}
