/*
 * Turns the files of an expanded template into tools of the open meeting. LoadTool and LoadTopic
 * pick the template's main set, let Resolve settle clashes of names, and then have InstallTools
 * bring the sets over. The temporary folder is the state these steps share: what Resolve renames
 * or deletes there decides what is installed later, so their order matters. With an agenda, the
 * topics are rewritten along with a renamed set, so that they still find it. A step that fails or
 * is given up ends the load with false.
 */
#include "info/toolfiles/templates/template_loader.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/agenda.h"
#include "info/toolfiles/tool_boxes.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/text.h"

namespace {

namespace dialog {
constexpr uint32_t Clash = 1927;
}
namespace text {
constexpr uint32_t SameName = 19669, NoToolInside = 19670, NameInUse = 19671, NotSaved = 17148;
constexpr uint32_t GroupSet = 19843, List = 19844, QuestionSet = 19845, Roster = 19846;
} // namespace text
constexpr uint32_t NameEdit = 7251, ReplaceBox = 7252;

constexpr int ToolsOfTopics[] = {tool::Group, tool::List, tool::Question, tool::Roster};

std::string NameOfTool(int tool)
{
    // In the order of the tool constants from Group up, not in that of ToolsOfTopics: List stands
    // third here but second there. The index is not checked, so only these four tools may be
    // passed.
    constexpr uint32_t names[] = {text::GroupSet, text::QuestionSet, text::List, text::Roster};
    return GetString(names[tool - tool::Group]);
}

// Ends with Yes (take it over), No (keep the meeting's) or Abort.
class RenToolDlg : public ZTDialog
{
public:
    RenToolDlg(TWindow* parent, const std::string& name, int tool) : ZTDialog(parent, dialog::Clash), Name(name)
    {
        SetTitle(FormatText(Title(), {NameOfTool(tool)}));
        SetClosingButton(control::Abort);
        Edit.SetText(name);
    }

    std::string Name; // as it was, when the meeting's set shall be replaced

    void EvCommand(uint32_t id, int code) override
    {
        // Replacing needs the old name, so ticking the box puts it back and locks the field, and
        // No with it. Unticking frees both.
        if (id == ReplaceBox && code == notice::Clicked) {
            Edit.SetText(Name);
            Edit.Enable(!ZTIsChecked(ReplaceBox));
            EnableItem(control::No, !ZTIsChecked(ReplaceBox));
        } else if (id == NameEdit && code == notice::Changed)
            EnableItem(control::Yes, !Edit.Name().empty());
        else if (id != control::Yes || code != notice::Clicked || TakeName())
            ZTDialog::EvCommand(id, code);
    }

private:
    // With the box ticked Name stays as it was, which is how Resolve knows that the meeting's set
    // shall be replaced. Without it the old name is refused, even in other case.
    bool TakeName()
    {
        if (ZTIsChecked(ReplaceBox))
            return true;
        if (host::SameNoCase(Edit.Name(), Name)) {
            BaseApp->UserInfo(text::SameName);
            return false;
        }
        if (!Edit.CheckName())
            return false;
        Name = Edit.Name();
        return true;
    }

    FileNameEdit Edit{this, NameEdit};
};

bool Saved(bool done, const std::string& path)
{
    if (!done)
        DoMessage(text::NotSaved, {path});
    return done;
}

// Topics hold their file with a leading backslash: with oldFile A.X and newFile B.X, a topic of
// this tool with \a.x gets \B.X. An agenda without topics counts as done and is not written.
bool RenameInTopics(const std::string& agenda, int tool, const std::string& oldFile, const std::string& newFile)
{
    std::vector<tWAGNTOPIC0x01_tag> topics;
    if (loadAgnFile(agenda, topics) != filecode::Done)
        return false;
    for (tWAGNTOPIC0x01_tag& topic : topics) {
        if (topic.Tool == tool && host::SameNoCase(topic.ToolFile, '\\' + oldFile))
            topic.ToolFile = '\\' + newFile;
    }
    return topics.empty() || saveAgnFile(agenda, topics) == filecode::Done;
}

} // namespace

TemplateLoader::TemplateLoader(TWindow* parent, MtgDocManager& manager, const ScratchFolder& scratch)
    : Parent(parent), Manager(manager), Scratch(scratch)
{
}

