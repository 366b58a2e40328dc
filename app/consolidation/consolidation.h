#pragma once
// Puts the votes of sub-meetings together, in their master meeting or in its sub-meeting AUTO_CON. It writes a new
// roster and new data sets, and changes none that is there: whatever stops it, no vote is lost.

class MtgDocManager;
struct ConsolidStruct;

// True when all that was to be merged is. It tells every failure itself.
bool Consolidate(MtgDocManager& manager, const ConsolidStruct& request);
