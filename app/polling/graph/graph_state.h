#pragma once
// How a graph is set. A document keeps it while the graph view makes way for an editor or a poll.

#include "info/datafiles/results/graph_values.h"

// Which of the two lists of a graph engine show: both give a plot on two axes.
enum class ShownLists
{
    Primary = 1,
    Compare = 2,
    Both = 3
};

struct GraphSettings
{
    int DisplayType = 1;
    ShownLists Shown = ShownLists::Primary;
    SortOrder Order = SortOrder::List;
    SortKey Key = SortKey::Average;
    int ItemsPerPage = 10;
    bool Counts = false;  // else percentages
    int ValueMode = 0;    // of the bars of one item
    int DisplayMode = 0;  // the same of pages
    int DisplayStyle = 5; // and of plots
    int ScaleMode = 0, AltScaleMode = 0;
    int LayoutMode = 0;
    SpreadMeasure Measure = SpreadMeasure::Diversity;
    int Subset = 0; // 0 none
    bool DataBox = false;
    bool Segment = false; // one item stands out among its page
};

struct GraphEngineState
{
    GraphSettings Settings;
    int SliceGroup = -1, SliceChoice = 0;
    int CurrentItem = -1;   // its place
    int CurrentItemId = -1; // another data set may have it at another place
    int Participant = -1;
    int CompareCriterion = -1, PrimaryCriterion = -1; // of a list
};
