#pragma once
// What a facilitator is told when the disk gives out in a poll: what has happened, and what helps.

class PollingDoc;

void TellVotesNotStored(const PollingDoc& document);

// While the folder of its files is gone, as with a memory stick, asks to put it back. False: the person has given up.
bool AwaitFiles(const PollingDoc& document);
