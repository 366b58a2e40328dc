#include "core/app/message_kind.h"

namespace text {
constexpr uint32_t Error = 18536, Warning = 18537, Information = 18538, Question = 18539;
}

BoxStyle StyleOf(MsgType type)
{
    switch (type) {
    case MsgType::Error:
        return {BoxButtons::Ok, BoxIcon::Error};
    case MsgType::Warning:
        return {BoxButtons::Ok, BoxIcon::Warning};
    case MsgType::Confirm:
        return {BoxButtons::YesNoCancel, BoxIcon::Question};
    case MsgType::Retry:
        return {BoxButtons::AbortRetryIgnore, BoxIcon::Question};
    default:
        return {BoxButtons::Ok, BoxIcon::Information};
    }
}

std::optional<MsgType> KindOfMessage(uint32_t id)
{
    static constexpr struct
    {
        uint32_t Last;
        MsgType Kind;
    } ranges[] = {
        {15002, MsgType::Error},   {15503, MsgType::Warning}, {16004, MsgType::Information},
        {16505, MsgType::Error},   {17006, MsgType::Warning}, {17507, MsgType::Information},
        {18008, MsgType::Confirm}, {18509, MsgType::Retry},
    };
    if (id <= 14000)
        return std::nullopt;
    for (auto& range : ranges)
        if (id <= range.Last)
            return range.Kind;
    return std::nullopt;
}

uint32_t CaptionWord(BoxIcon icon)
{
    switch (icon) {
    case BoxIcon::Error:
        return text::Error;
    case BoxIcon::Warning:
        return text::Warning;
    case BoxIcon::Information:
        return text::Information;
    case BoxIcon::Question:
        return text::Question;
    default:
        return 0;
    }
}
