#include "info/pollscreens/screen_style.h"

namespace {

PollScnColors InTwoColors(uint8_t text, uint8_t ground)
{
    PollScnColors colors;
    colors.Stem = colors.Choices = colors.Prompt = colors.Frame = colors.NonResponders = text;
    colors.ResponseBar = colors.TimeBar = colors.ResponseFigure = colors.TimeFigure = colors.Remaining = text;
    colors.PairItems = colors.PairLabels = colors.PairFrames = text;
    colors.StemGround = colors.Ground = colors.CounterGround = colors.RemainingGround = colors.PairGround = ground;
    return colors;
}

PollScnFonts InOneFont(uint8_t font)
{
    PollScnFonts fonts;
    fonts.Stem = fonts.Choices = fonts.Prompt = fonts.PairItems = fonts.PairLabels = fonts.PairPrompt = font;
    return fonts;
}

void SetUpCommon(GraphScnColors& colors, LookColors look)
{
    colors.Title = look[lookcolor::GraphTitle];
    colors.AxisLabel = look[lookcolor::AxisLabel];
    colors.GroupLabel = look[lookcolor::GroupLabel];
    colors.Marks = look[lookcolor::GraphMarks];
    colors.Bars = look[lookcolor::Bars];
    colors.Outline = look[lookcolor::BarOutline];
    colors.BlackAndWhite = false;
}

} // namespace

void setupPollingColors(PollScnColors& colors, LookColors look, bool uniform)
{
    using namespace lookcolor;
    if (uniform) {
        colors = InTwoColors(look[Names], look[NamesGround]);
        return;
    }
    colors = {.Stem = look[Stem],
              .StemGround = look[StemGround],
              .Choices = look[Choices],
              .Prompt = look[Prompt],
              .Ground = look[PollGround],
              .Frame = look[PollFrame],
              .ResponseBar = look[ResponseBar],
              .TimeBar = look[TimeBar],
              .CounterGround = look[CounterGround],
              .ResponseFigure = look[ResponseFigure],
              .TimeFigure = look[TimeFigure],
              .Remaining = look[Remaining],
              .RemainingGround = look[RemainingGround],
              .NonResponders = look[NonResponders],
              .PairItems = look[PairItems],
              .PairLabels = look[Prompt],
              .PairFrames = look[ListLines],
              .PairGround = look[PairGround]};
}

void defaultPollingFonts(PollScnFonts& fonts, bool uniform)
{
    fonts = uniform ? InOneFont(lookfont::Sample) : PollScnFonts();
}

void setupParPollColors(PollScnColors& colors, LookColors look)
{
    colors = InTwoColors(look[lookcolor::Assignment], look[lookcolor::AssignmentGround]);
}

void defaultParPollFonts(PollScnFonts& fonts)
{
    fonts = InOneFont(lookfont::Assignment);
}

void setupGraphingColors(GraphBarScnColors& colors, LookColors look)
{
    SetUpCommon(colors, look);
    colors.Ground = look[lookcolor::BarsGround];
    colors.Values = look[lookcolor::BarValues];
    colors.Labels = look[lookcolor::BarLabels];
    colors.Scale = look[lookcolor::AxisLabel];
    colors.Frame = colors.ThinLines = look[lookcolor::BaseLine];
    colors.CurrentOutline = look[lookcolor::CurrentOutline];
    for (size_t band = 0; band < std::size(colors.Bands); ++band)
        colors.Bands[band] = look[lookcolor::FirstBand + band];
}

void setupGraphingColors(GraphXYScnColors& colors, LookColors look)
{
    SetUpCommon(colors, look);
    colors.Ground = look[lookcolor::PlotGround];
    colors.Values = look[lookcolor::PlotLetters];
    colors.Scale = look[lookcolor::PlotScale];
    colors.Frame = look[lookcolor::PlotFrame];
    colors.ThinLines = look[lookcolor::PlotLines];
}

void defaultGraphingFonts(GraphBarScnFonts& fonts)
{
    fonts = GraphBarScnFonts();
}

void defaultGraphingFonts(GraphXYScnFonts& fonts)
{
    fonts = GraphXYScnFonts();
}

void setupListColors(ListScnColors& colors, LookColors look)
{
    using namespace lookcolor;
    colors = {.Title = look[ListTitle],
              .TitleGround = look[ListTitleGround],
              .Items = look[ListItems],
              .Ground = look[ListGround],
              .Editor = look[ItemEditor],
              .EditorGround = look[ItemEditorGround],
              .BelowEditor = look[BelowItemEditor],
              .Pictures = look[ListPictures],
              .Lines = look[ListLines]};
}

void defaultListFonts(ListScnFonts& fonts)
{
    fonts = {};
}

void setupTopicColors(AgnScnColors& colors, LookColors look)
{
    using namespace lookcolor;
    colors = {.Title = look[AgendaTitle],
              .TitleGround = look[AgendaTitleGround],
              .Topics = look[Topics],
              .Ground = look[AgendaGround],
              .Note = look[Note],
              .NoteGround = look[NoteGround],
              .Pictures = look[AgendaPictures],
              .Lines = look[AgendaLines]};
}

void defaultTopicFonts(AgnScnFonts& fonts)
{
    fonts = {};
}
