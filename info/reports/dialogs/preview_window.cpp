/*
 * Shows a report in a window of its own, runs a modal loop until that is closed, and tells whether
 * to print. Buttons and keys send the same commands; Find leads them to handlers that end in
 * ShowPages or End. ShowPages alone changes which page comes first and whether two are up, and
 * then brings page windows, text and layout into line. Loop is set only while Run is in its loop,
 * and End uses it to hand over the result.
 */
#include "info/reports/dialogs/preview_window.h"

#include "core/app/base_app.h"
#include "platform/draw/colors.h"
#include "platform/print/printer.h"
#include "platform/window/dialogs/dialog.h"

namespace text {
constexpr uint32_t PreviewTitle = 46010, OnePageOf = 46011, TwoPagesOf = 46012;
constexpr uint32_t PrintButton = 46013, CloseButton = 46014;
} // namespace text
namespace picture {
constexpr uint32_t Print = 24506;
}

class ZTPreviewPage : public TWindow
{
public:
    ZTPreviewPage(TWindow* parent, TPrintout& printout) : TWindow(parent), Printout(printout) {}

    void SetPageNumber(int page)
    {
        Page = page;
        // No erasing first, since Paint covers the whole area in white itself.
        Invalidate(false);
    }
    void Paint(TDC& dc, bool, const TRect&) override
    {
        dc.FillRect(ClientRect(), TColor::White);
        Printout.PrintPage(dc, ClientRect(), Page);
    }

private:
    TPrintout& Printout;
    int Page = 1;
};

namespace {

constexpr uint32_t PageNumbers = 24504;
constexpr int Around = 16, AroundTwo = 24, Between = 16;
constexpr int NumbersWidth = 22; // characters

void TakePlacement(TWindow& window, const TWindow& from, bool wasMaximized)
{
    // The bounds of a maximized window would spoil the ordinary size of the other one, so they are
    // not taken over.
    if (!wasMaximized)
        window.SetBounds(from.Bounds());
    window.Show(wasMaximized ? ShowAs::Maximized : ShowAs::Normal);
}

} // namespace

std::vector<TRect> LayoutPages(TSize window, TSize paper, int pages)
{
    // However small the window, the room keeps a width of one per page and a height of one. The
    // sides of the paper are divisors below and must not be 0.
    const TSize room{std::max(window.cx - 2 * (pages > 1 ? AroundTwo : Around), pages),
                     std::max(window.cy - 2 * Around, 1)};
    // Width decides first, and height takes over if the sheet is too tall. In a window of 1000 by
    // 800, paper of 210 by 297 has a room of 968 by 768; at 968 wide it would be 1369 high, so the
    // page becomes 543 by 768, at (228, 16).
    TSize size{room.cx / pages, MulDiv(room.cx / pages, paper.cy, paper.cx)};
    if (size.cy > room.cy)
        size = {MulDiv(room.cy, paper.cx, paper.cy), room.cy};
    const int step = size.cx + Between;
    const int shift = pages > 1 ? Between / 2 : 0; // a pair stands a little to the left
    // Two pages in that same window are 476 by 673 each, the first at 8 and the second at 500,
    // which leaves 24 on the right.
    const TPoint first{(window.cx - (pages * step - Between)) / 2 - shift, (window.cy - size.cy) / 2};
    std::vector<TRect> places;
    for (int page = 0; page < pages; ++page)
        places.emplace_back(first.Moved(page * step, 0), size);
    return places;
}

ZTPreviewWin::ZTPreviewWin(TPrintout& printout, TSize paper)
    : TDecoratedFrame(nullptr, FormatText(GetString(text::PreviewTitle), {printout.Title()}), new TWindow, false,
                      BaseApp->Modules.GetModule(text::PreviewTitle, ResourceKind::Text)),
      PageCount(printout.PageCount()), Paper(paper), Left(new ZTPreviewPage(ClientWindow(), printout)),
      Right(new ZTPreviewPage(ClientWindow(), printout))
{
    SetIcon(BaseApp->GetAppIcon());
    ClientWindow()->SetBackground(ColorOf(SystemColor::Workspace));
    auto* bar = new TControlBar(this);
    bar->Add<TButtonGadget>(cmd::PreviousPage);
    bar->Add<TButtonGadget>(cmd::NextPage);
    bar->Add<TSeparatorGadget>(6);
    bar->Add<TButtonGadget>(cmd::OnePage);
    bar->Add<TButtonGadget>(cmd::TwoPages);
    bar->Add<TSeparatorGadget>(12);
    Numbers = bar->Add<TTextGadget>(PageNumbers, TGadget::Border::Recessed, TextAlign::Left, NumbersWidth);
    bar->Add<TSeparatorGadget>(20);
    bar->Add<TButtonGadget>(picture::Print, cmd::PrintPreviewed)->Text = GetString(text::PrintButton);
    bar->Add<TSeparatorGadget>(20);
    bar->Add<TButtonGadget>(cmd::ClosePreview)->Text = GetString(text::CloseButton);
    Insert(*bar);
}

