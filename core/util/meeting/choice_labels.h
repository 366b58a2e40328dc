#pragma once
// The labels of keys and bars. They are plain texts here, each followed by a line feed: of a stored choice, take the
// copy without rich text.

#include "records/question.h"

#include <array>
#include <span>
#include <string>
#include <vector>

// One label for each key or bar from first to last; those that are missing are empty.
std::vector<std::string> getChoiceLabels(const tWCHOICE0x04_tag& choice, int first, int last);
std::vector<std::string> getChoiceBarLabels(const tWCHOICE0x04_tag& choice, int first, int last);

// Store the labels from first to last, as far as there is room for them.
void putChoiceLabels(tWCHOICE0x04_tag& choice, std::span<const std::string> labels, int first, int last);
void setChoiceBarLabels(tWCHOICE0x04_tag& choice, std::span<const std::string> labels, int first, int last);

// The two sides of a paired comparison.
std::array<std::string, 2> getChoiceLabelsCompare(const tWCHOICE0x04_tag& choice);

// Of a question that puts people into groups: a label for each group, taken from its rich text.
std::vector<std::string> getGroupChoices(const tWQUESTION0x01_tag& question);
inline std::vector<std::string> getGroupLabels(const tWQUESTION0x01_tag& question, int first, int last)
{
    return getChoiceLabels(question.Choice, first, last);
}
inline std::vector<std::string> getGroupBarLabels(const tWQUESTION0x01_tag& question, int first, int last)
{
    return getChoiceBarLabels(question.Choice, first, last);
}
// "Region: North"; group 0 is everybody.
std::string getGroupAxisLabel(const tWQUESTION0x01_tag& question, int group);
