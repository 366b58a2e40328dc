#pragma once
// What a facilitator is told when the disk gives out in a poll: what has happened, and what helps.

class PollingDoc;

void TellVotesNotStored(const PollingDoc& document);
