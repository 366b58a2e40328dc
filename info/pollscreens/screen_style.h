#pragma once
// The colours and fonts of screens, named by what they are for. A colour is a number of the colour table, a font one of
// the font table.

#include <cstdint>
#include <span>

// Places among the 96 colours of a look and feel.
namespace lookcolor {
enum : uint8_t
{
    AgendaTitleGround = 0,
    AgendaGround = 1,
    NoteGround = 2,
    ListTitleGround = 3,
    ListGround = 4,
    ItemEditorGround = 5,
    BelowItemEditor = 6,
    NamesGround = 8,
    StemGround = 9,
    PollGround = 10,
    RemainingGround = 11,
    CounterGround = 13,
    BarsGround = 16,
    PlotGround = 17,
    DataBoxGround = 18,
    Curtain = 19,
    AgendaTitle = 20,
    Topics = 21,
    AgendaPictures = 22,
    Note = 23,
    AgendaLines = 24,
    ListTitle = 29,
    ListPictures = 30,
    ItemEditor = 31,
    ListLines = 32,
    ListItems = 34,
    Stem = 37,
    Choices = 38,
    Prompt = 40,
    PollFrame = 41,
    ResponseBar = 42,
    TimeBar = 43,
    ResponseFigure = 44,
    TimeFigure = 45,
    Remaining = 46,
    NonResponders = 47,
    GraphTitle = 48,
    BarValues = 49,
    PlotLetters = 50,
    BarLabels = 51,
    BarOutline = 52,
    AxisLabel = 54,
    GroupLabel = 55,
    PlotScale = 56,
    PlotLines = 57,
    PlotFrame = 58,
    BaseLine = 59,
    Bars = 60,
    FirstBand = 61, // of three
    GraphMarks = 64,
    CurrentOutline = 65,
    Names = 66,
    NamesTitle = 67,
    NamesPictures = 69,
    SampleFrame = 75,
    PairItems = 76,
    PairGround = 77,
    AssignmentGround = 78,
    Assignment = 79,
    HeardKeypadGround = 80,
    KeypadPorts = 81,
    Keypads = 82,
    KeypadTestGround = 84,
    KeypadGround = 85
};
} // namespace lookcolor

// Places among its 40 fonts.
namespace lookfont {
enum : uint8_t
{
    AgendaTitle = 1,
    Topics = 2,
    TopicEditor = 3,
    Note = 4,
    ListTitle = 6,
    ListItems = 7,
    ItemEditor = 9,
    Stem = 10,
    Choices = 11,
    Prompt = 13,
    ResponseFigure = 14,
    TimeFigure = 15,
    Remaining = 16,
    NonResponders = 17,
    GraphTitle = 18,
    BarValues = 19,
    PlotLetters = 20,
    BarLabels = 21,
    AxisLabel = 22,
    GroupLabel = 23,
    PlotScale = 24,
    GraphMarks = 25,
    NamesTitle = 26,
    Names = 27,
    Sample = 28,
    PairItems = 29,
    PairLabels = 30,
    PairPrompt = 31,
    Assignment = 32,
    KeypadPorts = 33,
    Keypads = 34,
    LastKeypad = 35
};
} // namespace lookfont

struct PollScnColors
{
    uint8_t Stem = 0, StemGround = 15;
    uint8_t Choices = 0, Prompt = 0, Ground = 15;
    uint8_t Frame = 0; // and the line under the question
    uint8_t ResponseBar = 0, TimeBar = 0, CounterGround = 15;
    uint8_t ResponseFigure = 0, TimeFigure = 0, Remaining = 0, RemainingGround = 15;
    uint8_t NonResponders = 0;
    uint8_t PairItems = 0, PairLabels = 0, PairFrames = 0, PairGround = 15;
    bool BlackAndWhite = false;
};

