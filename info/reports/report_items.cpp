/*
 * Turns the settings of a report into renderers that hold its data. CreateItems lists the parts in
 * their printed order; for each one BuildItems gets a builder from the document, has it build from
 * the chosen elements, and hands the data to a renderer. A graph can join the screen before it as
 * its partner instead of becoming an item of its own. For an export the renderers write CSV, which
 * CsvOf joins into one text.
 */
#include "info/reports/report_items.h"

#include "core/util/files/tool_files.h"
#include "info/reports/building/build_controller.h"
#include "info/reports/building/builder.h"
#include "info/reports/rendering/csv_renderer.h"
#include "info/reports/rendering/graph_renderer.h"
#include "info/reports/rendering/screen_renderer.h"
#include "info/reports/rendering/table_renderer.h"
#include "info/reports/settings/print_settings.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/manager/mtg_doc_manager.h"

namespace {

using enum RptRotationObj;

// The recipe for one part of the report: which builder makes it, where its elements come from and
// what levels they go through. An item names just the type that its builder needs and leaves the
// others empty.
struct ReportItemDesc
{
    enum class From
    {
        Document, // all its elements
        TableList,
        GraphList
    };

    int Kind; // of its builder
    From Source;
    RotationLevels Levels{};
    RptReportTable TableType = RptReportTable::None;
    RptGraphTable GraphType = RptGraphTable::None;
    RptScreenDef ScreenType = RptScreenDef::None;
};
using From = ReportItemDesc::From;

bool ExportsCsv(const PrintSettings& settings)
{
    return settings.OutputKind == PrintSettings::Output::Csv;
}

std::vector<ReportItemDesc> CreateItems(PrintSettings& settings)
{
    const RotationLevels tables = LevelsOf(settings.TableList.RotationWord);
    // Topics stand in for definitions, graphs and tables; behaviors can still follow them. An
    // export drops topics first, so its tables come even when the settings ask for topics.
    const bool figures = !ExportsCsv(settings), topics = figures && settings.Prints(printwhat::Topics);
    const bool paired = settings.InterweavePollGraph();
    std::vector<ReportItemDesc> items;
    if (topics)
        items.push_back({builderkind::Screen, From::Document, tables, {}, {}, RptScreenDef::Definitions});
    // Has to come before the graphs, which pair with the item in front of them. Paired screens
    // take the graph list, so that both start from the same elements.
    if (figures && !topics && settings.Prints(printwhat::Definitions))
        items.push_back({builderkind::Screen,
                         paired ? From::GraphList : From::Document,
                         settings.GetDefinitionOrder(),
                         {},
                         {},
                         paired ? RptScreenDef::EachPoll : RptScreenDef::Definitions});
    if (figures && !topics && settings.Prints(printwhat::Graphs))
        items.push_back(
            {builderkind::Graph, From::GraphList, LevelsOf(settings.GraphList.RotationWord), {}, settings.GraphType});
    if (!topics && settings.Prints(printwhat::Tables))
        items.push_back({builderkind::Table, From::TableList, tables, settings.TableType});
    if (settings.Prints(printwhat::Behaviors))
        items.push_back({builderkind::Table, From::TableList, {}, RptReportTable::Behaviors});
    return items;
}

void ConfigureBuilder(Builder& builder, const PrintSettings& settings, const ReportItemDesc& item)
{
    builder.Options = {.UseDataDate = settings.UseVoteDate,
                       .Color = !settings.BlackWhite,
                       .CurrentGraph = settings.PrintCurrentGraph,
                       .DualAxis = settings.DualAxis,
                       .VerticalCriterion = settings.VertCritId};
    builder.SetTableType(item.TableType);
    builder.SetGraphType(item.GraphType);
    builder.SetScreenType(item.ScreenType);
}

std::unique_ptr<RenderObject> CreateRenderer(const PrintSettings& settings, int kind)
{
    if (kind == builderkind::Screen)
        return std::make_unique<ScreenRenderer>();
    if (kind == builderkind::Graph)
        return std::make_unique<GraphRenderer>();
    if (ExportsCsv(settings))
        return std::make_unique<CsvRenderer>();
    return std::make_unique<TableRenderer>(settings.TableFont, settings.Lines);
}

Rotations ElementsOf(PrintSettings& settings, const Builder& builder, From source, RptRotationObj kind)
{
    ToolSetDoc& document = settings.Document();
    const bool selected = source != From::Document;
    settings.GraphMode = source == From::GraphList;
    Rotations elements = selected ? settings.GetRotations(kind) : settings.GetAllRotations(kind, Elements::All);
    if (kind == Items && selected && settings.Tool() == tool::Question)
        document.SortRotationsByAverage(elements, -1, true); // and one for each run
    if (kind != Groups)
        return elements;

    if (settings.GraphMode && settings.Tool() == tool::Group)
        document.ExpandGrpRotations(elements);
    // Screens beside their graphs go through the same subgroups, or the pairs would not match.
    const bool besideGraphs = settings.GraphMode && settings.InterweavePollGraph() && settings.Tool() != tool::Group;
    if (builder.AllowSubGroups() || besideGraphs)
        ReduceOverallGroups(elements);
    else
        RemoveSubGroups(elements);
    return elements;
}

// The levels are kept from one report to the next, the selections are not: a level of subsets or groups that has none
// this time must not take those outside it along.
void SetupRotations(BuildController& controller, PrintSettings& settings, const Builder& builder,
                    const ReportItemDesc& item)
{
    controller.Levels = item.Levels;
    // Goes through the item's own levels, as the controller's may lose one on the way. For the
    // same reason the place of a level is looked up anew before it is removed.
    for (RptRotationObj kind : item.Levels) {
        if (kind == None)
            break;
        controller.SetRotations(kind, ElementsOf(settings, builder, item.Source, kind));
        // Groups are required when the tool itself is about groups: an empty selection then keeps
        // its level. Otherwise an empty level goes, so subsets, groups and items with no subset
        // chosen become groups and items.
        const bool optional = kind == Subsets || (kind == Groups && settings.Tool() != tool::Group);
        if (optional && controller.GetRotationCount(kind) == 0)
            RemoveLevel(controller.Levels, LevelOf(controller.Levels, kind));
    }
}

// A builder that needs ids is driven by the controller, which gets the progress call; another one
// builds its data in one go and reports no progress.
void RunBuilder(Builder& builder, PrintSettings& settings, const ReportItemDesc& item,
                const std::function<void()>& progress)
{
    if (builder.RequiresIds()) {
        BuildController controller(settings.Document());
        controller.AfterEachSegment = progress;
        SetupRotations(controller, settings, builder, item);
        controller.Build(builder);
        return;
    }
    builder.Begin();
    builder.Build();
    builder.End();
}

} // namespace

