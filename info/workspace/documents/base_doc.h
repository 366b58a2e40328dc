#pragma once

// The base of every document: where the facilitator is in it, and how its views make way for each other.

#include "platform/window/frames/docview.h"

#include <cstdint>
#include <functional>
#include <memory>

class MtgDocManager;
class ztbseview;

// Where the facilitator is and came from. Every view copies it when it is made. Modes and requests: requests.h.
struct tWSEQVIEWINFO_tag
{
    int16_t PrevViewMode = 0, ViewMode = 0; // viewmode
    int16_t ReturnMode = 0;                 // the view mode to go on to when the view is done; 0 none
    int16_t SeqDone = 0;        // 1 before a graph that follows a series or shows the whole set, 0 before a poll
    int16_t PollRequest = 0;    // pollrequest
    int16_t ResumeToCaller = 0; // one screen is polled again for a graph
    int16_t PollItemId = -1, PollCritId = -1, PollQuestionId = -1; // what to poll or select
    // Of the last stored screen.
    int16_t LastPolledItemId = -1, LastPolledCritId = -1, LastPolledId = -1, LastPolledRun = -1, LastSubset = -1;
    int16_t CurrentCritId = -1, PreviousCritId = -1; // of a list's series
    int16_t SeqAgendaFlag = 0;                       // the run mode with which an agenda opened the document; 0 without
    int16_t EndFlag = 0;     // of the turbo question set: the editor on a new question is a step of the poll
    int16_t ResumeCount = 0; // above 0: the next Advance resumes the series, and asks nothing about stored votes

    void ClearLastPolled() { LastPolledItemId = LastPolledCritId = LastPolledId = LastPolledRun = LastSubset = -1; }
};

// What the next editor shall edit.
struct tWEDITVIEWINFO_tag
{
    int16_t Id = -1; // -1: a new record
    int16_t Place = -1;
    int16_t InsertBefore = 0; // else a new record goes behind Place
    int16_t HasTarget = 0;    // Id is above 0
    int16_t Kind = -1;
    int16_t SecondId = -1;
    int16_t FirstPlace = -1;
};

class zt5xbsedoc : public TDocument
{
public:
    explicit zt5xbsedoc(MtgDocManager& manager, TDocument* parent = nullptr);
    ~zt5xbsedoc() override;

    MtgDocManager& Manager;
    tWSEQVIEWINFO_tag SeqInfo;
    tWEDITVIEWINFO_tag EditInfo;
    uint32_t ActionNumber = 0; // of the agenda action that it was opened for; 0 none
    bool RunsTopics = false;   // of an agenda: it has started a topic

    // Null when the view is not OK. A document always gets its next view, however few windows the show modes allow,
    // as the one before goes only afterwards.
    //     return CreateView([&] { return new AgendaVw(*this); });
    ztbseview* CreateView(const std::function<TView*()>& make);
    ztbseview* CreateView(const TDocTemplate& made);
    // The open view that answers the query of this id, hidden or not; null without.
    ztbseview* QueryView(uint32_t viewId, int id = 0);

    bool CloseEditors(const TView* except = nullptr); // false when one refuses
    virtual void CloseOtherViews(TView* stays);       // which takes over InSequence
    void ActivateAnotherView(const TView* view);
    bool LastView() const { return Views().size() == 1; }

    bool IsInSequence() const { return SeqInfo.SeqAgendaFlag > 0 || RunsTopics; }
    void EndSequence(bool givenUp); // ends the agenda's action
    void ClearSeqFlags();

    virtual std::string GetApplicationTitle() { return {}; }
    bool IsOnLoan() const;
    bool CanClose() override; // not while it is on loan

private:
    friend class DocLoan;
    friend class MtgDocManager;
    bool OpenedToLend = false; // it goes with the last loan
    int HiddenUses = 0;        // by those who opened it without a view, and have not closed it yet
    std::shared_ptr<int> Loans = std::make_shared<int>(0); // those who borrow see by it that the document is gone
};
