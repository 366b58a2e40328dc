#pragma once
// Makes the pictures of vote screens, item lists and agenda topics. A tool that has nothing to add uses it as it is.

#include "info/reports/building/builder.h"

class ScreenBuilder : public Builder
{
public:
    explicit ScreenBuilder(ToolSetDoc& document);
    ~ScreenBuilder() override;

protected:
    virtual int GetPickListIdStyle() const { return 0; } // in front of a list's items: 0 nothing, 1 letter, 2 number
    virtual bool IsPickListUniform() const { return false; } // all items in the list's font
};
