/*
 * Fits the general names view to criteria by overriding its hooks. Most of the small ones read or
 * write the document's settings directly, so the view keeps no copy that could fall out of step.
 */
#pragma once
// The criteria of a list in their order, from which they are written, weighted and polled.

#include "app/common/views/names_view.h"
#include "app/list/views/lst_base_view.h"

class CriteriaNameView : public LstViewOf<NamesView>
{
public:
    explicit CriteriaNameView(ListSetDocument& document);

    void SelectCriterion(int id) { SelectRecord(id); }

    void Advance() override;
    std::vector<uint32_t> GetToolBarIds() override;
    bool Find(TMessage& message) override;

protected:
    TextField<256>& TitleText() override { return Behaviors.CriteriaTitle; }
    bool WantsSample() const override { return Behaviors.CritViewMode != 0; }
    void SetWantsSample(bool on) override { Behaviors.CritViewMode = on; }

    // A reference into SeqInfo: whatever the base assigns through it changes the document.
    int16_t& Requested() override { return Doc.SeqInfo.PollCritId; }
    void NewRecord(int place) override;
    void EditRecord(int id) override;
    bool CopyRecords(CopyMode mode) override;
    bool PasteRecords() override;
    // When true, OpenAction is PickCriterion, and the selected row is what gets polled.
    bool PollsSelected() override { return Behaviors.OpenAction == lstopen::PickCriterion; }
    void PollSelected() override;

private:
    void CmWeights();
    void CmEditEndSegment();
    void CmItems();
    void CeBehaviors(TCommandEnabler& enabler);
};
