#pragma once
// What the editors of a list share. It is laid over a base that derives from ReturningEditor, and hands that the
// document, the ways back, and whatever else its own constructor is given.

#include "app/common/views/returning_editor.h"
#include "app/list/views/lst_base_view.h"

extern const ToolViews LstWaysBack;

bool AnswerLstEditorCommand(ztbseview& view, ListSetDocument& document, TMessage& message);
std::span<const uint32_t> LstEditorsDisable();
std::vector<uint32_t> LstTextEditorsToolBar();                   // of those that edit one text
void ShowItemsOrCriteria(ListSetDocument& document, bool items); // tells a failure
void CloseListViewForPoll(ListSetDocument& document);

template <class Base>
class LstEditView : public Base
{
public:
    bool Find(TMessage& message) override { return Base::Find(message) || AnswerLstEditorCommand(*this, Doc, message); }

protected:
    template <class... More>
    explicit LstEditView(ListSetDocument& document, More&&... more)
        : Base(document, LstWaysBack, std::forward<More>(more)...), Doc(document)
    {
    }

    void ShowNames() override { ShowItemsOrCriteria(Doc, Doc.ReturnToListView); }
    void PrepareReturn() override { CloseListViewForPoll(Doc); }
    std::span<const uint32_t> DisabledCommands() const override { return LstEditorsDisable(); }

    ListSetDocument& Doc;
};
