/*
 * Builds the property sheets for a list's behaviours, one Run function for each group of settings.
 * Each sheet takes its record from the document's BehaviorsOnDisk, with the edit type choosing the
 * source, and its pages show and read that record through ShowRecord and ReadControls. Pages that
 * need nothing special are made from LstPageText alone; the classes here add what such a
 * description cannot express, such as packed flags, dependent controls or a check against existing
 * votes.
 */
#include "app/list/dialogs/lst_behavior_sheets.h"

#include "app/common/behaviors/timer_page.h"
#include "app/list/data/lst_behaviors.h"
#include "app/list/data/lst_document.h"
#include "core/app/base_app.h"
#include "info/settings/look_feel/look_feel_sheet.h"

namespace dialog {
constexpr uint32_t Timer = 1666;
}

namespace text {
constexpr uint32_t Polling = 19053, Graphs = 19054, LookFeel = 19055, Items = 19056, NewCriteria = 19058;
constexpr uint32_t Templates = 19067, KeysHaveVotes = 19016;
} // namespace text

namespace {

using Behaviors = tWLMDBEHAVIORS0x02_tag;

constexpr TimerControls timer{.Dialog = dialog::Timer,
                              .ResponseFigure = 4602,
                              .ResponseBar = 4603,
                              .TimeFigure = 4609,
                              .TimeBar = 4610,
                              .Missing = 4605,
                              .Remaining = 4607,
                              .Seconds = 4612,
                              .SecondsSpin = 4613,
                              .MissingLimit = 4770,
                              .MissingSpin = 4771};

// Ties a page to the list's behaviour record. Copy is a reference into the sheet's record, not a
// copy of the page's own, so a page's writes land in the sheet directly and the sheet must outlive
// its pages.
class LstBehPage : public BehaviorPage
{
public:
    LstBehPage(BehaviorSheet& sheet, LstPage page)
        : BehaviorPage(sheet, LstPageText(page)), Copy(sheet.Behaviors<Behaviors>())
    {
    }

protected:
    // The downcast is unchecked: these pages may be added only to a sheet whose source came from a
    // ListSetDocument, as in the Run functions below.
    ListSetDocument& Document() const { return static_cast<ListSetDocument&>(Book.Source.Document); }

    Behaviors& Copy;
};

class LstBehSeqSequence : public LstBehPage
{
public:
    explicit LstBehSeqSequence(BehaviorSheet& sheet) : LstBehPage(sheet, LstPage::Sequence) {}

protected:
    static constexpr uint32_t GraphRules = 4;

    void ShowRecord() override
    {
        LstBehPage::ShowRecord();
        // The shift binds before the `&`, so this tests one bit per rule: flags of 5 check boxes 0
        // and 2. The boxes must have consecutive ids from FirstGraphRule.
        for (uint32_t rule = 0; rule < GraphRules; ++rule)
            ZTCheck(lstcontrol::FirstGraphRule + rule, Copy.GraphRuleFlags >> rule & 1);
    }
    void ReadControls() override
    {
        LstBehPage::ReadControls();
        int flags = 0;
        // Packs the boxes the opposite way: boxes 0 and 2 give 1 | 4 = 5. The value is built from
        // 0, so bits above the four rules do not survive.
        for (uint32_t rule = 0; rule < GraphRules; ++rule)
            flags |= ZTIsChecked(lstcontrol::FirstGraphRule + rule) << rule;
        Copy.GraphRuleFlags = int16_t(flags);
    }
};

class LstBehFirstGraph : public LstBehPage
{
public:
    // The field order in the page's text matters: axes first, then the criterion to compare with,
    // then the primary one. Both pages that use this class must keep it.
    LstBehFirstGraph(BehaviorSheet& sheet, LstPage page)
        : LstBehPage(sheet, page), Axes(LstPageText(page).Fields[0].Control),
          Compare(LstPageText(page).Fields[1].Control), Primary(LstPageText(page).Fields[2].Control)
    {
    }

