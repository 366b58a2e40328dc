#pragma once
// The labels under the bars of one criterion.

#include "app/common/views/bar_label_editor.h"
#include "app/list/views/lst_base_view.h"

class LstEdtLabelView : public LstViewOf<BarLabelEditor>
{
public:
    explicit LstEdtLabelView(ListSetDocument& document);

protected:
    PollOrder OrderToPoll() override { return {.Request = pollrequest::Criterion, .CriterionId = Item.Id}; }
};
