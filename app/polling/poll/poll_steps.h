#pragma once
// Several votings within one screen: the pairs of a paired comparison, the subgroups of an overlapping group. Each is
// stored as a vote record of its own, without statistics.

struct PollEvent;
struct VoteScreen;

class PollSteps
{
public:
    virtual bool HasSteps(const VoteScreen& screen) const = 0;
    // Stands on the first. An unfinished screen has only those without votes, unless it begins `anew`. False passes the
    // screen over.
    virtual bool Begin(const VoteScreen& screen, bool anew) = 0;
    virtual bool Next() = 0; // false behind the last
    virtual bool IsFirst() const = 0;
    virtual bool IsLast() const = 0;
    virtual int Left() const = 0;                              // to come behind this one
    virtual bool IsStored(const VoteScreen& screen) const = 0; // this one
    virtual void CheckStep(PollEvent& event) = 0;              // after each stored one but the last: its sound cue

    virtual bool Erase(const VoteScreen& screen) = 0;  // its votes and statistics, as it is polled anew
    virtual bool Finish(const VoteScreen& screen) = 0; // its statistics, after the last step; false: not stored

    // A person goes on or back without voting. False: on to another screen.
    virtual bool Walk(const VoteScreen& screen, bool forward) { return false; }
    virtual void EnterFromBehind(const VoteScreen& screen) {} // after `Begin`

protected:
    ~PollSteps() = default;
};
