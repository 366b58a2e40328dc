/*
 * Tests the order of rotation tiers in a report, with each order written as a short text such as
 * "IC-G". Levels and Text convert between that text and the array of tiers, so the cases read as
 * before and after. LevelRules holds what the tool, the kind of output and the selection allow;
 * Tidy, Choose and DropMissing change the levels in place by those rules.
 */
#include "info/reports/settings/rotation_levels.h"

#include "core/util/files/tool_files.h"

#include <gtest/gtest.h>

namespace {

// "IC-G": items, criteria, none, groups.
constexpr std::string_view Letters = "-IGCSP";

// The place of a letter in Letters is the number of its tier, so the two must keep the same order.
// Levels beyond the text stay at none.
RotationLevels Levels(std::string_view text)
{
    RotationLevels levels{};
    for (size_t i = 0; i < text.size(); ++i)
        levels[i] = RptRotationObj(Letters.find(text[i]));
    return levels;
}

std::string Text(const RotationLevels& levels)
{
    std::string text;
    for (RptRotationObj kind : levels)
        text += Letters[size_t(kind)];
    // Only empty levels at the end are cut; those in between matter. If all are empty, the search
    // gives npos, and npos + 1 wraps to 0, which erases the whole text.
    return text.erase(text.find_last_not_of('-') + 1);
}

LevelRules WithAll(LevelRules rules, int items = 5, int criteria = 2)
{
    rules.HasGroups = rules.HasSubsets = true;
    rules.Items = items;
    rules.Criteria = criteria;
    return rules;
}

const LevelRules QuestionGraphs = WithAll({tool::Question, RptGraphTable::Frequencies});

LevelRules ListGraphs(RptGraphTable kind)
{
    return WithAll({tool::List, kind});
}

LevelRules ListTables(int items, int criteria)
{
    return WithAll({tool::List, RptReportTable::General}, items, criteria);
}

} // namespace

TEST(RotationLevels, StandInAWordFromTheLeft)
{
    // Each level takes three bits, the first at bits 12 to 14 and the next at 9 to 11. P is 5 and
    // G is 2, and 5 << 12 | 2 << 9 is 0x5400.
    EXPECT_EQ(WordOf(Levels("PG")), 0x5400u);
    EXPECT_EQ(Text(LevelsOf(0x1600)), "IC");
    EXPECT_EQ(Text(LevelsOf(0x1E00)), "I") << "seven is no tier";
}

TEST(RotationLevels, MoveWithoutStandingTwice)
{
    const auto moved = [](std::string_view text, auto move, int level) {
        RotationLevels levels = Levels(text);
        move(levels, level);
        return Text(levels);
    };
    EXPECT_EQ(moved("GSIC", MoveLevelToFront, 2), "IGSC");
    // The moved tier leaves its place and the others shift right only as far as the first gap,
    // which closes.
    EXPECT_EQ(moved("G-SI", MoveLevelToFront, 3), "IGS");
    EXPECT_EQ(moved("-I", MoveLevelToFront, 1), "-I");
    EXPECT_EQ(moved("CIG", MoveLevelToEnd, 0), "IGC");
    // C already ends its run, since the level after it is empty, so nothing moves.
    EXPECT_EQ(moved("C-G", MoveLevelToEnd, 0), "C-G");
}

TEST(RotationLevels, AreTidiedWhenTheirPageIsLeft)
{
    const struct
    {
        LevelRules Rules;
        std::string_view Before, After;
        // What Tidy returns. With no items at all, in the last case, it refuses and leaves the
        // levels as they were.
        bool Left = true;
    } cases[] = {
        {QuestionGraphs, "I-G", "IG"},
        {QuestionGraphs, "--G", "GI"},
        {QuestionGraphs, "--S", "I"},
        {QuestionGraphs, "", "I"},
        {WithAll({tool::Question, RptGraphTable::Feedback}), "", ""},
        {ListGraphs(RptGraphTable::Averages), "GI", "IGC"},
        {ListGraphs(RptGraphTable::Cumulative), "ICG", "CIG"},
        {ListGraphs(RptGraphTable::Frequencies), "-G-S", "GISC"},
        {ListGraphs(RptGraphTable::Frequencies), "GSC", "IGSC"},
        {ListGraphs(RptGraphTable::Frequencies), "-SIC", "IC"},
        {ListTables(5, 1), "CI", "IC"},
        {ListTables(1, 3), "IC", "CI"},
        {ListTables(0, 3), "IC", "IC", false},
    };
    for (const auto& one : cases) {
        RotationLevels levels = Levels(one.Before);
        EXPECT_EQ(one.Rules.Tidy(levels), one.Left) << one.Before;
        EXPECT_EQ(Text(levels), one.After) << one.Before;
    }
}

TEST(RotationLevels, GiveWayToAChoice)
{
    const auto chosen = [](const LevelRules& rules, std::string_view text, int level, RptRotationObj kind) {
        RotationLevels levels = Levels(text);
        rules.Choose(levels, level, kind);
        return Text(levels);
    };
    // The subsets take the level of the items, which question graphs cannot do without; the items
    // move to the front and the groups give way.
    EXPECT_EQ(chosen(QuestionGraphs, "GI", 1, RptRotationObj::Subsets), "IS");
    EXPECT_EQ(chosen(QuestionGraphs, "IG", 2, RptRotationObj::Groups), "I-G");
    EXPECT_EQ(chosen(ListTables(5, 2), "CS", 2, RptRotationObj::Items), "C-I");
}

TEST(RotationLevels, LoseWhatIsNoLongerSelected)
{
    LevelRules rules = QuestionGraphs;
    rules.HasGroups = false;
    // Subsets directly behind the dropped groups go with them, as in "GSI", but stay when another
    // tier or a gap stands between. Gaps at the front are not closed in "--S".
    for (auto [before, after] : {std::pair("GIS", "IS"), std::pair("GSI", "I"), std::pair("G-S", "--S")}) {
        RotationLevels levels = Levels(before);
        rules.DropMissing(levels);
        EXPECT_EQ(Text(levels), after) << before;
    }
    EXPECT_EQ(ListGraphs(RptGraphTable::Cumulative).Offered(3),
              (std::vector{RptRotationObj::None, RptRotationObj::Subsets, RptRotationObj::Groups}));
}
