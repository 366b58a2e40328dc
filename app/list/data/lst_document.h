#pragma once
// A list: items that the audience rates on criteria, by labels, on a scale or pair by pair; their votes, and how they
// are polled and shown. Items are stored as stems, criteria as choices.

#include "app/common/data/behavior_file.h"
#include "app/common/data/choice_cache.h"
#include "app/common/data/graphed_doc.h"
#include "app/list/data/item_cache.h"
#include "app/list/data/lst_statistics.h"
#include "app/list/data/lst_votes.h"
#include "info/workspace/documents/touched_votes.h"
#include "records/list.h"

enum class IdString : int16_t;

// How polling begins: `OpenAction` of the behaviours.
namespace lstopen {
inline constexpr int16_t Series = 0, FromItem = 2, PickCriterion = 3, FromList = 4;
}

// Which of the behaviours' `NewCritFlags` a new criterion takes: for its zero key, and for each display switch.
inline constexpr size_t LstFlagOfZeroKey = 1;
inline constexpr size_t LstFlagOfSwitch[] = {4, 2, 3, 5, 6};

// As people see them: with the meeting's variables, and the keys of a scale.
void FillPlaceholders(tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt);

class ListSetDocument : public GraphedDoc
{
public:
    using Items = std::vector<tWSTEM0x01_tag>;

    explicit ListSetDocument(MtgDocManager& manager);

    tWLMDBEHAVIORS0x02_tag Behaviors;
    BehaviorFile<tWLMDBEHAVIORS0x02_tag> BehaviorsOnDisk;
    LdcVote Votes{*this};
    LdcDisplay Display{*this};
    bool ReturnToListView = true; // where editors and graphs lead back to; else to the criteria

    // Items.
    int GetStemCount();
    Items GetStems();                                  // in their order; none when they can't be read
    bool LoadStemRecord(int id, tWSTEM0x01_tag& item); // id -1: the defaults
    // A new one (id -1) goes beside the place that its order names, or with order -1 to the end.
    bool SaveStemRecord(tWSTEM0x01_tag& item, Side side = Side::After, KeepPlace keep = KeepPlace::Yes,
                        Tell tell = Tell::Views);
    bool DeleteStemRecord(int id);                                   // its votes stay: see EraseStemData
    bool SaveStemPlaces(std::span<const tWSTEM0x01_tag> items);      // and whether they are active
    bool SaveStemArrayPlaces(std::span<const tWSTEM0x01_tag> items); // the same, and the views load anew
    bool SaveStemCategories(std::span<const tWSTEM0x01_tag> items);
    // Add them as new items at the end of this list, or of the one with that path.
    bool SaveStemArray(std::span<const tWSTEM0x01_tag> items, Which which = Which::Active);
    bool AddFromOtherList(Items items, Which which = Which::Active);
    bool SaveStemsToList(const std::string& path, std::span<const tWSTEM0x01_tag> items, Which which = Which::Active);

    // Criteria; likewise.
    int GetCritCount();
    Names GetCritNames();
    bool LoadCritRecord(int id, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt);
    void InitCritDefaults(tWCHOICE0x04_tag& criterion, int method) const; // of a new one
    bool SaveCritRecord(tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt, Side side = Side::After,
                        KeepPlace keep = KeepPlace::Yes, Tell tell = Tell::Views);
    // The document then stands on the copy.
    bool CopyAndSaveCritRecord(tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt, bool withData);
    bool DeleteCritRecord(int id);
    bool SaveCritPlaces(std::span<const tWPICKEMNAME_tag> names);
    bool LoadPickemName(tWPICKEMNAME_tag& name); // by its id
    bool SavePickemName(const tWPICKEMNAME_tag& name);
    bool LoadCriteriaOrder(std::vector<tWCRITERIAPREFIX_tag>& order);

