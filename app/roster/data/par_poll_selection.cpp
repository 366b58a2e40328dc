#include "app/roster/data/par_poll_selection.h"

#include "app/roster/data/par_document.h"

ParPollSelectionMgr::ParPollSelectionMgr(ParSetDocument& roster) : BsePollSelectionMgr(roster), Roster(roster) {}

void ParPollSelectionMgr::FillPollingArray()
{
    tWPARSET0x02_tag header;
    Participants people;
    if (!Roster.LoadRoster(header, people))
        return;
    for (const tWPARTICIPANT0x02_tag& person : people)
        Screens.push_back({.Kind = screenkind::Participant,
                           .ItemId = int(Screens.size()),
                           .Active = person.Active != 0,
                           .Method = header.Method});
}

void ParPollSelectionMgr::LoadRunNumbers()
{
    const Participants people = Roster.GetParticipants();
    for (size_t i = 0; i < std::min(people.size(), Screens.size()); ++i)
        Screens[i].Run = people[i].Active > 0 && people[i].Address > 0;
}
