#pragma once
// The text form of a list's graph: its items in the graph's order, each with its value. It stands beside the graph
// view, shows what the engine of that one holds, and passes all commands on to it.

#include "app/list/views/lst_base_view.h"
#include "core/outline/record_list_box.h"
#include "info/pollscreens/screens/layouts.h"

class GraphView;
class LstGraphEngine;

namespace cmd {
inline constexpr uint32_t RefillGraphText = 1103; // posted by the graph view
}

class LvwListTextGraph : public LstBaseView
{
public:
    explicit LvwListTextGraph(ListSetDocument& document);

    void Refill();
    const StemListBox& Outline() const { return Items; }

    void SetupWindow() override;
    void CleanupWindow() override;
    bool Find(TMessage& message) override;
    bool PreProcessMsg(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;
    std::vector<uint32_t> GetToolBarIds() override;

protected:
    std::span<const uint32_t> DisabledCommands() const override;
    bool PersonCloses() override;
    bool VnVariables() override { return Refill(), true; }

private:
    GraphView* Graph() const; // null when it has gone
    LstGraphEngine* Engine() const;
    bool PassOn(TMessage& message);
    void TypeInGraph(char character);
    PostFixItem ValueOf(const tWGRAPHVALUES_tag& value, const LstGraphEngine& engine) const;
    ListLayout Layout() const { return LayoutListPickem(ClientRect(), Behaviors.ItemViewFlagA != 0); }
    void PaintBeside(TDC& dc, std::string_view text, int left) const;

    void EvSize();
    void EvSetFocus() { Items.SetFocus(); }
    void ItemChosen();
    bool VnItems() { return Refill(), true; }
    bool VnLook();
    bool VnBehaviours();
    void CmMove(TMessage& message);
    void CmFontSize(TMessage& message);
    void CeFontSize(TCommandEnabler& enabler);

    StemListBox Items;
    tWFONTDESC_tag ItemFont;
    std::string GraphTitle, LeftText, RightText;
};
