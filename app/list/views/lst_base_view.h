#pragma once
// What all views of a list share, editors and the vote grid aside. It is laid over a base that derives from ToolView,
// and hands that the document, the tool's table, and whatever else its own constructor is given.

#include "app/list/data/lst_document.h"
#include "app/polling/tool_view.h"
#include "info/workspace/requests.h"

extern const ToolViews LstToolViews; // its names are the criteria

// Export, vote grid, data sets and the three behaviour sheets.
bool AnswerLstCommand(ztbseview& view, ListSetDocument& document, TMessage& message);
bool CanExport(ListSetDocument& document); // it has items and criteria
bool CanGraph(ListSetDocument& document);  // and votes

template <class Base>
class LstViewOf : public Base
{
public:
    template <class... More>
    explicit LstViewOf(ListSetDocument& document, More&&... more)
        : Base(document, LstToolViews, std::forward<More>(more)...), Doc(document), Behaviors(document.Behaviors)
    {
    }

    bool Find(TMessage& message) override { return Base::Find(message) || AnswerLstCommand(*this, Doc, message); }

    // The ways to the other views; see ViewRoute. With a return mode the first two begin to poll at once.
    bool ShowListView(int returnMode = 0)
    {
        return this->Route().SwitchTo(viewmode::List, viewid::List, 0, returnMode);
    }
    bool ShowCriteriaView(int returnMode = 0) { return this->Route().ShowNames(returnMode); }
    bool ShowListOrCriteria(int mode) // as the view mode says; for any other, the one that was worked in last
    {
        const bool list = mode == viewmode::List || (mode != viewmode::Names && Doc.ReturnToListView);
        return list ? ShowListView() : ShowCriteriaView();
    }
    bool ShowGraphView(int returnMode, bool close = true) { return this->Route().ShowGraph(returnMode, close); }
    bool ShowEndSegment(int returnMode, bool close = true)
    {
        return this->Route().SwitchTo(viewmode::EndSegment, viewid::EndSegment, 0, returnMode, close);
    }
    bool EditStem(int returnMode, int id) { return this->Route().ShowEditor(viewid::ItemEditor, id, returnMode); }
    bool EditCrit(int returnMode, int id) { return this->Route().ShowEditor(viewid::CriterionEditor, id, returnMode); }
    bool StartListPolling(const PollOrder& order) { return this->Route().StartPolling(order); }

protected:
    // For the items and the criteria: begins the poll that the behaviours name, from the selected record where it needs
    // one. False: they name none.
    bool PollAsBehaviorsSay(PollOrder selected, bool fromItems)
    {
        switch (Behaviors.OpenAction) {
        case lstopen::Series:
            Doc.ReturnToListView = fromItems;
            selected.Request = pollrequest::Series; // the selected one is selected again afterwards
            break;
        case lstopen::FromItem:
            selected.Request = pollrequest::ItemOnCriterion;
            break;
        case lstopen::PickCriterion:
            selected.Request = pollrequest::Criterion;
            break;
        default:
            return false;
        }
        StartListPolling(selected);
        return true;
    }

    ListSetDocument& Doc;
    tWLMDBEHAVIORS0x02_tag& Behaviors;
};

using LstBaseView = LstViewOf<ToolView>;
