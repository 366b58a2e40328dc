// Draws every kind of vote screen and graph, with ordinary and with awkward data, on three screens, in colour and in
// black and white; and a page that shows them all.

#include "core/util/meeting/compare_labels.h"
#include "core/util/meeting/screen_zoom.h"
#include "info/pollscreens/screens/list_painters.h"
#include "platform/resource/module.h"
#include "tools/sample_screens.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>

namespace {

using namespace sample;
using Drawing = std::function<void(TDC&, const TRect&, bool blackAndWhite)>;
std::vector<std::pair<std::string, Drawing>> Pictures;

const auto Question = Item("How well did the new ordering system meet your needs this year?");
const auto LongQuestion =
    Item("If the board had to decide today what to do with the money that is left over at the end of "
         "next year, and could do one thing only, which of these would you want it to be, and "
         "would you defend that choice in front of your own team?");
const auto Agreement = Choice({"Not at all", "Poorly", "Well enough", "Well", "Very well"});
const auto LongWord =
    Choice({"Yes", "Donaudampfschifffahrtsgesellschaftskapitaenswitwenrentenversicherung", "No", "Perhaps"});
const auto Press = Prompt("Press the number of your answer");
const PollCounters Counters{12, 20, 650, 900, 7};

tWCHOICE0x04_tag Scale()
{
    auto scale =
        Choice({"How likely are you to recommend us?", "", "1 = not at all, 10 = certainly"}, pollkind::MaximumKey);
    scale.HighestKey = 10;
    return scale;
}

tWCHOICE0x04_tag Pairs()
{
    tWCHOICE0x04_tag pairs;
    pairs.Kind = pollkind::PairedComparison;
    pairs.KeyLabels = _CompareLabels;
    return pairs;
}

template <class Painter, class... Records>
void AddScreen(const char* name, const ScreenDecoration& decoration, Records... records)
{
    Pictures.emplace_back(name, [=](TDC& dc, const TRect& place, bool blackAndWhite) {
        auto painter = VotePainterOf<Painter>(blackAndWhite);
        painter.Decoration = decoration;
        painter.SetPaintData(&records...);
        painter.Paint(dc, place, &Counters);
    });
}

void AddScreens(const ScreenDecoration& decoration)
{
    AddScreen<PaintQst>("question", {}, Question, Agreement, Press);
    AddScreen<PaintQst>("question-long", decoration, LongQuestion, TenLongChoices(), Press);
    AddScreen<PaintQst>("question-word", {}, Question, LongWord, Press);
    AddScreen<PaintMaxKey>("scale", {}, Item(""), Scale(), Press);
    AddScreen<PaintMaxKey>("scale-item", {}, Item("Open a second warehouse"), Scale(), Press);
    AddScreen<PaintComp>("pair", decoration, Item("Open a second warehouse"), LongQuestion, Pairs(),
                         Prompt("Which matters more?"));
    Pictures.emplace_back("end-of-segment", [](TDC& dc, const TRect& place, bool blackAndWhite) {
        auto painter = VotePainterOf<PaintEndSegment>(blackAndWhite);
        painter.SetPaintData("Thank you. The results follow in a moment.");
        painter.Paint(dc, place);
    });
}

void AddPages()
{
    Pictures.emplace_back("page-labels", [](TDC& dc, const TRect& place, bool blackAndWhite) {
        const auto choice = TenLongChoices();
        PaintLabels painter({}, GraphColors<GraphBarScnColors>(blackAndWhite), _MtgLookFeel.Fonts, _ScreenColors);
        painter.SetPaintData(&choice);
        painter.Paint(dc, place);
    });
    Pictures.emplace_back("page-list", [](TDC& dc, const TRect& place, bool blackAndWhite) {
        ListScnColors colors;
        setupListColors(colors, _MtgLookFeel.Colours);
        PaintPicklist painter({}, colors, _MtgLookFeel.Fonts, blackAndWhite ? _BWColors : _ScreenColors);
        painter.SetPaintData({{Item("Open a second warehouse"), Question, Item("Hire"), LongQuestion, LongQuestion}},
                             "What we could do next year", itemlabel::Letter, false);
        painter.Paint(dc, place);
    });
    AgnScnColors colors;
    setupTopicColors(colors, _MtgLookFeel.Colours);
    Pictures.emplace_back("page-topic", [=](TDC& dc, const TRect& place, bool blackAndWhite) {
        tWAGNTOPIC0x01_tag topic;
        topic.Text = "The budget for next year";
        PaintAgenda painter({}, colors, _MtgLookFeel.Fonts, blackAndWhite ? _BWColors : _ScreenColors);
        painter.SetPaintData(&topic, LongQuestion.Text);
        painter.Paint(dc, place);
    });
    Pictures.emplace_back("page-settings", [=](TDC& dc, const TRect& place, bool blackAndWhite) {
        PaintTopicSettings painter({}, colors, _MtgLookFeel.Fonts, blackAndWhite ? _BWColors : _ScreenColors);
        painter.SetPaintData(
            "Tool\tQuestions\nFile\tBudget\nRuns by itself after the topic before it\tNo\nKeeps its data\tYes");
        painter.Paint(dc, place);
    });
}

void Add(const char* name, const SingleBarDef& graph)
{
    Pictures.emplace_back(name,
                          [=](TDC& dc, const TRect& place, bool plain) { BarDrawer(plain).Draw(dc, place, graph); });
}

void Add(const char* name, const DualPlotDef& graph)
{
    Pictures.emplace_back(name,
                          [=](TDC& dc, const TRect& place, bool plain) { PlotDrawer(plain).Draw(dc, place, graph); });
}

void AddText(const char* name, const tWSTEM0x01_tag& item, const tWCHOICE0x04_tag& choice, const SingleBarDef& graph)
{
    Pictures.emplace_back(name, [=](TDC& dc, const TRect& place, bool blackAndWhite) {
        ZTGraphText drawer = TextDrawer(blackAndWhite);
        drawer.SetQuestionData(&item, &choice, nullptr);
        drawer.SetGraphData(graph);
        drawer.Draw(dc, place);
    });
}

SingleBarDef Distribution(const tWSTEM0x01_tag& item, const tWCHOICE0x04_tag& choice,
                          const tWGRAPHSTATS0x01_tag& statistics)
{
    SingleBarDef graph;
    graph.SetTitle(item, 2);
    graph.SetAxisLabels("Percent", "");
    graph.SetUpBars(choice, statistics, false, 0);
    return graph;
}

void AddDistributions(ScreenDecoration decoration)
{
    auto of = [](const tWSTEM0x01_tag& item, const tWCHOICE0x04_tag& choice, const std::vector<int>& counts) {
        return Distribution(item, choice, Statistics(choice, counts));
    };
    SingleBarDef graph = of(Question, Agreement, {2, 5, 11, 17, 7});
    Add("bars", graph);
    graph.SetAxisLabels("Satisfaction", "Percent", "Region: North");
    graph.SetSubsetLabel("Logistics");
    graph.Average = 3.52;
    graph.Respondents = 42;
    graph.Abstentions = 3;
    AddText("text", Question, Agreement, graph);
    decoration.LogoPosition = logoposition::LowerRight;
    graph.Decoration = decoration;
    Add("bars-everything", graph);

    auto quiz = Choice({"Sydney", "Canberra", "Melbourne"}, pollkind::CorrectAnswer);
    quiz.CorrectKeys = 1 << 2;
    const auto capital = Item("What is the capital of Australia?");
    Add("bars-correct", of(capital, quiz, {9, 21, 4}));
    AddText("text-correct", capital, quiz, of(capital, quiz, {9, 21, 4}));

    graph = of(LongQuestion, TenLongChoices(), {3, 9, 1, 0, 14, 6, 2, 8, 5, 4});
    decoration.LogoPosition = logoposition::UpperRight;
    graph.Decoration = decoration;
    Add("bars-long", graph);
    AddText("text-long", LongQuestion, TenLongChoices(), graph);
    Add("bars-word", of(Question, LongWord, {4, 3, 2, 1}));
    Add("bars-no-votes", of(Question, Agreement, {}));
    Add("bars-one-vote", of(Question, Agreement, {0, 1}));
    AddText("text-scale", Item(""), Scale(), of(Item(""), Scale(), {1, 0, 2, 2, 5, 6, 9, 14, 8, 5}));

    const int16_t scores[] = {0, 20, 40, 40, 60, 60, 60, 80, 80, 100};
    graph = Distribution(Item("Open a second warehouse"), Pairs(),
                         ComputeStatistics({.Votes = scores}, {.Kind = pollkind::PairedComparison}));
    graph.Average = 54;
    Add("bars-pairs", graph);
    Pictures.emplace_back("no-graph", [](TDC& dc, const TRect& place, bool blackAndWhite) {
        BarDrawer(blackAndWhite).DisplayNoGraph(dc, place, "Graph not available");
    });
}

void AddAverages()
{
    auto page = [](std::span<const tWGRAPHVALUES_tag> values, int size, int marks = 0) {
        SingleBarDef graph;
        graph.SetTitle("Average Response to all Polls");
        graph.SetAxisLabels("Importance", "Average", "");
        graph.SetUpBars(values, size, displaytype::Averages, {}, 0, 3, marks);
        return graph;
    };
    std::vector<tWGRAPHVALUES_tag> values = Values(10);
    Add("page", page(values, 10));
    Add("page-last", page(std::span(values).last(3), 10));
    Add("page-78", page(Values(78), 78));
    for (tWGRAPHVALUES_tag& value : values)
        value.Bands = {1, {2, 3, 4}};
    SingleBarDef graph = page(values, 10, barmark::Anchor | barmark::Current);
    graph.Average = values[3].Averages[0];
    Add("page-marks", graph);
    graph = page(Values(6), 6);
    graph.ValueMode = valuemode::Scale;
    Add("page-scale", graph);

    tWQUESTION0x01_tag regions;
    regions.Choice = Choice({"North", "South", "East coast and islands", "West"});
    graph = {};
    graph.SetTitle(Question, 0);
    graph.SetAxisLabels("Average", "Region");
    graph.SetUpBars(Agreement, regions, std::vector<float>{3.4f, 4.1f, 2.6f, 3.2f, 3.7f});
    Add("groups", graph);
}

void AddPlots()
{
    DualPlotDef plot = Plot(displaytype::Averages);
    std::vector<tWGRAPHVALUES_tag> first = Values(12), second = Values(12, 2);
    for (size_t same : {1, 2}) {
        first[same].Averages = first[0].Averages;
        second[same].Averages = second[0].Averages;
    }
    first[5].Averages[0] = second[5].Averages[0] = 5;
    plot.AssignGraphStats(first, second);
    plot.ScaleMode = scalemode::Middle;
    Add("plot", plot);
    plot.AssignGraphStats(Values(260), Values(260, 2));
    plot.ScaleMode = scalemode::AtAverages;
    Add("plot-260", plot);
    plot.ValueMode = valuemode::Dots;
    plot.DisplayType = displaytype::Spread;
    plot.SetScales({0, 100}, {0, 100});
    Add("plot-dots", plot);

    plot = Plot(displaytype::Distribution);
    plot.SetTitle(Item("Open a second warehouse"), 0);
    plot.SetAxisLabels("Frequency", "Region: ALL");
    const std::vector<int16_t> up = Votes(60, 1), across = Votes(60, 2);
    std::vector<int16_t> groups;
    for (size_t i = 0; i < up.size(); ++i)
        groups.push_back(int16_t(up[i] > 3 ? 1 : across[i] > 3 ? 2 : 4));
    plot.AssignVoteData(up, across);
    plot.SetGraphStats(ComputeStatistics({up, {}, groups}, {.Highest = 5}),
                       ComputeStatistics({across, {}, groups}, {.Highest = 5}));
    plot.Statistic = plotstatistic::Counts;
    Add("plot-votes", plot);
    plot.Statistic = plotstatistic::GroupDeviations;
    Add("plot-votes-groups", plot);
    plot.DisplayType = displaytype::ByGroup;
    plot.ScaleMode = scalemode::Narrowed;
    Add("plot-groups", plot);
}

} // namespace

