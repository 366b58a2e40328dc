#include "app/list/views/lst_vote_grid.h"

#include "app/common/export/text_export.h"
#include "app/list/data/lst_document.h"
#include "info/datafiles/votes/pair_scores.h"

namespace menu {
constexpr uint32_t Votes = 146, VotesPopup = 148;
}
namespace text {
constexpr uint32_t Caption = 18939, SaveVotes = 19046;
}

// Of a paired comparison each item has its share of the pairs.
static VoteValInfo SharesAmong(int items)
{
    const KeyRange percent = getMinMaxKeyCompareDualGraph();
    return {.Abstain = 0, .Min = percent.Low, .Max = percent.High, .Only = PossibleScores(items)};
}

LstEditPollView::LstEditPollView(ListSetDocument& document) : VoteGridView(document, text::SaveVotes), Doc(document)
{
    SetMenus(menu::Votes, menu::Votes, menu::VotesPopup);
    SetCaptionTxt(text::Caption);
}

std::vector<VoteSheet> LstEditPollView::LoadSheets()
{
    std::vector<VoteSheet> sheets;
    std::vector<tWSTEMPREFIX_tag> items;
    StemRecordContainer texts;
    ChoiceRecordContainer criteria;
    if (!Doc.LoadListOrder(items) || !Doc.LoadStemRecords(texts) || !Doc.LoadChoiceRecords(criteria))
        return sheets;
    Doc.Display.ScoreTagged(items, criteria);
    std::vector<std::string> asked;
    for (const tWSTEMPREFIX_tag& item : items)
        asked.push_back(ExportedLabel(texts.Find(item.Id)->Text));
    const std::set<std::pair<int, int>> rated = Doc.Votes.RatedItems();
    for (const tWPICKEMNAME_tag& name : Doc.GetCritNames()) {
        const int count = ItemsRatedOn(name.Id, rated);
        if (count == 0)
            continue;
        VoteSheet sheet{.Name = name.Name.Str(), .Id = name.Id, .Asked = asked};
        ChoicePrompt criterion;
        if (!Doc.LoadCritRecord(name.Id, criterion, criterion.Prompt) ||
            !Doc.Votes.LoadItemVoteMatrix(items, name.Id, criterion.Kind, sheet.Votes))
            break;
        sheet.Keys.assign(items.size(),
                          criterion.Kind == pollkind::PairedComparison ? SharesAmong(count) : KeysOfVotes(criterion));
        sheets.push_back(std::move(sheet));
    }
    return sheets;
}

bool LstEditPollView::SaveSheet(VoteSheet& sheet)
{
    return Doc.SaveVoteMatrix(sheet.Votes);
}
