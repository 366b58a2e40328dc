#pragma once
// Choosing among the rosters of the open meeting.

#include <string>

class MtgDocManager;
class TWindow;

// Shows the active roster and, unless `viewOnly`, lets another become it. True after OK, or when one was applied.
bool MeetingRosters(TWindow* parent, MtgDocManager& manager, bool viewOnly);

// Offers the rosters that have room for just `universe` participants. `fileName` names the one that is gone, and gets
// the choice, with extension.
bool SetWildRoster(TWindow* parent, MtgDocManager& manager, int universe, std::string& fileName);
