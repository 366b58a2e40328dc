#pragma once
// Tells copies of a sub-meeting, such as a backup that was restored under another name, from groups that have merely
// answered alike: nobody counts twice in a total, and everybody once.

#include "info/datafiles/votes/vote_matrix.h"

#include <string>

// A data set of a sub-meeting. Who votes in it later is still of the same people: others get a new one.
struct Ballots
{
    const std::string& File;
    int64_t Date;
    VoteMatrix& Votes;
};

// For each sub-meeting the place of one that has all its votes, and perhaps later ones, or -1. The first of equal ones
// counts as the original.
std::vector<int> FindOriginals(const std::vector<std::vector<Ballots>>& subMeetings);

// Of votes that were copied from one sub-meeting to the other, perhaps for other people, who have voted on a part of it
// since: whether they are surely so.
bool AreRelated(const std::vector<Ballots>& votes, const std::vector<Ballots>& other);
// Answers whether there were any.
bool LeaveOutCopied(VoteMatrix& votes, const VoteMatrix& other);
// Whether both have votes on a question or an item.
bool HaveSameItem(const VoteMatrix& votes, const VoteMatrix& other);
// Whether some may have been copied.
bool MayBeRelated(const Ballots& votes, const Ballots& other);
