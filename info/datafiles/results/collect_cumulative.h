#pragma once
// Adds the statistics of many graph records up into one.

#include "info/datafiles/results/graph_records.h"

// Called with each record in turn; takes those that its kind accepts.
class CollectCumulative
{
public:
    virtual ~CollectCumulative() = default;

    void operator()(const GraphRecord& record);
    bool IsEmpty() const { return Empty; }
    virtual GraphRecord Finish(); // a cleared record when none was accepted

    int GroupFilter = 0; // above 0: takes the records of that group alone

protected:
    virtual bool Accepts(const GraphRecord& record) const = 0;
    virtual void SetCumulativeKeys();
    virtual void Accumulate(const tWGRAPHSTATS0x01_tag& stats, int weight);
    virtual int GetWeight(int16_t) const { return 1; }

    void WidenScale(const tWGRAPHSTATS0x01_tag& stats);

    GraphRecord Cumulative;

private:
    bool Empty = true;
};

class ItemAcrossCriteria : public CollectCumulative
{
public:
    // Without weights each criterion counts once; with them, one that is not among them does not count.
    ItemAcrossCriteria(int16_t itemId, std::span<const ChoiceWeight> weights) : ItemId(itemId), Weights(weights) {}

protected:
    bool Accepts(const GraphRecord& record) const override;
    int GetWeight(int16_t criterionId) const override;

private:
    int16_t ItemId;
    std::span<const ChoiceWeight> Weights;
};

class AcrossQuestions : public CollectCumulative
{
protected:
    bool Accepts(const GraphRecord& record) const override;
    void SetCumulativeKeys() override;
};

// The share of correct answers over all correct-answer questions.
class AcrossCorrectAnswer : public CollectCumulative
{
public:
    GraphRecord Finish() override;

protected:
    bool Accepts(const GraphRecord& record) const override;
    void SetCumulativeKeys() override;
    void Accumulate(const tWGRAPHSTATS0x01_tag& stats, int weight) override;
};
