#pragma once
// What the controls share on the toolkit's side.

#include "platform/qt/host.h"
#include "platform/qt/text.h"
#include "platform/window/controls/controls.h"

namespace host {

template <class W>
W& WidgetOf(const TControl& control)
{
    return *static_cast<W*>(control.Widget());
}

// Calls `code` at a signal of the toolkit, while the control lives.
template <class W, class Signal>
void On(TControl& control, W& widget, Signal signal, std::function<void()> code)
{
    QObject::connect(&widget, signal, &widget, [link = control.Data().Link, code = std::move(code)] {
        Guarded([&] {
            if (*link)
                code();
        });
    });
}

// Tells the parent what a person did with the control.
void Tell(TControl& control, int code);
// A button was pressed: the parent gets the notice; when it has no answer to that, the command of the same number.
void Press(TControl& control);

} // namespace host
