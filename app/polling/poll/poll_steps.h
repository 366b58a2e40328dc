#pragma once
// Several votings within one screen: the pairs of a paired comparison, the subgroups of an overlapping group. Each is
// stored as a vote record of its own, without statistics.

#include <string>

struct PollEvent;
struct VoteScreen;

class PollSteps
{
public:
    enum class Older // votes, once the first new ones are to be stored
    {
        Gone,
        StayUntilReplaced, // each step replaces its own
        Failed
    };

    virtual bool HasSteps(const VoteScreen& screen) const = 0;
    virtual bool Begin(const VoteScreen& screen) = 0; // stands on the first; false passes the screen over
    virtual void Move(int steps) = 0;                 // on, or back; never beyond the ends
    virtual int Left() const = 0;                     // behind this one
    // On the disk, those of the step that lies so many further on.
    virtual bool HasVotes(const VoteScreen& screen, int ahead = 0) const = 0;
    virtual void CheckStep(PollEvent& event) = 0; // after each stored one but the last: its sound cue

    virtual std::string MayErase(const VoteScreen& screen) = 0; // the question that names what goes
    virtual Older MakeWay(const VoteScreen& screen) = 0;        // as it is polled anew
    virtual bool Finish(const VoteScreen& screen) = 0;          // its statistics, after the last step

protected:
    ~PollSteps() = default;
};
