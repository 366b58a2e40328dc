/*
 * Tests the files behind lists: items and criteria combined into rotations, templates made from
 * scales and questions, and palettes. Most tests save defaults through the real functions and load
 * them again. Where a file has to be old or short, its bytes are changed directly between the save
 * and the load.
 */
#include "info/datafiles/settings/palettes.h"
#include "info/datafiles/tools/choice_templates.h"
#include "info/datafiles/tools/choices.h"
#include "info/datafiles/tools/lists.h"
#include "info/datafiles/tools/stems.h"

#include <gtest/gtest.h>

namespace {

// Adds a criterion without a name at each call, as its id is -1 every time. The result is the
// record as the save has left it.
tWCHOICE0x04_tag SaveCriterion(const char* path, int kind)
{
    tWCHOICE0x04_tag choice;
    tWPROMPT0x01_tag prompt;
    defaultChoice0x04(choice, prompt, -1);
    choice.Kind = static_cast<int16_t>(kind);
    choice.Order = -1;
    EXPECT_EQ(saveChoiceRecord(path, "", choice, prompt, Change::Save, KeepPlace::No), filecode::Done);
    return choice;
}

} // namespace

TEST(Lists, AreReportedCriterionByCriterion)
{
    constexpr const char *items = "C:\\L.WLS", *criteria = "C:\\L.WLC";
    std::vector<RotationDesc> rotations;
    defaultStemFile(items, "L");
    defaultChoiceFile(criteria, "L");
    // Both files exist but hold no records, which is answered with Nothing and not with an error.
    EXPECT_EQ(loadLstRotationDesc(items, criteria, rotations), filecode::Nothing);
    std::vector<tWSTEM0x01_tag> stems(3);
    for (auto& stem : stems)
        defaultStem0x01(stem, -1);
    ASSERT_EQ(saveStemArray(items, "L", stems, Which::All, Change::Save, KeepPlace::No), filecode::Done);
    SaveCriterion(criteria, pollkind::LabelChoices);
    SaveCriterion(criteria, pollkind::PairedComparison);

    ASSERT_EQ(loadLstRotationDesc(items, criteria, rotations), filecode::Done);
    // Three items times two criteria.
    ASSERT_EQ(rotations.size(), 6u);
    tWSTEMPREFIX_tag item;
    tWPICKEMNAME_tag criterion;
    // Index 3 is the first item under the second criterion, since all items of one criterion come
    // before the next criterion.
    ASSERT_TRUE(rotations[3].GetStemCriteria(item, criterion));
    EXPECT_EQ(item.Id, 1);
    EXPECT_EQ(criterion.Name, "Untitled 2");

    std::vector<tWPICKEMNAME_tag> names;
    EXPECT_EQ(loadFilteredChoiceNames(criteria, names, pollkind::PairedComparison), filecode::Done);
    EXPECT_EQ(names.size(), 1u);
    ChoiceRecordContainer all;
    EXPECT_FALSE(all.HasPairedCompare());
    ASSERT_EQ(getAllChoices(criteria, all), filecode::Done);
    EXPECT_TRUE(all.HasPairedCompare());
    // Weights follow the order of the criteria, so the second entry belongs to id 2.
    EXPECT_EQ(all.GetChoiceWeightArray()[1].Id, 2);
}

// The type tells the source by its base, 64 for a criterion, 16 for a question and 32 for a group,
// to which some kinds add an offset. Kind 2 gives 66, 18 and 32, while kind 101 gives 64, 16 and
// 40.
TEST(ChoiceTemplates, SayWhereTheyCameFrom)
{
    tWTEMPLATERECORD0x02_tag record;
    defaultTemplateRecord0x02(record);
    tWQUESTION0x01_tag question;
    question.Id = 5;
    question.Name = "Name";
    const struct
    {
        int Kind, Criterion, Question, Group;
    } cases[] = {{1, 65, 17, 32}, {2, 66, 18, 32},   {4, 68, 16, 32},
                 {6, 64, 17, 32}, {100, 64, 16, 33}, {101, 64, 16, 40}};
    for (const auto& expected : cases) {
        question.Choice.Kind = static_cast<int16_t>(expected.Kind);
        // Set anew in each round, because the conversion of a criterion resets the id to -1, which
        // is checked below.
        question.Choice.Id = 3;
        CvtCritTemplate(question.Choice, question.Prompt, record);
        EXPECT_EQ(record.Type, expected.Criterion);
        EXPECT_EQ(question.Choice.Id, -1);
        CvtGrpChoiceTemplate(question.Choice, question.Prompt, record);
        EXPECT_EQ(record.Type, expected.Group);
        // The record is reused, and the round before has left a 1 here, so the flag must be
        // cleared and not just set.
        EXPECT_EQ(record.WholeQuestion, 0);
        CvtQstTemplate(question, record);
        EXPECT_EQ(record.Type, expected.Question);
        EXPECT_EQ(record.WholeQuestion, 1);
        // A template of a whole question takes over the question's name.
        EXPECT_EQ(record.Choice.Name, "Name");
    }

    constexpr const char* path = "C:\\NEW\\FOLDER\\TEMPLATE.CHT";
    std::vector<tWTEMPLATERECORD0x02_tag> records;
    // Nothing has been saved at this path yet, and that still counts as Done.
    EXPECT_EQ(LoadChoiceTemplateFile(path, records), filecode::Done);
    ASSERT_EQ(SaveChoiceTemplateFile(path, std::vector(2, record)), filecode::Done);
    EXPECT_EQ(LoadChoiceTemplateFile(path, records), filecode::Done);
    EXPECT_EQ(records.size(), 2u);
}

// Its records were shorter, so that one alone is less than one of today.
TEST(ChoiceTemplates, OfAnOlderReleaseWaitForTheirConversion)
{
    constexpr const char* path = "C:\\OLD.CHT";
    std::vector<tWTEMPLATERECORD0x02_tag> records(1);
    ASSERT_EQ(SaveChoiceTemplateFile(path, records), filecode::Done);
    std::string content;
    host::ReadWholeFile(path, content);
    // Offset 31 is where the first record begins, with its version.
    content[31] = 1;
    host::ReplaceFile(path, content.substr(0, 31 + 3036));
    // The version has to be looked at before the length: the file is 4 bytes short for a record of
    // 3040, and a length check first would say CannotRead.
    EXPECT_EQ(LoadChoiceTemplateFile(path, records), filecode::OlderVersion);
}

TEST(Palettes, HaveTheColourDefaultWhereTheFileEnds)
{
    constexpr const char* path = "C:\\PALETTE.CLR";
    Palette palette, colours;
    ASSERT_TRUE(SaveYellowOnMaroonPal(path));
    ASSERT_EQ(loadPalette(path, palette), filecode::Done);
    EXPECT_EQ(palette[0], TColor(128, 0, 0));
    EXPECT_EQ(palette[1], TColor(255, 255, 0));
    std::string content;
    host::ReadWholeFile(path, content);
    // Keeps ten colours of 4 bytes each, indexes 0 to 9.
    host::ReplaceFile(path, content.substr(0, 27 + 40));
    EXPECT_EQ(loadPalette(path, palette), filecode::CannotRead);
    loadDefaultPalette(colours, DefaultPalette::Colour);
    EXPECT_EQ(palette[9], TColor(255, 0, 255));
    // Although the load has failed, the palette is complete: index 10 is the first to come from
    // the colour default.
    EXPECT_EQ(palette[10], colours[10]);
}
