/*
 * Declares what turns a question set's behaviours into report graphs: a function that makes the
 * builder for a kind of report, and a composer that the general graph code calls back through its
 * virtual methods. The composer reads the behaviours anew at each call and holds no copy of them.
 */
#pragma once
// What reports need of a question set: its builders, and the composer of its graphs.

#include "info/pollscreens/graphs/graph_compose.h"
#include "info/workspace/documents/tool_set_doc.h"

// The behaviours are the document's, and outlive the builder.
std::unique_ptr<Builder> CreateQuestionBuilder(ToolSetDoc& document, const tWQMDBEHAVIORS0x01_tag& behaviours,
                                               int kind);

class QstGraphCompose : public GraphCompose
{
public:
    // Only the behaviour record is needed, not the whole document. It is held by reference, so a
    // temporary must not be passed.
    explicit QstGraphCompose(const tWQMDBEHAVIORS0x01_tag& behaviours) : Behaviours(behaviours) {}

    void GetItemRecords(tWSTEM0x01_tag* item, tWCHOICE0x04_tag* choice, tWPROMPT0x01_tag* prompt) const override;
    bool ShowsQuestion() const override;

protected:
    std::string GetItemTitle() const override;
    std::string GetCustomTitle() const override;
    // Decides between the two title methods above, so a new display type with a title of its own
    // has to be considered here and in GetCustomTitle.
    bool UsesCustomTitle() const override;
    int GetMarkedItem() const override { return -1; }
    void FillFrqGraph(SingleBarDef& graph) override;
    void FillSubGraph(SingleBarDef& graph) override;
    // A stored size of 25 gives 25; 0 or less gives 10.
    int GetDefaultPageSize() const override { return Behaviours.AvgPageSize > 0 ? int(Behaviours.AvgPageSize) : 10; }
    int GetDefaultDiversity() const override { return Behaviours.DataDisplayMode; }
    int GetDefaultPerCnt() const override { return Behaviours.FreqMode; }
    int GetAvgDivLabelMode() const override { return Behaviours.AvgDisplayMode; }
    int GetFrqLabelMode() const override { return Behaviours.FreqKind; }

private:
    const tWQMDBEHAVIORS0x01_tag& Behaviours;
};
