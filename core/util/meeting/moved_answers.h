#pragma once
// What an edit has done to the answers of a scale. Votes are stored as keys, so an answer that no longer stands at its
// key leaves its votes to another one.

#include "core/util/meeting/choice_keys.h"
#include "records/question.h"

#include <array>
#include <string>

// Where the new words of a voted text come from tells how much may change before somebody must agree to it.
enum class Wording
{
    Typed, // also the spelling of its words, and more may follow behind a finished sentence
    Taken  // from elsewhere, such as a template: only blanks, letter case and punctuation
};
bool IsSameText(const std::string& before, const std::string& now, Wording wording = Wording::Typed);

struct MovedAnswers
{
    MovedAnswers(const tWCHOICE0x04_tag& before, const tWCHOICE0x04_tag& now, Wording wording = Wording::Typed);

    KeySet Moved;            // the answer of these keys is gone or has another key, or they had none
    KeySet Reworded;         // these have another answer in the place of theirs
    KeySet Abstained;        // these stood for abstaining and do so no more, or the other way round
    std::array<int, 11> Was; // at which key the answer of each key stood; -1 for a new one, and without an answer
};

// What people are asked, as plain text. On a scale from one key to another it stands before the first mark: "How sure,
// from @1@ hardly".
std::string QuestionText(const tWQUESTION0x01_tag& question);

// One for each key from 0 to 10, as plain text; empty where there is none.
std::array<std::string, 11> AnswersOf(const tWCHOICE0x04_tag& choice);

// The graph labels and the marks of correct answers go with the answers that they were made for. Another answer to
// another question is not the correct one because it stands in its place.
void FollowAnswers(const tWCHOICE0x04_tag& before, tWCHOICE0x04_tag& now, bool isOtherQuestion = false);
