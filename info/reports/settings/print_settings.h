#pragma once
// All that one report of a document needs to know: the stored options, which elements it goes through, where it goes.

#include "info/reports/settings/print_options.h"
#include "info/reports/settings/rotation_levels.h"
#include "info/reports/text_records.h"

#include <map>

class ToolSetDoc;

using Rotations = std::vector<RotationDesc>;

enum class Elements
{
    All,
    WithData
};

class PrintSettings : public PrintOptions
{
public:
    // From the document's file, else the tool's defaults; either way all elements that have data are selected.
    explicit PrintSettings(ToolSetDoc& document);

    ToolSetDoc& Document() const { return *Source; }
    int Tool() const;

    bool GraphMode = false;         // the operations below mean the graph list, not the table list
    bool HasData = false;           // there is something to fill tables and graphs with
    bool GraphViewActive = false;   // the document shows a graph
    bool PrintCurrentGraph = false; // and only that is printed; `PrintWhat` waits for another report

    enum class Output
    {
        Paper = 0,
        Csv = 2
    };
    Output OutputKind = Output::Paper;
    std::string ExportFile;
    bool AppendExport = false;

    bool Prints(unsigned what) const; // this time
    void SetPrints(unsigned what, bool on) { PrintWhat = on ? PrintWhat | what : PrintWhat & ~what; }

    RotationLevels GetLevels() const { return LevelsOf(List().RotationWord); }
    void SetLevels(const RotationLevels& levels) { List().RotationWord = WordOf(levels); }

    Rotations GetAllRotations(RptRotationObj kind, Elements which); // of the document
    // What is selected. Nobody stands for all who voted; a dual plot has its two criteria, the vertical one first.
    Rotations GetRotations(RptRotationObj kind);
    void SetRotations(RptRotationObj kind, Rotations selected);
    bool HasRotations(RptRotationObj kind) const;
    void CloneGraphList(); // the table list gets the graph list's selections, and keeps its levels
    void CloneTableList(); // the other way round

    void SelectAll();        // in both lists all that has data, and no subsets
    void FilterContainers(); // what has no data any more leaves both lists
    void SetGraphViewActive();

    TextRecordContainer GetStemText() { return GetStemText(GetRotations(RptRotationObj::Items)); }
    TextRecordContainer GetGroupText() { return GetGroupText(GetRotations(RptRotationObj::Groups)); }
    TextRecordContainer GetStemText(const Rotations& items) const;
    TextRecordContainer GetGroupText(const Rotations& groups) const;

    bool InterweavePollGraph() const; // each vote screen stands beside its graph
    RotationLevels GetDefinitionOrder();

    // Without a path: the document's own file. What a file selects and the document has no data of is dropped.
    bool ReadFile(std::string_view path, WithLists lists);
    bool WriteFile(std::string_view path, WithLists lists) const;

private:
    RotationList& List() { return GraphMode ? GraphList : TableList; }
    const RotationList& List() const { return GraphMode ? GraphList : TableList; }
    Rotations AskDocument(RptRotationObj kind, Elements which) const;
    Rotations PlotCriteria();
    void FilterList(RotationList& list);
    void SetToolDefaults(bool fileWasRead);

    ToolSetDoc* Source;
    std::map<RptRotationObj, Rotations> WithData; // finding these reads all votes
};

// What tells an element from the others of its kind: its id, and a group's subgroup.
std::pair<int, int> KeyOf(const RotationDesc& element);
inline int IdOf(const RotationDesc& element)
{
    return KeyOf(element).first;
}
