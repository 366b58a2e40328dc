/*
 * Draws the title at the head of the agenda or of a note, in the colours and font of the given
 * look.
 */
#include "app/agenda/views/agn_title.h"

#include "core/richtext/sample_painters.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/screens/layouts.h"
#include "records/look_feel.h"

void DrawAgendaTitle(TDC& dc, std::string_view label, const ListLayout& places, const tWMTGLOOKFEEL0x05_tag& look,
                     const TitleStyle& style)
{
    if (places.Title.IsEmpty())
        return;
    SpcShowTitle title;
    // The style holds indexes into the tables of the look, so a changed look needs no new style.
    title.SetDefaultColor(look.Colours[style.Ink], look.Colours[style.Ground]);
    title.SetDefaultFont(look.Fonts[style.Font]);
    title.DrawTitle(dc, labels::Filled(label, std::string::npos, labels::Variables()), places.Title,
                    places.TitleGround);
}
