#pragma once

// Running topics: what the document manager is asked to do for them.

#include "app/agenda/data/agn_document.h"

int16_t RunModeOf(uint32_t command); // of the four that run a topic

// The topic at `first`, and those that go on by themselves behind it. Topics that cannot run, and with `onlyTicked`
// those without a tick, are passed over; a sub-agenda ends the stretch.
Topics StretchFrom(std::span<const Topic> topics, size_t first, bool onlyTicked);

// `mode`: a runmode. `origin`: the viewmode that comes back; from the editor a topic runs alone. Says why when it
// cannot run. When it does, the agenda's views have closed.
bool RunTopic(AgnSetDocument& agenda, int id, int16_t mode, int16_t origin);
