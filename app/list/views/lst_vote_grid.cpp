/*
 * Fills the vote grid of a list with one sheet per polled criterion and writes an edited sheet
 * back through the document. The base view gets its menus and caption in the constructor and
 * reaches the data through the two overrides.
 */
#include "app/list/views/lst_vote_grid.h"

#include "app/list/data/lst_document.h"

namespace menu {
constexpr uint32_t Votes = 146, VotesPopup = 148;
}
namespace text {
constexpr uint32_t Caption = 18939, SaveVotes = 19046;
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
    // Read once for all sheets, so that a column number means the same item on each of them.
    if (!Doc.LoadListOrder(items))
        return sheets;
    const std::set<int> polled = Doc.Votes.PolledCriteria();
    for (const tWPICKEMNAME_tag& name : Doc.GetCritNames()) {
        if (!polled.contains(name.Id))
            continue;
        VoteSheet sheet{.Name = name.Name.Str(), .Id = name.Id};
        ChoicePrompt criterion;
        if (!Doc.LoadCritRecord(name.Id, criterion, criterion.Prompt) ||
            !Doc.Votes.LoadItemVoteMatrix(items, name.Id, criterion.Kind, sheet.Votes))
            break;
        sheet.Keys.assign(items.size(), KeysOfVotes(criterion));
        sheets.push_back(std::move(sheet));
    }
    return sheets;
}

bool LstEditPollView::SaveSheet(VoteSheet& sheet)
{
    return Doc.SaveVoteMatrix(sheet.Votes);
}
