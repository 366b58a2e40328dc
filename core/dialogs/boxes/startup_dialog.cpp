/*
 * Fills the start window with the name of the program and the data of the installation, and closes
 * it by a timer. SetupWindow writes the texts, removes controls that have nothing to show, lets
 * the base finish and only then starts the timer. CleanupWindow stops the timer again if the
 * window goes earlier.
 */
#include "core/dialogs/boxes/startup_dialog.h"

#include "core/dialogs/bases/dialog_base.h"
#include "core/util/installation.h"
#include "platform/resource/module.h"
#include "platform/window/application.h"

namespace dialog {
constexpr uint32_t Startup = 1501;
}
namespace picture {
constexpr uint32_t Program = 11001;
}

namespace {

constexpr uint32_t productText = 3501, programPicture = 3505, nameText = 3552, companyText = 3553;
constexpr std::string_view release = "5.3";
constexpr int shownFor = 10'000, pictureSize = 64;

} // namespace

SplashDlg::SplashDlg(TWindow* parent)
    : TDialog(parent, dialog::Startup, ModuleOfDialog(dialog::Startup)), Picture(this, programPicture)
{
    SetIcon(picture::Program);
    Picture.SetPicture(picture::Program, pictureSize);
    SetClosingButton(control::Ok);
}

void SplashDlg::SetupWindow()
{
    const TModule* program = Application() ? Application()->Module() : nullptr;
    // Without a name from the module the text of the template stays.
    if (program && !program->ProductName().empty())
        SetItemText(productText, program->ProductName() + "  " + std::string(release));
    for (auto [control, value] : {std::pair(nameText, "InstallName"), std::pair(companyText, "InstallOrg")}) {
        if (auto text = InstallationValue(value))
            SetItemText(control, *text);
        else
            delete Item(control); // and its place
    }
    TDialog::SetupWindow();
    // The timer sends the command of the OK button, so it is started only where the template has
    // that button.
    if (Item(control::Ok))
        Leave.emplace(shownFor, Handle(), control::Ok);
}

void SplashDlg::CleanupWindow()
{
    // The timer holds the handle of this window and must be gone before the base cleans the window
    // up.
    Leave.reset();
    TDialog::CleanupWindow();
}
