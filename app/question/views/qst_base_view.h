#pragma once
// What all views of a question set share, editors and the vote grid aside. It is laid over a base that derives from
// ToolView, and hands that the document, the tool's table, and whatever else its own constructor is given.

#include "app/polling/tool_view.h"
#include "app/question/data/qst_document.h"

extern const ToolViews QstToolViews;

// Subsets, vote grid, export and the three behaviour sheets.
bool AnswerQstCommand(ztbseview& view, QstSetDocument& document, TMessage& message);
// Without an agenda, the way home from a turbo question does not lead back to the document that was left for it.
void NoticeWayHome(ztbseview& view, QstSetDocument& document, const TMessage& message);

template <class Base>
class QstViewOf : public Base
{
public:
    template <class... More>
    explicit QstViewOf(QstSetDocument& document, More&&... more)
        : Base(document, QstToolViews, std::forward<More>(more)...), Doc(document), Behaviors(document.Behaviors)
    {
    }

    bool Find(TMessage& message) override
    {
        NoticeWayHome(*this, Doc, message);
        return Base::Find(message) || AnswerQstCommand(*this, Doc, message);
    }

protected:
    QstSetDocument& Doc;
    tWQMDBEHAVIORS0x01_tag& Behaviors;
};

using QstBaseView = QstViewOf<ToolView>;
