#include "info/workspace/documents/base_doc.h"

#include "core/app/base_app.h"
#include "core/app/view_frame.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/views/base_view.h"

#include <algorithm>

namespace text {
constexpr uint32_t DocumentInUse = 29105;
}

zt5xbsedoc::zt5xbsedoc(MtgDocManager& manager, TDocument* parent) : TDocument(manager, parent), Manager(manager) {}

zt5xbsedoc::~zt5xbsedoc() = default;

ztbseview* zt5xbsedoc::CreateView(const std::function<TView*()>& make)
{
    return CreateView(TDocTemplate{.MakeView = [&](TDocument&) { return make(); }});
}

ztbseview* zt5xbsedoc::CreateView(const TDocTemplate& made)
{
    zt5xbaseApp& app = Manager.App;
    const int allowed = app.MaxViews;
    app.MaxViews = std::max(allowed, app.MDIClient ? app.MDIClient->OpenViews + 1 : 0);
    TView* view = Manager.CreateView(*this, &made);
    app.MaxViews = allowed;
    return dynamic_cast<ztbseview*>(view);
}

ztbseview* zt5xbsedoc::QueryView(uint32_t viewId, int id)
{
    return dynamic_cast<ztbseview*>(QueryViews(viewId, id));
}

bool zt5xbsedoc::CloseEditors(const TView* except)
{
    return NotifyViews(vn::CloseEditors, 0, except);
}

void zt5xbsedoc::CloseOtherViews(TView* stays)
{
    auto* heir = dynamic_cast<ztbseview*>(stays);
    for (TView* view : std::vector(Views())) {
        if (view == stays || std::ranges::find(Views(), view) == Views().end())
            continue;
        if (auto* other = dynamic_cast<ztbseview*>(view); other && heir)
            other->HandOn(*heir);
        if (TWindow* window = view->GetWindow())
            window->CloseWindow();
    }
}

void zt5xbsedoc::ActivateAnotherView(const TView* view)
{
    for (auto other = Views().rbegin(); other != Views().rend(); ++other)
        if (auto* shown = dynamic_cast<ztbseview*>(*other); shown && *other != view && !shown->IsFrameHidden())
            return shown->BringToFront();
}

void zt5xbsedoc::EndSequence(bool givenUp)
{
    Manager.EndAction(this, {givenUp ? ActionStatus::GivenUp : ActionStatus::Ended});
}

void zt5xbsedoc::ClearSeqFlags()
{
    RunsTopics = false;
    SeqInfo.SeqAgendaFlag = 0;
}

bool zt5xbsedoc::IsOnLoan() const
{
    return *Loans > 0;
}

bool zt5xbsedoc::CanClose()
{
    if (!TDocument::CanClose())
        return false;
    if (IsOnLoan())
        Manager.App.UserInfo(text::DocumentInUse);
    return !IsOnLoan();
}
