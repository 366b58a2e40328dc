#pragma once
// Cells that hold a vote: a number, or "A" for a participant who abstained.

#include "core/grid/cells/grid_edit.h"

#include <optional>

// What may be typed into a vote cell. What it held may stay.
struct VoteValInfo
{
    int Abstain = -1; // not 0: the letter is allowed
    int Min = -1, Max = -1;
};

class GridVoteEdit : public GridEdit
{
public:
    explicit GridVoteEdit(GridPane& pane, CellType type = CellType::Vote);
    void SetVoteValInfo(const VoteValInfo& allowed) { Allowed = allowed; }
    bool Validate(const CellItem& item) override;

private:
    std::optional<VoteValInfo> Allowed; // none: any vote
};

// Asks a view for the range of each cell.
class GridVoteEditEx : public GridVoteEdit
{
public:
    explicit GridVoteEditEx(GridPane& pane, CellType type = CellType::AskedVote);
    void SetViewPtr(TWindow* view) { View = view; }
    bool Validate(const CellItem& item) override;

private:
    TWindow* View = nullptr;
};
