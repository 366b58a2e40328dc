#include "app/polling/keypads/keypad_test_view.h"

#include "app/polling/commands.h"
#include "app/polling/keypads/vote_manager.h"
#include "core/app/base_app.h"
#include "core/app/status_line.h"
#include "core/dialogs/timer.h"
#include "core/util/meeting/open_meeting.h"
#include "info/pollscreens/screen_ink.h"
#include "info/pollscreens/screen_style.h"
#include "info/workspace/keypad_ports.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "platform/window/front.h"

#include <algorithm>

namespace text {
constexpr uint32_t KeypadTest = 43002, PortHeard = 43003, LastHeard = 43004, NoneHeard = 43005, NoStation = 43006;
constexpr uint32_t InUse = 29133, TestGuide = 49220;
} // namespace text
namespace menu {
constexpr uint32_t KeypadTest = 43000;
}
namespace topic {
constexpr uint32_t KeypadTest = 8992080;
}

namespace {

class KeypadTestDoc : public zt5xbsedoc
{
public:
    using zt5xbsedoc::zt5xbsedoc;
};

TFont FontFor(int number, std::string_view widest, TSize room)
{
    ScreenFont font(_MtgLookFeel.Fonts[number]);
    while ((font.LineHeight() > room.cy || TextWidth(font.Font(), widest) > room.cx) && font.Shrink()) {
    }
    return font.Font();
}

// In how many columns so many fields, each twice as wide as high, are largest.
int BestColumns(int count, TSize room)
{
    const auto height = [&](int columns) {
        return std::min(room.cx / columns / 2, room.cy / ((count + columns - 1) / columns));
    };
    int best = 5;
    for (int columns = 10; columns <= 50; columns += 5)
        best = height(columns) > height(best) ? columns : best;
    return best;
}

constexpr TextBox Centred = {.Horizontal = TextAlign::Center, .Vertical = VertAlign::Middle, .SingleLine = true};

} // namespace

zt5xbsedoc* OpenKeypadTest(MtgDocManager& manager, int runMode)
{
    for (TDocument* open : manager.Documents())
        if (auto* test = dynamic_cast<KeypadTestDoc*>(open); test && !test->Views().empty()) {
            static_cast<ztbseview*>(test->Views().front())->BringToFront();
            return test;
        }
    if (!manager.DataFromKeypads(true))
        return nullptr;

    static const TDocTemplate made = {
        .Flags = TemplateFlags::Hidden | TemplateFlags::AutoDelete | TemplateFlags::NoAutoView,
        .MakeDocument = [](TDocManager& owner) { return new KeypadTestDoc(static_cast<MtgDocManager&>(owner)); }};
    auto* document = static_cast<zt5xbsedoc*>(manager.TDocManager::CreateDoc(made));
    if (!document)
        return nullptr;
    document->SeqInfo.SeqAgendaFlag = int16_t(runMode);
    if (document->CreateView([&] { return new KeypadTestView(*document); }))
        return document;
    manager.CloseDocument(*document);
    return nullptr;
}

KeypadTestView::KeypadTestView(zt5xbsedoc& document) : ztbseview(document)
{
    SetMenus(menu::KeypadTest, menu::KeypadTest);
    SetCaptionTxt(text::KeypadTest);
    SetHelpCtxId(topic::KeypadTest);
    InSequence = document.IsInSequence();
    if (!Listen())
        NotOK();
}

KeypadTestView::~KeypadTestView() = default;

std::vector<uint32_t> KeypadTestView::GetToolBarIds()
{
    return {cmd::DefineKeypads, 0, cmd::Advance, cmd::GoHome, cmd::EndPoll};
}

bool KeypadTestView::Find(TMessage& message)
{
    using Self = KeypadTestView;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvVotesReady>(msg::VotesReady),
        OnMessage<Self, &Self::EvDriverCheck>(msg::CheckDrivers),
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnView<Self, &Self::VnKeypadsChanged>(vn::KeypadsChanged),
        OnView<Self, &Self::VnLook>(vn::LookFeel),
        OnCommand<Self, &Self::CmAdvance>(cmd::Advance),
        OnCommand<Self, &Self::CmEnd>(cmd::EndPoll),
        OnCommand<Self, &Self::CmAgain>(cmd::VoteAgain),
    };
    return Answer(table, *this, message) || AnswerGuide(message, text::TestGuide) || ztbseview::Find(message);
}

bool KeypadTestView::Listen()
{
    const tWPADDEFS0x01_tag& table = BaseDoc().Manager.KeypadTable();
    Loan = {};
    Loan = BorrowVoteManager(Handle());
    if (!Loan || Loan->SetKeypadType(table, DataSource::Keypads) == 0) {
        const uint32_t reason = Loan ? text::NoStation : text::InUse;
        Loan = {};
        BaseApp->UserInfo(reason);
        return false;
    }
    Keypads = KeypadsOf(ActivePorts(table));
    Loan->SetTestFlags(Listening::EveryKey);
    CmAgain();
    return true;
}

void KeypadTestView::SetupWindow()
{
    ztbseview::SetupWindow();
    ScreenChanged();
    ArmDriverCheck();
}

void KeypadTestView::CleanupWindow()
{
    Loan = {};
    DriverCheck.reset();
    ztbseview::CleanupWindow();
}

