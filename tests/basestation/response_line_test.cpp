/*
 * Checks the queue of answers without any station: how key codes become numbers and choices, in
 * what order answers come out, and who is remembered as having answered. Early answers, a full
 * queue and the written list of remotes have their own tests. Keys are given as the raw codes that
 * a remote sends.
 */
#include "basestation/response_line.h"

#include <gtest/gtest.h>

static RESP_DATA Answer(std::vector<uint8_t> keys)
{
    return {.Keys = std::move(keys)};
}

static std::vector<uint8_t> KeysOf(const CResponseLine& line, int remote)
{
    RESP_DATA answer;
    // An unknown remote gives an empty list, the same as an answer without keys.
    return line.GetData(remote, answer) ? answer.Keys : std::vector<uint8_t>{};
}

TEST(ResponseLine, ReadsNumbers)
{
    // Codes that stand for no digit or sign are skipped: 5 and 2 leave no trace in "25". A zero
    // denominator leaves the numerator, so "1/0" is 1, and a missing numerator counts as 0.
    const struct
    {
        std::vector<uint8_t> Keys;
        const char* Text;
        double Value;
    } cases[] = {
        {{14, 12, 3}, "1.5", 1.5},
        {{14, 10, 4, 7}, "12/4", 3},
        {{14, 4, 8}, "1/0", 1},
        {{16, 3, 12, 3}, "-5.5", -5.5},
        {{18, 19, 15, 11, 8, 6}, "678903", 678903},
        {{5, 10, 2, 3}, "25", 25},
        {{4, 10}, "/2", 0},
        {{}, "", 0},
    };
    for (const auto& each : cases) {
        const KeyNumber number = ReadNumber(each.Keys);
        EXPECT_EQ(number.Text, each.Text);
        EXPECT_EQ(number.Value, each.Value) << each.Text;
    }
}

TEST(ResponseLine, HandsOutAnswersInTheirOrder)
{
    CResponseLine line;
    EXPECT_EQ(line.QueGetNum(), -1);
    for (uint8_t remote : {3, 9, 12})
        line.QuePutNum(remote, Answer({remote}));
    EXPECT_TRUE(line.QueRemoveNum(9));
    EXPECT_FALSE(line.QueRemoveNum(9));
    EXPECT_EQ(KeysOf(line, 12), std::vector<uint8_t>{12});
    EXPECT_EQ(line.QueGetNum(), 3);
    EXPECT_EQ(line.QueGetNum(), 12);
    EXPECT_EQ(line.QueGetNum(), -1);
}

TEST(ResponseLine, RemembersWhoAnswered)
{
    CResponseLine line;
    line.QuePutNum(5, Answer({2}));
    line.QuePutNum(5, Answer({17}));
    line.QueGetNum();
    EXPECT_EQ(line.NumCurResponses(), 1) << "a second answer is still queued";
    line.QueGetNum();
    EXPECT_EQ(line.NumCurResponses(), 0);

    // The queue is empty here, yet remote 5 is still found: while each may respond only once,
    // those who have answered stay known.
    EXPECT_TRUE(line.QueFind(5));
    line.SetRespondOnce(false);
    EXPECT_FALSE(line.QueFind(5));
    line.Update();
    EXPECT_FALSE(line.QueFindInNewResponses(5));
    // Update clears the new responses but not the overall count; only the flush does that.
    EXPECT_EQ(line.NumResponses(), 1);
    line.QueFlush();
    EXPECT_EQ(line.NumResponses(), 0);
}

TEST(ResponseLine, KeepsEarlyAnswersApart)
{
    CResponseLine line;
    line.SetPenaltyTime(60);
    // Remote 7 answers within the 60 of the penalty time, so its answer is kept apart but can
    // still be looked up.
    line.StartPenalty();
    line.QuePutNum(7, Answer({2}));
    EXPECT_FALSE(line.DisplayName());
    EXPECT_EQ(KeysOf(line, 7), std::vector<uint8_t>{2});

    line.SetPenaltyTime(0);
    line.StartPenalty();
    line.QuePutNum(1, Answer({2}));
    // Both remotes count, the early one included. The early answer is handed out after the regular
    // one, although it came first.
    EXPECT_EQ(line.NumTrueFalseValue(TF_VAL::True), 2);
    EXPECT_EQ(line.QueGetNum(), 1);
    EXPECT_EQ(line.QueGetNum(), 7);
}

TEST(ResponseLine, CountsChoices)
{
    CResponseLine line;
    int remote = 0;
    // The first five codes are 1 to 5, which are A to E; 18 is 6, or F, and comes twice. Codes 2
    // and 1 are no choice and are not counted.
    for (uint8_t key : {14, 10, 6, 7, 3, 18, 18, 2, 1})
        line.QuePutNum(++remote, Answer({key}));
    EXPECT_EQ(line.GetNumMCAnswers(), (std::array<uint16_t, 6>{1, 1, 1, 1, 1, 2}));
}

TEST(ResponseLine, RefusesWhatDoesNotFit)
{
    CResponseLine line;
    for (int remote = 1; remote <= 256; ++remote)
        EXPECT_TRUE(line.QuePutNum(remote, Answer({14})));
    // With 256 entries the queue is full. The refused answer must not replace the earlier one from
    // the same remote.
    EXPECT_FALSE(line.QuePutNum(1, Answer({10})));
    EXPECT_EQ(KeysOf(line, 1), std::vector<uint8_t>{14});
    EXPECT_EQ(line.NumResponses(), 256);
}

TEST(ResponseLine, WritesItsRemotes)
{
    CResponseLine line;
    EXPECT_EQ(line.GetNumbers(), " ");
    for (int remote : {1, 2, 3})
        line.QuePutNum(remote);
    EXPECT_EQ(line.GetNumbers(), "1 2 3 ");
    line.PenaltyPut(4);
    // The six characters of "1 2 3 " and 64 blanks put the early part at column 70, where its ten
    // characters fill a line of 80.
    EXPECT_EQ(line.GetNumbers(), "1 2 3 " + std::string(64, ' ') + "EARLY > 4 ");
    for (int remote = 100; remote < 130; ++remote)
        line.QuePutNum(remote);
    // Six characters and 18 numbers of four make 78; a nineteenth would need 82.
    EXPECT_EQ(line.GetNumbers().size(), 78u) << "whole numbers only, and no room for the early ones";
}
