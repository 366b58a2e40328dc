#pragma once
// The stored votes of the current data set as tables in which they can be corrected: a row for each participant, a
// column for each poll.

#include "core/grid/cells/grid_vote_edit.h"
#include "info/datafiles/results/item_matrix.h"
#include "info/workspace/views/base_view.h"

class GridPane;
class GridWnd;
class PollingDoc;
struct tWCHOICE0x04_tag;

struct VoteSheet
{
    std::string Name;
    int Id = 0;
    VoteMatrix Votes;
    std::vector<VoteValInfo> Keys; // for each column
};

VoteValInfo KeysOfVotes(const tWCHOICE0x04_tag& choice);

class VoteGridView : public ztbseview
{
public:
    void SetupWindow() override;
    bool Find(TMessage& message) override;
    bool CanClose() override;
    bool AskSave() override;
    std::vector<uint32_t> GetToolBarIds() override;
    bool VnCommit(bool force) override;
    bool VnCloseEditors(bool keep) override;
    void EvActivate() override;
    void EvDeactivateAndCommit() override {}

    GridWnd& Grid() const { return *Tables; }

protected:
    // Not OK when the roster of the data set cannot be had. `saveQuestion` is asked before changes are lost.
    VoteGridView(PollingDoc& document, uint32_t saveQuestion);

    virtual std::vector<VoteSheet> LoadSheets() = 0;
    virtual bool SaveSheet(VoteSheet& sheet) = 0; // the columns that are marked as changed

    PollingDoc& Polling;

private:
    using Records = std::vector<tWQMDDATARECORDHEADER0x01_tag>;
    Records StoredRecords();
    void LookForPurge(); // fills the tables anew, unless they hold changes
    void Fill();
    void FillPane(GridPane& pane, const VoteSheet& sheet);
    bool Save();
    bool SaveChanged();
    bool IsDirty();
    void EvSize();
    void EvSetFocus();
    bool EvVoteRange(uintptr_t cell, intptr_t editor);
    void CmClose();
    void CmDataSet();

    GridWnd* Tables; // a child
    std::vector<VoteSheet> Sheets;
    Records Known;    // what the file held
    int DataSet = -1; // whose votes show; the document may have gone on to another
    uint32_t SaveQuestion;
};

namespace text {
inline constexpr uint32_t SaveChangedVotes = 44009;
}