std::vector<RenderComposite> BuildItems(PrintSettings& settings, const std::function<void()>& progress)
{
    ToolSetDoc& document = settings.Document();
    std::vector<RenderComposite> items;
    for (const ReportItemDesc& item : CreateItems(settings)) {
        const std::unique_ptr<Builder> builder = document.CreateBuilder(item.Kind);
        if (!builder)
            continue;
        ConfigureBuilder(*builder, settings, item);
        RunBuilder(*builder, settings, item, progress);

        std::unique_ptr<RenderObject> renderer = CreateRenderer(settings, item.Kind);
        renderer->AttachRenderData(builder->DetachRenderData());
        if (dynamic_cast<PollingDoc*>(&document))
            renderer->Decoration = document.Manager.Decoration();
        // Of the items only a screen can stand before a graph, so the last one is its partner.
        // Without it the graph becomes an item of its own.
        if (item.Kind == builderkind::Graph && settings.InterweavePollGraph() && !items.empty()) {
            // Both are told before the move, which leaves renderer null.
            items.back().Renderer->Paired = renderer->Paired = true;
            items.back().Partner = std::move(renderer);
        } else
            items.push_back({std::move(renderer), nullptr, item.Kind != builderkind::Table, builder->GetHeading()});
    }
    return items;
}

// The CSV renderers append to the same text, in the order of the items. Without one the text stays
// empty, which ExportCsv reports as nothing to export.
std::string CsvOf(std::vector<RenderComposite>& items)
{
    std::string text;
    for (RenderComposite& item : items)
        if (auto* renderer = dynamic_cast<CsvRenderer*>(item.Renderer.get()))
            renderer->Write(text);
    return text;
}
