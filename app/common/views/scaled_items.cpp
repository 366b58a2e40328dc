#include "app/common/views/scaled_items.h"

#include "app/common/data/question_set_doc.h"
#include "app/polling/sample_wind.h"
#include "core/dialogs/boxes/input_dialogs.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/moved_answers.h"
#include "info/datafiles/base/pick_names.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "info/workspace/views/base_view.h"
#include "records/poll_kind.h"

bool ScaledItems::AskName(TWindow* parent, TextField<26>& name, int kind) const
{
    std::string typed = name.Str();
    if (!RunEditName(parent, typed, Texts.NameDialog, Texts.NameCaption, Texts.NamePrompt))
        return false;
    MendName(typed, kind);
    name = typed;
    return true;
}

void ScaledItems::StopSharing(Item& item)
{
    if (WithAnswersOf(item).size() > 1)
        item.Choice.Id = -1; // it gets answers of its own
}

void ScaledItems::ShowVoteScreen(TWindow* parent, const Item& item) const
{
    const Item shown = ShownQuestion(item);
    (new ZTSampleWind(Doc, HasText(item) ? &shown.Stem : nullptr, &shown.Choice, &shown.Prompt, parent))->Create();
}

bool ScaledItems::LoadOrMake(Item& item, const tWEDITVIEWINFO_tag& target)
{
    Item loaded;
    if (!Load(item.Id, loaded))
        return false;
    if (item.Id == -1) {
        MakeNew(loaded, target.Kind);
        loaded.Order = target.Place;
    }
    item = loaded;
    return true;
}

// Votes.

bool ScaledItems::HasVotes(const Item& item)
{
    return std::ranges::any_of(WithAnswersOf(item), [this](int id) { return id > 0 && Doc.VotesOn(id).Any(); });
}

TouchedVotes ScaledItems::VotesMovedBy(const Item& item)
{
    TouchedVotes votes;
    for (int id : WithAnswersOf(item))
        if (Item stored; id > 0 && Load(id, stored) && HasVotesOfKeys(stored) && MovesVotes(stored.Choice, item.Choice))
            votes.Add(Doc.VotesOn(id));
    return votes;
}

std::string ScaledItems::Tell(const TouchedVotes& votes, const Item& item)
{
    std::string lines;
    for (int id : WithAnswersOf(item))
        if (Item voted; !votes.Where(id).empty() && Load(id, voted))
            lines += '\n' + PickName(voted).Name.Str() + ": " + votes.Where(id);
    return lines;
}

QuestionSetItems::QuestionSetItems(QuestionSetDoc& document, const ScaledItemTexts& texts)
    : ScaledItems(document, texts), Set(document)
{
}

int QuestionSetItems::Count()
{
    return Set.GetQuestionCount();
}

std::vector<tWPICKEMNAME_tag> QuestionSetItems::LoadNames()
{
    return Set.LoadQuestionNames();
}

bool QuestionSetItems::SavePlaces(std::span<const tWPICKEMNAME_tag> names)
{
    return Set.SaveQuestionPlaces(names);
}

bool QuestionSetItems::Load(int id, Item& item)
{
    return Set.LoadQuestion(id, item);
}

bool QuestionSetItems::Save(Item& item, Side side)
{
    return Set.SaveQuestion(item, side);
}

bool QuestionSetItems::Delete(int id)
{
    return Set.DeleteQuestion(id);
}

std::vector<int> QuestionSetItems::WithAnswersOf(const Item& item)
{
    return Set.WithAnswersOf(item);
}

bool QuestionSetItems::HasText(const Item& item) const
{
    return item.Choice.Kind != pollkind::MaximumKey;
}

void RecountGraphs(PollingDoc& document)
{
    if (ztbseview* graph = document.QueryView(viewid::Graph))
        graph->Post(msg::RebuildGraphs);
    else
        document.ComputeDisplayData();
}
