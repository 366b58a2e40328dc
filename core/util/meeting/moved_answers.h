#pragma once
// What an edit has done to the answers of a scale. Votes are stored as keys, so an answer that no longer stands at its
// key leaves its votes to another one.

#include "core/util/meeting/choice_keys.h"

#include <array>
#include <string>

struct MovedAnswers
{
    MovedAnswers(const tWCHOICE0x04_tag& before, const tWCHOICE0x04_tag& now);

    KeySet Moved;            // the answer of these keys is gone or has another key, or they had none
    KeySet Reworded;         // these have another answer in the place of theirs
    std::array<int, 11> Was; // at which key the answer of each key stood; -1 for a new one, and without an answer
};

// One for each key from 0 to 10, as plain text; empty where there is none.
std::array<std::string, 11> AnswersOf(const tWCHOICE0x04_tag& choice);

// Whether a word was only mended, or some were added: "Lisbon" and "Lisboa", "Yes" and "Yes, today", not "Agree" and
// "Disagree", nor "1949" and "1957".
bool IsSameAnswer(std::string_view before, std::string_view now);
// The same of what people were asked: half of its words may be new.
bool IsSameText(std::string_view before, std::string_view now);

// The graph labels and the marks of correct answers go with the answers that they were made for.
void FollowAnswers(const tWCHOICE0x04_tag& before, tWCHOICE0x04_tag& now);
