#include "app/group/data/logic/logic_evaluator.h"

#include <gtest/gtest.h>

TEST(Equation, BracketsAreMultipliedOut)
{
    const std::pair<const char*, const char*> cases[] = {
        {"[1:0|2:1]&3:0", "1:0&3:0|2:1&3:0"},
        {"3:0&[1:0|2:1]", "3:0&1:0|3:0&2:1"},
        {"1:0|[2:1&3:0]", "1:0|2:1&3:0"},
        {"~[1:0|2:1]", "~1:0|~2:1"},
        {"~[~1:0|2:1]", "1:0|~2:1"},
        {"3:0&~[1:0|2:1]", "3:0&~1:0|~2:1"},
        {"~[1:0|2:1]&3:0", "~1:0&3:0|~2:1&3:0"},
        {"[1:0|2:1]&[3:0|3:1]", "1:0&3:0|2:1&3:0|1:0&3:1|2:1&3:1"},
        {"4:0|3:0&[1:0|2:1]&5:0|6:0", "4:0|3:0&1:0&5:0|3:0&2:1&5:0|6:0"},
    };
    for (const auto& [text, flat] : cases) {
        const PrecedenceParser parser(text);
        EXPECT_EQ(parser.Text(), flat);
        EXPECT_EQ(parser.Fault(), EquationFault::None) << text;
    }
}

TEST(Equation, FaultsAreToldApart)
{
    std::string huge = "[1:0|1:1|1:2]";
    for (int i = 0; i < 8; ++i)
        huge += "&[1:0|1:1|1:2]";
    using enum EquationFault;
    const std::pair<std::string, EquationFault> cases[] = {
        {"", Empty},
        {"1:0&", OpenEnd},
        {"[1:0", Brackets},
        {"1:0]", Brackets},
        {"1:0]|[2:0", Brackets},
        {"[[1:0]]", NestedBrackets},
        {"1:02:1", MissingOperator},
        {"1:0 &2:1", BadCharacter},
        {"&1:0", MisplacedOperator},
        {"10:1", CutOperand},
        {"1:", CutOperand},
        {huge, TooLarge},
    };
    for (const auto& [text, fault] : cases) {
        PrecedenceParser parser(text);
        EXPECT_EQ(parser.Fault(), fault) << text;
        EXPECT_TRUE(parser.Terms().empty());
    }
}

TEST(Equation, SaysWhoBelongs)
{
    // Four kinds of people, over and over: in 1:0 alone, in 2:1 alone, in both, and without any answer.
    constexpr size_t Count = 130;
    std::vector<int16_t> first, second;
    for (size_t i = 0; i < Count; ++i) {
        first.push_back(std::array<int16_t, 4>{1, 2, 1, -1}[i % 4]);
        second.push_back(std::array<int16_t, 4>{1, 2, 3, 0}[i % 4]);
    }
    LogicEvaluator evaluator(Count);
    evaluator.SetGroup(1, first);
    evaluator.SetGroup(2, second);

    const std::pair<const char*, std::string_view> cases[] = {
        {"1:0&2:1", "0010"},    {"1:0|2:1", "1110"},     {"~1:0", "0101"},      {"7:0", "0000"},       {"~7:0", "1111"},
        {"~[1:0|2:1]", "1101"}, {"1:0|2:1&3:0", "1010"}, {"~~1:0&2:1", "0000"}, {"2:1&~~1:0", "0110"}, {"1:0|", "0000"},
    };
    for (const auto& [text, holds] : cases) {
        std::vector<int16_t> words(Count, 0b101);
        evaluator.EvaluateChoice(text, 2, words);
        for (size_t i = 0; i < Count; ++i)
            ASSERT_EQ(words[i], holds[i % 4] == '1' ? 0b101 : 0b001) << text << " for " << i;
    }
}
