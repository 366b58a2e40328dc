/*
 * Saves questions and reads them back from an index, a file of stems and a file of choices.
 * Callers name the index by its path and the other two by their extensions. Save and Load wrap the
 * calls with these fixed names, and the fixture deletes all three files before each test, so ids
 * start at 1 again. The tests follow a question through saving, joining, sharing a scale, deletion
 * and refusal.
 */
#include "info/datafiles/tools/questions.h"

#include <gtest/gtest.h>

namespace {

constexpr const char* Index = "C:\\SET.WQM";
constexpr const char* Stems = "C:\\SET.WQS";
constexpr const char* Choices = "C:\\SET.WQC";

// Makes a question that is not saved yet, with an id of -1. Only the kind of the scale is set; the
// question's own Kind follows from it and is checked after loading.
tWQUESTION0x01_tag Question(std::string_view name)
{
    tWQUESTION0x01_tag question;
    defaultQuestion0x01(question, -1);
    question.Name = name;
    question.Stem.Text = std::string(name) + "?";
    question.Choice.Kind = pollkind::MaximumKey;
    question.Prompt.Text = "Now";
    return question;
}

// The question is passed by reference because the save fills in the ids of a new one.
int Save(tWQUESTION0x01_tag& question, Change change = Change::Save)
{
    return saveQuestion(Index, ".WQS", ".WQC", question, change, KeepPlace::No);
}

// With ById the question's Id says which one to load. Any other selector is a position in the
// index, from 0.
int Load(tWQUESTION0x01_tag& question, int selector = ById)
{
    return loadQuestion(Index, ".WQS", ".WQC", selector, question);
}

class Questions : public ::testing::Test
{
protected:
    Questions()
    {
        for (const char* path : {Index, Stems, Choices})
            host::DeleteFile(path);
    }
};

} // namespace

TEST_F(Questions, AreSplitOverThreeFilesAndJoinedAgain)
{
    tWQUESTION0x01_tag first = Question("First"), second = Question("");
    second.Choice.CorrectKeys = -1;
    ASSERT_EQ(Save(first), filecode::Done);
    ASSERT_EQ(Save(second), filecode::Done);
    EXPECT_EQ(second.Id, 2);

    tWQUESTION0x01_tag question;
    question.Id = 2;
    ASSERT_EQ(Load(question), filecode::Done);
    EXPECT_EQ(question.Stem.Text, "?");
    EXPECT_EQ(question.Prompt.Text, "Now");
    EXPECT_EQ(question.Kind, pollkind::MaximumKey);
    EXPECT_EQ(question.Choice.CorrectKeys, 0); // none is known to correct-answer questions alone
    ASSERT_EQ(Load(question, 0), filecode::Done);
    EXPECT_EQ(question.Name, "First");
    // A position that does not exist is answered with Nothing.
    EXPECT_EQ(Load(question, -2), filecode::Nothing);

    std::vector<tWPICKEMNAME_tag> names;
    ASSERT_EQ(loadQmdNames(Index, names), filecode::Done);
    ASSERT_EQ(names.size(), 2u);
    EXPECT_EQ(names[1].Name, "Untitled 2");
    // Puts the second question before the first, whose order is not below 0.
    names[1].Order = -1;
    names[1].Name = "Second";
    EXPECT_EQ(saveQmdNames(Index, names), filecode::Done);
    QstRecordContainer all;
    ASSERT_EQ(getAllQuestions(Index, ".WQS", ".WQC", all), filecode::Done);
    ASSERT_EQ(all.Size(), 2);
    EXPECT_EQ(all[0].Name, "Second");
    EXPECT_EQ(all[0].Stem.Text, "?");
    EXPECT_EQ(all[1].Order, 1);
    EXPECT_EQ(all[1].Prompt.Text, "Now");
    // Position 0 is still the first question: the new order shows in the list and has not moved
    // the records.
    ASSERT_EQ(Load(question, 0), filecode::Done);
    question.Order = all[1].Order;
    // Compares every byte, so Order is made equal beforehand. Loading one question or all of them
    // must give the same record.
    EXPECT_EQ(std::memcmp(&all[1], &question, sizeof question), 0);
}

