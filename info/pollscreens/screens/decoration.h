#pragma once
// The logo and the watermark of a meeting. A file that is missing, or no picture, shows nothing.

#include "platform/draw/geometry.h"

#include <string>

class TDC;

namespace logoposition {
inline constexpr int UpperLeft = 0, UpperRight = 1, LowerLeft = 2, LowerRight = 3;
}
namespace watermarkdisplay {
inline constexpr int Centred = 0, Stretched = 1, Tiled = 2;
}

struct ScreenDecoration
{
    bool ShowLogo = false;
    std::string LogoPath;
    int LogoPosition = logoposition::UpperLeft;
    bool ShowWatermark = false;
    std::string WatermarkPath;
    int WatermarkDisplay = watermarkdisplay::Centred;

    bool operator==(const ScreenDecoration&) const = default;

    // `scale`: the size of a sample against that of the screen; pictures shrink with it.
    TRect LogoPlace(const TRect& screen, double scale = 1) const; // empty without a logo
    void DrawLogo(TDC& dc, const TRect& screen, double scale = 1) const;
    bool DrawWatermark(TDC& dc, const TRect& screen, double scale = 1) const; // false: there is none
    // A title or prompt that reaches the logo gives way on both sides, and so stays centred.
    TRect BesideLogo(const TRect& text, const TRect& screen, double scale = 1) const;
};
