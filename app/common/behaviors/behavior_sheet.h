#pragma once
// The sheet on which a tool's behaviours are set, and the base of its pages. They work on copies; nothing reaches the
// document before Apply or OK.
//
//     BehaviorSheet sheet(parent, text::PollingBehaviors, source);
//     sheet.Add(sequencePage);
//     sheet.Add<TimerPage>(timerControls);
//     return sheet.Run();

#include "app/common/behaviors/behavior_fields.h"
#include "app/common/data/behavior_source.h"
#include "core/dialogs/bases/property_sheet.h"

class BehaviorPage;

namespace control {
inline constexpr uint32_t BehaviorTemplate = 3021; // a button of every page
}

class BehaviorSheet : public ZTPropertySheet
{
public:
    BehaviorSheet(TWindow* parent, uint32_t caption, BehaviorSource source);
    ~BehaviorSheet() override;

    const BehaviorSource Source;
    tWMTGLOOKFEEL0x05_tag LookFeel;
    std::vector<std::byte> Bytes; // of the tool's record
    template <class Record>
    Record& Behaviors()
    {
        return *reinterpret_cast<Record*>(Bytes.data()); // records are packed
    }

    template <class Page = BehaviorPage, class... Arguments>
    Page& Add(Arguments&&... arguments)
    {
        return *new Page(static_cast<typename Page::SheetKind&>(*this),
                         std::forward<Arguments>(arguments)...); // its child
    }
    bool Run() { return Execute() == int(control::Ok); } // true when anything was applied

    // Once for each Apply, when every page has agreed: the copies go to the document, its views and its file. False
    // keeps the sheet open.
    virtual bool Commit();
    virtual bool TransferTemplate(TWindow& page) { return Source.Template(page, Bytes, LookFeel); }
};

class BehaviorPage : public ZTPropertyPage
{
public:
    using SheetKind = BehaviorSheet; // a page that needs a derived sheet names that

    BehaviorPage(BehaviorSheet& sheet, const BehaviorPageText& text);

    void SetupWindow() override;
    bool SetActive(TNotify& notify) override;
    bool KillActive(TNotify& notify) override;
    bool Apply(TNotify& notify) override;
    void EvCommand(uint32_t id, int code) override;
    std::span<const THelpContext> HelpRows() const override { return Topics; }

protected:
    // Here the fields of the table. A page that adds entries to a combo does so in its SetupWindow.
    virtual void ShowRecord();
    virtual void ReadControls();
    virtual bool CheckControls() { return CanClose(); } // before they are read; false says why, and the page stays
    virtual bool Accepts() { return true; }             // the same before they are applied
    virtual void ControlUsed(uint32_t id) {}            // by a person: clicked, chosen or typed in
    virtual std::span<std::byte> Record() { return Book.Bytes; } // in which the table's offsets count

    void MarkChanged();
    void AddHelp(uint32_t control, uint32_t topic) { Topics.push_back({.Topic = topic, .Control = control}); }
    void SetUpNumber(uint32_t spin, int low, int high);
    int GetNumber(uint32_t spin) const;
    void SetNumber(uint32_t spin, int value);
    void Offer(uint32_t combo, std::string_view text, int value);
    void Choose(uint32_t combo, int value); // the first entry when none has it
    int Chosen(uint32_t combo) const;

    BehaviorSheet& Book;
    bool Loading = false; // what the controls tell meanwhile is no change

private:
    void SetUp(const BehaviorField& field);
    void Show(const BehaviorField& field);
    void Read(const BehaviorField& field);
    void Load();
    void FollowSwitches();
    void CmTemplate();
    std::vector<BehaviorPage*> OpenPages() const;

    std::span<const BehaviorField> Fields;
    std::vector<THelpContext> Topics;
};
