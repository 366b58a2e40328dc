#pragma once
// Whole questions on the clipboard, of a question set or of a group set.

#include "app/common/clipboard/copy_dialog.h"
#include "app/common/clipboard/marked_text.h"
#include "records/question.h"

#include <functional>

struct QuestionFormat
{
    uint32_t Name;                  // the text that names the tool's own format
    std::span<const int16_t> Kinds; // that the tool takes
    LabelGoesOn GoesOn;
    uint32_t NotStored, NotMarked; // messages
};

std::string QuestionsAsText(std::span<const tWQUESTION0x01_tag> questions, const CopyChoice& choice);
// False, after a message, when the clipboard did not take them.
bool CopyQuestions(const QuestionFormat& format, std::span<const tWQUESTION0x01_tag> questions,
                   const CopyChoice& choice);

// Hands what the clipboard holds to `store`, as new questions for the end of the set, until that fails. Text fills
// copies of `blank`. Answers whether any was stored, and tells what went wrong.
bool PasteQuestions(const QuestionFormat& format, const tWQUESTION0x01_tag& blank, size_t mostLabels,
                    const std::function<bool(tWQUESTION0x01_tag&)>& store);
