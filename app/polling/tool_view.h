#pragma once
// The base of a tool's views, editors aside. What all views of one tool share is laid over this class and over its two
// heirs alike:
//
//     template <class Base>
//     class QstViewOf : public Base { ... };
//     using QstBaseView = QstViewOf<ToolView>;
//     class QstPollingView : public QstViewOf<PollingView> { ... };

#include "app/polling/view_route.h"
#include "info/workspace/views/base_view.h"

#include <span>

class ToolView : public ztbseview
{
public:
    ToolView(PollingDoc& document, const ToolViews& table); // the table outlives the view

    ViewRoute Route() { return {*this, Polling, Table}; }
    // Settles a poll that runs in this document before the view closes. False: it stays.
    bool InterruptRunningPoll();
    void CloseQuietly(); // soon, as `Leaving`

    virtual void Advance() {}
    virtual bool IsNamesView() const { return false; } // a list view and the roster's grid are, too
    virtual void SelectRequested() {}                  // names: the item that `SeqInfo` tells

    bool Find(TMessage& message) override;
    bool CanClose() override;

protected:
    // Commands that are greyed while this view is in front, and those that only say that they are not available.
    virtual std::span<const uint32_t> DisabledCommands() const { return {}; }
    virtual std::span<const uint32_t> UnavailableCommands() const { return {}; }

    bool AnswerListed(TMessage& message);

    // A person closes this very window, and not its document, its meeting or the program. False keeps it open, as when
    // it first opens the view that comes next.
    virtual bool PersonCloses() { return true; }
    void CloseByPerson();
    void StaysOpen() { ByPerson = false; } // for a `CanClose` that refuses before this one is asked
    bool VnAppClosing() override;
    bool ShowsRecord(int) override { return !Leaving; }

    // For a view that shows while a series waits, hidden, for its next screen.
    void ContinueSeries();
    void CloseFinishedPoll(); // when it has none
    bool EndSeries();         // asks unless it is finished; false: it goes on

    PollingDoc& Polling;
    const ToolViews& Table;

private:
    void EvViewClosing() override { ByPerson = true; }
    void CmAdvance();
    void CmCloseView();
    bool StopPoll(PollingView& poll, bool keepVotes); // false: they could not be stored

    bool ByPerson = false;
};
