/*
 * Lets the shared views work on a list's criteria as if they were general scaled items. Calls that
 * change a record turn the item into a ChoicePrompt, let the document or a dialog work on it, and
 * turn it back if that succeeds. AsCriterionOf holds this round trip in one place for loading,
 * saving, templates and behaviours; the remaining methods pass straight on to the document.
 */
#include "app/list/views/lst_criteria.h"

#include "app/list/data/lst_document.h"
#include "app/list/dialogs/lst_behavior_sheets.h"

namespace dialog {
constexpr uint32_t Name = 1658;
}

namespace text {
constexpr uint32_t NameCaption = 18914, NamePrompt = 18915, SaveChanges = 18934, NoEditor = 18962, DefaultName = 18964;
constexpr uint32_t KeysNotRising = 18973, KeysChanged = 19005, BadLowestKey = 19006, BadHighestKey = 19007,
                   KeysHaveVotes = 42001;
constexpr uint32_t DestroyVotes = 19004, SaveIntoCopy = 19051, NoLabels = 19035;
} // namespace text

namespace {

// Several entries share one text, such as NoEditor for both editors and SaveChanges for criterion
// and labels, so rewording one of these texts changes more than one message.
constexpr ScaledItemTexts texts{
    .EditorView = viewid::CriterionEditor,
    .Saved = vn::CriterionSaved,
    .NameDialog = dialog::Name,
    .NameCaption = text::NameCaption,
    .NamePrompt = text::NamePrompt,
    .DefaultName = text::DefaultName,
    .SaveChanges = text::SaveChanges,
    .SaveLabels = text::SaveChanges,
    .NoLabels = text::NoLabels,
    .DestroyVotes = text::DestroyVotes,
    .OtherDataSet = text::OtherDataSetHasVotes,
    .SaveIntoCopy = text::SaveIntoCopy,
    .NoEditor = text::NoEditor,
    .NoLabelEditor = text::NoEditor,
    .TooManyBars = text::TooManyBars,
    .Keys = {text::KeysNotRising, text::BadLowestKey, text::BadHighestKey, text::KeysChanged, text::KeysHaveVotes},
    .NoHighestKey = text::BadHighestKey,
};

// Fields that the shared views need stand beside the full record in Choice. A new field of this
// sort has to be added here and, if the views may change it, in AsCriterion too.
ScaledItems::Item AsItem(const ChoicePrompt& criterion)
{
    return {.Id = criterion.Id,
            .Name = criterion.Name,
            .Choice = criterion,
            .Order = criterion.Order,
            .Prompt = criterion.Prompt,
            .Active = criterion.Active,
            .Kind = criterion.Kind,
            .Subsets = criterion.Subsets};
}

// Lets `change` work on the item as the criterion that it is.
template <class Change>
bool AsCriterionOf(ScaledItems::Item& item, Change change)
{
    // The change works on a copy. If it reports false, as after a failed load, the caller's item
    // stays exactly as it was.
    ChoicePrompt criterion = LstCriteria::AsCriterion(item);
    if (!change(criterion))
        return false;
    item = AsItem(criterion);
    return true;
}

} // namespace

LstCriteria::LstCriteria(ListSetDocument& document) : ScaledItems(document, texts), List(document) {}

ChoicePrompt LstCriteria::AsCriterion(const Item& item)
{
    // Id, Name, Order and Subsets of the item win over what its Choice holds. Active and Kind are
    // not carried over separately, so a change made to those two fields of the item alone does not
    // get through.
    ChoicePrompt criterion{item.Choice, item.Prompt};
    criterion.Id = item.Id;
    criterion.Name = item.Name;
    criterion.Order = item.Order;
    criterion.Subsets = item.Subsets;
    return criterion;
}

int LstCriteria::Count()
{
    return List.GetCritCount();
}

std::vector<tWPICKEMNAME_tag> LstCriteria::LoadNames()
{
    return List.GetCritNames();
}

bool LstCriteria::SavePlaces(std::span<const tWPICKEMNAME_tag> names)
{
    return List.SaveCritPlaces(names);
}

bool LstCriteria::Load(int id, Item& item)
{
    return AsCriterionOf(item, [&](ChoicePrompt& one) { return List.LoadCritRecord(id, one, one.Prompt); });
}

void LstCriteria::MakeNew(Item& item, int kind)
{
    ChoicePrompt criterion;
    // The general defaults go first and the list's own defaults for this kind go over them; the
    // other way round would wipe out the latter.
    defaultChoice0x04(criterion, criterion.Prompt, -1);
    List.InitCritDefaults(criterion, kind);
    item = AsItem(criterion);
}

bool LstCriteria::Save(Item& item, Side side)
{
    const auto save = [&](ChoicePrompt& one) {
        // Tell::Nobody holds the notice back at this point, because the id is still in the local
        // criterion. If saving gives a new criterion the id 7, AsItem first copies the 7 into the
        // item, and then the notice below goes out with it.
        return List.SaveCritRecord(one, one.Prompt, side, KeepPlace::Yes, GraphedDoc::Tell::Nobody);
    };
    if (!AsCriterionOf(item, save))
        return false;
    List.NotifyViews(vn::CriterionSaved, item.Id); // now that its editor knows its id
    return true;
}

bool LstCriteria::Delete(int id)
{
    return List.DeleteCritRecord(id);
}

bool LstCriteria::RunTemplate(TWindow* parent, Item& item, TemplateAction action, bool)
{
    // The last parameter has no name because a list treats templates alike inside and outside the
    // editor.
    return AsCriterionOf(item, [&](ChoicePrompt& one) { return CritTemplate(parent, one, one.Prompt, action); });
}

bool LstCriteria::RunBehaviors(TWindow* parent, Item& item)
{
    return AsCriterionOf(item, [&](ChoicePrompt& one) { return RunCritBehSheet(List, one, one.Prompt, parent); });
}

bool LstCriteria::SaveBehaviors()
{
    return List.SaveBehaviors();
}

bool LstCriteria::ShowsKeyNumbers() const
{
    return !List.Behaviors.HideKeyNumbers;
}

bool LstCriteria::ShowsCounts() const
{
    // FreqMode is also what the graph view reads and writes as its counts setting, so a change
    // made there shows here as well.
    return List.Behaviors.FreqMode != 0;
}
