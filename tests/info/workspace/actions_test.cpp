/*
 * Checks how the workspace runs a row of meeting files one after another and finds its way back to
 * the agenda they came from. With DAY.WAM open, a test registers actions for other files, lets the
 * view in front finish, and looks at what took its place. That place is told as file name and view
 * kind, such as "B 201". The sample views record the commands and messages they receive, so a test
 * also sees what each view was told to do.
 */
#include "core/app/base_frame.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/commands.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "tests/support/meeting_fixture.h"
#include "tests/support/sample_tool.h"

using namespace testing;

namespace {

class Actions : public MeetingFixture
{
protected:
    void SetUp() override
    {
        MeetingFixture::SetUp();
        for (const char* file : {"A.WQM", "B.WLM", "C.WGM", "SUB.WAM"})
            MakeSet(file);
        Open(MakeSet("DAY.WAM"));
    }

    void Run(std::vector<std::string> files, int16_t mode = runmode::Poll, int16_t origin = viewmode::Agenda)
    {
        // The document in front becomes the way back, so a Run from SUB.WAM returns there and not
        // to DAY.WAM.
        const std::string agenda = Manager().GetCurrentDoc()->DocPath();
        for (size_t i = 0; i < files.size(); ++i) {
            const int16_t tool = int16_t(GetToolId(host::SplitPath(files[i]).Ext));
            // Topic ids count from 1 within each call, and the last file alone carries the closing
            // flag. An agenda file runs in agenda mode whatever mode was asked for.
            Manager().RegisterAction({tool == tool::Agenda ? runmode::Agenda : mode, origin, tool, int16_t(i + 1), true,
                                      Folder + files[i], agenda},
                                     i + 1 == files.size());
        }
        Settle();
    }

    // "A 201": the one open document, and its view.
    std::string Shown()
    {
        if (Manager().Documents().size() != 1 || !ActiveView())
            return std::to_string(Manager().Documents().size()) + " documents";
        return InFront();
    }

    // Unlike Shown, this accepts several open documents, as when a turbo question covers a tool.
    std::string InFront()
    {
        return host::SplitPath(Manager().GetCurrentDoc()->DocPath()).Name + " " +
               std::to_string(ActiveView<SampleView>()->Kind());
    }

    std::string AfterItsStep()
    {
        ActiveView<SampleView>()->Leaving = true;
        ActiveView()->CloseWindow();
        Settle();
        return Shown();
    }

    std::vector<uint32_t> Steps()
    {
        std::vector<uint32_t> steps = ActiveView<SampleView>()->Received;
        std::erase(steps, vn::AppActivated);
        return steps;
    }
};

} // namespace

TEST_F(Actions, RunInARowAndLeadBackToTheAgenda)
{
    Run({"A.WQM", "B.WLM", "C.WGM"});
    EXPECT_EQ(Shown(), "A 201");
    EXPECT_EQ(AfterItsStep(), "B 201");
    EXPECT_THAT(Steps(), ElementsAre(cmd::Advance)); // a second step would end its first screen

    // The way back is handed from view to view.
    zt5xbsedoc& list = ActiveView()->BaseDoc();
    list.CloseOtherViews(static_cast<ToolSetDoc&>(list).FindView(viewid::Graph));
    Settle();
    EXPECT_EQ(Shown(), "B 221");
    EXPECT_EQ(AfterItsStep(), "C 201");
    EXPECT_EQ(AfterItsStep(), "DAY 162");
    EXPECT_THAT(Steps(), ElementsAre(msg::ActionDone));
    EXPECT_EQ(Manager().GetLastResult().TopicId, 3);
    EXPECT_EQ(Manager().GetLastResult().Status, ActionStatus::Ended);
    EXPECT_EQ(AfterItsStep(), "0 documents");
}

