#include "app/common/views/scaled_items.h"

#include "app/common/data/question_set_doc.h"
#include "app/polling/sample_wind.h"
#include "core/dialogs/boxes/input_dialogs.h"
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

void ScaledItems::ShowVoteScreen(TWindow* parent, const Item& item) const
{
    const Item shown = ShownQuestion(item);
    (new ZTSampleWind(Doc, HasText(item) ? &shown.Stem : nullptr, &shown.Choice, &shown.Prompt, parent))->Create();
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

bool QuestionSetItems::EraseVotes(int id)
{
    return Set.EraseQuestionVotes(id);
}

bool QuestionSetItems::EraseData(int id)
{
    return Set.EraseQuestionData(id);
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
