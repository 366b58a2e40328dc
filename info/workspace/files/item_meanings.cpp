#include "info/workspace/files/item_meanings.h"

#include "core/richtext/rtf/rtf2plain.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/choice_keys.h"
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

std::string KeysOf(const tWCHOICE0x04_tag& choice)
{
    // A mark at the correct answer changes no vote.
    const int kind = choice.Kind == pollkind::CorrectAnswer ? pollkind::LabelChoices : choice.Kind;
    const auto [low, high] = getMinMaxKey(choice);
    std::string keys;
    for (int number : {kind, low, high, int(choice.AbstainMode)})
        keys += '\n' + std::to_string(number);
    return keys + '\n' + Plain(choice.KeyLabels);
}

} // namespace

// How a text looks, and where its lines end, does not matter.
bool ItemMeanings::Meaning::operator==(const Meaning& other) const
{
    return _strcompact(Text) == _strcompact(other.Text) && Keys == other.Keys;
}

bool ItemMeanings::AreSame(const Meanings& some, const Meanings& others, int id)
{
    const auto one = some.find(id), other = others.find(id);
    return one != some.end() && other != others.end() && one->second == other->second;
}

std::string ItemMeanings::TextOf(int item) const
{
    const auto found = Items.find(item);
    return found == Items.end() ? "" : found->second.Text;
}

bool ItemMeanings::Load(const FileSetManager& set)
{
    Items.clear();
    Criteria.clear();
    if (set.GetTool() == tool::List) {
        StemRecordContainer items;
        ChoiceRecordContainer criteria;
        if (getAllStems(set.GetStemPath(), items) < filecode::Nothing ||
            getAllChoices(set.GetChoicePath(), criteria) < filecode::Nothing)
            return false;
        for (const tWSTEM0x01_tag& item : items)
            Items[item.Id] = {Plain(item.Text), ""};
        for (const ChoicePrompt& criterion : criteria)
            Criteria[criterion.Id] = {Plain(criterion.Prompt.Text), KeysOf(criterion)};
        return true;
    }
    QstRecordContainer questions;
    if ((set.GetTool() != tool::Question && set.GetTool() != tool::Group) ||
        getAllQuestions(set.GetDefPath(), set.GetStemExt(), set.GetChoiceExt(), questions) < filecode::Nothing)
        return false;
    for (const tWQUESTION0x01_tag& question : questions)
        Items[question.Id] = {Plain(question.Stem.Text), KeysOf(question.Choice)};
    return true;
}

bool ItemMeanings::Agrees(const ItemMeanings& other, const PollRecordHeader& votes) const
{
    const bool isPair = votes.Kind == pollkind::PairedComparison && votes.Variant == votevariant::Raw;
    return AreSame(Items, other.Items, votes.ItemId) && (!isPair || AreSame(Items, other.Items, votes.SecondId)) &&
           (votes.CriterionId < 0 || AreSame(Criteria, other.Criteria, votes.CriterionId));
}

bool ItemMeanings::AreAllIn(const Meanings& some, const Meanings& others)
{
    return std::ranges::all_of(some, [&](const auto& one) { return AreSame(some, others, one.first); });
}

bool ItemMeanings::AreAllIn(const ItemMeanings& other) const
{
    return AreAllIn(Items, other.Items) && AreAllIn(Criteria, other.Criteria);
}
