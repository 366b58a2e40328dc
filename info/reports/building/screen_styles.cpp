/*
 * Collects the document's fonts and colours per kind of screen and builds question elements from
 * them. The constructor runs Fill once for each style, and Question then combines these styles
 * with texts whose placeholders are filled. ShownItem and ShownChoice hold the rules for what is
 * displayed.
 */
#include "info/reports/building/screen_styles.h"

#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/documents/tool_set_doc.h"

namespace {

template <class Fonts, class Colors>
void Fill(ScreenStyle<Fonts, Colors>& style, const ToolSetDoc& document, bool color,
          bool (ToolSetDoc::*ask)(Fonts&, Colors&, const tWFONTDESC_tag*&, const TColor*&, bool) const)
{
    const tWFONTDESC_tag* fonts = nullptr;
    const TColor* palette = nullptr;
    // When the document has no answer the style keeps its defaults, and the null pointers above
    // are never read.
    if (!(document.*ask)(style.Fonts, style.Colors, fonts, palette, color))
        return;
    style.Colors.BlackAndWhite = !color;
    style.AllFonts = {fonts, std::extent_v<decltype(tWMTGLOOKFEEL0x05_tag::Fonts)>};
    // The palette is copied, so it must hold at least as many colours as the style's own array.
    std::copy_n(palette, style.Palette.size(), style.Palette.begin());
}

} // namespace

ScreenStyles::ScreenStyles(const ToolSetDoc& document, bool color)
{
    Fill(Poll, document, color, &ToolSetDoc::GetPollScnFontColors);
    Fill(Bars, document, color, &ToolSetDoc::GetGraphScnFontColors);
    Fill(Plot, document, color, &ToolSetDoc::GetGraphScnFontColors);
    Fill(List, document, color, &ToolSetDoc::GetListScnFontColors);
    Fill(Topic, document, color, &ToolSetDoc::GetTopicScnFontColors);
}

QuestionElement ScreenStyles::Question(const tWSTEM0x01_tag* stem, const tWCHOICE0x04_tag& choice,
                                       const tWPROMPT0x01_tag& prompt) const
{
    QuestionElement question{
        .Choice = ShownChoice(choice), .Prompt = ShownPrompt(prompt, choice), .Style = Poll, .LabelStyle = Bars};
    if (stem)
        subVar(*stem, question.Stem.emplace());
    return question;
}

const tWSTEM0x01_tag* ShownItem(const tWSTEM0x01_tag& item, const tWCHOICE0x04_tag& choice, int toolId)
{
    // The tool is checked too: a list's item stays visible even when its criterion has a highest
    // key.
    return toolId == tool::Question && choice.Kind == pollkind::MaximumKey ? nullptr : &item;
}

tWCHOICE0x04_tag ShownChoice(tWCHOICE0x04_tag choice)
{
    // `choice` is a copy, so the caller's record keeps its placeholders.
    if (choice.Kind == pollkind::MaximumKey)
        subMaxKey(choice);
    subVar(choice);
    return choice;
}
