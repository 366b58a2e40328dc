#pragma once
// The groups of a set, as the views that all tools share see them.

#include "app/common/views/scaled_items.h"

class GrpSetDocument;

class GroupItems : public QuestionSetItems
{
public:
    explicit GroupItems(GrpSetDocument& groupSet);

    void MakeNew(Item& group, int kind) override;
    bool Save(Item& group, Side side) override;
    bool RunTemplate(TWindow* parent, Item& group, TemplateAction action, bool inEditor) override;
    bool RunBehaviors(TWindow* parent, Item& group) override;
    bool SaveBehaviors() override;
    bool ShowsKeyNumbers() const override;
    bool ShowsCounts() const override;
    bool HasVotesOfKeys(const Item& group) const override;
    void MendName(std::string& name, int kind) const override;

private:
    GrpSetDocument& GroupSet;
};
