#include "notes/help_window.h"

#include "notes/texts.h"
#include "platform/window/application.h"

#include <algorithm>

namespace {

constexpr uint32_t listOfPages = 100;
constexpr uint32_t back = 1;
constexpr TSize usualSize{760, 520};
constexpr int popupWidth = 380, listWidth = 230;

} // namespace

HelpWindow::HelpWindow(std::vector<HelpPage> pages, uint32_t topic)
    : TFrameWindow(nullptr, TextOf(text::Help)), Pages(std::move(pages)), List(new TListBox(this, listOfPages)),
      View(new PageView(this, [this](uint32_t to) { Open(to); }))
{
    SetMenu(Texts().Menu(1));
    SetAccelerators(Texts().Accelerators(1));
    TRect area = screen::WorkArea();
    SetBounds({{area.right - usualSize.cx - 40, area.top + 40}, usualSize});
    Seen.push_back(topic);
}

bool HelpWindow::Find(TMessage& message)
{
    using Self = HelpWindow;
    static constexpr TResponse<Self> table[] = {
        OnNotice<Self, &Self::EvChosen>(listOfPages, notice::Selected),
        OnCommand<Self, &Self::CmBack, &Self::CeBack>(back),
    };
    return Answer(table, *this, message) || TFrameWindow::Find(message);
}

void HelpWindow::SetupWindow()
{
    TFrameWindow::SetupWindow();
    ShowPages(std::move(Pages), Seen.back());
    View->SetFocus();
}

void HelpWindow::Layout()
{
    TRect room = ClientRect();
    List->SetBounds({0, 0, listWidth, room.bottom});
    View->SetBounds({listWidth, 0, room.right, room.bottom});
}

void HelpWindow::ShowPages(std::vector<HelpPage> pages, uint32_t topic)
{
    Pages = std::move(pages);
    List->ClearList();
    for (const HelpPage& page : Pages)
        List->AddString(page.Title, page.Topic);
    Seen = {FindPage(Pages, topic) || Pages.empty() ? topic : Pages.front().Topic};
    ShowTopic(Seen.back());
}

void HelpWindow::Open(uint32_t topic)
{
    if (!FindPage(Pages, topic) || topic == Seen.back())
        return;
    Seen.push_back(topic);
    ShowTopic(topic);
}

void HelpWindow::ShowTopic(uint32_t topic)
{
    const HelpPage* page = FindPage(Pages, topic);
    View->ShowPage(page);
    List->SetSelIndex(page ? int(page - Pages.data()) : -1);
}

void HelpWindow::EvChosen()
{
    Open(uint32_t(List->GetItemData(List->GetSelIndex())));
}

void HelpWindow::CmBack()
{
    Seen.pop_back();
    ShowTopic(Seen.back());
}
void HelpWindow::CeBack(TCommandEnabler& enabler)
{
    enabler.Enable(Seen.size() > 1);
}

// One page in front of everything.

HelpPopup::HelpPopup(const HelpPage& page)
    : TFrameWindow(nullptr, TextOf(text::Help)), Page(page), View(new PageView(this, [](uint32_t) {}))
{
    SetStyle(WindowStyle::Popup | WindowStyle::Border | WindowStyle::TopMost);
    SetClientWindow(View);
}

void HelpPopup::SetupWindow()
{
    TFrameWindow::SetupWindow();
    TRect area = screen::WorkArea();
    TSize size{popupWidth, std::min(View->HeightFor(popupWidth - 2), area.Height() / 2) + 2};
    TPoint at = screen::Pointer();
    SetBounds(
        {{std::clamp(at.x, area.left, area.right - size.cx), std::clamp(at.y + 16, area.top, area.bottom - size.cy)},
         size});
    View->ShowPage(&Page);
    View->SetFocus();
}

bool HelpPopup::Find(TMessage& message)
{
    using Self = HelpPopup;
    static constexpr TResponse<Self> table[] = {OnMessage<Self, &Self::EvActivate>(msg::Activate)};
    return Answer(table, *this, message) || TFrameWindow::Find(message);
}

void HelpPopup::EvActivate(uintptr_t active, intptr_t)
{
    if (!active)
        Post(msg::Close);
}

bool HelpPopup::PreProcessMsg(TMessage& message)
{
    bool press = message.Id == msg::KeyDown || message.Id == msg::SysKeyDown || message.Id == msg::LButtonDown ||
                 message.Id == msg::RButtonDown;
    if (!press)
        return TFrameWindow::PreProcessMsg(message);
    Post(msg::Close);
    return true;
}
