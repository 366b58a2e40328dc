/*
 * Holds the print choices for one document: the options from its settings file, the elements
 * selected for tables and for graphs, and the defaults that its tool demands. Elements are fetched
 * from the document by AskDocument, and GetAllRotations keeps the answers for those with data.
 * Selections live in TableList and GraphList, one slot per tier, and the plain getters and setters
 * work on whichever List() gives. After a file with lists is read, FilterContainers matches its
 * elements against the document.
 */
#include "info/reports/settings/print_settings.h"

#include "core/util/files/tool_files.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/notifications.h"

namespace {

using enum RptRotationObj;

constexpr RptRotationObj Kinds[] = {Items, Groups, Criteria, Subsets, Participants};
constexpr int TopicsPerPage = 4;

// None has no slot and must not be passed: 0 less one would wrap to a huge index.
size_t IndexOf(RptRotationObj kind)
{
    return size_t(kind) - 1;
}

void Select(RotationList& list, RptRotationObj kind, Rotations selected)
{
    // The size has to be taken before the move empties the vector.
    list.Counts[IndexOf(kind)] = int32_t(selected.size());
    list.Rotations[IndexOf(kind)] = std::move(selected);
}

} // namespace

// Identifies an element by record id and subgroup, so that subgroups 0 and 2 of group 7 give (7,
// 0) and (7, 2) and stay apart. A number the element lacks falls back to -1 for the id and 0 for
// the subgroup.
std::pair<int, int> KeyOf(const RotationDesc& element)
{
    std::pair<int, int> key;
    element.GetRecId(key.first);
    element.GetSubGrpId(key.second);
    return key;
}

PrintSettings::PrintSettings(ToolSetDoc& document) : Source(&document)
{
    const bool read = ReadPrintOptions(document.GetPrnPath(), *this, WithLists::Yes);
    // Replaces the elements just read by everything with data and clears the subsets. The rotation
    // words from the file survive, as selecting and cloning do not touch them.
    SelectAll();
    HasData = document.DataExists();
    SetGraphViewActive();
    // Has to come after HasData is set, since it overrides that for the agenda and the roster.
    SetToolDefaults(read);
}

bool PrintSettings::Prints(unsigned what) const
{
    // The current graph alone outranks the stored choice. Otherwise, without data, the parts that
    // need it are masked out. One matching bit of `what` is enough for true.
    const unsigned parts = PrintCurrentGraph ? printwhat::Graphs
                           : HasData         ? PrintWhat
                                             : PrintWhat & ~printwhat::NeedData;
    return parts & what;
}

void PrintSettings::SetGraphViewActive()
{
    GraphViewActive = Source->QueryViews(viewid::Graph) != nullptr;
}

int PrintSettings::Tool() const
{
    return Source->GetToolType();
}

void PrintSettings::SelectAll()
{
    for (RptRotationObj kind : Kinds)
        Select(TableList, kind, kind == Subsets ? Rotations() : GetAllRotations(kind, Elements::WithData));
    CloneTableList();
}

void PrintSettings::SetToolDefaults(bool fileWasRead)
{
    const auto order = [this](const RotationLevels& tables, const RotationLevels& graphs) {
        TableList.RotationWord = WordOf(tables);
        GraphList.RotationWord = WordOf(graphs);
    };
    // Agenda and roster get their table type, parts and order whatever the file said. A group
    // keeps only the order from the file, its table and graph types being fixed; questions and
    // lists get a default order only when no file was read.
    switch (Tool()) {
    case tool::Agenda:
        TableType = RptReportTable::Agenda;
        PrintWhat = printwhat::Behaviors | printwhat::Topics;
        HasData = true;
        FiguresPerPage = TopicsPerPage;
        return order({Items}, {});
    case tool::Roster:
        TableType = RptReportTable::Roster;
        PrintWhat = printwhat::Behaviors | printwhat::Tables;
        HasData = true;
        return order({Participants}, {});
    case tool::Group:
        TableType = RptReportTable::Membership;
        GraphType = RptGraphTable::GroupFrequencies;
        return fileWasRead ? void() : order({Participants, Groups}, {Groups});
    case tool::Question:
        return fileWasRead ? void() : order({Items}, {Items});
    case tool::List:
        return fileWasRead ? void() : order({Items, Criteria}, {Items, Criteria});
    default:
        return order({}, {});
    }
}

Rotations PrintSettings::AskDocument(RptRotationObj kind, Elements which) const
{
    const bool withData = which == Elements::WithData;
    Rotations all;
    // What Items means depends on the tool; any tool but agenda and list gets questions. Agenda
    // topics and subsets are fetched without regard to `which`. None gives an empty list.
    if (kind == Items && Tool() == tool::Agenda)
        Source->FillAgnRotations(all);
    else if (kind == Items && Tool() == tool::List)
        Source->FillListItemRotations(all, withData);
    else if (kind == Items)
        Source->FillQstRotations(all, withData);
    else if (kind == Groups)
        Source->FillGrpRotations(all, withData);
    else if (kind == Criteria)
        Source->FillCritRotations(all, withData);
    else if (kind == Subsets)
        Source->FillSubsetRotations(all);
    else if (kind == Participants)
        Source->FillParRotations(all, withData);
    return all;
}

