/*
 * Fills the poll selection from the roster: a screen for each person in roster order, then, from
 * the current people, which screens are active and which count as run.
 */
#include "app/roster/data/par_poll_selection.h"

#include "app/roster/data/par_document.h"

ParPollSelectionMgr::ParPollSelectionMgr(ParSetDocument& roster) : BsePollSelectionMgr(roster), Roster(roster) {}

void ParPollSelectionMgr::FillPollingArray()
{
    tWPARSET0x02_tag header;
    Participants people;
    if (!Roster.LoadRoster(header, people))
        return;
    for (int position = 0; position < int(people.size()); ++position)
        Screens.push_back({.Kind = screenkind::Participant, .ItemId = position, .Method = header.Method});
}

void ParPollSelectionMgr::LoadRunNumbers()
{
    const Participants people = Roster.GetParticipants();
    // Screens and people are matched by position alone, so the shorter list bounds the loop when
    // their sizes differ.
    for (size_t i = 0; i < std::min(people.size(), Screens.size()); ++i) {
        Screens[i].Active = people[i].Active != 0; // also this can change in a series
        Screens[i].Run = Screens[i].Active && people[i].Address > 0;
    }
}
