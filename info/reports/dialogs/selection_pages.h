#pragma once
// Which elements of each kind a report goes through, and in which order.

#include "info/reports/dialogs/print_base.h"
#include "info/reports/dialogs/two_lists.h"

#include <set>

class PrintSelectionPage : public PrintBasePage
{
public:
    struct Setup
    {
        uint32_t Template;
        RptRotationObj Kind;
        TwoLists::Ids Lists;
        uint32_t KeepOne = 0; // the text that refuses to leave nothing selected; 0: that may be
        Elements Offered = Elements::All;
    };
    PrintSelectionPage(PrintBaseDlg& sheet, const Setup& setup);

    void SetupWindow() override;
    void EvCommand(uint32_t id, int code) override;

protected:
    virtual void LoadSettings();
    void SaveSettings() override;
    virtual TwoLists& ListsFor(const RotationDesc& element) { return Lists; }
    virtual void Moved(Towards where, const std::set<size_t>& places) {}

    std::set<size_t> MoveMarked(TwoLists& lists, Towards where);
    // For a page that another one may contradict. Yes lets this one have its way; no locks it.
    bool Prevails(bool conflict, uint32_t question);

    const Setup Page;
    TwoLists Lists;
    Rotations All;
    bool Locked = false;
};

class PrintParticipantPage : public PrintSelectionPage
{
public:
    explicit PrintParticipantPage(PrintBaseDlg& sheet);
};

class PrintQuestionPage : public PrintSelectionPage
{
public:
    explicit PrintQuestionPage(PrintBaseDlg& sheet);
};

class PrintItemPage : public PrintSelectionPage
{
public:
    explicit PrintItemPage(PrintBaseDlg& sheet);
    bool SetActive(TNotify& notify) override;
};

// With the two criteria of a dual plot.
class PrintCritPage : public PrintSelectionPage
{
public:
    explicit PrintCritPage(PrintBaseDlg& sheet);
    void EvCommand(uint32_t id, int code) override;

protected:
    void LoadSettings() override;
    void SaveSettings() override;

private:
    void EnablePlot();

    ZTDataCombo Horizontal, Vertical;
};

// Also shows which items the selected subsets hold.
class PrintSubsetPage : public PrintSelectionPage
{
public:
    explicit PrintSubsetPage(PrintBaseDlg& sheet);
    bool SetActive(TNotify& notify) override;

protected:
    void Moved(Towards, const std::set<size_t>&) override { FillMembers(); }

private:
    RptRotationObj MemberKind() const;
    void FillMembers();

    ZTDataList Outside, Inside;
};

// A group is selected as long as one of its subgroups is.
class PrintGroupPage : public PrintSelectionPage
{
public:
    explicit PrintGroupPage(PrintBaseDlg& sheet);
    void SetupWindow() override;
    void EvCommand(uint32_t id, int code) override;

protected:
    void SaveSettings() override;
    TwoLists& ListsFor(const RotationDesc& element) override { return KeyOf(element).second ? SubGroups : Lists; }
    void Moved(Towards where, const std::set<size_t>& places) override;

private:
    template <class Places>
    std::set<int> GroupsAt(const Places& places) const;

    TwoLists SubGroups;
};
