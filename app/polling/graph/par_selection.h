#pragma once
// Asks whose answers a graph shall show.

#include "records/roster.h"

#include <span>

class TWindow;

struct ParSelection
{
    enum class Step
    {
        Keep,
        Next,
        Previous
    };

    int Id = -1;            // of the participant; -1 none
    bool Ask = true;        // ask again at each step to another participant
    Step Move = Step::Keep; // who is proposed, seen from `Id`; the list goes round
};

// True for OK; only then `selection` changes.
bool ParSelectionDialog(TWindow* parent, std::span<const tWPARTICIPANT0x02_tag> people, ParSelection& selection);
