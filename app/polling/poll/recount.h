#pragma once
// Votes and their statistics lie in two files, and the program may end between the writing of one and of the other. So
// a mark lies beside them meanwhile, and whoever finds it counts the votes anew. All are about the current data set.

class PollingDoc;

bool MarkForRecount(PollingDoc& document);
bool IsMarkedForRecount(const PollingDoc& document);
void ClearRecountMark(PollingDoc& document);
// Statistics that cannot be read would take no new ones either. They go, and leave the mark.
void DropDamagedStatistics(PollingDoc& document);
// Only with the roster that the votes were taken with. What cannot be counted now keeps its mark.
void RecountIfMarked(PollingDoc& document);
