#include "core/util/meeting/screen_zoom.h"

#include "core/util/meeting/open_meeting.h"
#include "platform/window/application.h"
#include "platform/window/dialogs/dialog.h"

#include <cmath>
#include <map>
#include <utility>

namespace {

constexpr TSize MeantFor{800, 600};
double Fixed = 0; // 0: the screen decides

std::map<const TWindow*, const WindowZoom*>& OwnZooms()
{
    static std::map<const TWindow*, const WindowZoom*> zooms;
    return zooms;
}

} // namespace

double ZoomForScreen(TSize screen)
{
    return std::max(1.0, std::min(double(screen.cx) / MeantFor.cx, double(screen.cy) / MeantFor.cy));
}

double ScreenZoom()
{
    if (Fixed > 0)
        return Fixed;
    return _AppMode.DisplayNotice ? ZoomForScreen(screen::Area().Size()) : 1;
}

double ScreenZoom(const TWindow& window)
{
    for (const TWindow* around = &window; around; around = around->Parent()) {
        if (dynamic_cast<const TDialog*>(around))
            return 1;
        if (const auto own = OwnZooms().find(around); own != OwnZooms().end())
            return ScreenZoom() * own->second->Factor;
    }
    return ScreenZoom();
}

TFont Zoomed(TFont font, double zoom)
{
    font.Height = int(std::lround(font.Height * zoom));
    return font;
}

FixedScreenZoom::FixedScreenZoom(double zoom) : Before(std::exchange(Fixed, zoom)) {}

FixedScreenZoom::~FixedScreenZoom()
{
    Fixed = Before;
}

WindowZoom::WindowZoom(const TWindow& window) : Window(window)
{
    OwnZooms()[&window] = this;
}

WindowZoom::~WindowZoom()
{
    OwnZooms().erase(&Window);
}
