#include "app/agenda/dialogs/topic_dialog.h"

#include "app/agenda/data/agn_document.h"
#include "app/agenda/data/topic_tools.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/controls/data_lists.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/boxes/file_boxes.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"

namespace dialog {
constexpr uint32_t TopicSettings = 1574;
}
namespace text {
constexpr uint32_t NoToolEntry = 40203;
}

namespace {

constexpr uint32_t toolCombo = 5600, fileCombo = 5601, goesOnCheck = 5603, masterCheck = 5605;

class AgnTopicDlg : public ZTDialog
{
public:
    AgnTopicDlg(TWindow* parent, AgnSetDocument& agenda, Topic& topic)
        : ZTDialog(parent, dialog::TopicSettings), Agenda(agenda), Edited(topic), Tools(this, toolCombo),
          Files(this, fileCombo)
    {
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 4106000, .Control = dialog::TopicSettings},
            {.Topic = 4105011, .Control = toolCombo},
            {.Topic = 4106031, .Control = fileCombo},
            {.Topic = 4106036, .Control = masterCheck},
            {.Topic = 4106051, .Control = goesOnCheck},
        };
        return rows;
    }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        const bool hasFile = ToolFileExists(Agenda, Edited);
        ShowItem(masterCheck, InSubMeeting());
        ZTCheck(masterCheck, InSubMeeting() && (!hasFile || ToolLiesInMaster(Agenda, Edited)));
        ZTCheck(goesOnCheck, Edited.Continues > 0);

        Tools.SetItemTextData(-1, text::NoToolEntry, tool::None);
        for (const TDocTemplate* made : Agenda.Manager.VisibleTemplates())
            Tools.SetItemTextData(-1, made->Description, MtgDocManager::ToolOf(*made));
        Tools.SetItemTextData(-1, ToolName(topictool::KeypadTest), topictool::KeypadTest);
        Tools.SetSelIndex(0);
        Tools.SetSelData(Edited.Tool == tool::None ? int(tool::Question) : Edited.Tool);
        ListFiles(hasFile ? host::SplitPath(ToolFileOf(Edited)).Name : "");
        if (NeedsFile() && Files.GetSelIndex() < 0) {
            Tools.SetSelIndex(0);
            ListFiles();
        }
    }

    void EvCommand(uint32_t id, int code) override
    {
        if ((id == toolCombo && code == notice::Selected) || (id == masterCheck && code == notice::Clicked))
            ListFiles();
        else
            ZTDialog::EvCommand(id, code);
    }

    void CmOk() override
    {
        if (NeedsFile() && Files.GetSelIndex() < 0)
            return;
        ClearTool(Edited);
        Edited.Tool = int16_t(Tools.GetSelData());
        Edited.Continues = ZTIsChecked(goesOnCheck);
        if (NeedsFile()) {
            SetToolFile(Edited, Files.GetSelString() + std::string(ToolExtension(Edited.Tool, toolfile::Definition)));
            SetToolLocation(Agenda, Edited, ZTIsChecked(masterCheck));
        }
        ZTDialog::CmOk();
    }

private:
    bool InSubMeeting() const { return Agenda.Manager.Paths().InSubMeeting(); }
    bool NeedsFile() const { return Tools.GetSelData() >= tool::Agenda && Tools.GetSelData() <= tool::Roster; }

    void ListFiles(const std::string& select = {})
    {
        const IniPathManager& paths = Agenda.Manager.Paths();
        Files.ClearList();
        if (NeedsFile())
            Files.SetDirectory(ZTIsChecked(masterCheck) ? paths.GetMasterPath(true) : paths.GetPath(true),
                               Agenda.DocPath(), select, ToolExtension(int(Tools.GetSelData()), toolfile::Definition));
        // The turbo question set need not be there yet; and a name is not the beginning of another one.
        if (!select.empty() && Files.FindExactString(select) < 0)
            Files.AddString(select);
        if (!select.empty())
            Files.SetSelIndex(Files.FindExactString(select));
        Files.Enable(Files.GetCount() > 0);
        EnableItem(masterCheck, NeedsFile());
        EnableItem(control::Ok, !NeedsFile() || Files.GetSelIndex() >= 0);
    }

    AgnSetDocument& Agenda;
    Topic& Edited;
    ZTDataCombo Tools;
    ToolFileBox Files;
};

} // namespace

bool RunAgnTopicDlg(TWindow* parent, AgnSetDocument& agenda, tWAGNTOPIC0x01_tag& topic)
{
    return AgnTopicDlg(parent, agenda, topic).Execute() == int(control::Ok);
}
