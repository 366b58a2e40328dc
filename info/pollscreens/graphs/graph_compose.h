#pragma once
// Builds the definitions of a report's graphs from the data that its builder hands over. Each tool derives its own.

#include "info/pollscreens/graphs/graph_def.h"
#include "records/roster.h"

// How a report's graphs of one type are built; bits.
namespace buildtype {
inline constexpr int None = 0;
inline constexpr int OneItem = 1, OneItemOnTwoAxes = 2;
inline constexpr int Page = 4, ParticipantPage = 8;
inline constexpr int CumulativeItem = 32;
} // namespace buildtype

// First is the vertical one. With one axis all stands in the second.
enum class GraphAxis
{
    First,
    Second
};

class GraphCompose
{
public:
    static constexpr int AskTool = -1;

    GraphCompose() { ClearDefs(); }
    virtual ~GraphCompose() = default;

    // By display type.
    static int BuildType(int type, bool twoAxes);
    static bool AllowSubGroups(int type);
    static bool IsCumulative(int type);
    static bool IsParticipant(int type);

    void SetPageSize(int size);
    void SetDiversity(int measure);
    void SetPerCnt(int counts); // 1 counts, 0 percentages

    // All is copied.
    void ClearDefs();
    void SetGroup(const tWQUESTION0x01_tag& group);
    void SetQuestion(const tWQUESTION0x01_tag& question) { Question = question; }
    void SetStem(const tWSTEM0x01_tag& item) { Stem = item; }
    void SetParticipant(const tWPARTICIPANT0x02_tag& participant) { Participant = participant; }
    void SetSubsetName(std::string_view name) { SubsetName = name; }
    void SetPrefixes(std::span<const tWSTEMPREFIX_tag> order) { Prefixes.assign(order.begin(), order.end()); }
    void SetChoice(const tWCHOICE0x04_tag& choice, GraphAxis axis = GraphAxis::Second) { On(axis).Choice = choice; }
    void SetPrompt(const tWPROMPT0x01_tag& prompt, GraphAxis axis = GraphAxis::Second) { On(axis).Prompt = prompt; }
    void SetGraphStats(const tWGRAPHSTATS0x01_tag& statistics, GraphAxis axis = GraphAxis::Second);
    void SetGraphValues(std::span<const tWGRAPHVALUES_tag> values, GraphAxis axis = GraphAxis::Second);
    void SetGraphVotes(std::span<const int16_t> votes, GraphAxis axis = GraphAxis::Second);
    void SetGrpVotes(std::span<const int16_t> memberships, GraphAxis axis = GraphAxis::Second);

    // Answer whether the definition is valid.
    bool Build(SingleBarDef& graph);
    bool Build(DualPlotDef& graph);

    // The records of the graph's item; each may be null.
    virtual void GetItemRecords(tWSTEM0x01_tag* item, tWCHOICE0x04_tag* choice, tWPROMPT0x01_tag* prompt) const = 0;
    virtual bool ShowsQuestion() const = 0; // the text form is wanted

    int Type = displaytype::Averages;
    int Column = 0;     // the subgroup
    int ItemIndex = -1; // of the title's item, in its list
    int MarkedItem = -1;
    int Subset = 0;
    int PageSize = 10;

protected:
    struct AxisData
    {
        tWCHOICE0x04_tag Choice;
        tWPROMPT0x01_tag Prompt;
        std::optional<tWGRAPHSTATS0x01_tag> Statistics;
        std::vector<tWGRAPHVALUES_tag> Values;
        std::vector<int16_t> Votes, Memberships;
    };

    virtual std::string GetItemTitle() const = 0; // rich text, as the next
    virtual std::string GetCustomTitle() const = 0;
    virtual bool UsesCustomTitle() const = 0;
    virtual std::string GetAxisLabelName(GraphAxis axis) const { return {}; }
    virtual int GetItemLabelStyle() const { return itemlabel::Letter; }
    virtual int GetMarkedItem() const { return MarkedItem; }

    // Each puts the data in and sets `Valid`; the words are added here afterwards.
    virtual void FillFrqGraph(SingleBarDef& graph) {}
    virtual void FillSubGraph(SingleBarDef& graph) {}
    virtual void FillAvgDivPlot(DualPlotDef& graph) {}
    virtual void FillFrqPlot(DualPlotDef& graph) {}
    virtual void FillSubPlot(DualPlotDef& graph) {}

    virtual int GetDefaultPageSize() const { return 10; }
    virtual int GetDefaultDiversity() const { return 0; }
    virtual int GetDefaultPerCnt() const = 0;
    virtual int GetAvgDivLabelMode() const { return valuemode::Values; }
    virtual int GetFrqLabelMode() const { return valuemode::Values; }

    int ShownColumn() const; // 0 for one that does not exist
    std::pair<KeyRange, KeyRange> GetMinMaxKeys() const;

    AxisData First, Second;
    tWQUESTION0x01_tag Group, Question; // id -1: none
    KeyRange GroupKeys{0, 0};
    tWSTEM0x01_tag Stem;
    tWPARTICIPANT0x02_tag Participant;
    std::string SubsetName;
    std::vector<tWSTEMPREFIX_tag> Prefixes;
    SpreadMeasure Measure = SpreadMeasure::Diversity;
    bool Counts = false; // else percentages

private:
    AxisData& On(GraphAxis axis) { return axis == GraphAxis::First ? First : Second; }
    void FillAvgDivGraph(SingleBarDef& graph) const;
    void AddWords(GraphDef& graph) const;
    std::string TitleText() const;
};
