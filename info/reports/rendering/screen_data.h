#pragma once
// The screens and graphs of a report, each with what it is drawn with.

#include "info/pollscreens/graphs/graph_def.h"
#include "info/pollscreens/screen_ink.h"
#include "info/pollscreens/screen_style.h"
#include "info/reports/rendering/render_data.h"
#include "records/agenda.h"

#include <variant>

// The fonts are the document's, which outlives its report.
template <class FontRecord, class ColorRecord>
struct ScreenStyle
{
    FontRecord Fonts;
    ColorRecord Colors;
    FontTable AllFonts;
    ColorTable Palette;
};
using PollStyle = ScreenStyle<PollScnFonts, PollScnColors>;
using BarStyle = ScreenStyle<GraphBarScnFonts, GraphBarScnColors>;
using PlotStyle = ScreenStyle<GraphXYScnFonts, GraphXYScnColors>;
using ListStyle = ScreenStyle<ListScnFonts, ListScnColors>;
using TopicStyle = ScreenStyle<AgnScnFonts, AgnScnColors>;

// All records come with their placeholders filled.
struct QuestionElement
{
    std::optional<tWSTEM0x01_tag> Stem; // a criterion by itself has none
    tWCHOICE0x04_tag Choice;
    tWPROMPT0x01_tag Prompt;
    PollStyle Style;
    BarStyle LabelStyle;
};

struct ItemsPicklistElement
{
    std::string Title;
    std::vector<tWSTEM0x01_tag> Items;
    int IdStyle = 0;
    bool Uniform = false;
    ListStyle Style;
};

struct AgendaTopicElement
{
    tWAGNTOPIC0x01_tag Topic;
    std::string Note, Settings;
    TopicStyle Style;
};

using ScreenData = std::variant<QuestionElement, ItemsPicklistElement, AgendaTopicElement>;
using ScreenComposite = Composite<ScreenData>;

struct BarGraphElement
{
    SingleBarDef Graph;
    BarStyle Style;
};

struct TextGraphElement
{
    SingleBarDef Graph;
    QuestionElement Question;
};

struct PlotElement
{
    DualPlotDef Graph;
    PlotStyle Style;
};

using GraphData = std::variant<BarGraphElement, TextGraphElement, PlotElement>;
using GraphComposite = Composite<GraphData>;