    void SetupWindow() override
    {
        LstBehPage::SetupWindow();
        // The criteria differ from list to list, so they are offered at run time, each under its
        // id.
        for (const tWPICKEMNAME_tag& name : Document().GetCritNames())
            for (uint32_t combo : {Compare, Primary})
                Offer(combo, name.Name, name.Id);
    }

protected:
    void ShowRecord() override
    {
        LstBehPage::ShowRecord();
        // Showing a record need not count as using a control, so the dependent controls are
        // brought into line by hand.
        ControlUsed(Axes);
    }
    void ControlUsed(uint32_t) override
    {
        // The label of the compare box must have the id just after it. Both are disabled while the
        // axes choice is 0, since there is then no second criterion to pick.
        const uint32_t label = Compare + 1;
        for (uint32_t id : {Compare, label})
            EnableItem(id, Chosen(Axes) != 0);
    }

private:
    uint32_t Axes, Compare, Primary;
};

class LstBehDspAverage : public LstBehPage
{
public:
    explicit LstBehDspAverage(BehaviorSheet& sheet) : LstBehPage(sheet, LstPage::Averages) {}

protected:
    void ReadControls() override
    {
        LstBehPage::ReadControls();
        // The base call must come first, as it brings the new statistics into the record; copying
        // earlier would repeat the old ones.
        Copy.AvgStatisticCopy = Copy.AvgStatistic;
        Copy.AvgSecondStatisticCopy = Copy.AvgSecondStatistic;
    }
};

class LstBehDspFrequency : public LstBehPage
{
public:
    explicit LstBehDspFrequency(BehaviorSheet& sheet) : LstBehPage(sheet, LstPage::Distribution) {}

protected:
    void ShowRecord() override
    {
        LstBehPage::ShowRecord();
        // The text is made from the record each time it is shown, so it follows any change to the
        // record's settings.
        SetItemText(lstcontrol::CrossShown, DescribeCross(Copy));
    }
};

// Its dialog serves one criterion too, and has controls for that alone.
class LstChoiceEditorBehavior : public LstBehPage
{
public:
    // Keeps the zero key setting as it was when the page was made, for Accepts to compare with.
    // The base is constructed first, so Copy is already bound here.
    explicit LstChoiceEditorBehavior(BehaviorSheet& sheet)
        : LstBehPage(sheet, LstPage::NewCriteria), FirstZeroKey(Copy.NewCritFlags[LstFlagOfZeroKey] != 0)
    {
    }

    void SetupWindow() override
    {
        constexpr uint32_t ownColour = 4772, chooseColour = 3031, makeDefault = 4690, mustBeNamed = 4678;
        LstBehPage::SetupWindow();
        for (uint32_t id : {ownColour, chooseColour, makeDefault})
            ShowItem(id, false);
        ShowItem(mustBeNamed);
    }

protected:
    // Once the list has data, the zero key may no longer change. A refused change puts the box
    // back and reads the controls again, so that the record matches what is shown. If the box was
    // checked at first and is cleared while votes exist, the first try fails with a message and a
    // second one passes.
    bool Accepts() override
    {
        if (ZTIsChecked(lstcontrol::ZeroKey) == FirstZeroKey || !Document().DataExists())
            return true;
        BaseApp->UserInfo(text::KeysHaveVotes);
        ZTCheck(lstcontrol::ZeroKey, FirstZeroKey);
        ReadControls();
        return false;
    }

private:
    bool FirstZeroKey;
};

// Serves the sheets whose pages need no class of their own. They share one title, while the kind
// decides which source the record comes from.
bool RunPages(ListSetDocument& document, TWindow* parent, eBEHEDITTYPE kind, std::initializer_list<LstPage> pages)
{
    BehaviorSheet sheet(parent, text::Items, document.BehaviorsOnDisk.Source(kind));
    for (LstPage page : pages)
        sheet.Add(LstPageText(page));
    return sheet.Run();
}

} // namespace

bool RunLstSeqBehaviors(ListSetDocument& document, TWindow* parent)
{
    BehaviorSheet sheet(parent, text::Polling, document.BehaviorsOnDisk.Source(eBEHEDITTYPE::Polling));
    sheet.Add<LstBehSeqSequence>();
    sheet.Add<TimerPage>(timer);
    sheet.Add<LstBehFirstGraph>(LstPage::FirstGraphInSeries);
    return sheet.Run();
}

bool RunLstDspBehaviors(ListSetDocument& document, TWindow* parent)
{
    BehaviorSheet sheet(parent, text::Graphs, document.BehaviorsOnDisk.Source(eBEHEDITTYPE::Graphs));
    sheet.Add<LstBehDspAverage>();
    sheet.Add<LstBehDspFrequency>();
    // The same class serves the polling sheet with another page, and takes its control ids from
    // whichever page it is given.
    sheet.Add<LstBehFirstGraph>(LstPage::FirstGraph);
    sheet.Add(LstPageText(LstPage::Spread));
    sheet.Add(LstPageText(LstPage::Titles));
    return sheet.Run();
}

bool RunLstToolBehaviors(ListSetDocument& document, TWindow* parent)
{
    return RunToolBehovr(parent, document, text::LookFeel, text::Templates); // which saves them
}

bool RunLstItemDisplayBehaviors(ListSetDocument& document, TWindow* parent)
{
    return RunPages(document, parent, eBEHEDITTYPE::Items, {LstPage::Items, LstPage::ItemEditor});
}

// Differs from the item display sheet by the outline page alone; both edit the same kind of
// record.
bool RunLstOutlineBehaviors(ListSetDocument& document, TWindow* parent)
{
    return RunPages(document, parent, eBEHEDITTYPE::Items, {LstPage::Items, LstPage::Outline, LstPage::ItemEditor});
}

bool RunLstItemEditorBehaviors(ListSetDocument& document, TWindow* parent)
{
    return RunPages(document, parent, eBEHEDITTYPE::ItemEditor, {LstPage::ItemEditor});
}

bool RunLstCritEditorBehaviors(ListSetDocument& document, TWindow* parent)
{
    BehaviorSheet sheet(parent, text::NewCriteria, document.BehaviorsOnDisk.Source(eBEHEDITTYPE::Choices));
    sheet.Add<LstChoiceEditorBehavior>();
    return sheet.Run();
}
