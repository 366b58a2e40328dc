/*
 * Converts the files that OldMeeting writes and reads the results with the program's own loaders,
 * to compare them with the values that were put in. The OldFiles tests get a fresh set in C:\M
 * each time and go through Converted, which converts in place and hands the path to a loader. The
 * TemplateSets tests join separate template files into one, and check what the folder holds
 * afterwards, also when the disk failed or a file was cut.
 */
#include "upconvert/file_converters.h"

#include "core/util/files/tool_files.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/settings/clusters.h"
#include "info/datafiles/settings/look_feel.h"
#include "info/datafiles/settings/settings.h"
#include "info/datafiles/tools/choice_templates.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/tools/roster.h"
#include "platform/testing/broken_disk.h"
#include "tests/upconvert/old_files.h"

#include <gtest/gtest.h>

namespace {

using Members = std::vector<uint8_t>;

class OldFiles : public testing::Test
{
protected:
    OldFiles() { PutFiles("C:\\M", OldMeeting()); }

    // Converts in place, and finds it current afterwards.
    static std::string Converted(FileConverter convert, const std::string& name)
    {
        const std::string path = "C:\\M\\" + name;
        // The second call reads what the first one wrote. The path is returned even if a check
        // fails, as ASSERT cannot be used in a function that returns a value.
        EXPECT_EQ(convert(path, path), Outcome::Converted) << name;
        EXPECT_EQ(convert(path, path), Outcome::Current) << name;
        return path;
    }
};

void ExpectTheOldLook(const tWMTGLOOKFEEL0x05_tag& look, int version)
{
    EXPECT_EQ(+look.CountDownSeconds, 77);
    EXPECT_EQ(+look.NonResponderLimit, 5);             // had another meaning
    // OldLook writes 9 and 40 in every version, so the 2 and 28 of version 1 cannot come from the
    // file.
    EXPECT_EQ(+look.Colours[3], version == 1 ? 2 : 9); // version 1 gives up its colours and fonts
    EXPECT_EQ(+look.Fonts[1].Size, version == 1 ? 28 : 40);
    // OldLook leaves the bytes of colours 61 and 20 at zero, so 10 and 1 have to be supplied on
    // the way.
    EXPECT_EQ(+look.Colours[61], 10);
    EXPECT_EQ(+look.Colours[20], 1);
}

} // namespace

TEST_F(OldFiles, BehavioursOfEveryToolKeepWhatWasSet)
{
    for (int version = 1; version <= 4; ++version) {
        SCOPED_TRACE(version);
        const std::string name = "V" + std::to_string(version);
        tWMTGLOOKFEEL0x05_tag looks[6];
        tWAGNBEHAVIORS0x01_tag agenda;
        tWQMDBEHAVIORS0x01_tag question;
        tWGMDBEHAVIORS0x02_tag group;
        tWLMDBEHAVIORS0x02_tag list;
        tWPARBEHAVIORS0x02_tag roster;
        EXPECT_EQ(loadAgnBehaviors(Converted(cvtAgnBehaviors, name + ".WAB"), agenda, looks[0]), filecode::Done);
        EXPECT_EQ(loadQstBehaviors(Converted(cvtQstBehaviors, name + ".WQB"), question, looks[1]), filecode::Done);
        EXPECT_EQ(loadGrpBehaviors(Converted(cvtGrpBehaviors, name + ".WGB"), group, looks[2]), filecode::Done);
        EXPECT_EQ(loadLmdBehaviors(Converted(cvtLmdBehaviors, name + ".WLB"), list, looks[3]), filecode::Done);
        EXPECT_EQ(loadParBehaviors(Converted(cvtParBehaviors, name + ".WPB"), roster, looks[4]), filecode::Done);
        EXPECT_EQ(loadMtgBehaviors(Converted(cvtMtgBehaviors, name + ".WMB"), looks[5]), filecode::Done);
        for (const std::string& title :
             {agenda.Title.Str(), question.ListTitle.Str(), group.GraphTitle.Str(), list.ListTitle.Str()})
            EXPECT_EQ(title, "Title");
        // V1 to V3 hold this limit as the whole number 25 and V4 as a float; all must end as the
        // same float.
        EXPECT_EQ(+list.NewCritScaleLimits[1], 25.0f);
        EXPECT_NE(+roster.UseWeights, 55);
        for (const auto& look : looks)
            ExpectTheOldLook(look, version);
    }
}

