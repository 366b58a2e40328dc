#pragma once

#include "app/polling/keypads/station_driver.h"

#include <map>

class VoteManager;

// What all polls of a program share. The base station listens for one of them at a time.
struct SharedKeypads
{
    StationDriver Station;
    const VoteManager* User = nullptr;
    std::map<KeypadId, int> LastOwners; // ids of people, also of polls before
};
