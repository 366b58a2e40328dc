#pragma once
// What a facilitator is told when the disk gives out in a poll: what has happened, and what helps.

#include <string>

class PollingDoc;

// Before votes are taken. Each tells what is locked.
bool MayStoreVotes(const PollingDoc& document);
bool MayStoreVotesIn(const std::string& meeting); // its folder; in new files, too
void TellVotesNotStored(const PollingDoc& document);
