#pragma once
// Tables on pages. Its cell is a whole page, in twips.

#include "info/reports/rendering/render_object.h"
#include "info/reports/rendering/table_data.h"
#include "info/reports/settings/report_kinds.h"
#include "platform/draw/font.h"

struct LOGFONT;

class TableRenderer : public CompositeRenderer<TableComposite>
{
public:
    TableRenderer(const LOGFONT& font, TableLines lines);

protected:
    bool Render(TDC* dc, const TRect& cell) override;

private:
    TFont Font;
    TableLines Lines;
};
