#include "app/agenda/dialogs/new_tool_dialog.h"

#include "app/agenda/data/agn_document.h"
#include "app/agenda/data/topic_tools.h"
#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/controls/data_lists.h"
#include "core/dialogs/controls/validators.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "core/util/strings.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"

namespace dialog {
constexpr uint32_t NewTool = 1559;
}
namespace text {
constexpr uint32_t SecondGroupSet = 18549, TurboSet = 18619, OnlyForSubMeeting = 18662, NameIsTaken = 40204;
constexpr uint32_t NameIsNone = 40205;
} // namespace text

namespace {

constexpr uint32_t masterCheck = 5524, kindCombo = 5525, nameEdit = 5526;
constexpr int turbo = -tool::Question;
constexpr int longestName = 20;

// The beginning of the topic's text, as far as a file may be called so.
std::string NameFor(const Topic& topic)
{
    std::string name = labels::Plain(topic.Text);
    std::erase_if(
        name, [](char c) { return c == '.' || c == '@' || uint8_t(c) < ' ' || _NameChars.find(c) != _NameChars.npos; });
    if (name.size() > longestName)
        name.resize(std::min<size_t>(name.rfind(' ', longestName), longestName));
    return _strclip(_strpreclip(name));
}

class AgnNewTool : public ZTDialog
{
public:
    AgnNewTool(TWindow* parent, AgnSetDocument& agenda, Topic& topic)
        : ZTDialog(parent, dialog::NewTool), Agenda(agenda), Edited(topic), Kinds(this, kindCombo),
          Name(this, nameEdit, longestName)
    {
        Name.SetValidator(std::make_unique<CRVFilterValidator>(_NameChars));
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{.Topic = 4105000, .Control = dialog::NewTool},
                                                {.Topic = 4105011, .Control = kindCombo},
                                                {.Topic = 4105021, .Control = nameEdit},
                                                {.Topic = 4105036, .Control = masterCheck}};
        return rows;
    }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        for (int kind : std::initializer_list<int>{tool::List, tool::Question, tool::Group, tool::Agenda, tool::Roster,
                                                   turbo, topictool::KeypadTest})
            Kinds.SetItemTextData(-1, kind == turbo ? GetString(text::TurboSet) : ToolName(kind), kind);
        Kinds.SetSelData(tool::Question);
        Name.SetText(NameFor(Edited));
        ShowItem(masterCheck, Paths().InSubMeeting());
    }

    void EvCommand(uint32_t id, int code) override
    {
        if (id != kindCombo)
            return ZTDialog::EvCommand(id, code);
        // A sub-meeting has people of its own.
        const bool canBeShared = Kind() != topictool::KeypadTest && Kind() != tool::Roster;
        Name.Enable(Kind() != turbo && Kind() != topictool::KeypadTest);
        EnableItem(masterCheck, canBeShared);
        ZTCheck(masterCheck, canBeShared && ZTIsChecked(masterCheck));
    }

    void CmOk() override
    {
        Topic topic = Edited;
        ClearTool(topic);
        topic.Tool = int16_t(std::abs(Kind()));
        topic.KeepsData = 0;
        if (Kind() != topictool::KeypadTest && !MakeFile(topic))
            return;
        Edited = topic;
        ZTDialog::CmOk();
    }

private:
    const IniPathManager& Paths() const { return Agenda.Manager.Paths(); }
    int Kind() const { return int(Kinds.GetSelData()); }

    bool Refuse(uint32_t text, const std::string& name)
    {
        BaseApp->DoMessage(text, MsgType::Information, {name});
        Name.SetFocus();
        return false;
    }

    bool MakeFile(Topic& topic)
    {
        const bool inMaster = Paths().InSubMeeting() && ZTIsChecked(masterCheck);
        const std::string folder = inMaster ? Paths().GetMasterPath(true) : Paths().GetPath(true);
        const std::string name = Kind() == turbo ? std::string(TurboSetName) : Name.GetStrippedText();
        const auto set = MakeSetManager(topic.Tool, folder, name);
        if (topic.Tool == tool::Group && _fileExists(folder + ToolMask(tool::Group, toolfile::Definition), true)) {
            BaseApp->UserError(text::SecondGroupSet);
            return false;
        }
        if (name.empty() || name.find_first_of(_NameChars) != name.npos || !_isValidName(name + set->GetDefExt()))
            return Refuse(text::NameIsNone, name);
        const std::string path = set->GetDefPath();
        // Votes of a sub-meeting may lie there without their set, or belong to its own one of that name.
        if (Kind() != turbo && (!set->Files().empty() || Agenda.Manager.InPlaceOf(path) != path))
            return Refuse(text::NameIsTaken, name);
        if (Paths().InSubMeeting() && !inMaster && topic.Tool != tool::Roster &&
            BaseApp->UserYesNo(text::OnlyForSubMeeting) != control::Yes)
            return false;
        SetToolFile(topic, name + set->GetDefExt());
        SetToolLocation(Agenda, topic, inMaster);
        return _fileExists(set->GetDefPath(), false) || Agenda.Manager.CreateToolFile(set->GetDefPath());
    }

    AgnSetDocument& Agenda;
    Topic& Edited;
    ZTDataCombo Kinds;
    TEdit Name;
};

} // namespace

bool MakeToolForTopic(TWindow* parent, AgnSetDocument& agenda, tWAGNTOPIC0x01_tag& topic)
{
    return AgnNewTool(parent, agenda, topic).Execute() == int(control::Ok);
}
