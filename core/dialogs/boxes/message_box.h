#pragma once
// The box in which the whole system speaks to people.

#include "core/app/message_kind.h"

#include <cstdint>
#include <string_view>

enum class BoxDefault
{
    First,
    Second,
    Third
};

class ZTMessageBox
{
public:
    explicit ZTMessageBox(TWindow* parent); // null: the main window

    // Answers the pressed button. Escape and the frame's close button work where there is a Cancel button.
    uint32_t DoMessage(std::string_view text, std::string_view caption, BoxStyle style,
                       BoxDefault button = BoxDefault::First);

private:
    TWindow* Parent;
};