// Not by its name: the template may have been renamed since it was made.
std::unique_ptr<FileSetManager> TemplateLoader::MainSetIn(const ScratchFolder& scratch, int tool)
{
    // Exactly one set must turn up. With tool::None a lone list is taken and agendas are not
    // looked at; no set, or two of them, give the error and null.
    std::vector<std::unique_ptr<FileSetManager>> sets;
    for (int kind = tool::Agenda; kind <= tool::Roster; ++kind) {
        if (tool == kind || (tool == tool::None && kind != tool::Agenda))
            std::ranges::move(scratch.Sets(kind), std::back_inserter(sets));
    }
    if (sets.size() == 1)
        return std::move(sets.front());
    BaseApp->UserError(text::NoToolInside);
    return nullptr;
}

bool TemplateLoader::LoadTool(const FileSetManager& target)
{
    const auto set = MainSetIn(Scratch, target.GetTool());
    if (!set)
        return false;
    // The path is that of the temporary agenda, so its topics are corrected before it is installed
    // itself. Whether target may be replaced is not asked here; the caller has to do that first.
    if (set->GetTool() == tool::Agenda && !(ResolveToolFiles(set->GetDefPath()) && InstallTools()))
        return false;
    return InstallSet(Manager, *set, target);
}

bool TemplateLoader::LoadTopic(const std::string& toolName)
{
    ToolSetDoc* agenda = Manager.GetCurrentTool();
    const auto set = MainSetIn(Scratch, tool::None);
    if (!agenda || !set)
        return false;
    // What remains without the set's own files is the file of the topic. Both lists are taken
    // before the set is renamed, so that their paths match.
    std::vector<std::string> others = Scratch.Files();
    for (const std::string& path : set->Files())
        std::erase_if(others, [&](const std::string& other) { return host::SameNoCase(other, path); });
    if (others.empty()) {
        BaseApp->UserError(text::NoToolInside);
        return false;
    }
    // The wanted name is given first, so that Resolve checks that one against the meeting. The
    // name is read again below, because the person may have chosen yet another.
    if (!Saved(set->Rename(toolName), set->GetDefPath()) || !Resolve(*set, {}) || !InstallTools())
        return false;
    return agenda->LoadTemplateTopic(host::SplitPath(others.front()).Name, set->GetName() + set->GetDefExt());
}

bool TemplateLoader::ResolveToolFiles(const std::string& agenda)
{
    for (int tool : ToolsOfTopics) {
        for (const auto& set : Scratch.Sets(tool)) {
            if (!Resolve(*set, agenda))
                return false;
        }
    }
    return true;
}

// Afterwards the set has a free name, has left the temporary folder, or may replace the meeting's.
bool TemplateLoader::Resolve(FileSetManager& set, const std::string& agenda)
{
    const std::string name = set.GetName(), extension = set.GetDefExt();
    const auto own = MakeSetManager(set.GetTool(), Manager.DataFolder(), name);
    while (!own->Files().empty()) { // a sub-meeting may have votes alone, on a set of its master meeting
        RenToolDlg dialog(Parent, name, set.GetTool());
        const int answer = dialog.Execute();
        // No deletes the temporary set, and the topics then use the meeting's set of that name. An
        // answer other than Yes or No gives up the whole load.
        if (answer != control::Yes)
            return answer == control::No && Saved(set.Delete(), set.GetDefPath());
        if (dialog.Name == name && !VotesOf(*own).MayGo(Parent))
            continue;
        // The old name comes back only with the box ticked, so this means replacing; the set's
        // document is closed before its files are.
        if (dialog.Name == name)
            return Manager.CloseByPath(Manager.DataFolder() + name + extension);
        if (IsTaken(set.GetTool(), dialog.Name)) {
            BaseApp->DoMessage(text::NameInUse, MsgType::Information, {NameOfTool(set.GetTool()), dialog.Name});
            continue;
        }
        return Saved(set.Rename(dialog.Name), set.GetDefPath()) &&
               (agenda.empty() ||
                Saved(RenameInTopics(agenda, set.GetTool(), name + extension, dialog.Name + extension), agenda));
    }
    return true;
}

bool TemplateLoader::IsTaken(int tool, const std::string& name) const
{
    // Names of other sets in the template count too, or two sets would end up under one name.
    return !MakeSetManager(tool, Manager.DataFolder(), name)->Files().empty() ||
           !MakeSetManager(tool, Scratch.Path, name)->Files().empty();
}

// Asks for the sets anew, as Resolve may have renamed or deleted some. Each goes to the meeting
// under its temporary name.
bool TemplateLoader::InstallTools()
{
    for (int tool : ToolsOfTopics) {
        for (const auto& set : Scratch.Sets(tool)) {
            if (!InstallSet(Manager, *set, *MakeSetManager(tool, Manager.DataFolder(), set->GetName())))
                return false;
        }
    }
    return true;
}
