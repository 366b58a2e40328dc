/*
 * Reduces the items of a file set to comparable text, and tells whether votes taken with one copy
 * of the set still count with another. Load reads the files and hands the records to one of the
 * Take overloads, which refill both maps by id. The comparing methods then look up the same id in
 * two such objects through IsIn, so both must be filled first. Question and group sets leave
 * Criteria empty.
 */
#include "info/workspace/files/item_meanings.h"

#include "core/richtext/rtf/rtf2plain.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/questions.h"
#include "info/workspace/files/file_set_manager.h"
#include "records/votes.h"

#include <algorithm>

namespace {

std::string Plain(std::string_view richText)
{
    return Rtf2Plain().Convert(richText);
}

} // namespace

// A criterion is asked by its name. A question's is only a title, and a mark at its correct answer changes no vote.
bool ItemMeanings::Meaning::operator==(const Meaning& there) const
{
    // Labels are compared as plain text, so a mere change of font keeps the votes. Name is left
    // out on purpose; for a criterion, Take has put it into Text.
    return Text == there.Text && Plain(Choice.KeyLabels) == Plain(there.Choice.KeyLabels) &&
           getMinMaxKey(Choice) == getMinMaxKey(there.Choice);
}

std::string ItemMeanings::TextOf(int item, int criterion) const
{
    const auto found = Items.find(item);
    const auto asked = Criteria.find(criterion);
    // An unknown criterion, like the default -1, is left out without a word. Item "Price" with
    // criterion "Cost" gives "Price (Cost)".
    if (found == Items.end())
        return "";
    return found->second.Text + (asked == Criteria.end() ? "" : " (" + asked->second.Name + ")");
}

bool ItemMeanings::Load(const FileSetManager& set)
{
    if (set.GetTool() == tool::List) {
        StemRecordContainer items;
        ChoiceRecordContainer criteria;
        // Codes below Nothing are the failures. The maps are touched only after both reads went
        // well, so a failed Load keeps the earlier content.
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
        // For this kind the key labels stand as the text, so a reworded stem alone does not part
        // two copies.
        const bool isRating = question.Choice.Kind == pollkind::MaximumKey;
        Items[question.Id] = {question.Name.Str(),
                              Plain(isRating ? question.Choice.KeyLabels.Str() : question.Stem.Text.Str()),
                              question.Choice};
    }
}

void ItemMeanings::Take(std::span<const tWSTEM0x01_tag> items, std::span<const ChoicePrompt> criteria)
{
    Items.clear();
    Criteria.clear();
    // Items of a list get an empty Choice, which leaves their text to decide.
    for (const tWSTEM0x01_tag& item : items)
        Items[item.Id] = {"", Plain(item.Text), {}};
    for (const ChoicePrompt& criterion : criteria)
        Criteria[criterion.Id] = {criterion.Name.Str(), criterion.Name.Str() + '\n' + Plain(criterion.Prompt.Text),
                                  criterion};
}

bool ItemMeanings::IsIn(const Meanings& here, const Meanings& there, int id)
{
    const auto own = here.find(id), other = there.find(id);
    return own != here.end() && other != there.end() && own->second == other->second;
}

bool ItemMeanings::Agrees(const ItemMeanings& other, const PollRecordHeader& votes) const
{
    // SecondId counts only in raw paired comparisons, and a negative CriterionId means that there
    // is no criterion to check.
    const bool isPair = votes.Kind == pollkind::PairedComparison && votes.Variant == votevariant::Raw;
    return IsIn(Items, other.Items, votes.ItemId) && (!isPair || IsIn(Items, other.Items, votes.SecondId)) &&
           (votes.CriterionId < 0 || IsIn(Criteria, other.Criteria, votes.CriterionId));
}

std::string ItemMeanings::LackingIn(const ItemMeanings& other, const PollRecordHeader& votes) const
{
    // Ask this only after Agrees said false: when criterion and first item both match, the second
    // item is named without another check.
    const auto criterion = Criteria.find(votes.CriterionId);
    if (criterion != Criteria.end() && !IsIn(Criteria, other.Criteria, votes.CriterionId))
        return criterion->second.Name;
    return TextOf(IsIn(Items, other.Items, votes.ItemId) ? votes.SecondId : votes.ItemId);
}

// One direction only: items that the other set has in addition do not matter, and an empty set is
// in every other.
bool ItemMeanings::AreAllIn(const ItemMeanings& other) const
{
    const auto areIn = [](const Meanings& here, const Meanings& there) {
        return std::ranges::all_of(here, [&](const auto& one) { return IsIn(here, there, one.first); });
    };
    return areIn(Items, other.Items) && areIn(Criteria, other.Criteria);
}
