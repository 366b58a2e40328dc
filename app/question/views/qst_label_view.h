#pragma once
// The labels under the bars of one question, and its correct answers.

#include "app/common/views/bar_label_editor.h"
#include "app/question/views/qst_base_view.h"

class QstEdtLabelView : public QstViewOf<BarLabelEditor>
{
public:
    explicit QstEdtLabelView(QstSetDocument& document);

protected:
    PollOrder OrderToPoll() override;
};
