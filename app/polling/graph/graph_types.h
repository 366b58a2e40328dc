#pragma once
// What a tool's graph view offers with each display type.

#include <cstdint>
#include <initializer_list>
#include <span>

// The columns of a tool's table, whose rows are the display types. What it does not allow is greyed.
enum class GraphCommands
{
    EditItem, // or question, or group
    EditCriterion,
    Labels,
    Anchor,
    Pages,
    Segment, // and letters single an item out
    Slicing,
    Values, // counts or percentages
    Sorting,
    DataBox,
    Sample,
    ScaleByData,
    Scale,
    Cumulative,
    Participant
};

class GraphCommandSet
{
public:
    constexpr GraphCommandSet(std::initializer_list<GraphCommands> groups = {})
    {
        for (GraphCommands group : groups)
            Bits |= 1u << int(group);
    }
    constexpr bool Has(GraphCommands group) const { return Bits >> int(group) & 1; }

private:
    uint32_t Bits = 0;
};

struct GraphType
{
    int DisplayType = 0;
    uint32_t Topic = 0; // of its help; 0 none
    GraphCommandSet Commands;
};

// A type that the table does not have allows nothing.
constexpr GraphType FindType(std::span<const GraphType> table, int displayType)
{
    for (const GraphType& row : table)
        if (row.DisplayType == displayType)
            return row;
    return {};
}
