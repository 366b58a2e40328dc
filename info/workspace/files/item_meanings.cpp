#include "info/workspace/files/item_meanings.h"

#include "core/richtext/rtf/rtf2plain.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/moved_answers.h"
#include "core/util/strings.h"
#include "info/datafiles/tools/questions.h"
#include "info/workspace/files/file_set_manager.h"
#include "records/votes.h"

#include <algorithm>

namespace {

std::string Plain(std::string_view richText)
{
    return Rtf2Plain().Convert(richText);
}

// A mark at the correct answer changes no vote.
int KindOf(const tWCHOICE0x04_tag& choice)
{
    return choice.Kind == pollkind::CorrectAnswer ? pollkind::LabelChoices : choice.Kind;
}

} // namespace

// How a text looks, and where its lines end, does not matter. There may be more answers than here.
bool ItemMeanings::Meaning::HoldsIn(const Meaning& there, Wording wording) const
{
    if (!IsSameText(Text, there.Text, wording) || KindOf(Choice) != KindOf(there.Choice))
        return false;
    const MovedAnswers answers(Choice, there.Choice, wording);
    return ((answers.Moved | answers.Reworded | answers.Abstained) & getMinMaxKeyset(Choice, Choice.AbstainMode))
        .none();
}

bool ItemMeanings::Meaning::IsNamesakeOf(const Meaning& there) const
{
    return IsSameText(Name, there.Name, Wording::Taken) && HoldsIn(there, Wording::Taken);
}

std::string ItemMeanings::TextOf(int item, int criterion) const
{
    const auto found = Items.find(item);
    const auto asked = Criteria.find(criterion);
    if (found == Items.end())
        return "";
    return found->second.Text + (asked == Criteria.end() ? "" : " (" + asked->second.Name + ")");
}

bool ItemMeanings::HasCorrectAnswer(int item) const
{
    const auto found = Items.find(item);
    return found != Items.end() && found->second.Choice.Kind == pollkind::CorrectAnswer;
}

bool ItemMeanings::Load(const FileSetManager& set)
{
    if (set.GetTool() == tool::List) {
        StemRecordContainer items;
        ChoiceRecordContainer criteria;
        if (getAllStems(set.GetStemPath(), items) < filecode::Nothing ||
            getAllChoices(set.GetChoicePath(), criteria) < filecode::Nothing)
            return false;
        Take(items.GetArray(), criteria.GetArray());
        return true;
    }
    QstRecordContainer questions;
    if ((set.GetTool() != tool::Question && set.GetTool() != tool::Group) ||
        getAllQuestions(set.GetDefPath(), set.GetStemExt(), set.GetChoiceExt(), questions) < filecode::Nothing)
        return false;
    Take(questions.GetArray());
    return true;
}

void ItemMeanings::Take(std::span<const tWQUESTION0x01_tag> questions)
{
    Items.clear();
    Criteria.clear();
    for (const tWQUESTION0x01_tag& question : questions) {
        const std::string name = question.Name.Str(), text = QuestionText(question);
        Items[question.Id] = {name, _isBlank(text) ? name : text, question.Choice};
    }
}

void ItemMeanings::Take(std::span<const tWSTEM0x01_tag> items, std::span<const ChoicePrompt> criteria)
{
    Items.clear();
    Criteria.clear();
    for (const tWSTEM0x01_tag& item : items)
        Items[item.Id] = {"", Plain(item.Text), {}};
    for (const ChoicePrompt& criterion : criteria) {
        Meaning& meaning = Criteria[criterion.Id] = {criterion.Name.Str(), "", criterion};
        for (const std::string& words :
             {meaning.Name, Plain(criterion.Prompt.Text), QuestionText({.Choice = criterion})})
            if (!_isBlank(words))
                meaning.Text += (meaning.Text.empty() ? "" : "\n") + words;
    }
}

// Several may ask the same: then their names tell which one is meant, or else only the number.
std::optional<int> ItemMeanings::NumberIn(const Meanings& here, const Meanings& there, int id)
{
    const auto own = here.find(id), sameNumber = there.find(id);
    if (own == here.end())
        return {};
    if (sameNumber != there.end() && own->second.IsNamesakeOf(sameNumber->second))
        return id;
    const auto onlyOne = [&](auto isSame) -> std::optional<int> {
        const auto isThere = [&](const auto& other) { return isSame(own->second, other.second); };
        const auto found = std::ranges::find_if(there, isThere);
        if (_isBlank(own->second.Text) || found == there.end() || std::ranges::count_if(there, isThere) > 1 ||
            std::ranges::count_if(here, [&](const auto& one) { return isSame(one.second, found->second); }) > 1)
            return {};
        return found->first;
    };
    const auto isNamesake = [](const Meaning& one, const Meaning& other) { return one.IsNamesakeOf(other); };
    if (const std::optional<int> namesake = onlyOne(isNamesake))
        return namesake;
    // What differs under the same number was edited since, and the editor has let pass a word that was only mended.
    const auto keepsNumber = [&](int number) {
        const auto one = here.find(number), other = there.find(number);
        return one != here.end() && other != there.end() && one->second.HoldsIn(other->second, Wording::Typed) &&
               std::ranges::none_of(here, [&](const auto& any) { return isNamesake(any.second, other->second); });
    };
    if (keepsNumber(id))
        return id;
    const std::optional<int> sameWords =
        onlyOne([](const Meaning& one, const Meaning& other) { return one.HoldsIn(other, Wording::Taken); });
    return sameWords && !keepsNumber(*sameWords) ? sameWords : std::nullopt;
}

bool ItemMeanings::Agrees(const ItemMeanings& other, const PollRecordHeader& votes) const
{
    PollRecordHeader there = votes;
    return Find(other, there) && there.ItemId == votes.ItemId && there.SecondId == votes.SecondId &&
           there.CriterionId == votes.CriterionId;
}

bool ItemMeanings::Find(const ItemMeanings& other, PollRecordHeader& votes) const
{
    const bool isPair = votes.Kind == pollkind::PairedComparison && votes.Variant == votevariant::Raw;
    const std::optional<int> item = NumberIn(Items, other.Items, votes.ItemId);
    const std::optional<int> second = isPair ? NumberIn(Items, other.Items, votes.SecondId) : int(votes.SecondId);
    const std::optional<int> criterion =
        votes.CriterionId >= 0 ? NumberIn(Criteria, other.Criteria, votes.CriterionId) : int(votes.CriterionId);
    if (!item || !second || !criterion)
        return false;
    votes.ItemId = int16_t(*item);
    votes.SecondId = int16_t(*second);
    votes.CriterionId = int16_t(*criterion);
    return true;
}

std::string ItemMeanings::LackingIn(const ItemMeanings& other, const PollRecordHeader& votes) const
{
    const auto criterion = Criteria.find(votes.CriterionId);
    if (criterion != Criteria.end() && !NumberIn(Criteria, other.Criteria, votes.CriterionId)) {
        const auto& [name, text, scale] = criterion->second;
        return !_isBlank(name) ? name : !text.empty() ? text : Plain(scale.KeyLabels);
    }
    return TextOf(NumberIn(Items, other.Items, votes.ItemId) ? votes.SecondId : votes.ItemId);
}

bool ItemMeanings::AreAllIn(const Meanings& here, const Meanings& there)
{
    return std::ranges::all_of(here, [&](const auto& one) { return NumberIn(here, there, one.first) == one.first; });
}

bool ItemMeanings::AreAllIn(const ItemMeanings& other) const
{
    return AreAllIn(Items, other.Items) && AreAllIn(Criteria, other.Criteria);
}
