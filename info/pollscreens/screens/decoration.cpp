/*
 * Draws the logo and watermark of a screen and moves texts out of the logo's way. Pictures come
 * through PictureIn, whose one static list all decorations share; it has no lock, so calls belong
 * on one thread. DrawLogo and BesideLogo both ask LogoPlace, so a text gives way to the very box
 * that is drawn.
 */
#include "info/pollscreens/screens/decoration.h"

#include "info/pollscreens/screens/layouts.h"
#include "platform/draw/picture_file.h"
#include "platform/host/files/files.h"

#include <cmath>
#include <deque>

namespace {

// A file as it was when it was read, and the picture in one size.
struct KeptPicture
{
    std::string Path;
    int64_t FileSize, Changed;
    TSize Size; // empty: its own
    TBitmap Picture;
};

// Reading and scaling take longer than a display frame, so the last few are kept.
TBitmap PictureIn(const std::string& path, TSize size = {})
{
    constexpr size_t MostKept = 8;
    static auto& kept = *new std::deque<KeptPicture>;

    FileInfo file;
    if (path.empty() || host::GetFileInfo(path, file) != FileError::None)
        return {};
    // File size and time of change belong to the match, so a file replaced under the same path is
    // read again.
    for (const KeptPicture& one : kept)
        if (one.Path == path && one.FileSize == file.Size && one.Changed == file.Changed.Seconds && one.Size == size)
            return one.Picture;

    // The inner call keeps the unscaled picture too, so a new size can take two of the eight
    // places. The one added longest ago drops out; being found does not move a picture forward.
    const TBitmap picture = size == TSize() ? LoadPicture(path) : PictureIn(path).Scaled(size);
    kept.push_front({path, file.Size, file.Changed.Seconds, size, picture});
    if (kept.size() > MostKept)
        kept.pop_back();
    return picture;
}

// In its own shape, no larger than `scale` makes it.
TSize Fitted(TSize picture, TSize room, double scale)
{
    // The smallest factor wins: 400 by 100 in a room of 140 by 72 at scale 1 gets 0.35 and becomes
    // 140 by 35. The sides are divisors, so callers turn away empty pictures first.
    const double by = std::min({scale, double(room.cx) / picture.cx, double(room.cy) / picture.cy});
    return {std::max(1, int(std::lround(picture.cx * by))), std::max(1, int(std::lround(picture.cy * by)))};
}

void Tile(TDC& dc, const TRect& screen, const TBitmap& tile)
{
    const TRect wanted = dc.ClipBox();
    const TSize size = tile.Size();
    for (int y = screen.top; y < screen.bottom; y += size.cy)
        for (int x = screen.left; x < screen.right; x += size.cx)
            if (TRect({x, y}, size).Touches(wanted))
                dc.DrawBitmap(tile, {x, y});
}

} // namespace

TRect ScreenDecoration::LogoPlace(const TRect& screen, double scale) const
{
    const TBitmap logo = ShowLogo ? PictureIn(LogoPath) : TBitmap();
    if (logo.IsEmpty() || screen.IsEmpty())
        return {};
    const TSize size = Fitted(logo.Size(), {PercentOf(screen.Width(), 14), PercentOf(screen.Height(), 9)}, scale);
    const int gap = ScreenFrameWidth + PercentOf(screen.Height(), 1);
    const bool right = LogoPosition == logoposition::UpperRight || LogoPosition == logoposition::LowerRight;
    const bool lower = LogoPosition == logoposition::LowerLeft || LogoPosition == logoposition::LowerRight;
    return {{right ? screen.right - gap - size.cx : screen.left + gap,
             lower ? screen.bottom - gap - size.cy : screen.top + gap},
            size};
}

void ScreenDecoration::DrawLogo(TDC& dc, const TRect& screen, double scale) const
{
    if (const TRect place = LogoPlace(screen, scale); !place.IsEmpty())
        dc.DrawBitmap(PictureIn(LogoPath, place.Size()), place.TopLeft());
}

bool ScreenDecoration::DrawWatermark(TDC& dc, const TRect& screen, double scale) const
{
    const TBitmap mark = ShowWatermark ? PictureIn(WatermarkPath) : TBitmap();
    if (mark.IsEmpty() || screen.IsEmpty())
        return false;
    const TSize size =
        WatermarkDisplay == watermarkdisplay::Stretched ? screen.Size() : Fitted(mark.Size(), screen.Size(), scale);
    const TBitmap scaled = PictureIn(WatermarkPath, size);
    if (scaled.IsEmpty())
        return false;

    // Tiles run over the right and lower edges, so the clip must be set before they are drawn.
    TDCSaver saver(dc);
    dc.ClipTo(screen);
    if (WatermarkDisplay == watermarkdisplay::Tiled)
        Tile(dc, screen, scaled);
    else
        dc.DrawBitmap(scaled, screen.TopLeft().Moved((screen.Width() - size.cx) / 2, (screen.Height() - size.cy) / 2));
    return true;
}

TRect ScreenDecoration::BesideLogo(const TRect& text, const TRect& screen, double scale) const
{
    const TRect logo = LogoPlace(screen, scale);
    if (logo.IsEmpty() || !logo.Touches(text))
        return text;
    // The smaller reach tells the logo's side. With a text from 40 to 960, a logo from 13 to 153
    // and a screen 1000 wide it is 113, and with 10 to spare the text becomes 163 to 837.
    const int overlap = std::min(logo.right - text.left, text.right - logo.left);
    return text.Grown(-overlap - PercentOf(screen.Width(), 1), 0);
}
