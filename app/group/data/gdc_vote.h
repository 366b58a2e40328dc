#pragma once
// The memberships of a group set's current data set, in its vote file. Each store writes all that it changes at once,
// and tells its failures.

#include "app/group/data/membership.h"
#include "info/workspace/documents/vote_bases.h"

class LogicEvaluator;

class GdcVote : public BseVote
{
public:
    using BseVote::BseVote;

    // Without records where there is no file yet. Who is in a logical group follows from the others, now.
    // It has room for `people` at least.
    std::optional<Memberships> Load(bool report = true, size_t people = 0);
    bool Store(Memberships& all);

    bool LoadMembership(int groupId, int kind, MembershipWords& words); // false for a group without records
    bool SaveVotes(const tWQMDDATARECORDHEADER0x01_tag& header, std::span<const int16_t> votes);
    bool StoreMembership(const tWQUESTION0x01_tag& group, std::span<const int16_t> words);

    bool LoadGroupVoteMatrix(VoteMatrix& matrix, bool report);            // the words of each group
    bool LoadOverlapMatrix(int groupId, VoteMatrix& matrix, bool report); // a column for each choice
    bool SaveVoteMatrix(VoteMatrix& matrix);

    // Logical groups, from the memberships in the others. A set without any has nothing to do, which is no failure.
    bool RecomputeLogicalGroups();
    bool LoadLogicEquation(std::string& text, int groupId, int choice);
    bool SaveLogicEquation(const std::string& text, int16_t& groupId, int choice); // id -1: the next new group's
    // A group was changed: its equations follow their lines, and others the subgroups that they name.
    bool MoveEquations(const tWQUESTION0x01_tag& before, const tWQUESTION0x01_tag& now);

private:
    bool Loaded(int columns, bool report);
    enum class Faults
    {
        Told,
        Silent
    };
    std::optional<Memberships> LoadStored(bool report, size_t people = 0);
    bool EvaluateLogicalGroups(Memberships& all, Faults faults);
    bool EvaluateChoice(const LogicEvaluator& evaluator, int groupId, int choice, MembershipWords& words,
                        Faults faults);
    size_t PeopleIn(const Memberships& all);
};
