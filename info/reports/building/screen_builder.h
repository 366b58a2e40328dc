#pragma once
// Makes the pictures of vote screens, item lists and agenda topics. A tool that has nothing to add uses it as it is.

#include "info/reports/building/builder.h"
#include "info/reports/building/screen_styles.h"

class ScreenBuilder : public CompositeBuilder<ScreenComposite>
{
public:
    explicit ScreenBuilder(ToolSetDoc& document);

    void SetScreenType(RptScreenDef kind) override;
    bool IsMultiSegment() const override;
    bool IsCascade() const override;
    bool IsItemSortedByCrit() const override;
    bool Build() override;

protected:
    virtual int GetPickListIdStyle() const { return 0; } // in front of a list's items: 0 nothing, 1 letter, 2 number
    virtual bool IsPickListUniform() const { return false; } // all items in the list's font

    eReportDecorLbl GetTitleLabel() const override { return eReportDecorLbl::Definitions; }

private:
    bool BuildItemPickList(const ScreenStyles& styles);
    ScreenData LoadedScreen(const ScreenStyles& styles) const;

    RptScreenDef Kind = RptScreenDef::Definitions;
};