TEST_F(Actions, StopAtAFileThatIsGone)
{
    // SetUp makes no GONE.WLM, so the row breaks at topic 2 and C.WGM is dropped with it.
    Run({"A.WQM", "GONE.WLM", "C.WGM"});
    ExpectBox("GONE.WLM");
    EXPECT_EQ(AfterItsStep(), "DAY 162");
    EXPECT_EQ(Manager().GetLastResult().TopicId, 2);
    EXPECT_EQ(Manager().GetLastResult().Status, ActionStatus::GivenUp);
    EXPECT_TRUE(Manager().GetLastResult().RestDropped);
    EXPECT_FALSE(Manager().HasActions());
}

TEST_F(Actions, AreDroppedWhenADocumentStaysOpen)
{
    ActiveView<SampleView>()->Refuses = true;
    Run({"A.WQM", "B.WLM"});
    EXPECT_EQ(Shown(), "DAY 162");
    ActiveView<SampleView>()->Refuses = false;
    // Had A and B stayed registered, they would turn up here before C or after it.
    Run({"C.WGM"});
    EXPECT_EQ(Shown(), "C 201");
    EXPECT_EQ(AfterItsStep(), "DAY 162");
}

TEST_F(Actions, OfASubAgendaLeadBackThroughIt)
{
    Run({"A.WQM", "SUB.WAM"});
    EXPECT_EQ(AfterItsStep(), "SUB 162");
    // The agenda of this row is SUB.WAM. GoHome from B skips C and stops at SUB; the outer row
    // then ends with topic 2, SUB's place in the first Run.
    Run({"B.WLM", "C.WGM"});
    EXPECT_TRUE(Command(cmd::GoHome));
    EXPECT_EQ(Shown(), "SUB 162");
    EXPECT_EQ(AfterItsStep(), "DAY 162");
    EXPECT_EQ(Manager().GetLastResult().TopicId, 2);
}

TEST_F(Actions, LeadBackToAnAgendaThatHasAnotherName)
{
    Run({"SUB.WAM"});
    for (const FileInfo& file : host::ListFolder(Folder, "DAY.*"))
        host::MoveFile(Folder + file.Name, Folder + "NIGHT" + host::SplitPath(file.Name).Ext);
    // The files have moved while SUB is in front, so the stored way back must be changed from DAY
    // to NIGHT.
    Manager().CheckMeeting("DAY", "NIGHT", tool::Agenda, true);
    EXPECT_EQ(AfterItsStep(), "NIGHT 162");
}

TEST_F(Actions, ComeBackFromEveryModeToWhereTheyBegan)
{
    Run({"A.WQM"}, runmode::Results);
    EXPECT_THAT(Steps(), ElementsAre(cmd::ShowGraph));
    EXPECT_EQ(AfterItsStep(), "DAY 162");
    Run({"A.WQM"}, runmode::Names, viewmode::Editor);
    EXPECT_EQ(Shown(), "A 143");
    EXPECT_EQ(AfterItsStep(), "DAY 163");
    // The editor gets back the topic id of the action, 1 for the first file.
    EXPECT_EQ(ActiveView()->BaseDoc().EditInfo.Id, 1);
}

TEST_F(Actions, MakeWayForATurboQuestionAndGoOn)
{
    Run({"A.WQM", "B.WLM"});
    EXPECT_TRUE(Command(cmd::TurboQuestion));
    // A is still open behind the turbo set, so Shown would answer with a count here.
    EXPECT_EQ(InFront(), "TURBOSET 201");
    EXPECT_EQ(AfterItsStep(), "A 143");
    EXPECT_EQ(AfterItsStep(), "B 201");
}

TEST_F(Actions, LeadHomeFromAToolThatAPersonOpened)
{
    Command(cmd::CloseDocument);
    Open(Folder + "A.WQM");
    // No action was registered for A, so the way home cannot come from one.
    EXPECT_TRUE(Command(cmd::GoHome));
    EXPECT_EQ(Shown(), "DAY 162");
    EXPECT_FALSE(Command(cmd::GoHome));
}
