#include "core/util/meeting/moved_answers.h"

#include "core/richtext/rtf/rtf2plain.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/strings.h"
#include "platform/host/text.h"

#include <algorithm>
#include <numeric>
#include <ranges>
#include <sstream>
#include <vector>

namespace {

using Answers = std::array<std::string, 11>;

// In small letters, without the punctuation around them. A text without any word counts as one.
std::vector<std::string> WordsOf(const std::string& text)
{
    std::vector<std::string> words;
    std::istringstream parts(host::Lower(text));
    for (std::string word; parts >> word;) {
        word.erase(word.find_last_not_of(".,;:!?\"')") + 1);
        word.erase(0, word.find_first_not_of("\"'("));
        if (!word.empty())
            words.push_back(word);
    }
    return words.empty() ? std::vector{_strcompact(text)} : words;
}

// Two letters were exchanged, or one of a longer word was put in, left out or replaced. The beginning is seldom
// mistyped, and makes another word of it: "right" and "night".
bool IsMendedWord(const std::string& before, const std::string& now)
{
    constexpr size_t longer = 5;
    const size_t same = size_t(std::ranges::mismatch(before, now).in1 - before.begin());
    std::string old = before.substr(same), fresh = now.substr(same);
    while (!old.empty() && !fresh.empty() && old.back() == fresh.back()) {
        old.pop_back();
        fresh.pop_back();
    }
    const bool isOneLetter = std::max(old.size(), fresh.size()) <= 1 && std::max(before.size(), now.size()) >= longer;
    const bool areExchanged = old.size() == 2 && std::ranges::equal(old, std::views::reverse(fresh));
    return before == now ||
           (same > 0 && (isOneLetter || areExchanged) && (before + now).find_first_of("0123456789") == before.npos);
}

bool SharesMostWords(const std::string& before, const std::string& now)
{
    const std::vector<std::string> old = WordsOf(before), words = WordsOf(now);
    const auto shared = std::ranges::count_if(
        old, [&](const std::string& word) { return !word.empty() && std::ranges::count(words, word) > 0; });
    return size_t(shared) * 2 > std::min(old.size(), words.size());
}

// Of a rating, what its text says behind the mark of each key: "@1@ is poor, @5@ is excellent".
Answers AnswersOfRating(const std::string& text, KeyRange keys)
{
    Answers answers;
    for (int key = std::max(keys.Low, 0); key <= std::min<int>(keys.High, answers.size() - 1); ++key) {
        std::vector<std::string> marks = {std::to_string(key) + '@'};
        if (key == keys.Low)
            marks.emplace_back("l@");
        if (key == keys.High)
            marks.emplace_back("h@");
        for (const std::string& mark : marks)
            if (const size_t at = text.find('@' + mark); at != text.npos) {
                const size_t from = at + 1 + mark.size();
                answers[size_t(key)] = text.substr(from, text.find('@', from) - from);
            }
    }
    return answers;
}

bool IsRating(const tWCHOICE0x04_tag& choice)
{
    return choice.Kind == pollkind::MaximumKey;
}

bool IsPair(const tWCHOICE0x04_tag& choice)
{
    return choice.Kind == pollkind::PairedComparison;
}

// On these scales every vote is read against the whole scale.
bool IsAnotherScale(const tWCHOICE0x04_tag& before, const tWCHOICE0x04_tag& now)
{
    return IsRating(before) != IsRating(now) || IsPair(before) != IsPair(now) ||
           (IsRating(now) && getMinMaxKey(before) != getMinMaxKey(now));
}

KeySet KeysOf(const tWCHOICE0x04_tag& choice)
{
    return getMinMaxKeyset(choice, 0);
}

} // namespace

std::string QuestionText(const tWQUESTION0x01_tag& question)
{
    if (!IsRating(question.Choice))
        return Rtf2Plain().Convert(question.Stem.Text);
    const std::string text = Rtf2Plain().Convert(question.Choice.KeyLabels);
    return text.substr(0, text.find('@'));
}