TEST_F(Questions, DeletedLeaveTheScaleThatOthersUse)
{
    tWQUESTION0x01_tag first = Question("First"), second = Question("Second");
    ASSERT_EQ(Save(first), filecode::Done);
    // Copies the id of the scale too, which the save of `first` has filled in, so both questions
    // refer to one record.
    second.Choice = first.Choice;
    ASSERT_EQ(Save(second), filecode::Done);
    EXPECT_EQ(getChoiceReuseCount(Index, first.Choice.Id), 2);

    EXPECT_EQ(Save(first, Change::Delete), filecode::Done);
    // The stem goes with its question, while the scale stays until the last question that uses it
    // is deleted.
    EXPECT_EQ(loadTotalItems(Stems), 1);
    EXPECT_EQ(loadTotalNames(Choices), 1);
    EXPECT_EQ(Save(second, Change::Delete), filecode::Done);
    EXPECT_EQ(getQuestionCount(Index), 0);
    EXPECT_EQ(loadTotalNames(Choices), 0);
}

TEST_F(Questions, MissingTheirTextOrScaleHaveDefaults)
{
    tWQMDSET0x01_tag set;
    tWQMDREC0x01_tag record;
    // An index record alone, without a stem or a scale that it could refer to.
    defaultQmdRec0x01(record, -1);
    record.Kind = pollkind::MaximumKey; // of a scale that is gone
    ASSERT_EQ(saveQmdRecord(Index, set, record, Change::Save, KeepPlace::No), filecode::Done);
    EXPECT_EQ(set.Count, 1);
    // The two other files exist but are empty, so what is missing is the records and not the
    // files.
    ASSERT_EQ(defaultStemFile(Stems, ""), filecode::Done);
    ASSERT_EQ(defaultChoiceFile(Choices, ""), filecode::Done);
    QstRecordContainer all;
    ASSERT_EQ(getAllQuestions(Index, ".WQS", ".WQC", all), filecode::Done);
    tWQUESTION0x01_tag question;
    question.Id = 1;
    EXPECT_EQ(Load(question), filecode::Done);
    // Both ways of loading must fill the gaps alike. Kind becomes 0 despite the record, because it
    // goes with the default scale.
    for (const tWQUESTION0x01_tag& loaded : {question, all[0]}) {
        EXPECT_EQ(loaded.Stem.Id, -1);
        EXPECT_EQ(loaded.Choice.HighestKey, 10);
        EXPECT_EQ(loaded.Kind, 0);
    }
}

TEST_F(Questions, TellWhyTheyCannotBeSaved)
{
    tWQUESTION0x01_tag question = Question("First");
    ASSERT_EQ(Save(question), filecode::Done);
    // One file that cannot be written is enough to refuse both the save and the deletion,
    // whichever of the three it is.
    for (const char* path : {Index, Stems, Choices}) {
        host::SetReadOnly(path, true);
        EXPECT_EQ(Save(question), filecode::CannotWrite);
        EXPECT_EQ(Save(question, Change::Delete), filecode::CannotWrite);
        host::SetReadOnly(path, false);
        // Shows that the refused deletion has left a question that can still be saved.
        ASSERT_EQ(Save(question), filecode::Done);
    }
}

TEST_F(Questions, AreMadeOnlyWhereNoFileOfTheSetIs)
{
    EXPECT_EQ(getQuestionCount("C:\\NONE.WQM"), 0);
    ASSERT_EQ(defaultStemFile(Stems, "Set"), filecode::Done);
    EXPECT_EQ(defaultQuestionFile(Index, ".WQS", ".WQC"), filecode::CannotWrite);
    // The refusal comes before anything is made, so no half of a set is left beside the existing
    // stems.
    EXPECT_FALSE(host::FileExists(Choices) || host::FileExists(Index));
    host::DeleteFile(Stems);
    EXPECT_EQ(defaultQuestionFile(Index, ".WQS", ".WQC"), filecode::Done);
    int untitled = 0;
    EXPECT_EQ(getQmdUntitledFlag(Index, untitled), filecode::Done);
    // A set made from defaults counts as untitled until the flag is cleared.
    EXPECT_EQ(untitled, 1);
    EXPECT_EQ(setQmdUntitledFlag(Index, 0), filecode::Done);
    EXPECT_EQ(getQmdUntitledFlag(Index, untitled), filecode::Done);
    EXPECT_EQ(untitled, 0);
}
