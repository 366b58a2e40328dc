#pragma once
// What the builders of screens and of graphs share.

#include "info/reports/rendering/screen_data.h"

class ToolSetDoc;

// The document's fonts and colours for each kind of screen.
struct ScreenStyles
{
    ScreenStyles(const ToolSetDoc& document, bool color);

    // As it is shown; `stem` may be null.
    QuestionElement Question(const tWSTEM0x01_tag* stem, const tWCHOICE0x04_tag& choice,
                             const tWPROMPT0x01_tag& prompt) const;

    PollStyle Poll;
    BarStyle Bars;
    PlotStyle Plot;
    ListStyle List;
    TopicStyle Topic;
};

// With its placeholders filled.
tWCHOICE0x04_tag ShownChoice(tWCHOICE0x04_tag choice);
