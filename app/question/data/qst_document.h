#pragma once
// A question set: questions that the audience answers one after the other, their votes, and how they are polled and
// shown.

#include "app/common/data/behavior_file.h"
#include "app/common/data/choice_cache.h"
#include "app/common/data/question_set_doc.h"

// How polling begins: `OpenAction` of the behaviours.
namespace qstopen {
inline constexpr int16_t Series = 0, Loop = 1, Pick = 3, BySubset = 6;
}

// The display switch of a scale that each of the behaviours' `NewChoiceFlags` stands for.
inline constexpr size_t QstSwitchOfNewFlag[] = {1, 2, 0, 3, 4};

class QstSetDocument : public QuestionSetDoc
{
public:
    explicit QstSetDocument(MtgDocManager& manager);

    tWQMDBEHAVIORS0x01_tag Behaviors;
    BehaviorFile<tWQMDBEHAVIORS0x01_tag> BehaviorsOnDisk;
    ChoiceCache Choices; // the scales of all its questions

    bool IsTurboSet(); // of questions that are made up on the spot
    void InitQuestionDefaults(tWQUESTION0x01_tag& question, int kind) const;
    bool SaveBehaviors() { return BehaviorsOnDisk.Save(); }
    void SaveCurrentFileInfo();
    int SeriesRequest() const; // the `pollrequest` of its OpenAction

    // Editors; id -1 is a new question, which will stand beside that place.
    bool OpenQuestionEditor(int id, int kind, int place, Side side = Side::After);
    bool OpenLabelEditor(int id, int kind, int place, Side side = Side::After);
    bool NewQuestion(TWindow* parent, int place, Side side = Side::After); // asks for its kind
    bool EditNewTurboQuestion();

    // Statistics, in qst_statistics.cpp.
    // A column for each poll of a question that is still there. Its place gives the poll its letter wherever votes or
    // figures are shown.
    bool LoadVoteMatrix(VoteMatrix& matrix, bool report) override;
    bool BuildGraphRecords(GraphRecordContainer& records) override;
    bool LoadParticipantValues(std::span<tWGRAPHVALUES_tag> values, int participant);

    bool ConvertQuestionToGroup(int id, int run); // in the meeting's group set, which is made when there is none

    bool ExportData(TWindow* parent, std::string_view name, ExportFormat format) override;

    std::string GetApplicationTitle() override;
    int GetToolTypeId() override;
    int VerifyFiles() override;
    bool LoadLAFLocal() override { return BehaviorsOnDisk.LoadLocal(); }
    bool SaveLAFLocal() override { return BehaviorsOnDisk.SaveLocal(); }
    void AfterOpen() override { FindGroupId(); }
    void DataSetChanged() override { FindGroupId(); }
    void ClearSetManager() override;
    ztbseview* OpenViewById(uint32_t viewId, int id) override;
    int GetDataHandling() override; // a loop adds a run each time

    // For reports, in qst_document_reports.cpp.
    bool GetBehaviorListing(std::vector<std::string>& lines) override;
    std::unique_ptr<Builder> CreateBuilder(int kind) override;
    bool FillQstRotations(Rotations& rotations, bool onlyWithData) override;
    bool SortRotationsByAverage(Rotations& rotations, int id, bool byItem) override;
    bool ExpandGrpRotations(Rotations& rotations) override;
    bool GetQuestionRecord(int id, tWQUESTION0x01_tag& question) override { return LoadQuestion(id, question); }
    bool LoadQstRecords(QstRecordContainer& questions) override { return LoadAllQuestions(questions); }
    int GetSortOrder() override { return ShownSortOrder(Behaviors.AvgSortOrder); }

protected:
    bool CountDisplays(GraphRecordContainer& records) override;
    TView* MakeView(uint32_t viewId) override;
    bool StartByItself() override;
    QuestionCache& Questions() override { return Definitions; }

private:
    bool AddsRuns = false; // until it closes: an agenda has started a loop
    QuestionCache Definitions;
};
