#pragma once
// What the graphs of other tools ask of the group set's document, which is one of these besides being a PollingDoc.

class TWindow;

// When the votes of a subgroup may be shown on their own.
struct SliceRules
{
    enum Mode
    {
        Show,
        Ask,
        Refuse
    };
    int MinRespondents = 3;
    int ThresholdMode = Ask; // what happens to a subgroup with fewer
};

class SlicingGroups
{
public:
    virtual SliceRules GetSliceRules() const = 0;
    virtual int GetDefaultSlicingGroup() const = 0; // -1 none
    // Lets a person choose the group that splits a graph, and posts that to the view as msg::RebuildGraphs.
    virtual void ChooseSlicingGroup(TWindow& graphView, int groupId) = 0;

protected:
    ~SlicingGroups() = default;
};
