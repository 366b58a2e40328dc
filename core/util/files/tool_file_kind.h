#pragma once

#include <string_view>

// What a file of exactly this extension is to the tools; "PQ3" and ".PQ3" are votes, and ".PSD" is none of theirs.
enum class ToolFileKind
{
    None,
    Design,
    PollData // votes or statistics
};
ToolFileKind KindOfToolFile(std::string_view extension);
