#include "core/app/base_frame.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/testing/impatient_hands.h"
#include "records/keypads.h"
#include "tests/support/program_fixture.h"
#include "tests/support/voted_meeting.h"

namespace {

class Impatience : public ProgramFixture, public testing::WithParamInterface<const char*>
{
};

// ZT_SEED makes a long run of it, with other moves for each number.
TEST_P(Impatience, HarmsNeitherProgramNorMeeting)
{
    VotedMeeting().Make(Manager());
    tWPADDEFS0x01_tag keypads = Manager().KeypadTable();
    keypads.DataSource = DataSource::Simulation;
    ASSERT_TRUE(Manager().SetKeypadTable(keypads));
    const std::string path = Folder + GetParam();

    const char* seed = getenv("ZT_SEED");
    person::InUnexpectedDialog(nullptr);
    ImpatientHands hands{.Seed = seed ? unsigned(atoi(seed)) : 1, .Moves = seed ? 1500 : 200};
    hands.Meanwhile = [&] {
        if (!ActiveView() && Manager().IsMeetingOpen() && host::FileExists(path))
            Manager().OpenToolDocument(runmode::Person, path);
    };
    hands.Use(*App->Frame);

    // What is still open may ask before it closes.
    person::InUnexpectedDialog([](TDialog& box) { box.Destroy(control::Cancel); });
    Stop();
    Start();
    if (host::FileExists(path)) {
        EXPECT_TRUE(Open(path, runmode::Hidden));
    }
}

INSTANTIATE_TEST_SUITE_P(In, Impatience, testing::Values("QUIZ.WQM", "IDEAS.WLM", "WHO.WGM", "PEOPLE.WPM", "DAY.WAM"),
                         [](const auto& file) { return host::SplitPath(file.param).Name; });

} // namespace
