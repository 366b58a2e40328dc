#include "app/shell/mtg_doc_manager.h"

#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "core/app/view_frame.h"
#include "core/util/names.h"
#include "core/util/open_meeting.h"
#include "info/datafiles/settings.h"
#include "platform/draw/colors.h"
#include "platform/host/settings.h"

#include <algorithm>

namespace text {
constexpr uint32_t Welcome = 29001, WelcomeHint = 29002, None = 29003;
}

namespace {

// How the main window opens, as the system's settings and the show modes write it.
enum ZoomApp
{
    ZoomNone,
    ZoomMinimized,
    ZoomMaximized,
    ZoomShowtime
};

TProfile SystemSettings(const zt5xbaseApp& app)
{
    return TProfile(app.GetStartupPath() + "SYSTEM\\" + std::string(_SysIni));
}

// What is on the big screen before the meeting begins.
class WelcomeView : public TWindowView
{
public:
    explicit WelcomeView(TDocument& document) : TWindowView(document)
    {
        SetBackground(ColorOf(SystemColor::Window));
        ChangeStyle({}, WindowStyle::TabStop);
    }
    bool SetDocTitle(std::string_view name, int) override
    {
        SetTitle(name);
        return true;
    }
    bool Find(TMessage& message) override
    {
        using Self = WelcomeView;
        static constexpr TResponse<Self> table[] = {OnMessage<Self, &Self::EvSize>(msg::Size)};
        return Answer(table, *this, message) || TWindowView::Find(message);
    }

    void Paint(TDC& dc, bool, const TRect&) override
    {
        constexpr TextBox middle{.Horizontal = TextAlign::Center, .Vertical = VertAlign::Middle, .WordBreak = true};
        TRect page = ClientRect();
        dc.SetFont({.Height = -std::min(page.Width(), page.Height()) / 8, .Bold = true});
        dc.DrawText(GetString(text::Welcome), page, middle);
        if (BaseApp->Frame->IsShowTime())
            return;
        page.top = page.bottom - page.Height() / 3;
        dc.SetFont(DialogFont());
        dc.SetTextColor(ColorOf(SystemColor::FaceText));
        dc.DrawText(GetString(text::WelcomeHint), page, middle);
    }

private:
    void EvSize() { Invalidate(); }
};

void Write(intptr_t name, std::string_view text)
{
    *reinterpret_cast<std::string*>(name) = text;
}

} // namespace

MtgDocManager::MtgDocManager(zt5xbaseApp& app)
    : TDocManager(&app),
      App(app), Plain{.Description = "Document",
                      .Flags = TemplateFlags::Hidden | TemplateFlags::AutoDelete,
                      .MakeDocument = [](TDocManager& manager) -> TDocument* {
                          auto* document = new TDocument(manager);
                          document->SetTitle(GetString(text::Welcome));
                          return document;
                      },
                      .MakeView = [](TDocument& document) -> TView* { return new WelcomeView(document); }}
{
    AddTemplate(&Plain);
}

void MtgDocManager::Init()
{
    int zoom = SystemSettings(App).GetInt("System", "ZoomApp");
    App.StartMinimized = zoom == ZoomMinimized;
    App.StartMaximized = zoom == ZoomMaximized;
    App.StartShowtime = zoom == ZoomShowtime;
    defaultShowModes0x01(_AppMode);
}

void MtgDocManager::UpdateMtgShw()
{
    App.MaxViews = _AppMode.SingleWindow ? 1 : 100;
    App.ConfirmExit = _AppMode.ConfirmExit;
    App.Frame->Post(msg::ShowModes);
}

TDocument* MtgDocManager::GetCurrentDoc()
{
    TDocument* document = TDocManager::GetCurrentDoc();
    return document || Documents().empty() ? document : Documents().front();
}

bool MtgDocManager::Find(TMessage& message)
{
    using Self = MtgDocManager;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvUserName>(msg::UserName),
        OnMessage<Self, &Self::EvMtgName>(msg::MeetingName),
        OnMessage<Self, &Self::EvSubMtgName>(msg::SubMeetingName),
        OnCommand<Self, &Self::CmInitUsrManager>(cmd::InitUserManager),
        OnCommand<Self, &Self::CmNew>(cmd::NewDocument),
        OnCommand<Self, &Self::CmClose, &Self::CeClose>(cmd::CloseDocument),
    };
    return Answer(table, *this, message) || TDocManager::Find(message);
}

void MtgDocManager::CmInitUsrManager()
{
    UpdateMtgShw();
    App.Frame->UpdateStatusLine();
    CmNew();
}

void MtgDocManager::CmNew()
{
    CreateDoc(Plain);
}
void MtgDocManager::CmClose()
{
    if (TDocument* document = GetCurrentDoc())
        CloseDocument(*document);
}
void MtgDocManager::CeClose(TCommandEnabler& enabler)
{
    enabler.Enable(GetCurrentDoc() != nullptr);
}

// No meeting is open yet, so nobody has a name.
void MtgDocManager::EvUserName(uintptr_t, intptr_t name)
{
    Write(name, GetString(text::None));
}
void MtgDocManager::EvMtgName(uintptr_t, intptr_t name)
{
    Write(name, GetString(text::None));
}
void MtgDocManager::EvSubMtgName(uintptr_t, intptr_t name)
{
    Write(name, "");
}
