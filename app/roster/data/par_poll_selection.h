#pragma once
// The screens of a keypad assignment: one for each active participant. A screen counts as polled when its participant
// has a keypad.

#include "info/workspace/documents/poll_selection.h"

class ParSetDocument;

class ParPollSelectionMgr : public BsePollSelectionMgr
{
public:
    explicit ParPollSelectionMgr(ParSetDocument& roster);

protected:
    void FillPollingArray() override;
    void LoadRunNumbers() override;

private:
    ParSetDocument& Roster;
};
