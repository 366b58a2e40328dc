#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/moved_answers.h"

#include <gmock/gmock.h>

namespace {

using Labels = std::vector<std::string>;

tWCHOICE0x04_tag Scale(const Labels& labels, bool zeroKey = false, int kind = pollkind::LabelChoices)
{
    tWCHOICE0x04_tag choice;
    choice.Kind = int16_t(kind);
    choice.ZeroKey = zeroKey;
    choice.LabelCount = int16_t(labels.size());
    choice.HighestKey = int16_t(labels.size() - zeroKey);
    std::string text;
    for (const std::string& label : labels)
        text += (text.empty() ? "" : "\\par ") + label;
    choice.KeyLabels = text;
    return choice;
}

std::string KeysIn(const KeySet& keys)
{
    std::string text;
    for (size_t key = 0; key < keys.size(); ++key)
        text += keys[key] ? std::to_string(key) : "";
    return text;
}

} // namespace

TEST(MovedAnswers, TellWhichVotesWouldCountForAnotherOne)
{
    const Labels cities = {"Berlin", "Lisbon", "Oslo"};
    const struct
    {
        Labels Before, Now;
        std::string Moved, Reworded;
    } cases[] = {
        {cities, cities, "", ""},
        {cities, {"Berlin.", "Lisboa", "OSLO"}, "", ""},
        {cities, {"Berlin", "Lisbon", "Oslo, in June"}, "", "3"},
        {cities, {"Athens", "Berlin", "Lisbon", "Oslo"}, "1234", ""},
        {cities, {"Berlin", "Lisbon", "Oslo", "Paris"}, "4", ""}, // nobody can have pressed that key
        {cities, {"Berlin", "Lisbon"}, "3", ""},
        {cities, {"Berlin", "Oslo"}, "23", ""},
        {cities, {"Oslo", "Lisbon", "Berlin"}, "13", ""},
        {cities, {"Paris", "Lisbon", "Oslo"}, "", "1"},
        {{"Plan A", "Plan B"}, {"Plan B", "Plan A"}, "12", ""},
        {{"Agree", "Disagree"}, {"Disagree", "Disagree"}, "", "1"},
        {{"In 1949", "In 1957"}, {"In 1949", "In 1958"}, "", "2"},
        {{"+", "-"}, {"-", "+"}, "12", ""},
    };
    for (const auto& [before, now, moved, reworded] : cases) {
        SCOPED_TRACE(testing::PrintToString(now));
        const MovedAnswers answers(Scale(before), Scale(now));
        EXPECT_EQ(KeysIn(answers.Moved), moved);
        EXPECT_EQ(KeysIn(answers.Reworded), reworded);
    }
    EXPECT_EQ(KeysIn(MovedAnswers(Scale(cities), Scale(cities, true)).Moved), "0123");
    EXPECT_TRUE(MovedAnswers(Scale(cities), Scale(cities, false, pollkind::MaximumKey)).Moved.all());
}

TEST(MovedAnswers, OfARatingAreWhatItsTextSaysBehindTheKeys)
{
    const auto rating = [](const std::string& text, int highest) {
        tWCHOICE0x04_tag choice = Scale({text}, false, pollkind::MaximumKey);
        choice.HighestKey = int16_t(highest);
        return choice;
    };
    const tWCHOICE0x04_tag before = rating("@1@ is poor, @5@ is excellent", 5);
    const MovedAnswers mended(before, rating("@1@ is poor, @5@ is exellent", 5));
    EXPECT_TRUE(mended.Moved.none() && mended.Reworded.none());
    EXPECT_EQ(KeysIn(MovedAnswers(before, rating("@1@ is excellent, @5@ is poor", 5)).Moved), "15");
    EXPECT_TRUE(MovedAnswers(before, rating("@1@ is poor, @7@ is excellent", 7)).Moved.all());
}

TEST(MovedAnswers, TakeTheirGraphLabelsAndMarksAlong)
{
    tWCHOICE0x04_tag before = Scale({"Berlin", "Lisbon", "Oslo"});
    before.CorrectKeys = 1 << 1 | 1 << 3;
    setChoiceBarLabels(before, Labels{"B", "", "O"}, 1, 3);
    tWCHOICE0x04_tag now = Scale({"Oslo", "Athens", "Berlin"});
    FollowAnswers(before, now);
    EXPECT_EQ(getChoiceBarLabels(now, 1, 3), (Labels{"O", "", "B"}));
    EXPECT_EQ(now.CorrectKeys, 1 << 1 | 1 << 3);

    now = Scale({"Berlin", "Paris", "Rome"});
    FollowAnswers(before, now);
    EXPECT_EQ(getChoiceBarLabels(now, 1, 3), (Labels{"B", "", ""}));

    now = Scale({"Berlin", "Paris", "Rome"});
    FollowAnswers(before, now, true);
    EXPECT_EQ(now.CorrectKeys, 1 << 1);

    // Moved and reworded at once.
    before = Scale({"Below 40", "60 to 100", "Over 120"});
    before.CorrectKeys = 1 << 2;
    for (const auto& [labels, correct] : {std::pair{Labels{"60 to 100 a minute", "Below 40 a minute", "Over 120"}, 1},
                                          {{"None", "Below 40", "60 to 100 a minute", "Over 120"}, 3},
                                          {{"60 to 100 a minute", "Over 120"}, 1}}) {
        now = Scale(labels);
        FollowAnswers(before, now);
        EXPECT_EQ(now.CorrectKeys, 1 << correct) << testing::PrintToString(labels);
    }
}

TEST(MovedAnswers, AskAboutNewWordsButNotAboutMendedOnes)
{
    const std::string fair = "Shall we go to the fair?";
    const struct
    {
        std::string Before, Now;
        bool Same, SameWhenTaken;
    } cases[] = {
        {fair, " shall we go  to the Fair", true, true},
        {"Dont know", "Don't know", true, false},
        {"In 24-48 h", "in 24-48h", true, true},
        {"Shal we go to teh fair?", fair, true, false},
        {"Recieve it", "Receive it", true, false},
        {"Marketing", "Maketing", true, false},
        {fair, fair + " Only if it rains.", false, false},
        {"Yes", "Yes, today", false, false},
        {"Shall we go", "Shall we go to the fair", false, false},
        {fair, "Shall we sell the house?", false, false},
        {fair, "Shall we go to the fair, or not?", false, false},
        {"Important", "Not Important", false, false},
        {"Important", "Unimportant", false, false},
        {"We can", "We can't", false, false},
        {"Legal", "Illegal", false, false},
        {"Able to go", "Unable to go", false, false},
        {"Right", "Night", false, false},
        {"Hire", "Fire", false, false},
        {"Agree", "Disagree", false, false},
        {"10,000 people", "10,001 people", false, false},
        {"+5 %", "-5 %", false, false},
        {"A+", "A-", false, false},
        {"?", "!", false, false},
    };
    for (const auto& [before, now, same, sameWhenTaken] : cases) {
        SCOPED_TRACE(now);
        EXPECT_EQ(IsSameText(before, now), same);
        EXPECT_EQ(IsSameText(before, now, Wording::Taken), sameWhenTaken);
    }
}
