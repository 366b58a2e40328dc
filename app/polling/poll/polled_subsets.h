#pragma once

#include <cstdint>
#include <vector>

class ToolSetDoc;

// The masks of the subsets that take part when a tool is polled subset by subset, in their order.
std::vector<uint32_t> PolledSubsets(ToolSetDoc& document);
