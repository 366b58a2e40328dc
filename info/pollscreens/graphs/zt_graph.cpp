#include "info/pollscreens/graphs/zt_graph.h"

#include "info/pollscreens/plain_text.h"
#include "info/pollscreens/screens/layouts.h"

bool ZTGraph::DrawGround(TDC& dc, const TRect& place, const ScreenDecoration& decoration) const
{
    if (Transparent)
        return false;
    dc.FillRect(place, Ink().Ground(CommonColors().Ground));
    return !decoration.DrawWatermark(dc, place);
}

void ZTGraph::DisplayNoGraph(TDC& dc, const TRect& place, std::string_view text,
                             const ScreenDecoration& decoration) const
{
    TDCSaver saver(dc);
    dc.ClipTo(place);
    DrawGround(dc, place, decoration);
    decoration.DrawLogo(dc, place);
    const TRect box = place.Grown(-PercentOf(place.Width(), 20), -PercentOf(place.Height(), 15));
    const std::string texts[] = {std::string(text)};
    dc.SetFont(FontForAll(texts, box.Size(), Ink().Sized(CommonFonts().Title)).Font());
    dc.SetTextColor(Ink().Text(CommonColors().Title));
    DrawWrapped(dc, text, box, TextAlign::Center, VertAlign::Middle);
}
