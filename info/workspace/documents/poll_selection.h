#pragma once

// The sequence of a poll in a tool's document: knows its votes, and what is due after each screen.

#include "info/pollscreens/poll_selection_manager.h"

#include <functional>

class PollingDoc;
struct tWQMDDATARECORDHEADER0x01_tag;

namespace pauserule {
inline constexpr int16_t EachScreen = 0, EachSubset = 3, AtTheEnd = 4, Never = 5; // when the graph shows
}

class BsePollSelectionMgr : public PollSelectionManager
{
public:
    explicit BsePollSelectionMgr(PollingDoc& document) : Doc(document) {}

    // Shows the header of each record in the current data set that holds votes; false without a file. The others are
    // of screens that are still to be polled.
    bool VisitVotes(const std::function<void(const tWQMDDATARECORDHEADER0x01_tag&)>& visit) const;
    bool VisitRecords(const std::function<void(const tWQMDDATARECORDHEADER0x01_tag&, bool hasVotes)>& visit) const;
    int GetDataSet() const override;
    void SetDataSet(int dataSet) override;
    void TurnToStarted() override;
    bool SetHasHoles(int dataSet); // it lacks the votes of a runnable screen

    // After each stored screen. Changes nothing but the event and the document's CurrentSubset.
    bool CheckEvents(PollEvent& event, const EventBeh& behaviour) override;

protected:
    void FindOtherVotes() override;
    // The `soundcue` after so many screens, as far as the look and feel wants it.
    int SoundCue(int done, int total, bool atEnd) const;

    PollingDoc& Doc;

private:
    bool IsSoIn(int dataSet, const std::function<bool()>& isSo); // asks with the runs of another data set
};
