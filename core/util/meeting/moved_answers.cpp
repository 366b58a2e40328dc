#include "core/util/meeting/moved_answers.h"

#include "core/richtext/rtf/rtf2plain.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/strings.h"
#include "platform/host/text.h"

#include <algorithm>
#include <vector>

namespace {

using Answers = std::array<std::string, 11>;

bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}

std::vector<std::string> WordsOf(std::string_view text)
{
    std::vector<std::string> words(1);
    for (char c : text)
        if (host::IsLetter(c) || IsDigit(c))
            words.back() += host::LowerChar(c);
        else if (!words.back().empty())
            words.emplace_back();
    if (words.back().empty())
        words.pop_back();
    return words;
}

std::string Compact(std::string_view text)
{
    return host::Lower(_strcompact(text));
}

// But for blanks, letter case and punctuation, unless there is nothing else.
bool SaysTheSame(std::string_view a, std::string_view b)
{
    const std::vector<std::string> words = WordsOf(a);
    return words == WordsOf(b) && (!words.empty() || Compact(a) == Compact(b));
}

// How many letters must be written anew, left out, put in or exchanged with the next one.
size_t Distance(const std::string& a, const std::string& b)
{
    std::vector<std::vector<size_t>> steps(a.size() + 1, std::vector<size_t>(b.size() + 1));
    for (size_t i = 0; i <= a.size(); ++i)
        for (size_t j = 0; j <= b.size(); ++j) {
            size_t& least = steps[i][j] = std::max(i, j);
            if (i == 0 || j == 0)
                continue;
            least = std::min({steps[i - 1][j] + 1, steps[i][j - 1] + 1, steps[i - 1][j - 1] + (a[i - 1] != b[j - 1])});
            if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1])
                least = std::min(least, steps[i - 2][j - 2] + 1);
        }
    return steps[a.size()][b.size()];
}

bool IsSameWord(const std::string& a, const std::string& b)
{
    constexpr size_t aThird = 3;
    return a == b || (std::ranges::none_of(a + b, IsDigit) && Distance(a, b) * aThird < std::max(a.size(), b.size()));
}

// How many words of the shorter text stand in the other one, too.
struct WordsKept
{
    WordsKept(std::string_view before, std::string_view now)
    {
        std::vector<std::string> fewer = WordsOf(before), more = WordsOf(now);
        if (fewer.size() > more.size())
            std::swap(fewer, more);
        Fewer = fewer.size();
        for (const std::string& word : fewer) {
            const auto isSame = [&](const std::string& other) { return IsSameWord(word, other); };
            if (const auto found = std::ranges::find_if(more, isSame); found != more.end()) {
                more.erase(found);
                ++Kept;
            }
        }
    }

    size_t Fewer = 0, Kept = 0;
};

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

bool IsSameAnswer(std::string_view before, std::string_view now)
{
    const WordsKept words(before, now);
    return words.Fewer > 0 ? words.Kept == words.Fewer : SaysTheSame(before, now);
}

bool IsSameText(std::string_view before, std::string_view now)
{
    const WordsKept words(before, now);
    return words.Kept * 2 >= words.Fewer;
}

MovedAnswers::MovedAnswers(const tWCHOICE0x04_tag& before, const tWCHOICE0x04_tag& now)
{
    Was.fill(-1);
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
        if (had[key] && has[key] && SaysTheSame(old[key], answers[key]))
            take(key, key);
    for (size_t key = 0; key < Was.size(); ++key)
        for (size_t from = 0; from < Was.size() && has[key] && Was[key] < 0; ++from)
            if (left[from] && !answers[key].empty() && SaysTheSame(old[from], answers[key]))
                take(key, from);
    for (size_t key = 0; key < Was.size(); ++key)
        if (has[key] && Was[key] < 0 && left[key]) {
            take(key, key);
            Reworded[key] = !IsSameAnswer(old[key], answers[key]);
        }
    for (size_t key = 0; key < Was.size(); ++key)
        Moved[key] = (had[key] || has[key]) && Was[key] != int(key);
}

void FollowAnswers(const tWCHOICE0x04_tag& before, tWCHOICE0x04_tag& now)
{
    const MovedAnswers answers(before, now);
    const KeyRange keys = getMinMaxKey(now), old = getMinMaxKey(before);
    const std::vector<std::string> labels = getChoiceBarLabels(before, old.Low, old.High);
    std::vector<std::string> own(size_t(std::max(keys.High - keys.Low + 1, 0)));
    int correct = 0;
    for (int key = keys.Low; key <= std::min<int>(keys.High, answers.Was.size() - 1); ++key)
        if (const int was = answers.Was[size_t(key)]; was >= 0) {
            correct |= (before.CorrectKeys >> was & 1) << key;
            if (!answers.Reworded[size_t(key)])
                own[size_t(key - keys.Low)] = labels[size_t(was - old.Low)];
        }
    now.CorrectKeys = int16_t(correct);
    if (!_strcompact(before.BarLabels).empty())
        setChoiceBarLabels(now, own, keys.Low, keys.High);
}
