#pragma once

// The document of a tool that takes votes: the life of a poll, the 16 data sets, and the roster and group set that
// all tools of a meeting share.

#include "core/dialogs/boxes/poll_questions.h"
#include "info/workspace/documents/tool_set_doc.h"

#include <map>
#include <optional>
#include <set>
#include <span>

class PollSelectionManager;
class TComboBox;
class TouchedVotes;
struct VoteScreen;
struct tCONSPARMAP_tag;
template <class List>
class ZTDataEntries;
using ZTDataCombo = ZTDataEntries<TComboBox>;

using VotedScreens = std::map<std::pair<int, int>, int>; // the ids of item and criterion, and the data set

class PollingDoc : public ToolSetDoc
{
public:
    using ToolSetDoc::ToolSetDoc;

    bool SeriesRunning = false;
    bool QuietAbort = false; // MayEndSeries does not ask, or has been answered
    bool IsChosen = false;   // the current data set, by a person, for the next votes
    int16_t CurrentSubset = 0;
    int16_t GroupId = -1;                      // the group that splits its statistics
    int16_t PollItem = -1, PollCriterion = -1; // on the screen now
    int RosterCount = -1, RosterSize = -1;     // until they are asked for
    uint32_t IgnoredPorts = 0;                 // bit 0 is COM1
    std::string RosterMade;                    // by this poll; its name
    std::optional<std::string> RosterBefore; // the active one; it comes back after a poll without votes, or in between
    bool AssignmentStarted = false;

    bool Open(OpenMode mode, std::string_view path = {}) override; // also chooses the data set
    bool GoesOnByItself() const; // an agenda opened it to poll: the tool's Open calls ActivatePoll or ActivatePick

    // The life of a poll.
    bool ActivatePoll(int request); // pollrequest::Series or Loop
    bool ActivatePick(uint32_t viewId);
    bool AlignRosterToDataSet(); // FindAlignedRoster, which then becomes the meeting's current one
    bool CompatibleRosterFound(int universe, bool report);
    // Before a series that was begun before: what shall happen to its votes. False: cancelled or refused.
    bool DataDispatched(bool hasHoles, enum DataExists& answer, PollSelectionManager& sequence);
    // To the active roster and its data set, before anything is asked about votes or done to them.
    bool TurnToVoters(std::span<const VoteScreen> asked);
    bool TurnToActiveRoster(std::span<const VoteScreen> asked);
    // Of those who vote in this data set, or would now, under other rosters: in secret or with their names.
    VotedScreens OtherVotes(int dataSet);
    // In secret some of it was voted on in another data set: before a break, or in a round that this one repeats.
    bool HasOtherBallot(std::span<const VoteScreen> asked);
    // Of what has no votes in this data set: all was decided in secret before, so the votes here are of another round.
    bool IsRunOff(std::span<const VoteScreen> asked);
    // Only a person knows which votes count. Of these data sets, or all.
    bool WasAskedBothWays(const std::set<int>& dataSets);
    bool PollsAnonymously(); // its roster only counts keypads, and cannot tell who holds them
    enum class Voters
    {
        Same,
        Others // who hold the keypads now: they get a roster of their own
    };
    bool TurnToNew(Voters voters);    // data set, as a person wants it
    bool TurnToVotersOf(int dataSet); // who hold the keypads again
    bool MayJoin(int dataSet);        // asks before what was to be secret gets names there
    std::string RosterToPollWith() override;
    bool AlignPollRoster(bool& switched); // false also when a keypad assignment has begun: see AssignmentStarted
    void PollEnded();
    bool ParsAssigned();
    void SaveCurPar();
    // False when the person stays. True without a choice when nothing was running.
    bool InterruptPoll(TWindow* parent, std::optional<PollAbort>& choice, bool& keepVotes, bool pollIsOpen,
                       GraphOffer graph);
    bool MayEndSeries(); // asks, while one runs
    bool AbortSeries(ztbseview& view);
    std::string TellHowPeopleVote(const std::string& title); // where they have names: with these, or in secret
    bool HasNewWeights() { return HaveOtherWeights(RosterOfVotes(GetDataSet())); } // since the votes in sight
    void CheckKillRoster();
    void SetIgnoreKeypadDrivers(uint32_t mask) { IgnoredPorts = mask; }
    uint32_t GetIgnoreKeypadDrivers() const { return IgnoredPorts; }

    // Data sets, 0 to 15.
    bool LoadDataSet(int number, bool withRoster); // takes the next votes; on failure the old one is back
    bool ShowDataSet(int number, bool withRoster); // until the next poll, which goes on where votes were taken last
    bool ShowsVotes();                             // in a graph or a poll
    void BeginLook();                              // a graph may show another data set, until it closes
    void EndLook();
    bool NewDataSet(std::string_view roster = {}); // whose people vote in it; else the active one's
    bool HasDataSets();
    bool HasDataSet(int number);
    bool HasMultipleDataSets(bool countEmptyCurrent = false);
    int FillDataSets(ZTDataCombo& combo, bool withNew); // the place of the entry without data, or -1
    std::string NameOfAllVotes();                       // "Plans.WQM, in its 2 data sets (People 2025, People 2026)"
    bool HasDataRecord(int id);                         // of a question or group; in a list of a criterion
    TouchedVotes VotesOn(int id);                       // on the same, in all data sets and meetings
    // In all data sets, here and in all sub-meetings. The id is that of HasDataRecord, or that of a list's item.
    enum class RecordsOf
    {
        QuestionOrCriterion,
        ListItem
    };
    void RemoveSubDataRecords(int id, RecordsOf of = RecordsOf::QuestionOrCriterion);
    // Deletes these votes, whoever may, and then makes the change that would give them another meaning.
    bool ChangeWithout(const TouchedVotes& votes, const std::function<bool()>& change);
    bool CreateCopy(bool withData); // asks for a name; the document then stands on the copy
    void ClearParCount() { RosterCount = RosterSize = -1; }

