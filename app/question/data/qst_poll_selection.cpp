#include "app/question/data/qst_poll_selection.h"

#include "app/polling/polled_subsets.h"
#include "app/question/data/qst_document.h"

#include <map>



QstPollSelectionMgr::QstPollSelectionMgr(PollingDoc& document, const tWQMDBEHAVIORS0x01_tag& behaviours)
    : BsePollSelectionMgr(document),  Behaviours(behaviours)
{
}

void QstPollSelectionMgr::FillPollingArray()
{
    std::vector<tWPICKEMNAME_tag> names;
    loadQmdNames(Doc.GetDefPath(), names);
    const auto add = [&](uint32_t subset) {
        for (const tWPICKEMNAME_tag& name : names)
            if (IsRequested(name.Id) && (!subset || name.Subsets & subset))
                Screens.push_back({.Kind = screenkind::Question,
                                   .ItemId = name.Id,
                                   .Active = name.Active != 0,
                                   .Method = name.Kind,
                                   .Subset = subset});
    };
    BySubset = Series && Behaviours.OpenAction == qstopen::BySubset;
    if (!BySubset)
        return add(0);
    for (uint32_t subset : PolledSubsets(Doc))
        add(subset);
}

void QstPollSelectionMgr::LoadRunNumbers()
{
    std::map<int, int> runs;
    VisitVotes([&](const tWQMDDATARECORDHEADER0x01_tag& header) {
        int& run = runs[header.ItemId];
        run = std::max<int>(run, header.Run);
    });
    for (VoteScreen& screen : Screens)
        screen.Run = runs[screen.ItemId];
}

bool QstPollSelectionMgr::StartNewRun()
{
    return CurrScreen() && SetCurrentRun(CurrScreen()->Run + 1);
}
