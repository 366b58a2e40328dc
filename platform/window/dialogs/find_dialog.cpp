/*
 * Runs the Find and Replace boxes but does no searching: what the user asks goes to the owner
 * window as a TFindRequest. Both resources give the same controls the same numbers, so one class
 * serves both. SetupWindow fills the controls from the starting request; from then on the controls
 * hold the state, and each request is read afresh from them. Closing sends a last request of the
 * kind Closed.
 */
#include "platform/resource/dialog_text.h"
#include "platform/window/application.h"
#include "platform/window/dialogs/choosers.h"
#include "platform/window/dialogs/dialog.h"

#include <algorithm>

namespace {

constexpr uint32_t findText = 101, replaceText = 102, matchCase = 103, wholeWord = 104, upwards = 105;
constexpr uint32_t findNext = 111, replace = 112, replaceAll = 113;

constexpr std::string_view findDialog = R"(
dialog 1 "Find"
  row
    column
      edit 101 "&Find:" chars 26
      check 104 "&Whole words only"
      check 103 "&Match case"
      check 105 "Search &upwards"
    column
      button 111 "Find &Next" default
      button 2 "Close"
)";
constexpr std::string_view replaceDialog = R"(
dialog 1 "Replace"
  row
    column
      edit 101 "&Find:" chars 26
      edit 102 "Re&place with:" chars 26
      check 104 "&Whole words only"
      check 103 "&Match case"
      check 105 "Search &upwards"
    column
      button 111 "Find &Next" default
      button 112 "&Replace"
      button 113 "Replace &All"
      button 2 "Close"
)";

class FindDialog : public TDialog
{
public:
    FindDialog(TWindow& owner, const TFindRequest& start, bool withReplace)
        : TDialog(&owner, resource::ReadDialog(withReplace ? replaceDialog : findDialog), nullptr), Start(start)
    {
    }

    void SetupWindow() override
    {
        TDialog::SetupWindow();
        SetItemText(findText, Start.Find);
        // The Find resource has no item 102 and no buttons 112 and 113. They are addressed all the
        // same, here, in EnableButtons and in Ask, so the item calls must bear with a missing
        // number.
        SetItemText(replaceText, Start.Replace);
        Check(matchCase, Start.MatchCase);
        Check(wholeWord, Start.WholeWord);
        Check(upwards, !Start.Down);
        EnableButtons();
        StandAside();
    }

    bool Find(TMessage& message) override
    {
        using Self = FindDialog;
        using What = TFindRequest::What;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::EnableButtons>(findText, notice::Changed),
            OnCommand<Self, &Self::Ask<What::FindNext>>(findNext),
            OnCommand<Self, &Self::Ask<What::Replace>>(replace),
            OnCommand<Self, &Self::Ask<What::ReplaceAll>>(replaceAll),
        };
        return Answer(table, *this, message) || TDialog::Find(message);
    }

    void CleanupWindow() override
    {
        TDialog::CleanupWindow();
        Ask<TFindRequest::What::Closed>();
    }

private:
    void Check(uint32_t box, bool on) { SetItemCheck(box, on ? CheckState::Checked : CheckState::Unchecked); }
    bool IsChecked(uint32_t box) const { return GetItemCheck(box) == CheckState::Checked; }

    // What is found must be seen: below the window that is searched, or above it, or else in its lower right corner.
    void StandAside()
    {
        constexpr int caption = 30; // the desktop adds it when the dialog shows
        TRect searched = Parent()->ScreenRect(), work = screen::WorkArea();
        TSize size = Bounds().Size();
        // With a work area from 0 to 1040 and a dialog 200 high, lowest is 810. A searched window
        // that ends at 700 gets the dialog at 700, one from 300 to 900 at 300 - 230 = 70, and one
        // from 100 to 900 at 810.
        int lowest = work.bottom - size.cy - caption, above = searched.top - size.cy - caption;
        int y = searched.bottom <= lowest ? searched.bottom : above >= work.top ? above : lowest;
        // The right edges line up where the work area allows it. The inner max matters when the
        // dialog is wider than the work area: std::clamp must not get an upper limit below the
        // lower one.
        MoveTo({std::clamp(searched.right - size.cx, work.left, std::max(work.left, work.right - size.cx)), y});
    }

    void EnableButtons()
    {
        for (uint32_t button : {findNext, replace, replaceAll})
            EnableItem(button, !GetItemText(findText).empty());
    }

    // The kind is a template argument so that each button has a handler without parameters to put
    // in the table.
    template <TFindRequest::What Do>
    void Ask()
    {
        TFindRequest request{.Do = Do,
                             .Find = GetItemText(findText),
                             .Replace = GetItemText(replaceText),
                             .MatchCase = IsChecked(matchCase),
                             .WholeWord = IsChecked(wholeWord),
                             .Down = !IsChecked(upwards)};
        if (TWindow* owner = Parent())
            owner->SendEvent(msg::FindReplace, request);
    }

    // A copy, as SetupWindow reads it after the constructor, when the caller's request may be
    // gone.
    TFindRequest Start;
};

} // namespace

TWindow* OpenFindDialog(TWindow& owner, const TFindRequest& start, bool withReplace)
{
    auto* dialog = new FindDialog(owner, start, withReplace);
    return dialog->Create() ? dialog : nullptr;
}
