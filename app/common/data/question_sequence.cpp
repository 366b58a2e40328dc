/*
 * Builds the list of screens for a poll from the question names and gives each screen the highest
 * run already voted for its item. Screens must be filled before the run numbers are loaded, as
 * these are written into them.
 */
#include "app/common/data/question_sequence.h"

#include "app/common/data/question_set_doc.h"
#include "app/polling/poll/polled_subsets.h"

#include <map>

QuestionSequence::QuestionSequence(QuestionSetDoc& document, int screenKind)
    : BsePollSelectionMgr(document), Questions(document), ScreenKind(screenKind)
{
}

void QuestionSequence::FillPollingArray()
{
    const QuestionSetDoc::Names names = Questions.LoadQuestionNames();
    BySubset = Series && OpensBySubset();
    // A single pass with subset 0 takes all requested names. In passes for subsets 1 and 2, a name
    // with mask 3 gets two screens and one with mask 4 gets none.
    for (uint32_t subset : BySubset ? PolledSubsets(Questions) : std::vector<uint32_t>{0})
        for (const tWPICKEMNAME_tag& name : names)
            if (IsRequested(name.Id) && (!subset || name.Subsets & subset))
                Screens.push_back({.Kind = ScreenKind,
                                   .ItemId = name.Id,
                                   .Active = name.Active != 0,
                                   .Method = name.Kind,
                                   .Subset = subset});
}

void QuestionSequence::LoadRunNumbers()
{
    std::map<int, int> runs;
    VisitVotes([&](const tWQMDDATARECORDHEADER0x01_tag& header) {
        int& run = runs[header.ItemId];
        run = std::max<int>(run, header.Run);
    });
    // An item without votes gets run 0, as the map creates its missing entry with that value.
    // Screens of one item in several subsets share the same run.
    for (VoteScreen& screen : Screens)
        screen.Run = runs[screen.ItemId];
}
