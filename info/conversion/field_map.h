#pragma once
// Carries the fields of an old record into a newer one, by a table of offsets:
//
//   constexpr Carried Header[] = {carry::Text(4, 25, 6), carry::Moved(29, 32, 31)};
//   CarryFields(set, old, Header);

#include <cstddef>
#include <span>
#include <string_view>

struct Carried
{
    size_t From, Size; // in the old record
    size_t To, Room;   // in the new one
    void (*Convert)(std::string_view from, std::span<char> to);
};

namespace carry {

void AsBytes(std::string_view from, std::span<char> to);
void AsText(std::string_view from, std::span<char> to);  // up to its end; the rest of the field becomes zero
void AsReals(std::string_view from, std::span<char> to); // whole numbers of 32 bits

// The bytes from `first` to `last`, both included.
constexpr Carried Moved(size_t first, size_t last, size_t to)
{
    return {first, last - first + 1, to, last - first + 1, AsBytes};
}
constexpr Carried Same(size_t first, size_t last)
{
    return Moved(first, last, first);
}
constexpr Carried Word(size_t from, size_t to)
{
    return Moved(from, from + 1, to);
}
constexpr Carried Text(size_t from, size_t size, size_t to)
{
    return {from, size, to, size, AsText};
}
constexpr Carried Reals(size_t from, size_t count, size_t to)
{
    return {from, count * sizeof(float), to, count * sizeof(float), AsReals};
}

} // namespace carry

// A field that lies outside its record is a fault in the program.
void CarryBytes(std::span<char> to, std::string_view from, std::span<const Carried> fields);

template <typename New, typename Old>
void CarryFields(New& to, const Old& from, std::span<const Carried> fields)
{
    CarryBytes({reinterpret_cast<char*>(&to), sizeof to}, {reinterpret_cast<const char*>(&from), sizeof from}, fields);
}
