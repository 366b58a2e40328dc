/*
 * Three sets of a meeting that already has votes get the kinds of group, criterion and run it
 * lacks. AddVariety opens each set through the caller's function and passes it to one helper,
 * which stores its records first and has the results computed last, so that these take in the new
 * votes. VotesBy turns a rule about a participant's number into the votes to be stored. A step
 * that fails is reported, but the helper goes on.
 */
#pragma once
// What a VotedMeeting lacks, stored as the tools store it.

#include "app/group/data/grp_document.h"
#include "app/list/data/lst_document.h"
#include "app/list/data/pair_scores.h"
#include "app/polling/poll/poll_result.h"
#include "app/question/data/qst_document.h"
#include "tests/app/reports/report_fixture.h"

// Calls vote with the numbers from 0 up to one below the participant count, so the place in the
// result is the participant's number.
template <class Vote>
std::vector<int16_t> VotesBy(Vote vote)
{
    std::vector<int16_t> votes;
    for (int participant = 0; participant < VotedMeeting().Participants; ++participant)
        votes.push_back(int16_t(vote(participant)));
    return votes;
}

// Skills: every second person is in Sales, the first five in Repair. Posts: Northern sales, and Elsewhere.
inline void AddOverlappingAndLogicalGroups(GrpSetDocument& set)
{
    const auto add = [&](const char* name, int kind, const char* text, const char* labels) {
        tWQUESTION0x01_tag group;
        set.NewGroupRecord(group, kind);
        group.Name = name;
        group.Order = -1;
        group.Stem.Text = text;
        group.Choice.KeyLabels = labels;
        group.Choice.HighestKey = group.Choice.LabelCount = 2;
        EXPECT_TRUE(set.SaveQuestion(group));
        return group;
    };
    const auto skills = add("Skills", pollkind::OverlappingGroups, "Can you work in @subgroup@?", "Sales\\par Repair");
    // Each label is a bit, Sales 1 and Repair 2: participant 0 gets 3, participant 1 gets 2,
    // participant 6 gets 1 and participant 7 gets 0, which is neither.
    EXPECT_TRUE(set.Members.StoreMembership(skills, VotesBy([](int who) { return (who % 2 == 0) + 2 * (who < 5); })));
    int16_t posts = add("Posts", pollkind::LogicalOverlappingGroups, "Posts", "Northern sales\\par Elsewhere").Id;
    EXPECT_TRUE(set.Members.SaveLogicEquation("1:0&3:0", posts, 0) && set.Members.SaveLogicEquation("~1:0", posts, 1));
    EXPECT_TRUE(set.UpdateResults());
}

// Priority: of each pair nine people prefer the earlier item.
inline void AddPairedComparison(ListSetDocument& list)
{
    ChoicePrompt criterion;
    list.LoadCritRecord(-1, criterion, criterion.Prompt);
    list.InitCritDefaults(criterion, pollkind::PairedComparison);
    criterion.Name = "Priority";
    criterion.Order = -1;
    criterion.Prompt.Text = "Which has Priority?";
    // The criterion is saved before the loop, since every vote header below carries its Id.
    EXPECT_TRUE(list.AlignRosterToDataSet() && list.SaveCritRecord(criterion, criterion.Prompt));
    for (int first = 1; first <= VotedMeeting().Items; ++first) {
        // Starting behind first stores each pair once and no item against itself: three items
        // would give 1-2, 1-3 and 2-3.
        for (int second = first + 1; second <= VotedMeeting().Items; ++second) {
            LdcVote::Header header = ListVoteHeader(first, criterion.Id, pollkind::PairedComparison);
            header.SecondId = int16_t(second);
            header.Variant = votevariant::Raw;
            EXPECT_TRUE(StoreVotes(list, header, {.Votes = VotesBy([](int who) { return who < 9 ? 1 : 2; })}));
        }
    }
    EXPECT_TRUE(list.ComputeCritDisplay(criterion.Id));
}

// Question 4 once more: the keys 4 and 5 by turns.
inline void AddSecondRun(QstSetDocument& set)
{
    const tWQMDDATARECORDHEADER0x01_tag header{{1, 4, -1, -1, pollkind::LabelChoices, 0, 1, 2}};
    EXPECT_TRUE(set.AlignRosterToDataSet());
    EXPECT_TRUE(StoreVotes(set, header, {.Votes = VotesBy([](int who) { return 4 + who % 2; }), .Run = 2}));
    EXPECT_TRUE(set.ComputeDisplayData());
}

inline void AddVariety(const std::function<ToolSetDoc&(const char* file)>& open)
{
    // A cast to a reference throws if open returns another kind of document, so no helper works on
    // the wrong set.
    AddOverlappingAndLogicalGroups(dynamic_cast<GrpSetDocument&>(open("WHO.WGM")));
    AddPairedComparison(dynamic_cast<ListSetDocument&>(open("IDEAS.WLM")));
    AddSecondRun(dynamic_cast<QstSetDocument&>(open("QUIZ.WQM")));
}
