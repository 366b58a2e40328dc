/*
 * Builds ready-made records and drawers out of default values, so that a screen can be drawn
 * without a real meeting. OpenMeeting fills the global look and feel, labels, titles and palette;
 * the painter and the graph drawers take their colours from those globals, so what they show
 * depends on its having run before them. A definition from Choice goes on to Statistics together
 * with counts per key. Scattered numbers come from a fixed calculation on index and seed, so equal
 * arguments give equal data.
 */
#pragma once
// Records, definitions and drawers as a new meeting has them, for pictures, tests and benchmarks of screens.

#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/results/statistics.h"
#include "info/datafiles/settings/look_feel.h"
#include "info/datafiles/settings/palettes.h"
#include "info/datafiles/settings/settings.h"
#include "info/pollscreens/graphs/bar_graph.h"
#include "info/pollscreens/graphs/plot_graph.h"
#include "info/pollscreens/graphs/text_graph.h"
#include "info/pollscreens/screens/vote_painters.h"
#include "platform/draw/dc.h"
#include "platform/host/files/disk.h"

namespace sample {

inline void OpenMeeting()
{
    defaultMtgBehaviors0x05(_MtgLookFeel);
    defaultDspLabels0x02(_MtgLabels);
    defaultDspTitles0x01(_MtgTitles);
    loadDefaultPalette(_ScreenColors, DefaultPalette::Colour);
}

inline tWSTEM0x01_tag Item(std::string_view text)
{
    tWSTEM0x01_tag item;
    item.Text = text;
    return item;
}

inline tWPROMPT0x01_tag Prompt(std::string_view text)
{
    tWPROMPT0x01_tag prompt;
    prompt.Text = text;
    return prompt;
}

// Joins the labels into one RTF text with a paragraph for each: "Yes" and "No" become {\rtf1
// Yes\par No}, with HighestKey and LabelCount both 2. Labels go in as they stand, so a backslash
// or brace in one is read as RTF.
inline tWCHOICE0x04_tag Choice(const std::vector<std::string>& labels, int16_t kind = pollkind::LabelChoices)
{
    std::string text;
    for (const std::string& label : labels)
        text += (text.empty() ? "" : "\\par ") + label;
    tWCHOICE0x04_tag choice;
    choice.Kind = kind;
    choice.KeyLabels = "{\\rtf1 " + text + "}";
    choice.HighestKey = choice.LabelCount = int16_t(labels.size());
    return choice;
}

inline tWCHOICE0x04_tag TenLongChoices()
{
    std::vector<std::string> labels;
    for (const char* what : {"training", "hiring", "new machines", "a second warehouse", "customer service", "research",
                             "advertising abroad", "safer workplaces", "paying off debt", "better software"})
        labels.push_back(std::string("Spend most of next year's surplus on ") + what);
    return Choice(labels);
}

// So many votes for each key, from the first on.
inline tWGRAPHSTATS0x01_tag Statistics(const tWCHOICE0x04_tag& choice, const std::vector<int>& counts)
{
    // Spells the counts out as single votes, with keys numbered from 1: counts of 2, 0 and 1 give
    // the votes 1, 1, 3.
    std::vector<int16_t> votes;
    for (size_t key = 0; key < counts.size(); ++key)
        votes.insert(votes.end(), size_t(counts[key]), int16_t(key + 1));
    return ComputeStatistics({.Votes = votes},
                             {.Kind = choice.Kind, .Highest = choice.HighestKey, .CorrectKeys = choice.CorrectKeys});
}

// The same scatter on every machine, from 0 to below 1.
inline double Scatter(int index, uint32_t seed)
{
    // Unsigned arithmetic wraps the same way everywhere, which keeps the result repeatable. Adding
    // 1 to the index keeps index 0 with seed 0 from mixing to plain zero.
    uint32_t mixed = (uint32_t(index) + 1) * 2654435761u + seed * 40503u;
    mixed = (mixed ^ mixed >> 15) * 2246822519u;
    // Sixteen bits of the mix give 0 to 65535, so the largest result is 65535 / 65536, just short
    // of 1.
    return (mixed >> 8 & 0xFFFF) / 65536.0;
}

// Items rated from 1 to 5.
inline std::vector<tWGRAPHVALUES_tag> Values(int count, uint32_t seed = 1)
{
    std::vector<tWGRAPHVALUES_tag> values;
    for (int i = 0; i < count; ++i) {
        tWGRAPHVALUES_tag& value = values.emplace_back();
        value.Ordinal = value.Order = int16_t(i);
        value.ItemId = int16_t(i + 1);
        value.KeyCount = 5;
        value.Kind = pollkind::LabelChoices;
        for (size_t column = 0; column < value.Averages.size(); ++column) {
            // 1 + 4 * Scatter stays from 1 to just below 5. The step of 1000 gives the columns
            // different numbers, as long as there are no more than 1000 items; item 1000 of column
            // 0 would repeat item 0 of column 1.
            value.Averages[column] = float(1 + 4 * Scatter(i + 1000 * int(column), seed));
            // The column plays no part here, so an item has the same spread, from 0 to below 100,
            // in all its columns.
            value.Spreads[column] = float(100 * Scatter(i, seed + 9));
        }
    }
    return values;
}

// Keys from 1 to 5, most of them near the middle.
inline std::vector<int16_t> Votes(int count, uint32_t seed)
{
    std::vector<int16_t> votes;
    // The sum runs from 1.6 to below 5.8 and is cut to a whole key from 1 to 5. Adding two
    // scatters makes middling sums commoner than extreme ones: 0.5 and 0.5 give 3.7, which is key
    // 3.
    for (int i = 0; i < count; ++i)
        votes.push_back(int16_t(1.6 + 2 * Scatter(i, seed) + 2.2 * Scatter(i, seed + 50)));
    return votes;
}

inline DualPlotDef Plot(int displayType)
{
    DualPlotDef plot;
    plot.DisplayType = displayType;
    plot.SetTitle("Average Response to all Polls");
    plot.SetScales({1, 5}, {1, 5});
    plot.SetAxisLabels("Average", "");
    plot.FirstName = "Importance";
    plot.SecondName = "Ease of doing it";
    return plot;
}

template <class Painter>
Painter VotePainterOf(bool blackAndWhite = false)
{
    PollScnColors colors;
    setupPollingColors(colors, _MtgLookFeel.Colours);
    // Set after the colours are filled in, so that the argument decides whatever the setup has
    // written.
    colors.BlackAndWhite = blackAndWhite;
    return Painter(PollScnFonts(), colors, _MtgLookFeel.Fonts, _ScreenColors);
}

template <class Colors>
Colors GraphColors(bool blackAndWhite)
{
    Colors colors;
    setupGraphingColors(colors, _MtgLookFeel.Colours);
    colors.BlackAndWhite = blackAndWhite;
    return colors;
}

inline SingleBarGraphVert BarDrawer(bool blackAndWhite = false)
{
    SingleBarGraphVert drawer;
    drawer.SetDefaultColor(GraphColors<GraphBarScnColors>(blackAndWhite));
    return drawer;
}

inline DualAxisGraph PlotDrawer(bool blackAndWhite = false)
{
    DualAxisGraph drawer;
    drawer.SetDefaultColor(GraphColors<GraphXYScnColors>(blackAndWhite));
    return drawer;
}

inline ZTGraphText TextDrawer(bool blackAndWhite = false)
{
    ZTGraphText drawer;
    // A whole painter is made just to take its colours, so that the question looks here as it does
    // on a voting screen.
    drawer.SetQstColor(VotePainterOf<PaintQst>(blackAndWhite).Colors);
    drawer.SetDspColor(GraphColors<GraphBarScnColors>(blackAndWhite));
    return drawer;
}

// Writes a logo and a watermark to the drive C:.
inline ScreenDecoration Decoration()
{
    // Draws one picture, saves it and returns the path it was given. The decoration thus keeps the
    // name on C:, while the file is written to the native path that Locate fills in.
    auto save = [](const char* path, TSize size, TColor color, const char* text) {
        TBitmap picture(size);
        {
            // The inner block ends this context before SavePng, so nothing is still drawing on the
            // bitmap when it is saved.
            TMemoryDC dc(picture);
            dc.SetPen({.Line = TPen::Style::None});
            dc.SetBrush({color});
            // Corners and letters follow the height: a logo 160 high gets corners of 80 by 80 and
            // a font height of -80.
            dc.RoundRect({{0, 0}, size}, {size.cy / 2, size.cy / 2});
            dc.SetFont({.Height = -size.cy / 2, .Bold = true});
            dc.SetTextColor(TColor::White);
            dc.DrawText(text, {{0, 0}, size}, {TextAlign::Center, VertAlign::Middle});
        }
        std::string native;
        host::Locate(path, native);
        picture.SavePng(native);
        return path;
    };
    return {.ShowLogo = true,
            .LogoPath = save("C:\\LOGO.PNG", {400, 160}, {0, 120, 110}, "LOGO"),
            .ShowWatermark = true,
            .WatermarkPath = save("C:\\MARK.PNG", {900, 300}, {232, 238, 244}, "DRAFT")};
}

} // namespace sample
