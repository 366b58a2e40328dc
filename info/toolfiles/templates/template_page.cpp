/*
 * Joins a page that lists templates with the box that chooses their folder. When the choice
 * changes, the box posts a message to the page, which then fills its list again from the new
 * folder.
 */
#include "info/toolfiles/templates/template_page.h"

#include "info/workspace/manager/mtg_doc_manager.h"

namespace {

namespace text {
constexpr uint32_t Exists = 16167, Replace = 17671, ReallyDelete = 17672;
}
constexpr uint32_t LocationPlace = 7227;

} // namespace

TemplatePage::TemplatePage(ZTPropertySheet& sheet, MtgDocManager& manager, const Layout& layout,
                           std::span<const THelpContext> help)
    : ShelfPage(sheet, manager, layout, help), Location(this, manager.Paths())
{
    ExistsText = text::Exists;
    DeleteText = text::ReallyDelete;
}

void TemplatePage::SetupWindow()
{
    ShelfPage::SetupWindow();
    // Comes after the base class has set up the page, as the box is laid over one of its controls.
    Location.CreateAt(*this, LocationPlace);
}

bool TemplatePage::Find(TMessage& message)
{
    using Self = TemplatePage;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::LocationChanged>(msg::TemplateLocationChanged),
    };
    return Answer(table, *this, message) || ShelfPage::Find(message);
}

bool TemplatePage::MayWriteAs(const std::string& name)
{
    return MakeRoomFor(name, text::Replace);
}
