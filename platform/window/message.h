#pragma once
// Numbered messages, and the tables in which a class says which it answers:
//
//     bool MyWindow::Find(TMessage& message)
//     {
//         using Self = MyWindow;
//         static constexpr TResponse<Self> table[] = {
//             OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
//             OnCommand<Self, &Self::CmShowtime, &Self::CeShowtime>(cmd::Showtime),
//             OnNotice<Self, &Self::NameChanged>(3022, notice::Changed),
//         };
//         return Answer(table, *this, message) || TWindow::Find(message);
//     }
//
// A handler takes nothing, the message, its two parameters, or the event's own struct (`void EvKeyDown(TKeyEvent&)`);
// what it returns becomes the message's result.

#include "platform/draw/geometry.h"

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <string>
#include <tuple>
#include <type_traits>
#include <vector>

class TDC;
class TWindow;

// Names a window for those who may outlive it. Never used twice in a run.
enum class TWindowHandle : uint32_t
{
    None = 0
};

struct TMessage
{
    enum class Kind : uint8_t
    {
        Message,
        Command,
        Enabler,
        Notice,
        View
    };

    Kind What = Kind::Message;
    uint32_t Id = 0; // the number of the message, command or view event; of a notice, the control's number
    int Code = 0;    // of a notice: what happened (namespace notice)
    uintptr_t Param1 = 0;
    intptr_t Param2 = 0;
    void* Event = nullptr; // the struct that belongs to the message, when it has one
    intptr_t Result = 0;
    bool Probe = false; // only asks whether somebody answers; no handler runs
};

// What is posted may arrive when anything it speaks of is gone: numbers and window handles, never a pointer.
struct TNumber
{
    int64_t Value = 0;

    TNumber() = default;
    template <class T>
    requires std::integral<T> || std::is_enum_v<T> TNumber(T value) : Value(int64_t(value)) {}
    template <class T>
    TNumber(T*) = delete;
    TNumber(std::nullptr_t) = delete;
};

// Asked before a menu opens and when the program is idle.
struct TCommandEnabler
{
    enum class Check
    {
        None,
        Off,
        On,
        Mixed
    };

    uint32_t Id = 0;
    bool Enabled = true;
    Check State = Check::None;
    std::string Text; // replaces the item's text when not empty

    void Enable(bool on) { Enabled = on; }
    void SetCheck(bool on) { State = on ? Check::On : Check::Off; }
    void SetText(std::string text) { Text = std::move(text); }
};

// The layer's own messages stand below `User`; the system's begin there.
namespace msg {
inline constexpr uint32_t Close = 1; // asked to close; default: CanClose, then the window goes
inline constexpr uint32_t Size = 2;  // TSizeEvent
inline constexpr uint32_t Move = 3;
inline constexpr uint32_t EraseBackground = 4; // TPaintEvent; default: the background colour
inline constexpr uint32_t Paint = 5;           // TPaintEvent; default: TWindow::Paint
inline constexpr uint32_t KeyDown = 6;         // TKeyEvent
inline constexpr uint32_t SysKeyDown = 7;      // TKeyEvent: with Alt held, or F10
inline constexpr uint32_t KeyUp = 8;           // TKeyEvent
inline constexpr uint32_t Char = 9;            // TCharEvent: what the person meant to type, composed
inline constexpr uint32_t MouseMove = 10;      // TMouseEvent, as all up to MouseWheel
inline constexpr uint32_t LButtonDown = 11;
inline constexpr uint32_t LButtonUp = 12;
inline constexpr uint32_t LButtonDblClk = 13;
inline constexpr uint32_t RButtonDown = 14;
inline constexpr uint32_t RButtonUp = 15;
inline constexpr uint32_t RButtonDblClk = 16;
inline constexpr uint32_t MButtonDown = 17;
inline constexpr uint32_t MButtonUp = 18;
inline constexpr uint32_t MButtonDblClk = 19;
inline constexpr uint32_t MouseWheel = 20;
inline constexpr uint32_t MouseLeave = 21;
inline constexpr uint32_t SetCursor = 22; // TMouseEvent: the pointer moved over the window; choose its shape
inline constexpr uint32_t SetFocus = 23;  // TFocusEvent
inline constexpr uint32_t KillFocus = 24; // TFocusEvent
inline constexpr uint32_t Activate = 25;  // TFocusEvent: a window of the top became active (Param1 1) or lost it (0)
inline constexpr uint32_t HScroll = 26;   // TScrollEvent
inline constexpr uint32_t VScroll = 27;   // TScrollEvent
inline constexpr uint32_t Timer = 28;     // Param1: the timer's number
inline constexpr uint32_t Help = 29;      // THelpInfo
inline constexpr uint32_t DropFiles = 30; // TDropEvent
inline constexpr uint32_t DisplayChange = 31; // second parameter: screen::PackedSize
inline constexpr uint32_t SettingChange = 32; // TSettingEvent: the desktop's settings changed
inline constexpr uint32_t ParentNotify = 33;  // Param1: the number of a child window that is going
inline constexpr uint32_t GetMinMaxInfo = 34; // TMinMaxEvent
inline constexpr uint32_t MdiActivate = 35;   // TMdiActivateEvent, to the child that comes and the one that goes
inline constexpr uint32_t EnterMenuLoop = 36;
inline constexpr uint32_t ExitMenuLoop = 37;
inline constexpr uint32_t MenuSelect = 38;  // Param1: the command under the highlight, 0 none
inline constexpr uint32_t ContextMenu = 39; // TMouseEvent
inline constexpr uint32_t Show = 40;        // Param1: shown or hidden
inline constexpr uint32_t KeyLeft = 41;     // TKeyEvent: a key that the window with the focus has no use for
inline constexpr uint32_t User = 0x400;
} // namespace msg

