#include "core/util/meeting/choice_labels.h"

#include "core/richtext/rtf/rtf2plain.h"
#include "core/util/meeting/choice_keys.h"
#include "core/util/meeting/compare_labels.h"
#include "core/util/meeting/open_meeting.h"
#include "core/util/strings.h"

#include <algorithm>

namespace {

// As many lines as there are numbers from first to last.
std::vector<std::string> Lines(std::string_view text, int first, int last)
{
    std::vector<std::string> lines(size_t(std::max(last - first + 1, 0)));
    for (std::string& line : lines) {
        line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
    }
    return lines;
}

std::string Joined(std::span<const std::string> labels, int first, int last)
{
    std::string text;
    for (const std::string& label : labels.first(std::min(labels.size(), size_t(std::max(last - first + 1, 0)))))
        text += label + '\n';
    return text;
}

} // namespace

std::vector<std::string> getChoiceLabels(const tWCHOICE0x04_tag& choice, int first, int last)
{
    return Lines(choice.KeyLabels, first, last);
}

std::vector<std::string> getChoiceBarLabels(const tWCHOICE0x04_tag& choice, int first, int last)
{
    const std::string text = _strclip(choice.BarLabels);
    if (!text.empty())
        return Lines(text, first, last);
    std::vector<std::string> numbers;
    for (int number = first; number <= last; ++number)
        numbers.push_back("- " + std::to_string(number) + (number < 10 ? " - " : " -"));
    return numbers;
}

void putChoiceLabels(tWCHOICE0x04_tag& choice, std::span<const std::string> labels, int first, int last)
{
    choice.KeyLabels = Joined(labels, first, last);
}

void setChoiceBarLabels(tWCHOICE0x04_tag& choice, std::span<const std::string> labels, int first, int last)
{
    choice.BarLabels = Joined(labels, first, last);
}

std::array<std::string, 2> getChoiceLabelsCompare(const tWCHOICE0x04_tag& choice)
{
    const std::string_view text = choice.KeyLabels;
    const size_t side = text.find(_CompareSep);
    if (side == std::string_view::npos)
        return {};
    return {std::string(text.substr(0, side)), Lines(text.substr(side + _CompareSep.size()), 1, 1)[0]};
}

std::vector<std::string> getGroupChoices(const tWQUESTION0x01_tag& question)
{
    const KeyRange keys = getMinMaxKey(question.Choice);
    return Lines(Rtf2Plain().Convert(question.Choice.KeyLabels), keys.Low, keys.High);
}

std::string getGroupAxisLabel(const tWQUESTION0x01_tag& question, int group)
{
    if (question.Id == -1)
        return "";
    const std::string name = _strclip(question.Name) + ": ";
    if (group <= 0)
        return name + _MtgLabels.Labels[GraphLabel::All].Str();
    const KeyRange keys = getMinMaxKey(question.Choice);
    const std::vector<std::string> answers = getGroupChoices(question);
    if (size_t(group) > answers.size())
        return name;
    const bool own = !_strclip(question.Choice.BarLabels).empty();
    const std::string label = own ? getGroupBarLabels(question, keys.Low, keys.High)[size_t(group) - 1] : "";
    return name + (label.empty() ? answers[size_t(group) - 1] : label);
}
