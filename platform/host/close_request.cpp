/*
 * Asks the windows of one process to close by messages to the X server. AskWindowsToClose opens a
 * connection for a single call, walks the windows from youngest to oldest and stops at the first
 * modal box of the process, since the windows behind it cannot close before it is answered.
 * Messages are only queued when sent; the round trip in WaitUntilTaken pushes them out, so it must
 * follow them before the connection is dropped.
 */
#include "platform/host/close_request.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <string_view>
#include <vector>
#include <xcb/xcb.h>

namespace host {

namespace {

class Display
{
public:
    // xcb_connect answers a failure with a connection in an error state, not with null, so the
    // state has to be asked. Root then stays XCB_NONE, which is what IsThere looks at, and no
    // other method may be used.
    Display() : Connection(xcb_connect(nullptr, nullptr), xcb_disconnect)
    {
        if (xcb_connection_has_error(Connection.get()) == 0)
            Root = xcb_setup_roots_iterator(xcb_get_setup(Connection.get())).data->root;
    }

    // The windows that a person sees or could bring back, the youngest first: a box comes before the window it blocks.
    std::vector<xcb_window_t> Windows() const
    {
        // Both sources list the oldest or lowest window first, hence the reversal at the end.
        // Without a window manager the list is missing and the visible children of the root stand
        // in.
        std::vector<xcb_window_t> windows = Property(Root, "_NET_CLIENT_LIST", XCB_ATOM_WINDOW);
        if (windows.empty())
            windows = ShownWithoutManager();
        return {windows.rbegin(), windows.rend()};
    }

    // The program itself sets this property; a window without it belongs to no process here.
    bool BelongsTo(xcb_window_t window, pid_t process) const
    {
        const std::vector<uint32_t> owner = Property(window, "_NET_WM_PID", XCB_ATOM_CARDINAL);
        return !owner.empty() && owner[0] == static_cast<uint32_t>(process);
    }

    // A box that blocks the other windows of its program.
    bool IsQuestion(xcb_window_t window) const
    {
        const std::vector<uint32_t> states = Property(window, "_NET_WM_STATE", XCB_ATOM_ATOM);
        return std::ranges::find(states, Atom("_NET_WM_STATE_MODAL")) != states.end();
    }

    void BringToFront(xcb_window_t window) const
    {
        constexpr uint32_t askedByTool = 2;
        // Window managers select these events on the root, so a message sent to the root reaches
        // them.
        constexpr uint32_t toManager = XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT | XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY;
        Send(Root, toManager, window, "_NET_ACTIVE_WINDOW", askedByTool);
        WaitUntilTaken();
    }

    // In front, since it may answer with a question.
    void AskToClose(xcb_window_t window) const
    {
        BringToFront(window);
        // With an empty mask the server delivers to the client that created the window.
        Send(window, XCB_EVENT_MASK_NO_EVENT, window, "WM_PROTOCOLS", Atom("WM_DELETE_WINDOW"));
        WaitUntilTaken();
    }

    // A connection that closes with something unread takes along what the server has not read yet.
    void WaitUntilTaken() const
    {
        xcb_connection_t* c = Connection.get();
        std::free(xcb_get_input_focus_reply(c, xcb_get_input_focus(c), nullptr));
    }

    bool IsThere() const { return Root != XCB_NONE; }

private:
    template <class T>
    using Reply = std::unique_ptr<T, decltype(&std::free)>;

    xcb_atom_t Atom(std::string_view name) const
    {
        xcb_connection_t* c = Connection.get();
        const auto request = xcb_intern_atom(c, 0, static_cast<uint16_t>(name.size()), name.data());
        const Reply<xcb_intern_atom_reply_t> reply(xcb_intern_atom_reply(c, request, nullptr), std::free);
        return reply ? reply->atom : xcb_atom_t{XCB_ATOM_NONE};
    }

    std::vector<uint32_t> Property(xcb_window_t window, std::string_view name, xcb_atom_t type) const
    {
        // Counted in units of 32 bits, so at most 4096 values are fetched. A missing property has
        // format 0 and one of another type brings no values: both end as an empty list.
        constexpr uint32_t most = 4096;
        xcb_connection_t* c = Connection.get();
        const auto request = xcb_get_property(c, 0, window, Atom(name), type, 0, most);
        const Reply<xcb_get_property_reply_t> reply(xcb_get_property_reply(c, request, nullptr), std::free);
        if (!reply || reply->format != 32)
            return {};
        const auto* values = static_cast<const uint32_t*>(xcb_get_property_value(reply.get()));
        return {values, values + reply->value_len};
    }

    std::vector<xcb_window_t> ShownWithoutManager() const
    {
        xcb_connection_t* c = Connection.get();
        const Reply<xcb_query_tree_reply_t> tree(xcb_query_tree_reply(c, xcb_query_tree(c, Root), nullptr), std::free);
        std::vector<xcb_window_t> shown;
        for (int i = 0; tree && i < xcb_query_tree_children_length(tree.get()); ++i) {
            const xcb_window_t window = xcb_query_tree_children(tree.get())[i];
            const auto request = xcb_get_window_attributes(c, window);
            const Reply<xcb_get_window_attributes_reply_t> state(xcb_get_window_attributes_reply(c, request, nullptr),
                                                                 std::free);
            if (state && state->map_state == XCB_MAP_STATE_VIEWABLE)
                shown.push_back(window);
        }
        return shown;
    }

    void Send(xcb_window_t to, uint32_t mask, xcb_window_t about, std::string_view type, uint32_t value) const
    {
        xcb_client_message_event_t event = {};
        event.response_type = XCB_CLIENT_MESSAGE;
        event.format = 32;
        event.window = about;
        event.type = Atom(type);
        event.data.data32[0] = value;
        xcb_send_event(Connection.get(), 0, to, mask, reinterpret_cast<const char*>(&event));
    }

    std::unique_ptr<xcb_connection_t, decltype(&xcb_disconnect)> Connection;
    xcb_window_t Root = XCB_NONE;
};

} // namespace

bool AskWindowsToClose(pid_t process)
{
    const Display display;
    if (!display.IsThere())
        return false;
    bool asked = false;
    for (const xcb_window_t window : display.Windows()) {
        if (!display.BelongsTo(window, process))
            continue;
        asked = true;
        // For a main window and its modal box, the box is met first: it is shown, the main window
        // is not asked, and the answer is still true.
        if (display.IsQuestion(window)) {
            display.BringToFront(window); // it waits for an answer, perhaps to the last request
            break;
        }
        display.AskToClose(window);
    }
    return asked;
}

} // namespace host
