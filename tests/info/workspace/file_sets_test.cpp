/*
 * Checks which files on the disk count as one set, and how the set managers delete, rename, copy
 * and create them. Put fills a folder with small files, a manager works on one base name in it,
 * and Names lists what is left, so each test sees the set's own files as well as its neighbours.
 */
#include "core/util/files/tool_files.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/host/files/files.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

const std::string folder = "C:\\SETS\\";

std::vector<std::string> Names(const std::string& in = folder)
{
    std::vector<std::string> names;
    for (const FileInfo& file : host::ListFolder(in, "*", host::ListKind::Files))
        names.push_back(file.Name);
    return names;
}

void Put(std::initializer_list<const char*> names)
{
    host::CreateFolder(folder);
    for (const char* name : names)
        host::ReplaceFile(folder + name, name);
}

} // namespace

TEST(FileSets, TouchOnlyTheFilesOfTheirOwnTool)
{
    Put({"QUIZ.WQM", "QUIZ.WQS", "QUIZ.PQ0", "QUIZ.SQF", "QUIZ.WLM", "QUIZ.PL0", "QUIZ.SQL", "QUIZ.TQM", "QUIZ2.PQ0"});
    QstSetManager quiz(folder, "quiz");
    // The last character of a vote file's extension is a hexadecimal digit: PQ0 gives 0 and SQF
    // gives 15. SQL ends in no such digit and stays, as does QUIZ2, which only begins alike. The
    // manager was given "quiz" in lower case and still finds the files.
    EXPECT_THAT(quiz.DataSets(), ElementsAre(0, 15));
    ASSERT_TRUE(quiz.DeleteData());
    EXPECT_THAT(Names(), UnorderedElementsAre("QUIZ.WQM", "QUIZ.WQS", "QUIZ.WLM", "QUIZ.PL0", "QUIZ.SQL", "QUIZ.TQM",
                                              "QUIZ2.PQ0"));
    ASSERT_TRUE(quiz.Delete());
    EXPECT_THAT(Names(), UnorderedElementsAre("QUIZ.WLM", "QUIZ.PL0", "QUIZ.SQL", "QUIZ.TQM", "QUIZ2.PQ0"));
}

TEST(FileSets, AreRenamedWholeOrNotAtAll)
{
    Put({"A.WQM", "A.WQS", "A.PQ1", "B.WQM"});
    QstSetManager set(folder, "A");
    // B.WQM is in the way, so no file of A may move, not even A.WQS and A.PQ1, whose new names are
    // free.
    EXPECT_FALSE(set.Rename("B"));
    EXPECT_THAT(Names(), UnorderedElementsAre("A.WQM", "A.WQS", "A.PQ1", "B.WQM"));
    // The ".5" belongs to the name and must not be cut off as an extension.
    ASSERT_TRUE(set.Rename("Plan 1.5"));
    // With false the copy goes without votes: PQ1 stays behind.
    ASSERT_TRUE(set.Copy(folder + "COPY", "C", false));
    EXPECT_THAT(Names(), UnorderedElementsAre("Plan 1.5.WQM", "Plan 1.5.WQS", "Plan 1.5.PQ1", "B.WQM"));
    EXPECT_THAT(Names(folder + "COPY"), UnorderedElementsAre("C.WQM", "C.WQS"));
}

TEST(FileSets, AreMadeForEveryToolAndOverwriteNothing)
{
    host::CreateFolder(folder);
    for (int tool = tool::Agenda; tool <= tool::Roster; ++tool) {
        const auto set = MakeSetManager(tool, folder, "NEW", {.Untitled = true});
        // This file exists before the set is made, and CreateDefaultSet has to succeed around it
        // without rewriting it.
        host::ReplaceFile(set->GetBehPath(), "of another release");
        ASSERT_TRUE(set->CreateDefaultSet(true)) << tool;
        EXPECT_TRUE(set->IsUntitled());
        ASSERT_TRUE(set->SetUntitled(false));
        // A second call on a finished set succeeds too, but must not mark it untitled again.
        ASSERT_TRUE(set->CreateDefaultSet(true));
        EXPECT_FALSE(set->IsUntitled());
        std::string behaviours;
        host::ReadWholeFile(set->GetBehPath(), behaviours);
        EXPECT_EQ(behaviours, "of another release");
    }
}
