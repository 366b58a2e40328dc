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
bool ItemMeanings::Meaning::HoldsIn(const Meaning& there) const
{
    const MovedAnswers answers(Choice, there.Choice, Wording::Taken);
    return _strcompact(Text) == _strcompact(there.Text) && KindOf(Choice) == KindOf(there.Choice) &&
           ((answers.Moved | answers.Reworded | answers.Abstained) & getMinMaxKeyset(Choice, Choice.AbstainMode))
               .none();
}

bool ItemMeanings::Holds(const Meanings& here, const Meanings& there, int id)
{
    const auto one = here.find(id), other = there.find(id);
    return one != here.end() && other != there.end() && one->second.HoldsIn(other->second);
}

std::string ItemMeanings::TextOf(int item) const
{
    const auto found = Items.find(item);
    return found == Items.end() ? "" : found->second.Text;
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

bool ItemMeanings::Agrees(const ItemMeanings& other, const PollRecordHeader& votes) const
{
    const bool isPair = votes.Kind == pollkind::PairedComparison && votes.Variant == votevariant::Raw;
    return Holds(Items, other.Items, votes.ItemId) && (!isPair || Holds(Items, other.Items, votes.SecondId)) &&
           (votes.CriterionId < 0 || Holds(Criteria, other.Criteria, votes.CriterionId));
}

bool ItemMeanings::AreAllIn(const Meanings& here, const Meanings& there)
{
    return std::ranges::all_of(here, [&](const auto& one) { return Holds(here, there, one.first); });
}

bool ItemMeanings::AreAllIn(const ItemMeanings& other) const
{
    return AreAllIn(Items, other.Items) && AreAllIn(Criteria, other.Criteria);
}
