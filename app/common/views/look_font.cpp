#include "app/common/views/look_font.h"

#include "core/richtext/font_sizes.h"
#include "records/look_feel.h"

bool StepLookFont(tWMTGLOOKFEEL0x05_tag& look, int font, bool larger)
{
    tWFONTDESC_tag& desc = look.Fonts[font];
    const int size = (larger ? LargerFontSize : SmallerFontSize)(desc.Size, SizeUnit::Points);
    if (size == 0 || size == desc.Size)
        return false;
    desc.Size = int16_t(size);
    ConvertFontDesc(desc);
    look.LocalFonts = 1;
    return true;
}
