#pragma once
// The tables of a report, as they are printed and exported.

#include "info/reports/rendering/render_data.h"

#include <optional>

struct RptColDesc
{
    static constexpr int Rest = 0, NoWidth = -1;
    static constexpr unsigned Right = 0x20, Centred = 0x40, Quoted = 0x100;

    int Width = Rest; // in characters. Of several columns that want the rest the last one gets it.
    unsigned Flags = Quoted;
};

using RptData = std::optional<std::string>; // a cell
using RptRow = std::vector<RptData>;

struct TableData
{
    std::vector<RptColDesc> Columns;
    std::vector<RptRow> Rows;

    void AddRow(RptRow row) // one of another width is refused
    {
        if (row.size() == Columns.size())
            Rows.push_back(std::move(row));
    }
};

struct SubTable
{
    TableData Decorator; // lines above it that say what it is about
    TableData Data;
};

// Heading and column headers stand at the top of each of its pages.
struct TableComposite : Composite<SubTable>
{
    TableData Heading;
    std::vector<RptColDesc> Columns;
    RptRow Headers;
    bool HideHeaders = false;
};
