#pragma once
// The sheet of participants: a row for each, with a cell editor for each field.

#include "core/grid/grid_pane.h"
#include "core/grid/grid_wnd.h"
#include "records/roster.h"

#include <span>

// The cell editors ask the view around the grid.
namespace msg {
inline constexpr uint32_t MayEditWeight = 31304, MayEditName = 31305; // 0 refuses
inline constexpr uint32_t IsRosterNamed = 31307;
} // namespace msg

enum class ParColumn
{
    Name,
    Active,
    Address,
    Weight,
    Port,
    Export
};

inline GridCell ParCell(ParColumn column, size_t row)
{
    return {GridColumn(column), GridRow(row)};
}

class ParGridPane : public GridPane
{
public:
    using GridPane::GridPane;

    // Of the active roster: its ports and addresses are checked as they are typed. Others may hold any.
    std::optional<tWPADDEFS0x01_tag> Keypads;

    // In a consolidated roster port and address tell where somebody comes from, and cannot be changed.
    void Build(size_t rows, bool consolidated);
    void AddPerson(const tWPARTICIPANT0x02_tag& person, size_t row);
    void ShowPeople(std::span<const tWPARTICIPANT0x02_tag> people);
    // Only the cells that differ: what somebody has typed into others stays.
    void ShowChanges(const tWPARTICIPANT0x02_tag& before, const tWPARTICIPANT0x02_tag& now, size_t row);
    void ReadPeople(std::span<tWPARTICIPANT0x02_tag> people) const;
    int NumberIn(ParColumn column, size_t row, int whenEmpty = 0) const;
    bool AskView(uint32_t message) const;

protected:
    void RegisterControls() override;

private:
    void Show(const tWPARTICIPANT0x02_tag& person, size_t row);
};

class ParGridWnd : public GridWnd
{
public:
    using GridWnd::GridWnd;

    ParGridPane* Sheet() const { return static_cast<ParGridPane*>(GetCurGrid()); } // null in an empty roster

protected:
    GridPane* AllocGrid() override { return new ParGridPane(this); }
};