int main(int argc, char** argv)
{
    const std::filesystem::path folder = std::filesystem::absolute(argc > 1 ? argv[1] : "screens");
    std::filesystem::create_directories(folder / "home");
    setenv("ZENTARA_HOME", (folder / "home").c_str(), 1);
    OpenMeeting();
    const ScreenDecoration decoration = Decoration();
    AddScreens(decoration);
    AddPages();
    AddDistributions(decoration);
    AddAverages();
    AddPlots();

    std::ofstream page(folder / "index.html");
    page << "<!doctype html><meta charset=utf-8><title>Screens</title>"
            "<style>body{background:#667;color:#fff;font-family:sans-serif}img{height:300px;margin:.3em}</style>\n";
    for (const auto& [name, draw] : Pictures) {
        page << "<h3>" << name << "</h3>\n";
        for (bool blackAndWhite : {false, true}) {
            for (TSize size : {TSize{800, 600}, {1024, 768}, {1920, 1080}}) {
                const FixedScreenZoom zoom(ZoomForScreen(size));
                TBitmap picture(size);
                {
                    TMemoryDC dc(picture);
                    draw(dc, {{0, 0}, size}, blackAndWhite);
                }
                const std::string file = name + "." + std::to_string(size.cx) + (blackAndWhite ? ".bw.png" : ".png");
                picture.SavePng((folder / file).native());
                page << "<a href=\"" << file << "\"><img src=\"" << file << "\"></a>\n";
            }
        }
    }
    printf("%zu kinds: %s\n", Pictures.size(), (folder / "index.html").c_str());
}
