#include "core/util/files/text_file.h"

#include <array>

std::optional<std::string> TextFile::ReadString()
{
    constexpr std::string_view ends("\n\0", 2);
    const int64_t start = Position();
    std::string line;
    std::array<char, 512> block;
    while (const size_t size = Read(block.data(), block.size())) {
        const size_t length = std::min(std::string_view(block.data(), size).find_first_of(ends), size);
        line.append(block.data(), length);
        if (length == size)
            continue;
        Seek(start + static_cast<int64_t>(line.size()) + 1);
        if (line.ends_with('\r'))
            line.pop_back();
        return line;
    }
    return line.empty() ? std::nullopt : std::optional(line);
}