bool ZTPreviewWin::Run(TWindow* mainWindow)
{
    // A main window in show time stays as it is, behind the preview.
    auto* frame = dynamic_cast<TFrameWindow*>(mainWindow);
    // Decided once, as hiding the frame changes what it would tell, and the way back must match
    // the way in.
    const bool takesPlace = frame && frame->IsVisible() && !frame->IsFullScreen();
    Create();
    ShowPages(1, false);
    if (takesPlace)
        TakePlacement(*this, *frame, frame->IsMaximized());
    else
        Show(ShowAs::Maximized);

    TModalLoop loop(this);
    // Hidden once the preview is up, and shown again before the preview goes, so that one of the
    // two is on screen.
    if (takesPlace)
        frame->Hide();
    ClientWindow()->SetFocus();
    Loop = &loop;
    const bool print = loop.Run() == int(control::Ok);
    Loop = nullptr;
    if (takesPlace)
        TakePlacement(*frame, *this, IsMaximized());
    Hide();
    return print;
}

void ZTPreviewWin::End(bool print)
{
    if (Loop)
        Loop->End(int(print ? control::Ok : control::Cancel));
}

void ZTPreviewWin::ShowPages(int first, bool twoUp)
{
    TwoUp = twoUp && PageCount > 1;
    // TwoUp counts as 1: of five pages in pairs the first can be 4 at most, so asking for 5 shows
    // 4 and 5. The inner max keeps the upper bound from falling below 1, which clamp requires,
    // when there are no pages.
    First = std::clamp(first, 1, std::max(PageCount - TwoUp, 1));
    Left->SetPageNumber(First);
    Right->SetPageNumber(First + 1);
    Right->Show(TwoUp ? ShowAs::NoActivate : ShowAs::Hidden);
    Numbers->SetText(TwoUp ? FormatText(GetString(text::TwoPagesOf), {First, LastShown(), PageCount})
                           : FormatText(GetString(text::OnePageOf), {First, PageCount}));
    Layout();
}

void ZTPreviewWin::Layout()
{
    // This comes first, as the places of the pages depend on the size of the client window. With
    // one page, front and back are the same, so the hidden Right gets the place of Left.
    TDecoratedFrame::Layout();
    const std::vector<TRect> places = LayoutPages(ClientWindow()->Bounds().Size(), Paper, TwoUp ? 2 : 1);
    Left->SetBounds(places.front());
    Right->SetBounds(places.back());
}

void ZTPreviewWin::PPR_TwoUpEnable(TCommandEnabler& enabler)
{
    enabler.Enable(PageCount > 1);
    enabler.SetCheck(TwoUp);
}

bool ZTPreviewWin::Find(TMessage& message)
{
    using Self = ZTPreviewWin;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::PPR_Previous, &Self::PPR_PreviousEnable>(cmd::PreviousPage),
        OnCommand<Self, &Self::PPR_Next, &Self::PPR_NextEnable>(cmd::NextPage),
        OnCommand<Self, &Self::PPR_OneUp, &Self::PPR_OneUpEnable>(cmd::OnePage),
        OnCommand<Self, &Self::PPR_TwoUp, &Self::PPR_TwoUpEnable>(cmd::TwoPages),
        OnCommand<Self, &Self::PPR_Done>(cmd::ClosePreview),
        OnCommand<Self, &Self::CloseAndPrint>(cmd::PrintPreviewed),
        OnMessage<Self, &Self::PPR_Done>(msg::Close),
    };
    return Answer(table, *this, message) || TDecoratedFrame::Find(message);
}

// The buttons of a bar cannot be reached without a mouse.
bool ZTPreviewWin::PreProcessMsg(TMessage& message)
{
    static constexpr struct
    {
        int Key;
        bool Ctrl;
        uint32_t Command;
    } keys[] = {{key::PageUp, false, cmd::PreviousPage},
                {key::Left, false, cmd::PreviousPage},
                {key::PageDown, false, cmd::NextPage},
                {key::Right, false, cmd::NextPage},
                {'1', false, cmd::OnePage},
                {'2', false, cmd::TwoPages},
                {'P', true, cmd::PrintPreviewed},
                {key::Escape, false, cmd::ClosePreview}};
    if (message.Id == msg::KeyDown) {
        const auto& press = *static_cast<TKeyEvent*>(message.Event);
        // Ctrl must match exactly: a plain P or Ctrl+1 goes on to the base class.
        for (const auto& known : keys)
            if (known.Key == press.Key && known.Ctrl == press.Ctrl)
                return SendCommand(known.Command);
    }
    return TDecoratedFrame::PreProcessMsg(message);
}