Answers AnswersOf(const tWCHOICE0x04_tag& choice)
{
    const KeyRange keys = getMinMaxKey(choice);
    tWCHOICE0x04_tag plain = choice;
    if (IsPair(choice)) {
        const auto sides = getChoiceLabelsCompare(choice);
        return {"", Rtf2Plain().Convert(sides[0]), Rtf2Plain().Convert(sides[1])};
    }
    plain.KeyLabels = Rtf2Plain().Convert(choice.KeyLabels);
    if (IsRating(choice))
        return AnswersOfRating(plain.KeyLabels.Str(), keys);
    Answers answers;
    const int last = std::min<int>(keys.High, answers.size() - 1);
    std::ranges::move(getChoiceLabels(plain, keys.Low, last), answers.begin() + keys.Low);
    return answers;
}

bool IsSameText(const std::string& before, const std::string& now, Wording wording)
{
    const std::vector<std::string> old = WordsOf(before), words = WordsOf(now);
    const auto letters = [](const std::vector<std::string>& all) {
        return std::accumulate(all.begin(), all.end(), std::string());
    };
    return letters(old) == letters(words) ||
           (wording == Wording::Typed && std::ranges::equal(old, words, IsMendedWord));
}

MovedAnswers::MovedAnswers(const tWCHOICE0x04_tag& before, const tWCHOICE0x04_tag& now, Wording wording)
{
    Was.fill(-1);
    const auto abstains = [](const tWCHOICE0x04_tag& choice, size_t key) {
        return IsAbstention(int(key), choice.AbstainMode, getMinMaxKey(choice));
    };
    for (size_t key = 0; key < Abstained.size(); ++key)
        Abstained[key] = abstains(before, key) != abstains(now, key);
    if (IsAnotherScale(before, now)) {
        Moved.set();
        return;
    }
    const KeySet had = KeysOf(before), has = KeysOf(now);
    const Answers old = AnswersOf(before), answers = AnswersOf(now);
    KeySet left = had; // whose answer has not been found yet
    const auto take = [&](size_t key, size_t from) {
        Was[key] = int(from);
        left.reset(from);
    };
    for (size_t key = 0; key < Was.size(); ++key)
        if (had[key] && has[key] && IsSameText(old[key], answers[key], Wording::Taken))
            take(key, key);
    for (size_t key = 0; key < Was.size(); ++key)
        for (size_t from = 0; from < Was.size() && has[key] && Was[key] < 0; ++from)
            if (left[from] && !answers[key].empty() && IsSameText(old[from], answers[key], Wording::Taken))
                take(key, from);
    const auto reword = [&](size_t key, size_t from) {
        take(key, from);
        Reworded[key] = !IsSameText(old[from], answers[key], wording);
    };
    // Others have moved and were reworded, too.
    for (size_t key = 0; key < Was.size(); ++key)
        for (size_t from = 0; from < Was.size() && has[key] && Was[key] < 0; ++from)
            if (left[from] && SharesMostWords(old[from], answers[key]) &&
                !(left[key] && SharesMostWords(old[key], answers[key])))
                reword(key, from);
    for (size_t key = 0; key < Was.size(); ++key)
        if (has[key] && Was[key] < 0 && left[key])
            reword(key, key);
    for (size_t key = 0; key < Was.size(); ++key)
        Moved[key] = (had[key] || has[key]) && Was[key] != int(key);
}

void FollowAnswers(const tWCHOICE0x04_tag& before, tWCHOICE0x04_tag& now, bool isOtherQuestion)
{
    const MovedAnswers answers(before, now);
    const KeyRange keys = getMinMaxKey(now), old = getMinMaxKey(before);
    const std::vector<std::string> labels = getChoiceBarLabels(before, old.Low, old.High);
    std::vector<std::string> own(size_t(std::max(keys.High - keys.Low + 1, 0)));
    int correct = 0;
    for (int key = keys.Low; key <= std::min<int>(keys.High, answers.Was.size() - 1); ++key)
        if (const int was = answers.Was[size_t(key)]; was >= 0) {
            const bool isReworded = answers.Reworded[size_t(key)];
            if (!(isReworded && isOtherQuestion))
                correct |= (before.CorrectKeys >> was & 1) << key;
            if (!isReworded)
                own[size_t(key - keys.Low)] = labels[size_t(was - old.Low)];
        }
    now.CorrectKeys = int16_t(correct);
    if (!_strcompact(before.BarLabels).empty())
        setChoiceBarLabels(now, own, keys.Low, keys.High);
}