    // Who voted here? The roster that the current votes name, and the group set that cuts them. Without votes they are
    // the meeting's current ones. Whoever reads, counts, prints or exports votes asks for these; nothing becomes
    // current by it. Names are those of files, "AUTO_0.WPM", as vote files store them.
    std::string GetAlignedParName();
    DocLoan LendAlignedRoster(); // none in rosters, nor when it is gone
    bool FindAlignedRoster();    // asks for another when it is gone
    std::string GetAlignedGrpName();
    DocLoan LendAlignedGroup();            // with its votes of that roster; none in group sets and rosters
    bool AlignGroupToDataSet(bool report); // whether there is one
    // All group sets that have votes of that roster: the one that cuts these votes, the current one, and the others.
    std::vector<DocLoan> LendGroupsToChoose();
    void CutByGroupsOf(const PollingDoc& groups);
    // Before a report reads both: stores what stands changed in their windows. False when a person stops it.
    bool StoreVoters();

    // The designated roster and group set.
    std::string GetCurParName();
    std::string GetCurGrpName();
    std::string GetVoteRoster(); // that of the current votes; empty without votes
    DocLoan GetCurGrpDoc();
    DocLoan LockGrpWithData(); // only when the people of this roster have voted in it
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
    virtual int GetDataHandling() { return 0; }               // a DataExists answer; 0: ask
    virtual bool DiscardData();                               // votes and statistics of the current data set
    bool DiscardDataOf(const PollSelectionManager& sequence); // only those of its screens
    virtual void DataSetChanged() {} // another one is current, or its files went: drop what was kept of it
    virtual bool ComputeDisplayData() { return false; } // the statistics of the current data set, anew
    virtual bool SaveVoteMatrix(VoteMatrix& matrix) { return false; }
    virtual bool GetVoteCount(int& count) { return false; }
    virtual bool MergeVotes(const VoteMatrix& matrix, int subMeeting, std::span<const tCONSPARMAP_tag> map)
    {
        return false;
    }
    virtual int GetRosterCount(); // participants of the aligned roster, and who voted beyond its end; 0 without one
    virtual int GetRosterSize();  // its universe: the width of vote records
    virtual bool AreKeypadsAssigned() { return true; }
    virtual bool HasActiveParticipant() { return true; }
    virtual bool PurgeKeypadAddresses() { return false; }
    virtual bool ExpectEverybody() { return false; } // unless they have names: then a person says who comes
    virtual bool IsConsolidatedRoster() { return false; }

private:
    friend class DocLoan;

    std::string ChosenRoster, ChosenGroups; // by a person or for a poll, in place of those that the current votes name
    std::optional<int> OwnDataSet;          // while it is lent with another one
    std::optional<Voters> WantsNew;         // until somebody has voted in it
    std::optional<int> BeforeLook;          // the data set in sight when a graph began

    std::string CountedRoster; // whose counts are known

    void CountRoster();
    int VotersBeyondRoster();                  // votes that were restored may be of others than the roster of that name
    std::vector<std::string> GroupSetsToTry(); // the one that goes with these votes first
    DocLoan LendFitting(std::span<const std::string> groupSets);
    bool LendVotesOf(std::string_view roster);
    void EndLoans();
    void TakeDataSet(int number);
    bool MakePollRoster();
    bool HaveOtherWeights(const std::string& roster); // who votes in secret, than in the votes before
    bool TurnToPresentWeights();
    std::string RosterOfVotes(int dataSet); // that the next ones join there
    bool TurnToOthers();
    int DataSetToOpen();
    int NextFreeDataSet() const;
    bool MakeRosterCurrent(const std::string& file);
    bool FitsRosterSize();
    bool TakeActiveRoster(bool& switched);
    bool MayAskVotersOfGraph(std::span<const VoteScreen> asked);
    bool TurnToLastVotes();
    bool HaveOnlyVoted(std::string_view others);
    bool TurnToVotesOfActiveRoster();
    bool AgreeOnSecrecy(std::span<const VoteScreen> asked);
    bool GoOnInSecret(std::span<const VoteScreen> asked);
    bool IsOfActivePeople(int dataSet); // who may have voted in secret there
    bool IsSecret(int dataSet);
    enum class Taken
    {
        WithNames,
        InSecret
    };
    VotedScreens VotesOfActivePeople(Taken how);
    VotedScreens VotesIn(int dataSet);
    VotedScreens BeginsAnew; // what this series has deleted
};