    // Votes and statistics together, of the current data set.
    bool EraseCritVotes(int id);
    bool EraseCritData(int id); // in a master meeting also of all its sub-meetings
    bool EraseStemData(int id);
    TouchedVotes VotesOnItem(int id); // wherever they lie
    // The scores of pairs.
    bool ComputeCritDisplay(int id) { return CheckSetManager() && Display.ComputeCritDisplay(id); }
    bool ExportData(TWindow* parent, std::string_view name, ExportFormat format) override;
    void SaveCurrentFileInfo() { SaveFileInfo(PollItem, PollCriterion); }

    // Behaviours.
    bool SaveBehaviors() { return BehaviorsOnDisk.Save(); } // tells a failure
    IdString GetOutlineViewProps() const;                   // what stands in front of each item
    SpreadMeasure GetSpreadMeasure() const;

    // Views. An editor on id -1 makes a new record, which will stand beside that place. Null: it did not open.
    bool ShowListView();
    ztbseview* OpenStemEditor(int id, int place, Side side = Side::After);
    ztbseview* OpenCritEditor(int id, int method, int place, Side side = Side::After);
    ztbseview* OpenLabelEditor(int id, int method, int place, Side side = Side::After);

    std::string GetApplicationTitle() override;
    int GetToolTypeId() override;
    int VerifyFiles() override;
    bool LoadHeader(std::string_view path) override;
    bool SaveHeader(std::string_view path) override;
    bool LoadLAFLocal() override { return BehaviorsOnDisk.LoadLocal(); }
    bool SaveLAFLocal() override { return BehaviorsOnDisk.SaveLocal(); }
    void AfterOpen() override { FindGroupId(); }
    void DataSetChanged() override { FindGroupId(); }
    void ClearSetManager() override;
    void PurgeItems() override;
    ztbseview* OpenViewById(uint32_t viewId, int id) override;
    bool HasItems() override { return GetStemCount() > 0 || GetCritCount() > 0; }
    void GetSubsetLabels(LabelList& labels) override;
    void SetSubsetLabels(const LabelList& labels) override;
    int GetDataHandling() override { return Behaviors.PollDataKeepMode; }
    bool MergeVotes(const VoteMatrix& matrix, int subMeeting, std::span<const tCONSPARMAP_tag> map) override;
    bool LoadListOrder(std::vector<tWSTEMPREFIX_tag>& order) override; // false, and silent, without items

    // For reports, in lst_document_reports.cpp.
    bool GetBehaviorListing(std::vector<std::string>& lines) override;
    std::unique_ptr<Builder> CreateBuilder(int kind) override;
    bool FillListItemRotations(Rotations& rotations, bool onlyWithData) override;
    bool FillCritRotations(Rotations& rotations, bool onlyWithData) override;
    bool FillStemTexts(const Rotations& items, TextRecordContainer& texts) override;
    bool SortRotationsByAverage(Rotations& rotations, int id, bool byItem) override;
    bool GetStemRecord(int id, tWSTEM0x01_tag& item) override { return LoadStemRecord(id, item); }
    bool GetCritRecord(int id, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt) override;
    bool LoadStemRecords(StemRecordContainer& items) override;
    bool LoadChoiceRecords(ChoiceRecordContainer& criteria) override;
    bool GetItemList(Items& items) override;
    bool GetItemTitle(tWDSPTITLE_tag& title) override;
    bool AllowCriteriaWeighting() override { return Behaviors.WeightsInUse != 0; }
    bool LoadVoteRecord(int itemId, int criterionId, int kind, std::vector<int16_t>& votes) override;
    bool LoadStats(int itemId, int criterionId, int run, tWGRAPHSTATS0x01_tag& stats) override;
    bool BuildGraphRecords(GraphRecordContainer& records) override;
    int GetSortOrder() override { return ShownSortOrder(Behaviors.AvgSortOrder); }

protected:
    bool CountDisplays(GraphRecordContainer& records) override { return Display.Count(records); }
    VoteStore& StoredVotes() override { return Votes; }
    DisplayStore& StoredStatistics() override { return Display; }
    TView* MakeView(uint32_t viewId) override;
    bool StartByItself() override;

private:
    LdcListItem Stems;
    ChoiceCache Criteria;
    tWLMDSET0x01_tag Header;
};
