#pragma once
// What every dialog, sheet and page of the system has in common. While one is open the pointer shows, also over a
// presentation that hides it, the help manager knows its rows, and in show time it stands in the lower right corner of
// the screen, to cover as little as possible.

#include "platform/window/dialogs/dialog.h"
#include "platform/window/help.h"

#include <optional>
#include <span>

enum class OpensAt
{
    Owner, // in the middle of the window that it belongs to
    LowerRight,
    Sheet // a page lies where its sheet has it
};

class WhileOpen
{
public:
    WhileOpen(TWindow& dialog, std::span<const THelpContext> rows, OpensAt place); // once the dialog has its size
    ~WhileOpen();
    WhileOpen(const WhileOpen&) = delete;
    WhileOpen& operator=(const WhileOpen&) = delete;

private:
    const TWindow& Dialog;
};

template <class Base>
class SystemDialog : public Base
{
public:
    using Base::Base;

    uint32_t HelpId = this->TemplateId(); // the row that tells of the whole

    // The help topics of the class's own controls, and of the whole. Those of OK, Cancel and the like are known anyway.
    virtual std::span<const THelpContext> HelpRows() const { return {}; }

    // Check boxes and radio buttons. GetItemCheck and SetItemCheck know the third state, too.
    void ZTCheck(uint32_t id, bool on) { this->SetItemCheck(id, on ? CheckState::Checked : CheckState::Unchecked); }
    bool ZTIsChecked(uint32_t id) const { return this->GetItemCheck(id) == CheckState::Checked; }

    void SetupWindow() override
    {
        Base::SetupWindow();
        Open.emplace(*this, HelpRows(), Place);
    }
    void CleanupWindow() override
    {
        Open.reset();
        Base::CleanupWindow();
    }

protected:
    OpensAt Place = OpensAt::Owner;

private:
    std::optional<WhileOpen> Open;
};

void ShowHelp(const THelpInfo& info);                // as a pop-up
void ShowHelpPage(TWindow& dialog, uint32_t number); // in the help window: the topic of the row with this number
bool ShiftIsDown();                                  // asks for the help of the whole instead of the part
