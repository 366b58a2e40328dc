#include "core/util/meeting/moved_answers.h"

#include "core/richtext/rtf/rtf2plain.h"
#include "core/util/meeting/choice_labels.h"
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
