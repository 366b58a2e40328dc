/*
 * Drives the property sheets as a person would and checks what reaches the set's behaviour record,
 * the key range of a question and the summary. A handler for a sheet is queued before the command
 * that opens it, and the results are read once that command has returned.
 */
#include "app/question/views/qst_commands.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "tests/app/question/question_fixture.h"
#include "tests/support/sheets.h"

#include <cstring>
#include <set>

namespace {

using Behaviors = QuestionFixture;

TEST_F(Behaviors, TurningThroughASheetAndAgreeingChangesNothing)
{
    for (int kind : {pollkind::LabelChoices, pollkind::MaximumKey}) {
        const int id = Add("Kind" + std::to_string(kind), {"Yes", "No"}, kind);
        // A byte copy serves as the yardstick. memcmp compares padding too, so agreeing must leave
        // the whole record as it was, not just fields of equal value.
        const tWQMDBEHAVIORS0x01_tag before = Set->Behaviors;
        const KeyRange keys = getMinMaxKey(Stored(id).Choice);
        for (uint32_t command : {cmd::PollingBehaviors, cmd::GraphBehaviors, cmd::QuestionBehaviors}) {
            const std::string name = "sheet_" + std::to_string(command) + "_" + std::to_string(kind) + "_";
            InNextSheet([name](TPropertySheet& sheet) {
                for (int page = 0; page < int(sheet.Pages().size()); ++page) {
                    Turn(sheet, page);
                    person::Look(sheet, name + std::to_string(page));
                }
                person::Press(sheet, control::Ok);
            });
            ASSERT_TRUE(Command(command));
            EXPECT_EQ(std::memcmp(&before, &Set->Behaviors, sizeof before), 0) << name;
        }
        EXPECT_EQ(getMinMaxKey(Stored(id).Choice), keys);
    }
}

TEST_F(Behaviors, ColourBandsSpanTheWholeScaleUntilTheyAreSet)
{
    constexpr int Bands = 1;
    constexpr uint32_t Use = 5116;
    const int id = Add("Mood", {"Bad", "Fair", "Good"});
    InNextSheet([](TPropertySheet& sheet) {
        TDialog& page = Turn(sheet, Bands);
        for (uint32_t band : {5148, 5149, 5150})
            EXPECT_EQ(page.GetItemText(band), "1.0 to 3.0");
        person::Press(page, Use);
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::QuestionBehaviors));
    InNextSheet([](TPropertySheet& sheet) {
        EXPECT_EQ(Turn(sheet, Bands).GetItemText(5150), "1.1 to 3.0");
        person::Press(sheet, control::Cancel);
    });
    ASSERT_TRUE(Command(cmd::QuestionBehaviors));
    tWCHOICE0x04_tag mood = Stored(id).Choice;
    // The third band now begins at 1.1, so 1.0 falls in band 1 and 1.1 already in band 3.
    EXPECT_EQ(BandOf(1.0, BandsOf(mood)), 1);
    EXPECT_EQ(BandOf(1.1, BandsOf(mood)), 3);
    mood.HighestKey = 4; // with an answer more
    // 3.5 lies above the old end of 3.0, yet the top band has to reach up to the new highest key.
    EXPECT_EQ(BandOf(3.5, BandsOf(mood)), 3);
}

TEST_F(Behaviors, TheSummaryHasItsOwnWordsForEachWayToOpen)
{
    std::set<std::vector<std::string>> summaries;
    for (int16_t action : {qstopen::Series, qstopen::Loop, qstopen::Pick, qstopen::BySubset}) {
        Set->Behaviors.OpenAction = action;
        std::vector<std::string> lines;
        ASSERT_TRUE(Set->GetBehaviorListing(lines));
        EXPECT_EQ(lines.size(), 27u);
        // insert reports false for lines already in the set, so two actions described alike fail
        // here.
        EXPECT_TRUE(summaries.insert(lines).second) << action;
    }
}

} // namespace
