#pragma once
// A group set: questions whose answers sort the audience into subgroups, and who is in which. The other tools borrow it
// to cut their results.

#include "app/common/data/behavior_file.h"
#include "app/common/data/question_set_doc.h"
#include "app/common/export/document_export.h"
#include "app/group/data/gdc_def.h"
#include "app/group/data/gdc_vote.h"
#include "app/polling/graph/slicing_groups.h"
#include "records/group.h"

// How polling begins: `OpenAction` of the behaviours.
namespace grpopen {
inline constexpr int16_t Series = 0, Pick = 3, BySubset = 6;
}

// Makes the scale of a question, and the votes on it, fit a group.
void TakeOverScale(tWCHOICE0x04_tag& choice, std::span<int16_t> votes = {});

class GrpSetDocument : public QuestionSetDoc, public SlicingGroups, public ExportedGroups
{
public:
    explicit GrpSetDocument(MtgDocManager& manager);

    tWGMDBEHAVIORS0x02_tag Behaviors;
    BehaviorFile<tWGMDBEHAVIORS0x02_tag> BehaviorsOnDisk;
    GdcVote Members{*this}; // votes are written through this, never through `Votes`

    bool SaveBehaviors() { return BehaviorsOnDisk.Save(); } // tells a failure
    void NewGroupRecord(tWQUESTION0x01_tag& group, int kind) const;
    // `votes` may be empty; `roster` names the file of those who gave them.
    bool AddGroupFromQuestion(tWQUESTION0x01_tag question, std::span<const int16_t> votes, std::string_view roster);
    int GetGroupResultCount(int groupId);
    bool ExportData(TWindow* parent, std::string_view name, ExportFormat format) override;

    // Statistics, in grp_statistics.cpp, of all groups in their order. An overlapping group also gets its record of
    // membership words.
    bool RebuildDisplayData(std::optional<int> groupId = {}); // false also when there are none, or none of that group
    bool UpdateResults(); // after memberships have changed: logical groups, then all statistics

    SliceRules GetSliceRules() const override { return {Behaviors.MinRespondents, Behaviors.ThresholdMode}; }
    int GetDefaultSlicingGroup() const override { return Behaviors.SlicingGroup; }
    void ChooseSlicingGroup(TWindow& graphView, int groupId) override;
    bool WriteGroupSections(TextExport& out) override;

    std::string GetApplicationTitle() override;
    int GetToolTypeId() override;
    int VerifyFiles() override;
    bool LoadLAFLocal() override { return BehaviorsOnDisk.LoadLocal(); }
    bool SaveLAFLocal() override { return BehaviorsOnDisk.SaveLocal(); }
    ztbseview* OpenViewById(uint32_t viewId, int id) override;
    int GetDataHandling() override { return Behaviors.PollDataKeepMode; }
    bool ComputeDisplayData() override { return IsReadOnly() ? GraphedDoc::ComputeDisplayData() : UpdateResults(); }
    bool LoadVoteMatrix(VoteMatrix& matrix, bool report) override;
    bool SaveVoteMatrix(VoteMatrix& matrix) override { return Members.SaveVoteMatrix(matrix); }
    bool LoadItem(int groupId, tWQUESTION0x01_tag& group) override;
    bool LoadItemVotes(int groupId, int kind, std::vector<int16_t>& membership) override;
    bool GetAllItems(QstRecordContainer& groups) override { return LoadAllQuestions(groups); }

    // For reports, in grp_document_reports.cpp.
    bool GetBehaviorListing(std::vector<std::string>& lines) override;
    std::unique_ptr<Builder> CreateBuilder(int kind) override;
    bool FillParRotations(Rotations& rotations, bool onlyWithData) override;
    bool FillGrpRotations(Rotations& rotations, bool onlyWithData) override;
    bool FillGroupTexts(const Rotations& groups, TextRecordContainer& texts) override;
    bool ExpandGrpRotations(Rotations& rotations) override;

protected:
    bool CountDisplays(GraphRecordContainer& records) override;
    TView* MakeView(uint32_t viewId) override;
    bool StartByItself() override;
    QuestionCache& Questions() override { return Definitions; }

private:
    bool CountGroups(Memberships& all, GraphRecordContainer& records);

    GdcDef Definitions;
};