struct PollScnFonts
{
    uint8_t Stem = lookfont::Stem, Choices = lookfont::Choices, Prompt = lookfont::Prompt;
    uint8_t ResponseFigure = lookfont::ResponseFigure, TimeFigure = lookfont::TimeFigure;
    uint8_t Remaining = lookfont::Remaining, NonResponders = lookfont::NonResponders;
    uint8_t PairItems = lookfont::PairItems, PairLabels = lookfont::PairLabels, PairPrompt = lookfont::PairPrompt;
};

// What bar graphs and plots have in common.
struct GraphScnColors
{
    uint8_t Ground = 15, Title = 0;
    uint8_t Values = 0;                    // over bars; letters and figures in a plot
    uint8_t AxisLabel = 0, GroupLabel = 0; // the first also for name and subset
    uint8_t Scale = 0;                     // its numbers
    uint8_t Marks = 0;                     // the average, and what stands below the graph
    uint8_t Frame = 0, ThinLines = 0;      // of bars the frame is the base line
    uint8_t Bars = 0, Outline = 0;         // of a plot: its points
    bool BlackAndWhite = false;
};
struct GraphBarScnColors : GraphScnColors
{
    uint8_t Labels = 0;
    uint8_t Bands[3] = {};
    uint8_t CurrentOutline = 0;
};
struct GraphXYScnColors : GraphScnColors
{
};

struct GraphScnFonts
{
    uint8_t Title = lookfont::GraphTitle, Values = lookfont::BarValues;
    uint8_t AxisLabel = lookfont::AxisLabel, GroupLabel = lookfont::GroupLabel;
    uint8_t Scale = lookfont::AxisLabel, Marks = lookfont::GraphMarks;
};
struct GraphBarScnFonts : GraphScnFonts
{
    uint8_t Labels = lookfont::BarLabels;
};
struct GraphXYScnFonts : GraphScnFonts
{
    GraphXYScnFonts() : GraphScnFonts{.Values = lookfont::PlotLetters, .Scale = lookfont::PlotScale} {}
};

struct ListScnColors
{
    uint8_t Title = 0, TitleGround = 15;
    uint8_t Items = 0, Ground = 15;
    uint8_t Editor = 0, EditorGround = 15, BelowEditor = 15;
    uint8_t Pictures = 0, Lines = 0;
    bool BlackAndWhite = false;
};
struct ListScnFonts
{
    uint8_t Title = lookfont::ListTitle, Items = lookfont::ListItems, Editor = lookfont::ItemEditor;
};

struct AgnScnColors
{
    uint8_t Title = 0, TitleGround = 15;
    uint8_t Topics = 0, Ground = 15; // also in the topic editor, and over a note
    uint8_t Note = 0, NoteGround = 15;
    uint8_t Pictures = 0, Lines = 0;
    bool BlackAndWhite = false;
};
struct AgnScnFonts
{
    uint8_t Title = lookfont::AgendaTitle, Topics = lookfont::Topics;
    uint8_t Editor = lookfont::TopicEditor, Note = lookfont::Note;
};

using LookColors = std::span<const uint8_t, 96>; // `Colours` of a look and feel

// `uniform`: one colour and one small font for all texts, as samples in dialogs have it.
void setupPollingColors(PollScnColors& colors, LookColors look, bool uniform = false);
void defaultPollingFonts(PollScnFonts& fonts, bool uniform = false);
void setupParPollColors(PollScnColors& colors, LookColors look); // of the keypad assignment
void defaultParPollFonts(PollScnFonts& fonts);

void setupGraphingColors(GraphBarScnColors& colors, LookColors look);
void setupGraphingColors(GraphXYScnColors& colors, LookColors look);
void defaultGraphingFonts(GraphBarScnFonts& fonts);
void defaultGraphingFonts(GraphXYScnFonts& fonts);

void setupListColors(ListScnColors& colors, LookColors look);
void defaultListFonts(ListScnFonts& fonts);
void setupTopicColors(AgnScnColors& colors, LookColors look);
void defaultTopicFonts(AgnScnFonts& fonts);
