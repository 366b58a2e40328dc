#pragma once
// How a report nests its tiers, the innermost first, and the rules by which people may change that.

#include "info/reports/rotation_list.h"
#include "info/reports/settings/report_kinds.h"

using RotationLevels = std::array<RptRotationObj, RotationList::Tiers>;

RotationLevels LevelsOf(uint32_t word); // a code that is no tier counts as none
uint32_t WordOf(const RotationLevels& levels);
int LevelOf(const RotationLevels& levels, RptRotationObj kind); // from 0; -1 when no level has it
void RemoveLevel(RotationLevels& levels, int level);            // those behind it move up

// Both move it past its neighbours, as far as the first empty level.
void MoveLevelToFront(RotationLevels& levels, int level);
void MoveLevelToEnd(RotationLevels& levels, int level);

// What a kind of report begins with. A kind that has nothing to say leaves the levels alone.
void SetDefaultLevels(RotationLevels& levels, RptReportTable kind, int tool);
void SetDefaultLevels(RotationLevels& levels, RptGraphTable kind, int tool);

bool ShowsPageOfItems(RptGraphTable kind); // so the items must be the innermost level
bool IsCumulativeOverCriteria(RptGraphTable kind);
bool NeedsParticipants(RptReportTable kind);

// The levels of one kind of report of questions or a list, with what is selected for it.
class LevelRules
{
public:
    LevelRules(int tool, RptReportTable kind);
    LevelRules(int tool, RptGraphTable kind);

    bool HasGroups = false, HasSubsets = false;
    int Items = 0, Criteria = 0; // how many are selected

    int Count() const { return List ? 4 : 3; } // of the levels that people see
    bool IsFixed(int level) const;
    std::vector<RptRotationObj> Offered(int level) const;

    void Choose(RotationLevels& levels, int level, RptRotationObj kind) const; // other levels give way
    void DropMissing(RotationLevels& levels) const;                            // what a level does not offer goes
    // Closes gaps and adds what the report cannot do without. False when there would be nothing to print.
    bool Tidy(RotationLevels& levels) const;

private:
    bool Offers(int level, RptRotationObj kind) const;
    void CloseFirstGap(RotationLevels& levels) const;
    void Move(RotationLevels& levels, RptRotationObj kind, void (*move)(RotationLevels&, int)) const;
    void Add(RotationLevels& levels, RptRotationObj kind) const;
    void TidyList(RotationLevels& levels) const;

    bool List, Graph;
    bool ByParticipant;  // all levels are fixed
    bool Cumulative;     // criteria, then items, are fixed
    bool OnlyCumulative; // nor can they stand anywhere else
    bool ItemsFirst = false;
};