TEST_F(OldFiles, ScalesKeepTheirIdsAndGetRealBands)
{
    for (const std::string name : {"V1.WQC", "V2.WQC", "V3.WQC"}) {
        ChoiceRecordContainer choices;
        tWCHOICESET0x02_tag set;
        ASSERT_EQ(getAllChoices(Converted(cvtChoiceRecord, name), choices), filecode::Done);
        EXPECT_EQ(loadQuestionHeader("C:\\M\\" + name, set), filecode::Done);
        EXPECT_EQ(set.Name, "Set");
        ASSERT_EQ(choices.Size(), 2);
        const ChoicePrompt& choice = choices[1];
        EXPECT_EQ((std::vector<int>{choice.Id, choice.Weight, choice.HighestKey, choice.LabelCount, choice.Kind,
                                    int(choice.Subsets)}),
                  (std::vector<int>{4, 1, 5, 5, 6, 4}));
        EXPECT_EQ(+choice.BandLimits[0], 25.0f);
        EXPECT_EQ(choice.KeyLabels.Str() + choice.BarLabels.Str() + choice.Prompt.Text.Str(), "YesYPress a key");
    }
}

TEST_F(OldFiles, LabelsSubsetsAndTemplatesKeepTheirTexts)
{
    tWGRAPHLABELS0x02_tag labels;
    tWDSPTITLESET0x01_tag titles;
    EXPECT_EQ(loadGraphLabels(Converted(cvtGraphLabels, "DSPLABEL.DEF"), labels, titles), filecode::Done);
    // The old file has only "Mean" in it; the text "Cumulative" has to be added.
    EXPECT_EQ(labels.Labels[0].Str() + labels.Cumulative.Str(), "MeanCumulative");
    tWSUBSET0x02_tag subsets;
    EXPECT_EQ(loadSubsets(Converted(cvtSubsets, "V1.WLT"), subsets), filecode::Done);
    // Beside its name, the second subset has a single 1 in the old file, yet both Number and
    // Active must be 1.
    EXPECT_TRUE(subsets.Count == 2 && subsets.Subsets[1].Number == 1 && subsets.Subsets[1].Active == 1);
    EXPECT_EQ(subsets.Subsets[1].Name, "Second");
    std::vector<tWTEMPLATERECORD0x02_tag> templates;
    EXPECT_EQ(LoadChoiceTemplateFile(Converted(cvtTemplateRecord, "TEMPLATE.CHT"), templates), filecode::Done);
    ASSERT_EQ(templates.size(), 1u);
    EXPECT_EQ(templates[0].Stem.Text.Str() + templates[0].Choice.KeyLabels.Str(), "Why?Yes");
    EXPECT_EQ(+templates[0].WholeQuestion, 1);
}

TEST_F(OldFiles, MembersOfClustersFindTheirNewPlaces)
{
    tWCLUSTERSET0x03_tag set;
    ASSERT_EQ(loadClusterSet(Converted(cvtColorClusterSet, "CRVCOLOR.DEF"), set), filecode::Done);
    EXPECT_EQ(set.Name, "Mine");
    ASSERT_EQ(set.Clusters.size(), 8u);
    // Place p held 100 + p, so the list shows what moved: places 2, 3 and 4 now hold 31, 30 and
    // 37, places 5 to 12 are as they were, and the last six of the 19 are gone.
    EXPECT_EQ(set.Clusters[4].Members, (Members{100, 101, 31, 30, 37, 105, 106, 107, 108, 109, 110, 111, 112}));
    ASSERT_EQ(loadClusterSet(Converted(cvtFontClusterSet, "CRVFONT.DEF"), set), filecode::Done);
    // The same numbering shows 4 at place 2 and 32 at place 6, with 108 and all later members
    // dropped.
    EXPECT_EQ(set.Clusters[1].Members, (Members{100, 101, 4, 103, 104, 105, 32, 107}));
    EXPECT_EQ(set.Clusters[6].Members, (Members{100, 101, 102, 104}));
    EXPECT_EQ(set.Clusters[7].Members, (Members{101, 102, 103, 104, 105, 106}));
    // Only version 1 has its members replaced: from a version 2 file, place 2 keeps its 102.
    PutFiles("C:\\M", {{"CRVCOLOR.DEF", OldClusterFile(2)}});
    ASSERT_EQ(loadClusterSet(Converted(cvtColorClusterSet, "CRVCOLOR.DEF"), set), filecode::Done);
    EXPECT_EQ(set.Clusters[4].Members[2], 102);
}

