#pragma once
// A page over the templates of the chosen location.

#include "info/toolfiles/shelf_page.h"
#include "info/toolfiles/templates/template_location.h"

class TemplatePage : public ShelfPage
{
public:
    static constexpr uint32_t ListId = 7228, SaveName = 7233, ManageName = 7234, ActionBox = 7220;

    TemplatePage(ZTPropertySheet& sheet, MtgDocManager& manager, const Layout& layout,
                 std::span<const THelpContext> help);

    void SetupWindow() override;
    bool Find(TMessage& message) override;

protected:
    std::string Folder() const override { return GetTemplateSysPath(); }
    int Access() const override { return AccessToUser(Manager, GetTemplateUserPath()); }
    void ShowPlace() override { Location.ShowLocation(); }
    bool MayWriteAs(const std::string& name); // makes the folder, and asks before a template is replaced

private:
    void LocationChanged() { Refill(); }

    TmpLocDlg Location;
};
