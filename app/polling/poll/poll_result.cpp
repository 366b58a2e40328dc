#include "app/polling/poll/poll_result.h"

#include "info/datafiles/results/display_data.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/pollscreens/vote_screen.h"
#include "info/workspace/documents/polling_doc.h"

tWQMDDATARECORDHEADER0x01_tag RecordHeaderOf(const VoteScreen& screen, const PollResult& result)
{
    tWQMDDATARECORDHEADER0x01_tag header;
    defaultRecordHeader0x01(header);
    header.ItemId = int16_t(screen.ItemId);
    header.CriterionId = int16_t(screen.CriterionId);
    header.Kind = result.Statistics.Kind;
    header.Flags = 1;
    header.Run = result.Run;
    return header;
}

bool StoreVotes(PollingDoc& document, const tWQMDDATARECORDHEADER0x01_tag& header, const PollResult& result)
{
    const int places = document.GetRosterSize();
    if (places <= 0) // not even the roster can be read
        return false;
    tWQMDDATAFILEHEADER0x01_tag file;
    defaultVoteSet0x01(file, places);
    file.Roster = document.GetAlignedParName();
    file.Grouping = document.GetCurGrpName();
    const std::string path = document.GetDataPath();
    const int code = saveRsltData(path, file, header, result.Votes, SaveAs::Replacement);
    // That the disk failed needs no second message; that the votes are of another roster does.
    return code == filecode::Done || (code == filecode::Nothing && document.CheckVotesSaved(code, path));
}

bool StoreVotesAndStatistics(PollingDoc& document, const tWQMDDATARECORDHEADER0x01_tag& header,
                             const PollResult& result)
{
    tWQMDDISPLAYFILEHEADER0x01_tag file;
    defaultDisplaySet0x01(file, document.GroupId);
    tWQMDDISPLAYRECORDHEADER0x01_tag display;
    defaultDspRecordHeader0x01(display);
    initDisplayHeader(display, header).Kind = result.Statistics.Kind;
    if (!StoreVotes(document, header, result))
        return false;
    // A copy: whoever shows it counts the votes anew.
    int position = -1;
    saveDisplayData(document.GetDisplayPath(), file, display, result.Statistics, position, SaveAs::Replacement);
    return true;
}
