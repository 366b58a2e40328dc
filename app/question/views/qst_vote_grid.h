#pragma once
// The votes of a question set in one table, with a column for each run of each question.

#include "app/common/views/vote_grid_view.h"

class QstSetDocument;

class QstEditPollView : public VoteGridView
{
public:
    explicit QstEditPollView(QstSetDocument& document);

protected:
    std::vector<VoteSheet> LoadSheets() override;
    bool SaveSheet(VoteSheet& sheet) override;

private:
    QstSetDocument& Doc;
};