TEST_F(OldFiles, ARosterThatWasCutKeepsThoseWhoAreWhole)
{
    // After the check of 25 bytes and the set of 93, 100 bytes hold two people of 40 bytes and
    // half of the third.
    PutFiles("C:\\M", {{"CUT.WPM", OldRosterFile(3).substr(0, 25 + 93 + 100)}});
    for (const auto& [name, count] : {std::pair("V1.WPM", 3u), {"CUT.WPM", 2u}}) {
        tWPARSET0x02_tag set;
        Participants people;
        ASSERT_EQ(loadParFile(Converted(cvtParFile, name), set, people), filecode::Done);
        ASSERT_EQ(people.size(), count);
        // Universe is 3 for the cut roster too: it comes from the count in the set, not from the
        // two people who are left.
        EXPECT_TRUE(people[1].Name == "Anna" && people[1].Address == 2 && people[1].Order == 2 && set.Universe == 3);
    }
}

TEST(TemplateSets, JoinTheFileOfTemplatesOnceAndSpareAnArchive)
{
    tWSTEM0x01_tag stem;
    defaultStem0x01(stem, -1);
    stem.Name = "Own name";
    PutFiles("C:\\T", {{"TEMPLATE.CHT", OldMeeting()["TEMPLATE.CHT"]},
                       {"TEMPLATE.TQC", OldChoiceFile(1, 2)},
                       {"TEMPLATE.TQM", "ZT5X_CMP and so on, for more than an identifier"}});
    ASSERT_EQ(saveStemRecord("C:\\T\\TEMPLATE.TQS", "", stem, Change::Save, KeepPlace::No), filecode::Done);
    // The template that was there comes first, then the question under the name of its stem, then
    // a scale alone. A set that was joined twice would give more than three.
    const auto expectAllOnce = [] {
        std::vector<tWTEMPLATERECORD0x02_tag> all;
        ASSERT_EQ(LoadChoiceTemplateFile("C:\\T\\TEMPLATE.CHT", all), filecode::Done);
        ASSERT_EQ(all.size(), 3u);
        EXPECT_EQ(all[0].Stem.Text.Str() + all[1].Choice.Name.Str() + all[2].Choice.Name.Str(),
                  "Why?Own nameAgreement");
        EXPECT_TRUE(all[1].WholeQuestion && !all[2].WholeQuestion);
        EXPECT_TRUE(ContentOf("C:\\T\\TEMPLATE.TQM").starts_with("ZT5X_CMP"));
    };
    const auto convert = [] {
        return cvtOldTemplateToNew("C:\\T\\TEMPLATE.TQC", tool::Question) == Outcome::Converted;
    };
    // After each failure the conversion is tried again on whatever the broken try left. Its result
    // is not looked at, only that nothing is lost or doubled.
    BreakDiskAtEachCall({.Work = convert, .AfterFailure = [&] {
                             convert();
                             expectAllOnce();
                         }});
    expectAllOnce();
    // These two are the files that expectAllOnce reads, so the joined sets must be gone.
    EXPECT_EQ(host::ListFolder("C:\\T").size(), 2u);
}

TEST(TemplateSets, StayWhenTheirScalesWereCut)
{
    PutFiles("C:\\T", {{"CUT.TQC", OldChoiceFile(1, 2)}});
    // The scales are made current before the last byte is cut off, so that the missing byte is the
    // reason for CannotRead and not an old version.
    ASSERT_EQ(cvtChoiceRecord("C:\\T\\CUT.TQC", "C:\\T\\CUT.TQC"), Outcome::Converted);
    const std::string cut = ContentOf("C:\\T\\CUT.TQC").substr(0, ContentOf("C:\\T\\CUT.TQC").size() - 1);
    PutFiles("C:\\T", {{"CUT.TQC", cut}});
    EXPECT_EQ(cvtOldTemplateToNew("C:\\T\\CUT.TQC", tool::Question), Outcome::CannotRead);
    EXPECT_TRUE(ContentOf("C:\\T\\CUT.TQC") == cut);
}
