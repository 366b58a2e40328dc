/*
 * Compares the answers of a poll item before and after an edit, to see whether votes already cast
 * would then count for a different answer. Scale builds an item from its labels, and the tables of
 * cases hold pairs of such items with the expected result. MovedAnswers maps an old key to its new
 * one by label, MovesVotes gives the verdict, and FollowAnswers carries correct marks and graph
 * labels over to the new keys.
 */
#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/moved_answers.h"
#include "records/poll_kind.h"

#include <gmock/gmock.h>

namespace {

using Labels = std::vector<std::string>;
using Moves = std::map<int, int>;

tWCHOICE0x04_tag Scale(const Labels& labels, bool zeroKey = false)
{
    tWCHOICE0x04_tag choice;
    choice.Kind = pollkind::LabelChoices;
    choice.ZeroKey = zeroKey;
    choice.LabelCount = int16_t(labels.size());
    // Three labels have the keys 1 to 3, or 0 to 2 with a zero key.
    choice.HighestKey = int16_t(labels.size() - zeroKey);
    std::string text;
    // The separator is left out while the text is still empty, so the first label must not be
    // empty; later ones may be.
    for (const std::string& label : labels)
        text += (text.empty() ? "" : "\\par ") + label;
    choice.KeyLabels = text;
    return choice;
}

} // namespace

// An answer that is gone moves votes even if no other changes its key: without Oslo, key 3 stands
// for nothing. A label that is only reworded keeps its key and moves none.
TEST(MovedAnswers, TellWhichVotesWouldCountForAnotherOne)
{
    const Labels cities = {"Berlin", "Lisbon", "Oslo"};
    const struct
    {
        Labels Before, Now;
        Moves Moved;
        bool MovesVotes;
    } cases[] = {
        {cities, cities, {}, false},
        {cities, {"Berlin", "Lisboa", "Rome"}, {}, false}, // reworded
        {cities, {"Berlin", "Lisbon", "Oslo", "Paris"}, {}, false},
        {cities, {"Athens", "Berlin", "Lisbon", "Oslo"}, {{1, 2}, {2, 3}, {3, 4}}, true},
        {cities, {"Berlin", "Lisbon"}, {}, true},
        {cities, {"Berlin", "Oslo"}, {{3, 2}}, true},
        {cities, {"Berlin", "Oslo", "Rome"}, {{3, 2}}, true},
        {cities, {"Oslo", "Lisbon", "Berlin"}, {{1, 3}, {3, 1}}, true},
        {{"Agree", "Disagree"}, {"Disagree", "Disagree"}, {}, false},
        {{"Yes", "", "No"}, {"Yes", "No", ""}, {{3, 2}}, true},
    };
    for (const auto& [before, now, moved, movesVotes] : cases) {
        SCOPED_TRACE(testing::PrintToString(now));
        EXPECT_EQ(MovedAnswers(Scale(before), Scale(now)), moved);
        EXPECT_EQ(MovesVotes(Scale(before), Scale(now)), movesVotes);
    }
    // The labels stay in place, but their keys now count from 0, so each answer moves down by one.
    EXPECT_EQ(MovedAnswers(Scale(cities), Scale(cities, true)), (Moves{{1, 0}, {2, 1}, {3, 2}}));
}

// Here the labels have nothing in common, so no answer can be followed and the verdict rests on
// the range of keys and on the abstentions.
TEST(MovedAnswers, AreNotNeededForVotesToCountForAnotherOne)
{
    const Labels nine = {"A", "B", "C", "D", "E", "F", "G", "H", "I"},
                 ten = {"A", "B", "C", "D", "E", "F", "G", "H", "I", "J"};
    constexpr int nobody = 0, byTen = 1;
    const struct
    {
        Labels Before;
        int Abstains;
        Labels Now;
        bool FromZero, MovesVotes;
    } cases[] = {
        {{"Yes", "No"}, nobody, {"Good", "Bad"}, false, false},
        {{"Yes", "No"}, nobody, {"Good", "Bad"}, true, true},
        {nine, nobody, ten, false, false},
        {nine, byTen, ten, false, true}, // who has abstained would say J
        {{"Yes", "No"}, byTen, nine, false, false},
    };
    for (const auto& [labels, abstains, now, fromZero, movesVotes] : cases) {
        SCOPED_TRACE(testing::PrintToString(now));
        tWCHOICE0x04_tag before = Scale(labels);
        before.AbstainMode = int16_t(abstains);
        EXPECT_EQ(MovesVotes(before, Scale(now, fromZero)), movesVotes);
    }
}

// The text of a rating may change freely; a vote of 5 means something else once the highest key is
// 7.
TEST(MovedAnswers, OfARatingDependOnItsKeysAlone)
{
    const auto rating = [](const std::string& text, int highest) {
        tWCHOICE0x04_tag choice = Scale({text});
        choice.Kind = pollkind::MaximumKey;
        choice.HighestKey = int16_t(highest);
        return choice;
    };
    const tWCHOICE0x04_tag before = rating("@1@ is poor, @5@ is excellent", 5);
    EXPECT_FALSE(MovesVotes(before, rating("From @1@ to @5@", 5)));
    EXPECT_TRUE(MovesVotes(before, rating("@1@ is poor, @7@ is excellent", 7)));
}

TEST(MovedAnswers, TakeTheirMarksAndGraphLabelsAlong)
{
    // Bit n marks key n as correct, so key 2 is the value 4.
    constexpr int second = 1 << 2, third = 1 << 3;
    const struct
    {
        Labels Now;
        int Correct;
        Labels Bars;
    } cases[] = {
        {{"Berlin", "Lisbon", "Oslo"}, second, {"B", "", "O"}},
        {{"Athens", "Berlin", "Lisbon", "Oslo"}, third, {"", "B", "", "O"}},
        {{"Oslo", "Lisboa", "Berlin"}, second, {"O", "", "B"}}, // reworded
        {{"Lisbon", "Berlin"}, 1 << 1, {"", "B"}},
        {{"Berlin", "Oslo"}, 0, {"B", "O"}},
        {{"Berlin"}, 0, {"B"}},
    };
    tWCHOICE0x04_tag before = Scale({"Berlin", "Lisbon", "Oslo"});
    before.CorrectKeys = second;
    // Each label ends with a line break, and the empty one keeps the place of key 2.
    before.BarLabels = "B\n\nO\n";
    for (const auto& [answers, correct, bars] : cases) {
        SCOPED_TRACE(testing::PrintToString(answers));
        tWCHOICE0x04_tag now = Scale(answers);
        // With Athens put first, Lisbon goes from key 2 to 3 and takes its mark along. Where
        // Lisbon is gone, the mark goes too and does not pass to Oslo, which now has key 2.
        FollowAnswers(before, now);
        EXPECT_EQ(now.CorrectKeys, correct);
        EXPECT_EQ(getChoiceBarLabels(now, 1, int(answers.size())), bars);
    }
}
