#pragma once
// Property sheets, as a person uses them.

#include "platform/testing/person.h"
#include "platform/window/dialogs/sheet.h"

inline void InNextSheet(std::function<void(TPropertySheet&)> deed)
{
    person::InNextDialog([deed](TDialog& dialog) { deed(dynamic_cast<TPropertySheet&>(dialog)); });
}

// Answers the page that is in front afterwards.
inline TDialog& Turn(TPropertySheet& sheet, int page)
{
    sheet.SelectPage(page);
    return *sheet.CurrentPage();
}
