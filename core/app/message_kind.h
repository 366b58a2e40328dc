#pragma once
// A message's number decides the kind of its box.

#include "platform/window/dialogs/dialog.h"

#include <cstdint>
#include <optional>

enum class MsgType
{
    ByRange = 0,
    Error = 1,
    Warning = 2,
    Information = 3,
    Confirm = 4, // Yes, No, Cancel
    Retry = 5    // Abort, Retry, Ignore
};

struct BoxStyle
{
    BoxButtons Buttons = BoxButtons::Ok;
    BoxIcon Icon = BoxIcon::Information;
};

BoxStyle StyleOf(MsgType type); // any but the known ones informs
// Nothing for a number that is no message: texts from 18510 on, and what lies below 14001.
std::optional<MsgType> KindOfMessage(uint32_t id);
// The text behind the program's name in a box's caption; 0 none.
uint32_t CaptionWord(BoxIcon icon);
