/*
 * Lets a test work the sheet by control ids: VisitNextSheet wraps the next sheet in a Visit, which
 * looks up the current page at each call and so follows a change of page.
 */
#pragma once
// The sheet "Users and meetings", as a person uses it.

#include "tests/info/meetings/folder_test.h"
#include "tests/support/sheets.h"

inline constexpr uint32_t UsersId = 6509, MeetingsId = 6510, SubMeetingsId = 6511, InMasterId = 6539, InSubId = 6540;
inline constexpr uint32_t NewUserId = 3332, NewMeetingId = 3335, NewSubId = 3338, MoreUserId = 3334,
                          MoreMeetingId = 3337;
inline constexpr uint32_t NameId = 6723, PasswordId = 6667;

struct Visit
{
    TPropertySheet& Sheet;

    TDialog& Page() const { return *Sheet.CurrentPage(); }
    // The page is tried first and the sheet is the fallback, so one call serves page controls and
    // the sheet's own buttons.
    void Press(uint32_t id) const { person::Press(Page().Item(id) ? Page() : Sheet, id); }
    void Choose(uint32_t box, std::string_view entry) const { person::Choose(Page(), box, entry); }
    void Run(uint32_t action) const
    {
        Press(action);
        Press(control::SheetApply);
    }
    std::vector<std::string> Tabs() const
    {
        std::vector<std::string> tabs;
        for (int i = 0; i < Sheet.Tabs().GetCount(); ++i)
            tabs.push_back(Sheet.Tabs().Label(i));
        return tabs;
    }
};

inline void VisitNextSheet(std::function<void(Visit)> deed)
{
    // Captures a copy of the steps, since the sheet appears after this call has returned.
    InNextSheet([=](TPropertySheet& sheet) { deed({sheet}); });
}
