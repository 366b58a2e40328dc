#include "core/grid/grid_font.h"

#include "platform/draw/geometry.h"

#include <algorithm>

constexpr int PlainHeight = 12;

static int CharacterHeight()
{
    return std::max(PlainHeight, -DialogFont().Height);
}

TFont GridFont(bool bold)
{
    return {.Face = "MS Sans Serif", .Height = -CharacterHeight(), .Bold = bold};
}

int GridPixels(int size)
{
    return MulDiv(size, CharacterHeight(), PlainHeight);
}
