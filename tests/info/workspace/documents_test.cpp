#include "core/util/tool_files.h"
#include "info/workspace/commands.h"
#include "info/workspace/ini_path_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/files.h"
#include "tests/support/meeting_fixture.h"
#include "tests/support/sample_tool.h"

using namespace testing;

using Documents = MeetingFixture;

TEST_F(Documents, OpenOnceAndAreRemembered)
{
    const std::string path = MakeSet("QUIZ.WQM");
    ToolSetDoc* quiz = Open(path);
    ASSERT_TRUE(quiz);
    EXPECT_EQ(ActiveView<SampleView>()->Kind(), viewid::Questions);
    EXPECT_EQ(Open(path), quiz);
    EXPECT_THAT(quiz->Views(), SizeIs(1));
    EXPECT_EQ(Manager().MtgIni()->GetTool(CMtgIni::Tool::Question, StartUpMode::LastUsed), "QUIZ.WQM");
    EXPECT_THAT(App->Files(), ElementsAre(path));

    EXPECT_TRUE(Command(cmd::CloseDocument));
    EXPECT_THAT(Manager().Documents(), IsEmpty());
}
