#pragma once
// A document whose items are whole questions, each with its text, scale and prompt: a question set, or a group set.

#include "app/common/data/graphed_doc.h"
#include "app/common/data/question_cache.h"

class QuestionSetDoc : public GraphedDoc
{
public:
    VoteStore Votes{*this};
    DisplayStore Display{*this};

    int GetQuestionCount();
    Names LoadQuestionNames(); // in their order; none when they can't be read
    bool SaveQuestionPlaces(std::span<const tWPICKEMNAME_tag> names);
    bool LoadQuestionName(tWPICKEMNAME_tag& name); // by its id
    bool SaveQuestionName(const tWPICKEMNAME_tag& name);

    bool LoadQuestion(int id, tWQUESTION0x01_tag& question,
                      QuestionCache::Faults faults = QuestionCache::Faults::Told); // id -1: the defaults
    bool LoadAllQuestions(QstRecordContainer& questions);
    // A new one (id -1) goes beside the place that its order names, or with order -1 to the end.
    bool SaveQuestion(tWQUESTION0x01_tag& question, Side side = Side::After, KeepPlace keep = KeepPlace::Yes,
                      Tell tell = Tell::Views);
    bool CopyAndSaveQuestion(tWQUESTION0x01_tag& question, bool withData); // the document then stands on the copy
    bool DeleteQuestion(int id);                                           // its votes stay
    std::vector<int> WithAnswersOf(const tWQUESTION0x01_tag& question);    // itself, and who shares its scale
    bool IsChoiceShared(const tWQUESTION0x01_tag& question);               // by another question

    bool EraseQuestionVotes(int id); // and its statistics, in the current data set
    bool EraseQuestionData(int id);  // the same; in a master meeting also in all sub-meetings

    bool HasItems() override { return GetQuestionCount() > 0; }
    void ClearSetManager() override;
    void GetSubsetLabels(LabelList& labels) override;
    void SetSubsetLabels(const LabelList& labels) override;
    bool MergeVotes(const VoteMatrix& matrix, int subMeeting, std::span<const tCONSPARMAP_tag> map) override;
    bool LoadDisplayRecord(int position, tWGRAPHSTATS0x01_tag& stats) override;

protected:
    // `saved` is the notification that tells the views of a saved question.
    QuestionSetDoc(MtgDocManager& manager, uint32_t saved) : GraphedDoc(manager), SavedEvent(saved) {}

    VoteStore& StoredVotes() override { return Votes; }
    DisplayStore& StoredStatistics() override { return Display; }
    virtual QuestionCache& Questions() = 0; // the tool's member, on the file of GetDefPath
    int VerifyQuestionFiles();              // a filecode; Done also when there are none

private:
    uint32_t SavedEvent;
};
