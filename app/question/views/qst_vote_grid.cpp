/*
 * Feeds the shared vote grid with one sheet that holds the votes of a whole question set, and
 * writes the sheet back through the document.
 */
#include "app/question/views/qst_vote_grid.h"

#include "app/question/data/qst_document.h"

namespace menu {
constexpr uint32_t Votes = 200, VotesPopup = 201;
}
namespace text {
constexpr uint32_t Caption = 19320;
}

QstEditPollView::QstEditPollView(QstSetDocument& document)
    : VoteGridView(document, text::SaveChangedVotes), Doc(document)
{
    SetMenus(menu::Votes, menu::Votes, menu::VotesPopup);
    SetCaptionTxt(text::Caption);
}

std::vector<VoteSheet> QstEditPollView::LoadSheets()
{
    std::vector<VoteSheet> sheets(1);
    VoteSheet& sheet = sheets.front();
    QstRecordContainer questions;
    // Both loads must succeed, as the keys come from the questions; otherwise there is no sheet at
    // all.
    if (!Doc.LoadVoteMatrix(sheet.Votes, true) || !Doc.LoadAllQuestions(questions))
        return {};
    sheet.Name = "Questions";
    // Keys go in column order, one entry for each column, so a question with three runs gets three
    // equal entries.
    for (const tWQMDDATARECORDHEADER0x01_tag& header : sheet.Votes.GetColHeaders())
        sheet.Keys.push_back(KeysOfVotes(questions.Find(header.ItemId)->Choice));
    return sheets;
}

bool QstEditPollView::SaveSheet(VoteSheet& sheet)
{
    return Doc.SaveVoteMatrix(sheet.Votes);
}
