#pragma once
// What is asked before a poll, and when it is interrupted. Each answers true only for OK.

class TWindow;

// What shall happen to what is there already.
enum class DataExists
{
    Replace = 1,
    AddRun = 2,
    Keep = 5,
    FillGaps = 6
};
struct DataExistsOffer
{
    enum class Data
    {
        Votes,  // of an item that is about to be polled again
        Keypads // of people who are about to get one
    };
    Data Of = Data::Votes;
    bool AddRun = false, Keep = false; // for votes; replacing them can always be chosen
    bool FillGaps = false;             // for keypads; the others can always be chosen
};
bool RunDataExists(TWindow* parent, DataExists& choice, const DataExistsOffer& offer);

// How an interrupted poll goes on.
enum class PollAbort
{
    End = 0,
    ShowGraph = 2,
    Resume = 11
};
enum class GraphOffer
{
    No,
    Yes
};
bool RunPollAbort(TWindow* parent, PollAbort& choice, bool& keepVotes, GraphOffer graph);
