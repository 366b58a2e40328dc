/*
 * Copies fields between records as raw bytes: CarryBytes checks a table entry against both
 * records, then hands the two byte ranges to the entry's converter.
 */
#include "info/conversion/field_map.h"

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <stdexcept>

void carry::AsBytes(std::string_view from, std::span<char> to)
{
    from.copy(to.data(), to.size());
}

void carry::AsText(std::string_view from, std::span<char> to)
{
    std::ranges::fill(to, '\0');
    // One character less than the room at most, so the zero fill leaves an end: 25 characters in a
    // room of 25 keep 24.
    from.substr(0, from.find('\0')).copy(to.data(), to.size() - 1);
}

void carry::AsReals(std::string_view from, std::span<char> to)
{
    for (size_t at = 0; at < from.size(); at += sizeof(float)) {
        int32_t whole = 0;
        // Copied out and back because a field may start at an offset that is not aligned for
        // int32_t.
        std::memcpy(&whole, from.data() + at, sizeof whole);
        const auto real = static_cast<float>(whole);
        std::memcpy(to.data() + at, &real, sizeof real);
    }
}

void CarryBytes(std::span<char> to, std::string_view from, std::span<const Carried> fields)
{
    for (const Carried& field : fields) {
        if (field.From + field.Size > from.size() || field.To + field.Room > to.size())
            throw std::logic_error("A field lies outside its record");
        field.Convert(from.substr(field.From, field.Size), to.subspan(field.To, field.Room));
    }
}
