#pragma once
// The graphs of a question set. Each stored run of a question is one value, and its place is that in the file.

#include "app/polling/graph/graph_engine.h"
#include "info/datafiles/results/graph_records.h"
#include "info/pollscreens/graphs/graph_def.h"

#include <map>

class QstSetDocument;

class QstGraphEngine : public GraphEngine
{
public:
    explicit QstGraphEngine(QstSetDocument& document);

    bool LoadData() override;
    void Unload() override;
    bool BuildCumulative() override;
    void ResetDisplay() override;
    bool LoadSlice() override;
    bool LoadParticipants() override;
    bool LoadParticipantValues() override;

    // Of the current value, with its placeholders filled.
    std::optional<tWQUESTION0x01_tag> LoadCurrentQuestion();
    bool HasMixedKinds() const; // questions with and without correct keys

    // Each answers whether the definition is valid.
    bool FillSingleGraph(SingleBarDef& graph, int type); // averages, spread or one participant, of a page
    bool FillFrequencyGraph(SingleBarDef& graph, bool longLabels = false);
    bool FillSubgroupGraph(SingleBarDef& graph, int type, bool longLabels = false);

private:
    std::optional<tWQUESTION0x01_tag> BeginGraph(SingleBarDef& graph, int type);
    void SetQuestionTitle(SingleBarDef& graph, const tWQUESTION0x01_tag& question) const;
    void FillPageBox(bool withAverages, bool withCorrect);

    QstSetDocument& Doc;
    const tWQMDBEHAVIORS0x01_tag& Behaviours;
    bool Loaded = false;
    GraphRecordContainer Statistics;
    std::map<int, tWQUESTION0x01_tag> Questions; // by id
    tWGRAPHVALUES_tag GrandCorrect;              // percentages over the questions with a correct answer
};
