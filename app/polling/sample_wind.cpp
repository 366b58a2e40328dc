#include "app/polling/sample_wind.h"

#include "info/pollscreens/screens/vote_painters.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/window/application.h"

namespace {

std::unique_ptr<VotePainter> PainterOf(const tWMTGLOOKFEEL0x05_tag& look, const tWSTEM0x01_tag* item,
                                       const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag* prompt)
{
    PollScnColors colors;
    PollScnFonts fonts;
    setupPollingColors(colors, look.Colours);
    defaultPollingFonts(fonts);
    const int kind = choice ? int(choice->Kind) : pollkind::LabelChoices;
    if (kind == pollkind::PairedComparison) {
        auto painter = std::make_unique<PaintComp>(fonts, colors, look.Fonts, _ScreenColors);
        painter->SetPaintData(item, nullptr, choice, prompt);
        return painter;
    }
    std::unique_ptr<PaintQst> painter = kind == pollkind::MaximumKey
                                            ? std::make_unique<PaintMaxKey>(fonts, colors, look.Fonts, _ScreenColors)
                                            : std::make_unique<PaintQst>(fonts, colors, look.Fonts, _ScreenColors);
    painter->SetPaintData(item, choice, prompt);
    return painter;
}

} // namespace

ZTSampleWind::ZTSampleWind(PollingDoc& document, const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice,
                           const tWPROMPT0x01_tag* prompt, TWindow* parent)
    : TWindow(parent), Painter(PainterOf(document.LookFeel, item, choice, prompt))
{
    Painter->Decoration = document.Manager.Decoration();
    SetStyle(WindowStyle::Popup | WindowStyle::TopMost | WindowStyle::Visible);
    SetBounds(screen::Area());
    if (TWindow* focus = FocusWindow())
        FocusBefore = focus->Handle();
}

ZTSampleWind::~ZTSampleWind() = default;

bool ZTSampleWind::Find(TMessage& message)
{
    using Self = ZTSampleWind;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::Dismiss>(msg::KeyDown),
        OnMessage<Self, &Self::Dismiss>(msg::LButtonUp),
        OnMessage<Self, &Self::Dismiss>(msg::RButtonUp),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
}

void ZTSampleWind::SetupWindow()
{
    TWindow::SetupWindow();
    Show();
    BringToTop();
    SetFocus();
}

void ZTSampleWind::Paint(TDC& dc, bool, const TRect&)
{
    Painter->Paint(dc, ClientRect());
}

void ZTSampleWind::Dismiss()
{
    if (!MayGo())
        return;
    Destroy();
    if (TWindow* before = FromHandle(FocusBefore); before && !before->IsClosing())
        before->SetFocus();
}
