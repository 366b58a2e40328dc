#pragma once
// Screens as the audience sees them, one in a cell. A vote screen is followed by the labels of its bars and a topic by
// its settings, unless a graph takes that place.

#include "info/reports/rendering/render_object.h"
#include "info/reports/rendering/screen_data.h"

class ScreenRenderer : public CompositeRenderer<ScreenComposite>
{
protected:
    bool Render(TDC* dc, const TRect& cell) override;
    bool ShowsFigures() const override { return true; }

private:
    bool Render(TDC* dc, const TRect& cell, const QuestionElement& question);
    bool Render(TDC* dc, const TRect& cell, const AgendaTopicElement& topic);
    bool Render(TDC* dc, const TRect& cell, const ItemsPicklistElement& list);
    bool InSecondHalf() const { return At.Step > 0; }
    bool NextHalf();
};
