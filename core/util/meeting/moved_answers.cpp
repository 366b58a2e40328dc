#include "core/util/meeting/moved_answers.h"

#include "core/richtext/rtf/rtf2plain.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/strings.h"
#include "records/poll_kind.h"

#include <algorithm>

std::array<std::string, 11> AnswersOf(const tWCHOICE0x04_tag& choice)
{
    std::array<std::string, 11> answers;
    if (choice.Kind == pollkind::MaximumKey || choice.Kind == pollkind::PairedComparison)
        return answers;
    tWCHOICE0x04_tag plain = choice;
    plain.KeyLabels = Rtf2Plain().Convert(choice.KeyLabels);
    const KeyRange keys = getMinMaxKey(choice);
    std::ranges::move(getChoiceLabels(plain, keys.Low, std::min<int>(keys.High, answers.size() - 1)),
                      answers.begin() + keys.Low);
    return answers;
}

std::map<int, int> MovedAnswers(const tWCHOICE0x04_tag& before, const tWCHOICE0x04_tag& now)
{
    const auto old = AnswersOf(before), answers = AnswersOf(now);
    std::map<int, int> moved;
    for (size_t key = 0; key < old.size(); ++key)
        for (size_t other = 0; other < old.size() && !old[key].empty() && answers[key] != old[key]; ++other)
            if (answers[other] == old[key] && answers[other] != old[other])
                moved.emplace(int(key), int(other));
    return moved;
}

bool MovesVotes(const tWCHOICE0x04_tag& before, const tWCHOICE0x04_tag& now)
{
    const KeyRange old = getMinMaxKey(before), keys = getMinMaxKey(now);
    if (before.Kind == pollkind::MaximumKey)
        return old != keys;
    const int abstained = getAbstainKey(before.AbstainMode);
    return now.LabelCount < before.LabelCount || keys.Low != old.Low ||
           (abstained > old.High && abstained <= keys.High) || !MovedAnswers(before, now).empty();
}

void FollowAnswers(const tWCHOICE0x04_tag& before, tWCHOICE0x04_tag& now)
{
    constexpr int lastKey = 10;
    const KeyRange old = getMinMaxKey(before), keys = getMinMaxKey(now);
    const std::map<int, int> moved = MovedAnswers(before, now);

    int correct = before.CorrectKeys;
    for (const auto& [from, to] : moved)
        correct &= ~(1 << from | 1 << to);
    for (const auto& [from, to] : moved)
        correct |= (before.CorrectKeys >> from & 1) << to;
    now.CorrectKeys = int16_t(correct & ((2 << std::clamp(keys.High, 0, lastKey)) - 1));

    if (_strclip(before.BarLabels).empty())
        return;
    // The first is that of the lowest key.
    const std::vector<std::string> typed = getChoiceBarLabels(before, 0, lastKey);
    std::vector<std::string> labels = typed;
    for (const auto& [from, to] : moved)
        labels[size_t(from - old.Low)].clear();
    for (const auto& [from, to] : moved)
        labels[size_t(to - keys.Low)] = typed[size_t(from - old.Low)];
    setChoiceBarLabels(now, labels, keys.Low, keys.High);
}
