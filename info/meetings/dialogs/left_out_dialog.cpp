#include "info/meetings/dialogs/left_out_dialog.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "platform/window/controls/controls.h"

namespace {

namespace dialog {
constexpr uint32_t LeftOut = 40030;
}
constexpr uint32_t PathsId = 4100;

class LeftOutDlg : public ZTDialog
{
public:
    explicit LeftOutDlg(const std::vector<std::string>& paths)
        : ZTDialog(BaseApp->MainWindow(), dialog::LeftOut), Paths(paths)
    {
        SetClosingButton(control::Ok);
    }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        for (const std::string& path : Paths)
            List.AddString(path);
        Item(control::Ok)->SetFocus();
    }

private:
    const std::vector<std::string>& Paths;
    TListBox List{this, PathsId};
};

} // namespace

void TellLeftOut(const std::vector<std::string>& paths)
{
    if (!paths.empty())
        LeftOutDlg(paths).Execute();
}
