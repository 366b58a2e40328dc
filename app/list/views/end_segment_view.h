#pragma once
// The text that the audience sees while a list's poll pauses, and at its end.

#include "app/list/views/lst_base_view.h"

class EndSegmentScrn;

class EndSegmentVw : public LstBaseView
{
public:
    explicit EndSegmentVw(ListSetDocument& document);

    void Advance() override { GoOn(OpenedWith.ReturnMode); }
    std::vector<uint32_t> GetToolBarIds() override;
    bool Find(TMessage& message) override;
    void SetupWindow() override;

protected:
    std::span<const uint32_t> DisabledCommands() const override;
    bool PersonCloses() override;
    bool VnVariables() override { return VnLook(); }

private:
    void GoOn(int mode);
    void EvSize();
    bool VnLook();
    void CmShowGraph() { GoOn(viewmode::Graph); }
    void CmEndSeries() { CloseByPerson(); }

    EndSegmentScrn* Screen;
};
