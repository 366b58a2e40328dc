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

// Under the same number, what differs was edited since, and the editor has let pass a word that was only mended.
bool ItemMeanings::Holds(const Meanings& here, const Meanings& there, int id)
{
    const auto one = here.find(id), other = there.find(id);
    return one != here.end() && other != there.end() && one->second.HoldsIn(other->second, Wording::Typed);
}

std::string ItemMeanings::TextOf(int item) const
{
    const auto found = Items.find(item);
    return found == Items.end() ? "" : found->second.Text;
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
        const std::string text = QuestionText(question);
        Items[question.Id] = {_isBlank(text) ? question.Name.Str() : text, question.Choice};
    }
}

void ItemMeanings::Take(std::span<const tWSTEM0x01_tag> items, std::span<const ChoicePrompt> criteria)
{
    Items.clear();
    Criteria.clear();
    for (const tWSTEM0x01_tag& item : items)
        Items[item.Id] = {Plain(item.Text), {}};
    for (const ChoicePrompt& criterion : criteria)
        Criteria[criterion.Id] = {Plain(criterion.Prompt.Text) + '\n' + QuestionText({.Choice = criterion}), criterion};
}

// Of several that are the same, only the number tells which one is meant.
std::optional<int> ItemMeanings::NumberIn(const ItemMeanings& other, int item) const
{
    const auto own = Items.find(item);
    if (own == Items.end())
        return {};
    if (Holds(Items, other.Items, item))
        return item;
    const auto isSame = [&](const auto& there) { return own->second.HoldsIn(there.second, Wording::Taken); };
    const auto found = std::ranges::find_if(other.Items, isSame);
    if (_isBlank(own->second.Text) || found == other.Items.end() || std::ranges::count_if(other.Items, isSame) > 1 ||
        std::ranges::count_if(Items,
                              [&](const auto& one) { return one.second.HoldsIn(found->second, Wording::Taken); }) > 1)
        return {};
    return found->first;
}

bool ItemMeanings::Agrees(const ItemMeanings& other, const PollRecordHeader& votes) const
{
    PollRecordHeader there = votes;
    return Find(other, there) && there.ItemId == votes.ItemId && there.SecondId == votes.SecondId;
}

// Criteria often share their words, and only their names differ.
bool ItemMeanings::Find(const ItemMeanings& other, PollRecordHeader& votes) const
{
    const bool isPair = votes.Kind == pollkind::PairedComparison && votes.Variant == votevariant::Raw;
    const std::optional<int> item = NumberIn(other, votes.ItemId);
    const std::optional<int> second = isPair ? NumberIn(other, votes.SecondId) : int(votes.SecondId);
    if (!item || !second || (votes.CriterionId >= 0 && !Holds(Criteria, other.Criteria, votes.CriterionId)))
        return false;
    votes.ItemId = int16_t(*item);
    votes.SecondId = int16_t(*second);
    return true;
}

std::string ItemMeanings::LackingIn(const ItemMeanings& other, const PollRecordHeader& votes) const
{
    const auto criterion = Criteria.find(votes.CriterionId);
    if (criterion != Criteria.end() && !Holds(Criteria, other.Criteria, votes.CriterionId))
        return criterion->second.Choice.Name.Str();
    return TextOf(NumberIn(other, votes.ItemId) ? votes.SecondId : votes.ItemId);
}

bool ItemMeanings::AreAllIn(const Meanings& here, const Meanings& there)
{
    return std::ranges::all_of(here, [&](const auto& one) { return Holds(here, there, one.first); });
}

bool ItemMeanings::AreAllIn(const ItemMeanings& other) const
{
    return AreAllIn(Items, other.Items) && AreAllIn(Criteria, other.Criteria);
}
