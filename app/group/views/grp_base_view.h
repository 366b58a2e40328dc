#pragma once
// What all views of a group set share. It is laid over a base that derives from ToolView, and hands that the document,
// the tool's table, and whatever else its own constructor is given.

#include "app/group/data/grp_document.h"
#include "app/polling/tool_view.h"

extern const ToolViews GrpToolViews;

// Subsets, export and the three behaviour sheets.
bool AnswerGrpCommand(ztbseview& view, GrpSetDocument& groupSet, TMessage& message);

template <class Base>
class GrpViewOf : public Base
{
public:
    template <class... More>
    explicit GrpViewOf(GrpSetDocument& groupSet, More&&... more)
        : Base(groupSet, GrpToolViews, std::forward<More>(more)...), GroupSet(groupSet)
    {
    }

    bool Find(TMessage& message) override { return Base::Find(message) || AnswerGrpCommand(*this, GroupSet, message); }

protected:
    GrpSetDocument& GroupSet;
};
