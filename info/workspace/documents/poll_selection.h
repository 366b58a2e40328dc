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

    // Shows the header of each vote record of the current data set; false without a file.
    bool VisitVotes(const std::function<void(const tWQMDDATARECORDHEADER0x01_tag&)>& visit) const;
    int GetDataSet() const override;
    void SetDataSet(int dataSet) override;
    bool SetHasHoles(int dataSet); // it lacks the votes of a runnable screen

    // After each stored screen. Changes nothing but the event and the document's CurrentSubset.
    bool CheckEvents(PollEvent& event, const EventBeh& behaviour) override;

protected:
    // The `soundcue` after so many screens, as far as the look and feel wants it.
    int SoundCue(int done, int total, bool atEnd) const;

    PollingDoc& Doc;
};
