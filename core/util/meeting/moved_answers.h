#pragma once
// Votes, equations, graph labels and the marks of correct answers go by keys. What has an edit of the scale done to
// those?

#include "core/util/meeting/choice_keys.h"

#include <array>
#include <map>
#include <string>

// One for each key from 0 to 10, as plain text; empty where there is none. Only scales with labels have any.
std::array<std::string, 11> AnswersOf(const tWCHOICE0x04_tag& choice);

// The answers that stand at another key now: where they stood, and where they stand. Their texts are compared exactly,
// so one that is gone or reads differently has not moved.
std::map<int, int> MovedAnswers(const tWCHOICE0x04_tag& before, const tWCHOICE0x04_tag& now);

// Whether votes would count for another answer, or for none: there are fewer, they begin at another key, one stands at
// another key, or at that by which people have abstained.
bool MovesVotes(const tWCHOICE0x04_tag& before, const tWCHOICE0x04_tag& now);

// Gives `now` the marks of correct answers and the typed graph labels of `before`, each at the key where its answer is.
void FollowAnswers(const tWCHOICE0x04_tag& before, tWCHOICE0x04_tag& now);