// What a control tells its parent.
namespace notice {
inline constexpr int Clicked = 0;
inline constexpr int DoubleClicked = 1;
inline constexpr int Selected = 2; // another entry, tab, node or value was chosen
inline constexpr int SetFocus = 3;
inline constexpr int KillFocus = 4;
inline constexpr int DropDown = 5;
inline constexpr int CloseUp = 6;
inline constexpr int Full = 7;        // an edit took no more than its limit
inline constexpr int Changed = 0x300; // an edit's text, whoever set it
inline constexpr int Any = -1;        // in a table: every code
} // namespace notice

// Keys by number; letters and digits are their capital character ('A', '7').
namespace key {
inline constexpr int Back = 8, Tab = 9, Enter = 13, Escape = 27, Space = 32;
inline constexpr int PageUp = 33, PageDown = 34, End = 35, Home = 36, Left = 37, Up = 38, Right = 39, Down = 40;
inline constexpr int Insert = 45, Delete = 46;
inline constexpr int Multiply = 106, Add = 107, Subtract = 109, Decimal = 110, Divide = 111; // of the number pad
inline constexpr int F1 = 112, F2 = 113, F3 = 114, F4 = 115, F5 = 116, F6 = 117, F7 = 118, F8 = 119, F9 = 120,
                     F10 = 121, F11 = 122, F12 = 123;
inline constexpr int Other = 0;
} // namespace key

struct TKeyEvent
{
    int Key = 0;
    bool Shift = false, Ctrl = false, Alt = false;
    bool Repeated = false;
    bool NumberPad = false;
};

struct TCharEvent
{
    char Char = 0; // Windows-1252
};

enum class MouseButton
{
    None,
    Left,
    Right,
    Middle
};

struct TMouseEvent
{
    TPoint At; // in the window's client
    TPoint Screen;
    MouseButton Button = MouseButton::None;
    bool LeftDown = false, RightDown = false;
    bool Shift = false, Ctrl = false;
    int Wheel = 0; // steps, positive away from the person
};

struct TPaintEvent
{
    TDC& DC;
    TRect Area;
};

struct TSizeEvent
{
    enum class Kind
    {
        Restored,
        Minimized,
        Maximized
    };
    Kind How = Kind::Restored;
    TSize Client;
};

struct TFocusEvent
{
    TWindow* Other = nullptr; // which loses the focus or gets it; null outside the program
};

struct TScrollEvent
{
    enum class Kind
    {
        LineUp,
        LineDown,
        PageUp,
        PageDown,
        Top,
        Bottom,
        Track,
        Position,
        End
    };
    Kind How = Kind::Position;
    int Position = 0;
    TWindow* Bar = nullptr; // a scroll-bar control; null for the window's own bar
};

