#pragma once
// A display of the tests' own with a window manager, and a keyboard that presses real keys on it: what a simulated
// event leaves out (dead keys, who gets a press, what the desktop does with it) happens here.

#include <functional>
#include <memory>
#include <string>

struct xcb_connection_t;

namespace desktop {

// From now on it is a keyboard of that country: "de".
void SetLayout(const std::string& layout);
// Key names as the display has them, one after the other: "Tab ctrl+1 dead_acute e".
void Press(const std::string& keys);
void Type(std::string_view text); // each character by its own key, with what must be held down for it
void Click(int x, int y);
// Serves the windows until it is so; false after a few seconds.
bool Until(const std::function<bool()>& so);

// While one lives the window manager does nothing, as on a busy machine.
struct Lag
{
    Lag();
    ~Lag();
};

// Notes when the keys are without a window for a moment. The desktop looks for one then, and may choose another.
class KeysWatch
{
public:
    KeysWatch();
    bool WereWithoutWindow() const;

private:
    std::shared_ptr<xcb_connection_t> Line;
};

} // namespace desktop
