#pragma once
// A text inside a record: a fixed number of bytes, closed by a zero byte.

#include <algorithm>
#include <cstddef>
#include <cstring>
#include <string>
#include <string_view>

template <size_t Size>
struct [[gnu::packed]] TextField
{
    char Bytes[Size] = {};

    // What does not fit is cut. The rest of the field becomes zero, so no file carries leftovers of the memory.
    TextField& operator=(std::string_view text)
    {
        size_t length = std::min(text.substr(0, text.find('\0')).size(), Size - 1);
        std::memmove(Bytes, text.data(), length);
        std::memset(Bytes + length, 0, Size - length);
        return *this;
    }

    // Never reads past the field, whatever a damaged file put there.
    std::string_view View() const { return {Bytes, strnlen(Bytes, Size)}; }
    std::string Str() const { return std::string(View()); }
    operator std::string_view() const { return View(); }
    bool Empty() const { return Bytes[0] == 0; }

    // What readers do with a text of a file, so that a record passed on is closed everywhere.
    void Close() { Bytes[Size - 1] = 0; }

    friend bool operator==(const TextField& a, const TextField& b) { return a.View() == b.View(); }
    friend bool operator==(const TextField& a, std::string_view b) { return a.View() == b; }
    friend bool operator==(const TextField& a, const char* b) { return a.View() == b; }
};
