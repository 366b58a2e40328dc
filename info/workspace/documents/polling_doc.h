#pragma once

// The document of a tool that takes votes: the life of a poll, the 16 data sets, and the roster and group set that
// all tools of a meeting share.

#include "core/dialogs/boxes/poll_questions.h"
#include "info/workspace/documents/tool_set_doc.h"

#include <optional>
#include <span>

class PollSelectionManager;
class TComboBox;
class TouchedVotes;
struct tCONSPARMAP_tag;
template <class List>
class ZTDataEntries;
using ZTDataCombo = ZTDataEntries<TComboBox>;

class PollingDoc : public ToolSetDoc
{
public:
    using ToolSetDoc::ToolSetDoc;

    bool SeriesRunning = false;
    bool QuietAbort = false; // AbortSeries does not ask
    int16_t CurrentSubset = 0;
    int16_t GroupId = -1;                      // the group that splits its statistics
    int16_t PollItem = -1, PollCriterion = -1; // on the screen now
    int RosterCount = -1, RosterSize = -1;     // until they are asked for
    uint32_t IgnoredPorts = 0;                 // bit 0 is COM1
    std::string RosterMade;                    // by this poll; its name
    bool AssignmentStarted = false;

    bool Open(OpenMode mode, std::string_view path = {}) override; // also chooses the data set
    bool GoesOnByItself() const; // an agenda opened it to poll: the tool's Open calls ActivatePoll or ActivatePick

    // The life of a poll.
    bool ActivatePoll(int request); // pollrequest::Series or Loop
    bool ActivatePick(uint32_t viewId);
    bool AlignRosterToDataSet(); // the roster that the current votes name becomes the meeting's current one
    bool CompatibleRosterFound(int universe, bool report);
    bool VotesAreOfOthers(); // than those of the active roster
    // Before a series that was begun before: what shall happen to its votes. False: cancelled or refused. No preset
    // decides about the votes of others.
    bool DataDispatched(bool hasHoles, enum DataExists& answer, PollSelectionManager& sequence);
    bool AlignPollRoster(bool& switched); // false also when a keypad assignment has begun: see AssignmentStarted
    bool ParsAssigned();
    void SaveCurPar();
    // False when the person stays. True without a choice when nothing was running.
    bool InterruptPoll(TWindow* parent, std::optional<PollAbort>& choice, bool& keepVotes, bool pollIsOpen,
                       GraphOffer graph);
    bool AbortSeries(ztbseview& view);
    void CheckKillRoster();
    void SetIgnoreKeypadDrivers(uint32_t mask) { IgnoredPorts = mask; }
    uint32_t GetIgnoreKeypadDrivers() const { return IgnoredPorts; }

    // Data sets, 0 to 15.
    bool LoadDataSet(int number, bool withRoster); // on failure the old one is back
    bool NewDataSet(std::string_view roster = {}); // whose votes come there; else the active one takes it
    int DataSetOfActiveRoster() const;             // the highest one in which it has voted, else an empty one
    void TurnToActiveRoster();
    bool HasDataSets();
    bool HasDataSet(int number);
    bool HasMultipleDataSets(bool countEmptyCurrent = false);
    int FillDataSets(ZTDataCombo& combo, bool withNew); // the place of the entry without data, or -1
    bool HasDataRecord(int id);                         // of a question or group; in a list of a criterion
    TouchedVotes VotesOn(int id);                       // on the same, in all data sets and meetings
    TouchedVotes VotesHere(int id);    // in the current data set; in a master meeting wherever they lie
    bool RemoveSubDataRecords(int id); // all of them, and their statistics
    // Deletes these votes, whoever may, and then makes the change that would give them another meaning.
    bool ChangeWithout(const TouchedVotes& votes, const std::function<bool()>& change);
    bool CreateCopy(bool withData); // asks for a name; the document then stands on the copy
    void ClearParCount() { RosterCount = RosterSize = -1; }

    // Who voted here? The roster that the current votes name, and the group set that cuts them; without votes, the
    // active roster and the meeting's current group set. Whoever reads, counts, prints or exports votes asks for these.
    // Names are those of files, "AUTO_0.WPM", as vote files store them.
    std::string GetAlignedParName();
    DocLoan LendAlignedRoster(); // none in rosters, nor when it is gone
    std::string GetAlignedGrpName();
    DocLoan LendAlignedGroup();            // with its votes of that roster; none in group sets and rosters
    bool AlignGroupToDataSet(bool report); // whether there is one

    // The designated roster and group set.
    std::string GetCurParName();
    std::string GetCurGrpName();
    std::string GetVoteRoster(); // that of the current votes; empty without votes
    DocLoan GetCurGrpDoc();
    DocLoan LockGrpWithData(); // of a roster: only when its people have voted in it
    bool GrpHasData() { return bool(LockGrpWithData()); }
    bool HasValidDataSet(std::string_view roster); // the current votes are of that roster
    bool CurGroupAligned();

    // What the agenda has set; all together in the manager's Decoration.
    bool GetShowLogo() const;
    std::string GetLogoPath() const;
    int GetLogoPosition() const;
    bool GetShowWatermark() const;
    std::string GetWatermarkPath() const;
    int GetWatermarkDisplay() const;

    // Answered by the designated roster, the aligned group set and the files. Rosters and group sets override theirs.
    bool FillParRotations(Rotations& rotations, bool onlyWithData) override;
    bool FillGrpRotations(Rotations& rotations, bool onlyWithData) override;
    bool FillGroupTexts(const Rotations& groups, TextRecordContainer& texts) override;
    bool FillSubsetRotations(Rotations& rotations) override;
    bool GetParticipant(int id, tWPARTICIPANT0x02_tag& participant) override;
    bool GetAllParticipants(ParRecordContainer& participants) override;
    bool LoadItem(int groupId, tWQUESTION0x01_tag& group) override;
    bool LoadItemVotes(int groupId, int kind, std::vector<int16_t>& membership) override;
    bool GetAllItems(QstRecordContainer& groups) override;
    int GetDataSet() override; // -1 without a set manager
    bool HasPollData() override;
    bool DataExists() override;

    // What a tool fills in.
    virtual int GetDataHandling() { return 0; } // a DataExists answer; 0: ask
    virtual bool DiscardData();                 // votes and statistics of the current data set
    virtual void DataSetChanged() {}            // another one is current, or its files went: drop what was kept of it
    virtual bool ComputeDisplayData() { return false; } // the statistics of the current data set, anew
    virtual bool SaveVoteMatrix(VoteMatrix& matrix) { return false; }
    virtual bool GetVoteCount(int& count) { return false; }
    virtual bool MergeVotes(const VoteMatrix& matrix, int subMeeting, std::span<const tCONSPARMAP_tag> map)
    {
        return false;
    }
    virtual int GetRosterCount(); // participants of the aligned roster; 0 without one
    virtual int GetRosterSize();  // its universe: the width of vote records
    virtual bool AreKeypadsAssigned() { return true; }
    virtual bool PurgeKeypadAddresses() { return false; }
    virtual bool IsConsolidatedRoster() { return false; }

private:
    friend class DocLoan;

    std::optional<int> OwnDataSet; // while it is lent with another one
    std::string CountedRoster;     // whose counts are known

    void CountRoster();
    bool LendVotesOf(std::string_view roster);
    void EndLoans();
    void TakeDataSet(int number);
    int DataSetToOpen();
    int NextFreeDataSet() const;
    int EmptyDataSet() const; // when all are taken, the highest one
    bool MakeRosterCurrent(const std::string& file);
    bool TakeActiveRoster(bool& switched);
    bool MakePollRoster();
};
