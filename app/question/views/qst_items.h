#pragma once
// The questions of a set, as the views that all tools share see them.

#include "app/common/views/scaled_items.h"

class QstSetDocument;

class QstItems : public QuestionSetItems
{
public:
    explicit QstItems(QstSetDocument& document);

    void MakeNew(Item& item, int kind) override;
    bool RunTemplate(TWindow* parent, Item& item, TemplateAction action, bool inEditor) override;
    bool RunBehaviors(TWindow* parent, Item& item) override;
    bool SaveBehaviors() override;
    bool ShowsKeyNumbers() const override;
    bool ShowsCounts() const override;
    bool CanBeCorrect(const Item& item) const override;
    void Complete(Item& item) const override;

private:
    QstSetDocument& Questions;
};
