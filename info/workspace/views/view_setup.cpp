/*
 * Fits the window around a view with what the view asks for, then creates it and settles the
 * focus. Menus of the view are joined with those of the main frame, while buttons that the main
 * bar already has are left out. A view that is no ztbseview gets just the general help topic, the
 * window and the focus.
 */
#include "info/workspace/views/view_setup.h"

#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "core/app/frame_help.h"
#include "core/app/view_frame.h"
#include "core/richtext/editor/editor_tool_bar.h"
#include "info/workspace/views/edit_bar_view.h"

#include <algorithm>

namespace {

// A group of a child's menu takes the place of the frame's, so what the main menu has in these groups comes along.
TMenu JoinedWithMain(TMenu own, const TMenu& main)
{
    // A popup with the same text is merged into the child's own, behind a separator, and its group
    // follows the main menu. One with a new text comes along if the child has a popup of that
    // group by then; otherwise it is left out.
    for (const TMenuItem& popup : main.Items) {
        const auto same = std::ranges::find(own.Items, popup.Text, &TMenuItem::Text);
        if (same != own.Items.end()) {
            same->Group = popup.Group;
            same->Items.push_back({.What = TMenuItem::Kind::Separator});
            same->Items.insert(same->Items.end(), popup.Items.begin(), popup.Items.end());
        } else if (std::ranges::count(own.Items, popup.Group, &TMenuItem::Group) > 0)
            own.Items.push_back(popup);
    }
    return own;
}

std::vector<uint32_t> BesideMainButtons(zt5xbaseApp& app, const std::vector<uint32_t>& commands)
{
    // This bar is filled just to look up which commands it holds. In the list, 0 parts groups, and
    // the 0 at the start makes a leading or doubled one drop out. If the main bar has 5 but not 7,
    // {0, 5, 0, 7, 0} becomes {0, 7, 0}, and the last 0 is taken off at the end.
    TControlBar main;
    app.CreateGadgets(main, false);
    std::vector<uint32_t> own = {0};
    for (uint32_t command : commands)
        if (command == 0 ? own.back() != 0 : !main.WithId(command) && app.GadgetFound(command))
            own.push_back(command);
    if (own.back() == 0)
        own.pop_back();
    return own;
}

} // namespace

void SetUpViewFrame(zt5xbaseApp& app, baseMDIChild& child, TView& view)
{
    child.SetHelpCtx(topic::MainWindow);
    if (auto* tool = dynamic_cast<ztbseview*>(&view)) {
        if (tool->GetMenuId())
            child.SetMenu(JoinedWithMain(app.Modules.GetMenu(tool->GetMenuId()), app.Frame->Menu()));
        if (tool->GetKeysId())
            child.SetAccelerators(app.Modules.GetAccelerators(tool->GetKeysId()));
        if (tool->GetHelpCtxId())
            child.SetHelpCtx(tool->GetHelpCtxId());
        child.ToolIds = BesideMainButtons(app, tool->GetToolBarIds());
        if (auto* editor = dynamic_cast<EditBarView*>(tool); editor && editor->UsesEditBar())
            child.AddToolBar(editor->GetToolBar());
        else if (editor)
            editor->GetToolBar().Hide();
    }
    child.Create();
    // A view that has given the focus to one of its controls keeps it there.
    TWindow* focus = TWindow::FocusWindow();
    // A view may have no window or one that is closing; neither is given the focus.
    if (TWindow* window = view.GetWindow(); window && !window->IsClosing() && !(focus && focus->IsChildOf(window)))
        window->SetFocus();
}