Rotations PrintSettings::GetAllRotations(RptRotationObj kind, Elements which)
{
    if (which == Elements::All || kind == Subsets)
        return AskDocument(kind, which);
    // Tests for the key and not for content, so an empty answer is kept too and the document is
    // not asked again. Subsets and Elements::All bypass this store.
    if (!WithData.contains(kind))
        WithData[kind] = AskDocument(kind, which);
    return WithData[kind];
}

Rotations PrintSettings::PlotCriteria()
{
    Rotations both;
    // The outer loop fixes the order: vertical first, then horizontal. An id without a match adds
    // nothing, so there may be fewer than two; the same id on both axes gives its criterion twice.
    for (int id : {VertCritId, HorzCritId})
        for (const RotationDesc& criterion : GetAllRotations(Criteria, Elements::WithData))
            if (IdOf(criterion) == id)
                both.push_back(criterion);
    return both;
}

Rotations PrintSettings::GetRotations(RptRotationObj kind)
{
    // With two axes in graph mode the plotted criteria stand in for the selection, which stays
    // stored; HasRotations still looks at the stored one.
    if (kind == Criteria && GraphMode && DualAxis)
        return PlotCriteria();
    // No participants selected means all with data. The full list is stored as the selection, so a
    // mere query changes the state here.
    if (kind == Participants && !HasRotations(kind))
        SetRotations(kind, GetAllRotations(kind, Elements::WithData));
    return List().Rotations[IndexOf(kind)];
}

void PrintSettings::SetRotations(RptRotationObj kind, Rotations selected)
{
    Select(List(), kind, std::move(selected));
}

bool PrintSettings::HasRotations(RptRotationObj kind) const
{
    return !List().Rotations[IndexOf(kind)].empty();
}

void PrintSettings::CloneGraphList()
{
    // The graph selection overwrites that of the tables; each list keeps its own tier order.
    // CloneTableList goes the other way.
    TableList.CopyRotations(GraphList);
}

void PrintSettings::CloneTableList()
{
    GraphList.CopyRotations(TableList);
}

void PrintSettings::FilterContainers()
{
    FilterList(TableList);
    FilterList(GraphList);
}

// The document's own descriptors take the place of the stored ones, whose names and places may be outdated.
void PrintSettings::FilterList(RotationList& list)
{
    for (RptRotationObj kind : Kinds) {
        std::map<std::pair<int, int>, RotationDesc> present;
        for (const RotationDesc& element : GetAllRotations(kind, Elements::WithData))
            present.emplace(KeyOf(element), element);
        Rotations kept;
        // Walks the stored list, so the user's order stays: stored ids 3, 9, 1 against a document
        // with 1 and 3 give 3, 1. Elements that the document no longer has with data drop out.
        for (const RotationDesc& stored : list.Rotations[IndexOf(kind)])
            if (const auto found = present.find(KeyOf(stored)); found != present.end())
                kept.push_back(found->second);
        Select(list, kind, std::move(kept));
    }
}

TextRecordContainer PrintSettings::GetStemText(const Rotations& items) const
{
    TextRecordContainer texts;
    Source->FillStemTexts(items, texts);
    return texts;
}

TextRecordContainer PrintSettings::GetGroupText(const Rotations& groups) const
{
    TextRecordContainer texts;
    Source->FillGroupTexts(groups, texts);
    return texts;
}

bool PrintSettings::InterweavePollGraph() const
{
    return Prints(printwhat::Definitions) && Prints(printwhat::Graphs) &&
           (GraphType == RptGraphTable::Frequencies || GraphType == RptGraphTable::GroupFrequencies) &&
           Tool() != tool::Agenda && Tool() != tool::Roster;
}

RotationLevels PrintSettings::GetDefinitionOrder()
{
    // When definitions and graphs alternate, both must run through the elements in the same order,
    // so that of the graphs is used.
    if (InterweavePollGraph())
        return LevelsOf(GraphList.RotationWord);
    switch (Tool()) {
    case tool::Agenda:
    case tool::Question:
        return {Items};
    case tool::Group:
        return {Groups};
    case tool::Roster:
        return {Participants};
    case tool::List:
        // Asks for all elements, since a definition can be printed without data. A list without
        // items is defined by its criteria alone, one without criteria by its items alone.
        if (GetAllRotations(Items, Elements::All).empty())
            return {Criteria};
        return {Items, GetAllRotations(Criteria, Elements::All).empty() ? None : Criteria};
    default:
        return {};
    }
}

bool PrintSettings::ReadFile(std::string_view path, WithLists lists)
{
    // An empty path means the document's own settings file. On failure nothing here has changed.
    if (!ReadPrintOptions(path.empty() ? Source->GetPrnPath() : std::string(path), *this, lists))
        return false;
    OutputKind = Output::Paper;
    // Must follow the read, as the stored elements may have been renamed or removed in the
    // document since. Without lists the present selection stays as it is.
    if (lists == WithLists::Yes)
        FilterContainers();
    return true;
}

bool PrintSettings::WriteFile(std::string_view path, WithLists lists) const
{
    return WritePrintOptions(path.empty() ? Source->GetPrnPath() : std::string(path), *this, lists);
}
