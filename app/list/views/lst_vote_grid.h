#pragma once
// The votes of a list: a table for each criterion that was polled, with a column for each item.

#include "app/common/views/vote_grid_view.h"

class ListSetDocument;

class LstEditPollView : public VoteGridView
{
public:
    explicit LstEditPollView(ListSetDocument& document);

protected:
    std::vector<VoteSheet> LoadSheets() override;
    bool SaveSheet(VoteSheet& sheet) override;

private:
    ListSetDocument& Doc;
};
