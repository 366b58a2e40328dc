#pragma once
// The screens of a poll of groups. An overlapping group is one screen with a step for each subgroup, on which people
// answer yes or no.

#include "app/common/data/question_sequence.h"
#include "app/polling/poll/poll_steps.h"

#include <map>
#include <set>

class GrpSetDocument;

class GrpPollSelectionMgr : public QuestionSequence, public PollSteps
{
public:
    explicit GrpPollSelectionMgr(GrpSetDocument& groupSet);

    int CurrentSubgroup() const { return Subgroup; } // from 0

    bool StartNewRun() override { return SetCurrentRun(1); }
    bool CheckEvents(PollEvent& event, const EventBeh& behaviour) override;

    bool HasSteps(const VoteScreen& screen) const override;
    bool Begin(const VoteScreen& screen, bool anew) override;
    bool Next() override;
    bool IsFirst() const override { return Subgroup == 0; }
    bool IsLast() const override { return Left() == 0; }
    int Left() const override;
    bool IsStored(const VoteScreen& screen) const override;
    void CheckStep(PollEvent& event) override;
    bool Erase(const VoteScreen& screen) override;
    bool Finish(const VoteScreen& screen) override;
    bool Walk(const VoteScreen& screen, bool forward) override;
    void EnterFromBehind(const VoteScreen& screen) override;

protected:
    bool OpensBySubset() const override;
    void FillPollingArray() override;
    void LoadRunNumbers() override;
    int StepsOf(const VoteScreen& screen) const override;

private:
    int CountSubgroups(int groupId); // 0 for a group that cannot be polled
    std::set<int> StoredSubgroups(int groupId) const;
    void PassOverStored(const VoteScreen& screen);
    int CueWith(int stepsLeft, bool atEnd) const;

    GrpSetDocument& GroupSet;
    std::map<int, int> SubgroupsOf; // the overlapping groups, by id
    int Subgroups = 0, Subgroup = 0;
    std::set<int> PassedOver;
};
