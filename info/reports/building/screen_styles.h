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

// Null for a question with a highest key: the text of its scale says it all.
const tWSTEM0x01_tag* ShownItem(const tWSTEM0x01_tag& item, const tWCHOICE0x04_tag& choice, int tool);
// With its placeholders filled.
tWCHOICE0x04_tag ShownChoice(tWCHOICE0x04_tag choice);
