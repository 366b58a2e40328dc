/*
 * Declares the adapter through which shared views reach a list's criteria; it keeps no records
 * itself and reads and writes them through the document.
 */
#pragma once
// The criteria of a list, as the views that all tools share see them.

#include "app/common/views/scaled_items.h"

class ListSetDocument;

class LstCriteria : public ScaledItems
{
public:
    explicit LstCriteria(ListSetDocument& document);

    // Static, so an item can be turned into a criterion without a document at hand.
    static ChoicePrompt AsCriterion(const Item& item);

    int Count() override;
    std::vector<tWPICKEMNAME_tag> LoadNames() override;
    bool SavePlaces(std::span<const tWPICKEMNAME_tag> names) override;
    bool Load(int id, Item& item) override;
    void MakeNew(Item& item, int kind) override;
    bool Save(Item& item, Side side) override;
    bool Delete(int id) override;
    bool RunTemplate(TWindow* parent, Item& item, TemplateAction action, bool inEditor) override;
    bool RunBehaviors(TWindow* parent, Item& item) override;
    bool SaveBehaviors() override;
    bool ShowsKeyNumbers() const override;
    bool ShowsCounts() const override;
    bool HasText(const Item&) const override { return false; }

private:
    // A plain reference: the document has to outlive this object.
    ListSetDocument& List;
};