void KeypadTestView::CmAdvance()
{
    if (IsMeantForLast())
        return;
    Leaving = true;
    CloseWindow();
}

void KeypadTestView::CmAgain()
{
    Keys.clear();
    Last.reset();
    if (Loan)
        Loan->StartPoll();
    Invalidate(false);
}

bool KeypadTestView::VnKeypadsChanged()
{
    if (BaseDoc().Manager.DataFromKeypads(false) && Listen())
        ArmDriverCheck();
    else
        Post(msg::Close);
    return true;
}

void KeypadTestView::ArmDriverCheck()
{
    DriverCheck = std::make_unique<OneShotMessageTimer>(Loan->GetTimeOut(), Handle(), msg::CheckDrivers);
}

void KeypadTestView::EvDriverCheck()
{
    const unsigned ports = Loan && LiesOpen(*this) ? Loan->CheckDrivers() : 0;
    const uint32_t answer =
        ports ? DriverNotFoundMB(this, ports, Loan->AreDriven(ports) ? 0 : text::PortsNotDriven) : 0;
    if (!Loan)
        return;
    if (answer == control::Abort) {
        Closing = true;
        CloseWindow();
        return;
    }
    if (answer == control::Ignore)
        Loan->IgnoreDrivers(ports);
    ArmDriverCheck(); // a plug may be pulled at any time
}

void KeypadTestView::EvVotesReady()
{
    if (!Loan)
        return;
    for (const KeyPress& press : Loan->TakePresses()) {
        Keys[press.Keypad()] = press.Key;
        Last = press;
    }
    Invalidate(false);
}

// The picture.

void KeypadTestView::EvSize()
{
    ztbseview::EvSize();
    Invalidate(false);
}

bool KeypadTestView::VnLook()
{
    Invalidate(false);
    return true;
}

TColor KeypadTestView::Colour(int number) const
{
    return ScreenColor(_MtgLookFeel.Colours[number]);
}

static std::string KeyText(int key)
{
    return key < 0 ? "?" : std::to_string(key); // a button that is no number
}

void KeypadTestView::Paint(TDC& dc, bool, const TRect&)
{
    const TRect all = ClientRect();
    dc.FillRect(all, Colour(lookcolor::KeypadTestGround));
    TRect room = all.Grown(-all.Width() / 25, -all.Height() / 50);
    const TRect below = {room.left, room.bottom - all.Height() / 10, room.right, room.bottom};
    room.bottom = below.top;

    const std::string last =
        Last ? FormatText(GetString(text::LastHeard), {Last->Address, Last->Port, KeyText(Last->Key)})
             : GetString(text::NoneHeard);
    dc.SetFont(FontFor(lookfont::LastKeypad, last, below.Size()));
    dc.SetTextColor(Colour(lookcolor::KeypadPorts));
    dc.DrawText(last, below, Centred);

    std::vector<std::span<const KeypadId>> ports;
    for (auto first = Keypads.begin(); first != Keypads.end(); first += std::ssize(ports.back()))
        ports.emplace_back(first,
                           std::find_if(first, Keypads.end(), [&](KeypadId id) { return id.Port != first->Port; }));
    const int height = room.Height() / std::max(int(ports.size()), 1);
    for (int i = 0; i < int(ports.size()); ++i)
        PaintPort(dc, {room.left, room.top + i * height, room.right, room.top + (i + 1) * height}, ports[size_t(i)]);
}

void KeypadTestView::PaintPort(TDC& dc, const TRect& place, std::span<const KeypadId> keypads) const
{
    const int count = int(keypads.size());
    const auto heard = std::ranges::count_if(keypads, [&](KeypadId id) { return Keys.contains(id); });
    const std::string title = FormatText(GetString(text::PortHeard), {keypads[0].Port, heard, count});
    const TRect head = {place.TopLeft(),
                        TSize{place.Width(), std::min(place.Height() / 4, ClientRect().Height() / 10)}};
    dc.SetFont(FontFor(lookfont::KeypadPorts, title, head.Size()));
    dc.SetTextColor(Colour(lookcolor::KeypadPorts));
    dc.DrawText(title, head, Centred);

    const TSize room = {place.Width(), place.bottom - head.bottom};
    const int columns = BestColumns(count, room);
    const int width = room.cx / columns;
    const TSize field = {width, std::min(room.cy / ((count + columns - 1) / columns), width * 2 / 3)};
    const int gap = std::max(field.cy / 16, 1);
    dc.SetFont(FontFor(lookfont::Keypads, std::to_string(keypads.back().Address) + ": 0",
                       {field.cx - 2 * gap, field.cy - 2 * gap}));
    for (int i = 0; i < count; ++i) {
        const TPoint at = {place.left + i % columns * field.cx, head.bottom + i / columns * field.cy};
        const TRect cell = TRect(at, field).Grown(-gap, -gap);
        const auto key = Keys.find(keypads[size_t(i)]);
        const bool lit = key != Keys.end();
        dc.FillRect(cell, Colour(lit ? lookcolor::HeardKeypadGround : lookcolor::KeypadGround));
        dc.FrameRect(cell, Colour(lookcolor::Keypads));
        dc.SetTextColor(Colour(lit ? lookcolor::KeypadGround : lookcolor::Keypads));
        dc.DrawText(std::to_string(keypads[size_t(i)].Address) + (lit ? ": " + KeyText(key->second) : ""), cell,
                    Centred);
    }
}
