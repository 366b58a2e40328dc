// What the converters have made, in the hands of the main program.

#include "app/polling/graph/graph_view.h"
#include "convert4/engine/convert_dos.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/tools/text_substitution.h"
#include "tests/convert4/dos_files.h"
#include "tests/support/program_fixture.h"

namespace {

class ConvertedMeeting : public ProgramFixture
{
protected:
    ConvertedMeeting()
    {
        auto files = DosMeeting();
        files.erase("QUIZ.VQA"); // an exercise opens with its last data set
        PutFiles("C:\\ZT4XDATA\\ANNA\\BUDGET", files);
        ConvertDos engine;
        engine.SetSettings({"C:\\ZT4XDATA\\ANNA", "C:\\ZT5XDATA", WholeFolder});
        engine.CvtDostoWin();
    }

    // The text of the item whose graph shows first.
    std::string FirstGraphOf(const std::string& file)
    {
        EXPECT_TRUE(Open(Folder + file) && Command(cmd::ShowGraph)) << file;
        auto* graph = ActiveView<GraphView>();
        ShownRecords shown;
        if (!graph || graph->CurrentGraph().index() == 0 || !graph->LoadCurrent(shown))
            return "no graph";
        person::Look(*graph, "converted-" + file);
        return shown.Item.Text.Str();
    }
};

} // namespace

TEST_F(ConvertedMeeting, ShowsTheGraphsOfItsQuestions)
{
    EXPECT_EQ(labels::Plain(FirstGraphOf("QUIZ.WQM")), "How much {caf\xE9} in C:\\CAFE?");
}

TEST_F(ConvertedMeeting, ShowsTheGraphsOfItsList)
{
    EXPECT_THAT(FirstGraphOf("IDEAS.WLM"), testing::HasSubstr("Grow"));
}

TEST_F(ConvertedMeeting, ShowsTheGraphsOfItsGroupsAndOpensItsRoster)
{
    EXPECT_THAT(FirstGraphOf("TEAMS.WGM"), testing::HasSubstr("Region"));
    Manager().CloseAll();
    ASSERT_TRUE(Open(Folder + "STAFF.WPM"));
    person::Look(*ActiveView(), "converted-roster");
}

TEST_F(ConvertedMeeting, OffersToConvertAnExerciseOfAnEarlierReleaseAndOpensIt)
{
    const auto old = OldMeeting();
    PutFiles(Folder, {{"QUIZ.WQB", old.at("V2.WQB")}, {"QUIZ.WQC", old.at("V1.WQC")}});
    person::InNextDialog([](TDialog& question) {
        person::Look(question, "convert-exercise");
        person::Press(question, control::Ok);
    });
    EXPECT_TRUE(Open(Folder + "QUIZ.WQM"));
    EXPECT_EQ(loadTotalNames(Folder + "QUIZ.WQC"), 2);
}
