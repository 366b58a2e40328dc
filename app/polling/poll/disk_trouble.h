#pragma once
// What a facilitator is told when the disk gives out in a poll: what has happened, and what helps.

class PollingDoc;

bool MayStoreVotes(const PollingDoc& document); // before anybody votes; tells when their file is locked
void TellVotesNotStored(const PollingDoc& document);
