// From a topic to its tool's first screen, and back, in show time and until all is painted.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "core/app/base_frame.h"
#include "tests/app/agenda/whole_day.h"

TEST_F(WholeDay, GoesToAToolAndBack)
{
    constexpr int limit = 100, topics = 60, participants = 500, rounds = 10;
    Prepare();
    MakeRoster("HALL", participants);
    // Ends only because each saved topic raises the count. The assignment gives SaveTopic a named
    // object rather than a temporary.
    for (Topic topic; Agenda().GetTopicCount() < topics;)
        Agenda().SaveTopic(topic = TopicOf("One more topic of a long day"));
    Command(cmd::Showtime);

    for (auto [id, tool] : {std::pair{3, "group set"}, {4, "question set"}, {5, "list"}, {7, "sub-agenda"}}) {
        double there = 1e9, back = 1e9;
        // Times the deed once, together with the settling and painting after it. It cannot be
        // repeated on the spot, as each way needs the other in between; the best is therefore
        // taken over the outer rounds.
        const auto step = [&](auto deed) {
            return BestMilliseconds(
                [&] {
                    deed();
                    Settle();
                    App->Frame->Update();
                },
                1);
        };
        for (int round = 0; round < rounds; ++round) {
            Select(id);
            there = std::min(there, step([&] { Command(cmd::Advance); }));
            ASSERT_NE(Shown(), "DAY");
            // Answers No where the box has such a button, else Ok. It is set up outside the timed
            // step.
            person::InUnexpectedDialog(
                [](TDialog& box) { box.Destroy(box.Item(control::No) ? control::No : control::Ok); });
            back = std::min(back, step([&] { Command(cmd::GoHome); }));
            // Stops the test here, as the next round selects its topic from the agenda.
            ASSERT_EQ(Shown(), "DAY");
        }
        Report("from the agenda to the first screen of a " + std::string(tool), there, limit);
        Report("back from it", back, limit);
    }
}
