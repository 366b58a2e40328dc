#pragma once

#include "platform/window/message.h"

#include <memory>

class VoteManager;

namespace msg {
inline constexpr uint32_t VotesReady = 31335;   // posted to the window that has the vote manager
inline constexpr uint32_t CheckDrivers = 31298; // a poll to itself, when the stations have had their time
inline constexpr uint32_t PollGoesOn = 31336;   // the same, when all have voted or time is up
} // namespace msg

// The vote manager, for one window. When the loan dies, on whatever path, its poll ends and the keypads are free.
class VoteLoan
{
public:
    VoteLoan() = default;
    VoteLoan(VoteManager& manager, TWindowHandle window); // empty while another window has it

    VoteManager* Get() const { return Lent.get(); }
    VoteManager* operator->() const { return Get(); }
    VoteManager& operator*() const { return *Lent; }
    explicit operator bool() const { return bool(Lent); }

private:
    struct GiveBack
    {
        void operator()(VoteManager* manager) const;
    };
    std::unique_ptr<VoteManager, GiveBack> Lent;
};

// What the application object is, besides, in a program that polls.
class VoteLender
{
public:
    virtual VoteLoan AcquireVoteManager(TWindowHandle window) = 0;

protected:
    ~VoteLender() = default;
};
VoteLoan BorrowVoteManager(TWindowHandle window); // from the application
