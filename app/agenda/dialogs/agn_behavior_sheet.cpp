#include "app/agenda/dialogs/agn_behavior_sheet.h"

#include "app/agenda/data/agn_behaviors.h"
#include "app/agenda/data/agn_document.h"
#include "app/common/behaviors/behavior_sheet.h"
#include "core/app/base_app.h"
#include "info/settings/look_feel/look_feel_sheet.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/window/dialogs/choosers.h"

namespace text {
constexpr uint32_t AgendaBehaviors = 18668, PictureFiles = 40202;
}

namespace {

class AgnBehGraph : public BehaviorPage
{
public:
    explicit AgnBehGraph(BehaviorSheet& sheet) : BehaviorPage(sheet, AgnPicturesPage) {}

private:
    void ControlUsed(uint32_t id) override
    {
        if (id == agncontrol::ChooseLogo)
            ChoosePicture(agncontrol::LogoFile, agncontrol::ShowLogo);
        else if (id == agncontrol::ChooseWatermark)
            ChoosePicture(agncontrol::WatermarkFile, agncontrol::ShowWatermark);
    }

    // The folder for pictures need not exist, nor that of a picture chosen on another machine.
    std::string StartFolder(const std::string& ofCurrent) const
    {
        MtgDocManager& manager = Book.Source.Document.Manager;
        const CSysIni* ini = manager.Paths().SysIni();
        for (const std::string& folder : {ofCurrent, ini ? ini->GetGraphicPath() : ""})
            if (!folder.empty() && host::FolderExists(folder))
                return folder;
        return manager.DataFolder();
    }

    void ChoosePicture(uint32_t pathEdit, uint32_t showCheck)
    {
        const std::string current = GetItemText(pathEdit);
        const host::PathParts parts = host::SplitPath(current);
        const std::optional<std::string> chosen =
            ChooseFileToOpen(this, {.Filter = GetString(text::PictureFiles),
                                    .Folder = StartFolder(parts.Drive + parts.Dir),
                                    .Name = parts.Name + parts.Ext,
                                    .DefaultExt = "BMP",
                                    .MustExist = true});
        if (!chosen)
            return;
        SetItemText(pathEdit, *chosen);
        if (current.empty())
            ZTCheck(showCheck, true);
    }
};

} // namespace

bool RunAgnBehSheet(TWindow* parent, AgnSetDocument& agenda)
{
    BehaviorSheet sheet(parent, text::AgendaBehaviors, agenda.BehaviorsForSheet());
    sheet.Add(AgnDisplayPage);
    sheet.Add<AgnBehGraph>();
    return sheet.Run();
}

bool RunAgnLookFeel(TWindow* parent, AgnSetDocument& agenda)
{
    return RunToolBehovr(parent, agenda, text::AgendaBehaviors, 0);
}
