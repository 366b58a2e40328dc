/*
 * Gives each graph one cell and has it count as a figure through ShowsFigures.
 */
#pragma once
// Graphs, one in a cell.

#include "info/reports/rendering/render_object.h"
#include "info/reports/rendering/screen_data.h"

class GraphRenderer : public CompositeRenderer<GraphComposite>
{
protected:
    bool Render(TDC* dc, const TRect& cell) override;
    bool ShowsFigures() const override { return true; }
};
