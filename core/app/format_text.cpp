#include "core/app/format_text.h"

std::string FormatText(std::string_view text, const TextArguments& arguments)
{
    if (arguments.empty())
        return std::string(text);

    std::string result;
    size_t next = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        char kind = text[i] == '%' && i + 1 < text.size() ? text[i + 1] : 0;
        if (kind == 's' || kind == 'd' || kind == 'u') {
            if (next < arguments.size())
                result += arguments[next++].Text;
            ++i;
        } else {
            result += text[i];
            if (kind == '%')
                ++i;
        }
    }
    return result;
}
