/*
 * Ties property sheets and their pages to the program's texts, help and question about unsaved
 * changes. Pages reach their sheet through Sheet(), which may be of another class, so what belongs
 * to ZTPropertySheet is used only after a cast has succeeded.
 */
#include "core/dialogs/bases/property_sheet.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"

#include <algorithm>

namespace text {
constexpr uint32_t KeepChanges = 14924;
}

namespace {

std::string TextOf(uint32_t id)
{
    return id ? GetString(id) : std::string();
}

} // namespace

ZTPropertySheet::ZTPropertySheet(TWindow* parent, uint32_t caption, const SheetOptions& options, TModule* module)
    : SystemDialog(parent, TextOf(caption), 0, options.Kind, module)
{
    // Place is read in SetupWindow, so it has to be set before the window is made.
    HelpId = options.HelpId;
    Place = options.Place;
    ShowItem(control::Help, options.HelpButton);
    ShowItem(control::SheetApply, options.ApplyButton);
}

bool ZTPropertySheet::Find(TMessage& message)
{
    using Self = ZTPropertySheet;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvHelp>(msg::Help),
    };
    return Answer(table, *this, message) || TPropertySheet::Find(message);
}

void ZTPropertySheet::SetSheetTitle(uint32_t text)
{
    SetTitle(GetString(text));
}

void ZTPropertySheet::SetPageTitle(std::string_view title, const ZTPropertyPage& page)
{
    Tabs().SetLabel(page.PageIndex(), title);
}

ZTPropertyPage::ZTPropertyPage(TPropertySheet& sheet, uint32_t templateId, uint32_t title, TModule* module)
    : SystemDialog(sheet, templateId, TextOf(title), module ? module : ModuleOfDialog(templateId))
{
    Place = OpensAt::Sheet;
}

int ZTPropertyPage::PageIndex() const
{
    const std::vector<TPropertyPage*>& pages = Sheet().Pages();
    // Compares addresses, not contents. For a page that isn't in the list, the result is the
    // number of pages, one past the last index.
    return int(std::find(pages.begin(), pages.end(), this) - pages.begin());
}

void ZTPropertyPage::Reset(TNotify&)
{
    if (auto* sheet = dynamic_cast<ZTPropertySheet*>(&Sheet()))
        sheet->WasReset = true;
}

void ZTPropertyPage::Help(TNotify&)
{
    auto* sheet = dynamic_cast<ZTPropertySheet*>(&Sheet());
    // Shift asks for the topic of the sheet; in a sheet of another class the page's own topic is
    // shown all the same.
    ShowHelpPage(*this, sheet && ShiftIsDown() ? sheet->HelpId : HelpId);
}

bool ZTPropertyPage::QueryCancel(TNotify&)
{
    if (!ChangesMade)
        return false;
    uint32_t answer = BaseApp->UserConfirm(text::KeepChanges);
    // True keeps the sheet open: after Cancel, or after Yes when Apply fails. No, or Yes with a
    // successful Apply, lets it close.
    return answer == control::Cancel || (answer == control::Yes && !Sheet().Apply());
}
