#pragma once
// The screens of a poll of groups. An overlapping group is one screen with a step for each subgroup, on which people
// answer yes or no.

#include "app/common/data/question_sequence.h"
#include "app/polling/poll/poll_steps.h"

#include <map>

class GrpSetDocument;

class GrpPollSelectionMgr : public QuestionSequence, public PollSteps
{
public:
    explicit GrpPollSelectionMgr(GrpSetDocument& groupSet);

    int CurrentSubgroup() const { return Step < int(Asked.size()) ? Asked[size_t(Step)] : 0; } // from 0

    bool StartNewRun() override { return SetCurrentRun(1); }
    bool CheckEvents(PollEvent& event, const EventBeh& behaviour) override;

    bool HasSteps(const VoteScreen& screen) const override;
    bool Begin(const VoteScreen& screen) override;
    void Move(int steps) override { Step += steps; }
    int Left() const override { return int(Asked.size()) - Step - 1; }
    bool HasVotes(const VoteScreen& screen, int ahead) const override;
    void CheckStep(PollEvent& event) override;
    std::string MayErase(const VoteScreen& screen) override;
    Older MakeWay(const VoteScreen& screen) override;
    bool Finish(const VoteScreen& screen) override;

protected:
    bool OpensBySubset() const override;
    void FillPollingArray() override;
    void LoadRunNumbers() override;
    int StepsOf(const VoteScreen& screen) const override;

private:
    int CountSubgroups(int groupId);                          // 0 for a group that cannot be polled
    std::vector<int> Missing(const VoteScreen& screen) const; // the subgroups without votes
    int CueWith(int stepsLeft, bool atEnd) const;

    GrpSetDocument& GroupSet;
    std::map<int, int> SubgroupsOf; // the overlapping groups, by id
    std::vector<int> Asked;         // the subgroups of the present one: all, or those that are missing
    int Step = 0;
};