struct THelpInfo
{
    uint32_t Control = 0; // the number of the control or command that help is wanted for
    uint32_t Topic = 0;
    TWindow* Item = nullptr; // null: an entry of a menu
    TRect Place;             // of what help is wanted for, on the screen
};

struct TDropEvent
{
    std::vector<std::string> Files;
};

struct TSettingEvent
{
    std::string Section;
};

struct TMinMaxEvent
{
    TSize Smallest, Largest;
};

struct TMdiActivateEvent
{
    TWindow* Activated = nullptr;
    TWindow* Deactivated = nullptr;
};

// One row of a table.
template <class Self>
struct TResponse
{
    using Handler = void (*)(Self&, TMessage&);

    TMessage::Kind What;
    uint32_t Id;
    int Code;
    Handler Call;
    Handler Enable;
};

namespace response {

template <class>
struct Signature;
template <class R, class C, class... A>
struct Signature<R (C::*)(A...)>
{
    using Result = R;
    using Arguments = std::tuple<A...>;
};
template <class R, class C, class... A>
struct Signature<R (C::*)(A...) const> : Signature<R (C::*)(A...)>
{
};

template <class Self, auto Handler>
void Call(Self& self, TMessage& message)
{
    using Form = Signature<decltype(Handler)>;
    using Arguments = typename Form::Arguments;
    auto run = [&](auto&&... arguments) {
        if constexpr (std::is_void_v<typename Form::Result>)
            (self.*Handler)(arguments...);
        else if constexpr (std::is_pointer_v<typename Form::Result>)
            message.Result = reinterpret_cast<intptr_t>((self.*Handler)(arguments...));
        else
            message.Result = static_cast<intptr_t>((self.*Handler)(arguments...));
    };

    if constexpr (std::tuple_size_v<Arguments> == 0)
        run();
    else if constexpr (std::tuple_size_v<Arguments> == 2)
        run(message.Param1, message.Param2);
    else {
        using First = std::remove_reference_t<std::tuple_element_t<0, Arguments>>;
        if constexpr (std::is_same_v<First, TMessage>)
            run(message);
        else if constexpr (std::is_class_v<First>)
            run(*static_cast<First*>(message.Event));
        else
            run(static_cast<First>(message.Param2)); // a view event's item
    }
}

} // namespace response

template <class Self, auto Handler>
constexpr TResponse<Self> OnMessage(uint32_t id)
{
    return {TMessage::Kind::Message, id, 0, &response::Call<Self, Handler>, nullptr};
}

template <class Self, auto Handler>
constexpr TResponse<Self> OnCommand(uint32_t id)
{
    return {TMessage::Kind::Command, id, 0, &response::Call<Self, Handler>, nullptr};
}
template <class Self, auto Handler, auto Enabler>
constexpr TResponse<Self> OnCommand(uint32_t id)
{
    return {TMessage::Kind::Command, id, 0, &response::Call<Self, Handler>, &response::Call<Self, Enabler>};
}

// A command whose handler stands elsewhere.
template <class Self, auto Enabler>
constexpr TResponse<Self> OnEnable(uint32_t id)
{
    return {TMessage::Kind::Command, id, 0, nullptr, &response::Call<Self, Enabler>};
}

template <class Self, auto Handler>
constexpr TResponse<Self> OnNotice(uint32_t control, int code = notice::Any)
{
    return {TMessage::Kind::Notice, control, code, &response::Call<Self, Handler>, nullptr};
}

// An event that a document sends to its views; one that returns nothing agrees.
template <class Self, auto Handler>
constexpr TResponse<Self> OnView(uint32_t event)
{
    return {TMessage::Kind::View, event, 0, &response::Call<Self, Handler>, nullptr};
}

// Lets the first row that matches answer the message.
template <class Self, size_t Rows>
bool Answer(const TResponse<Self> (&table)[Rows], Self& self, TMessage& message)
{
    bool enabler = message.What == TMessage::Kind::Enabler;
    for (const TResponse<Self>& row : table) {
        if (row.Id != message.Id || row.What != (enabler ? TMessage::Kind::Command : message.What))
            continue;
        if (message.What == TMessage::Kind::Notice && row.Code != notice::Any && row.Code != message.Code)
            continue;
        auto handler = enabler ? row.Enable : row.Call;
        if (!handler)
            continue;
        if (!message.Probe)
            handler(self, message);
        return true;
    }
    return false;
}
