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
    const VoteMatrix& Votes;
};

// For each sub-meeting the place of one that has all its votes, and perhaps later ones, or -1. The first of equal ones
// counts as the original.
std::vector<int> FindOriginals(const std::vector<std::vector<Ballots>>& subMeetings);

// Whether nobody has voted since the file was copied.
bool AreSame(const Ballots& votes, const Ballots& other);

// Whether some were copied from one to the other, though each may have others besides.
bool ShareVotes(const VoteMatrix& votes, const VoteMatrix& other);
