#pragma once
// How a poll came out. Live polls, recomputation from stored votes and the converters all count here, so that the same
// votes give the same graph everywhere.

#include "records/votes.h"

#include <span>

// The answers to one item, by participant position. Where `Weights` ends a participant counts once, where `Groups` ends
// it belongs to none.
struct PollAnswers
{
    std::span<const int16_t> Votes; // a key, a score of a paired comparison, or NoVote
    std::span<const int16_t> Weights = {};
    std::span<const int16_t> Groups = {}; // bit g-1: a member of group g
};

struct PollScale
{
    int16_t Kind = pollkind::LabelChoices;
    int16_t Lowest = 1; // paired comparisons always run from 0 to 100
    int16_t Highest = 10;
    int AbstainKey = -1; // none; a key that ends the scale stays a response
    int CorrectKeys = 0; // bit k: key k is correct
};

tWGRAPHSTATS0x01_tag ComputeStatistics(const PollAnswers& answers, const PollScale& scale);
