#include "convert4/window/dlg_client.h"

#include "core/app/base_app.h"
#include "core/dialogs/boxes/input_dialogs.h"
#include "core/dialogs/boxes/wait.h"
#include "core/dialogs/controls/validators.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/conversion/folder_walk.h"
#include "info/toolfiles/browse_dialog.h"
#include "platform/host/text.h"

namespace {

namespace dialog {
constexpr uint32_t Client = 2087, NewName = 2089, Browse = 2090;
}
namespace text {
constexpr uint32_t NoSource = 47100, NoTarget = 47101, BeingConverted = 47102, MayOverwrite = 47103;
constexpr uint32_t TargetExists = 47104, Error = 47105, NotAllConverted = 47106, SeeTheLog = 47107, LeftAlone = 47108;
constexpr uint32_t CheckTheDisk = 47109;
constexpr uint32_t QuestionTool = 47110, ListTool = 47111, GroupTool = 47112, RosterTool = 47113, AgendaTool = 47114;
} // namespace text

enum : uint32_t
{
    SourceListId = 8011,
    TargetListId = 8012,
    SourceEditId = 8013,
    SourceLabel = 8014,
    TargetEditId = 8015,
    TargetLabel = 8016,
    ToolsId = 8017,
    ToolsLabel = 8018,
    AllData = 8019,
    SingleExercises = 8020,
    SourceTreeId = 8022,
    TargetTreeId = 8023,
    SourceBrowse = 8024,
    TargetBrowse = 8025,
    Convert = 8026,
    NewNameEdit = 8028
};

constexpr std::pair<uint32_t, int> ToolNames[] = {{text::QuestionTool, tool::Question},
                                                  {text::ListTool, tool::List},
                                                  {text::GroupTool, tool::Group},
                                                  {text::RosterTool, tool::Roster},
                                                  {text::AgendaTool, tool::Agenda}};

constexpr std::string_view OldRoot = "ZT4XDATA", NewRoot = "ZT5XDATA";
constexpr int LongestName = 20; // that the tools can open

void Complain(uint32_t about)
{
    BaseApp->DoMessage(about, MsgType::Error, {}, GetString(text::Error));
}

// A list that is given no folder keeps the one it had.
void Fill(ToolList& list, const std::string& folder, std::string_view extension)
{
    if (folder.empty())
        list.ClearList();
    else
        list.SetDirectory(folder, "", extension);
}

} // namespace

TZt4to5DlgClient::TZt4to5DlgClient(TWindow* parent)
    : ZTDialog(parent, dialog::Client), Users(*BaseApp, BaseApp->GetStartupPath()), SourceEdit(this, SourceEditId),
      TargetEdit(this, TargetEditId), SourceList(this, SourceListId), TargetList(this, TargetListId),
      Tools(this, ToolsId), SourceTree(this, SourceTreeId, FolderTree::Drives::All), TargetTree(this, TargetTreeId)
{
    Users.CurrentModel.InitCrvSys();
    Engine.Meanwhile = PumpMessages;
}

bool TZt4to5DlgClient::Find(TMessage& message)
{
    using Self = TZt4to5DlgClient;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvKeyLeft>(msg::KeyLeft),
        OnCommand<Self, &Self::CmCancel>(control::Cancel),
        OnCommand<Self, &Self::CmConvert>(Convert),
        OnCommand<Self, &Self::CmSrcBrowse>(SourceBrowse),
        OnCommand<Self, &Self::CmDstBrowse>(TargetBrowse),
        OnNotice<Self, &Self::SetDirectories>(SourceEditId, notice::Changed),
        OnNotice<Self, &Self::SetDirectories>(TargetEditId, notice::Changed),
        OnNotice<Self, &Self::SetDirectories>(ToolsId, notice::Selected),
        OnNotice<Self, &Self::EvViewFldr>(AllData, notice::Clicked),
        OnNotice<Self, &Self::EvViewFldr>(SingleExercises, notice::Clicked),
    };
    return Answer(table, *this, message) || ZTDialog::Find(message);
}

std::span<const THelpContext> TZt4to5DlgClient::HelpRows() const
{
    static constexpr THelpContext rows[] = {{.Topic = 6920100, .Control = dialog::Client}};
    return rows;
}

void TZt4to5DlgClient::SetupWindow()
{
    ZTDialog::SetupWindow();
    for (const auto& [name, tool] : ToolNames)
        Tools.AddString(GetString(name), tool);
    Tools.SetSelIndex(0);
    EvViewFldr();
}

void TZt4to5DlgClient::CmCancel()
{
    Parent()->CloseWindow();
}

// A dialog that lies in another window leaves Enter to that one, and the frame has no buttons.
bool TZt4to5DlgClient::EvKeyLeft(TKeyEvent& event)
{
    if (event.Key != key::Enter || event.Repeated)
        return false;
    const auto* button = dynamic_cast<TButton*>(FocusWindow());
    SendCommand(button ? button->Id() : Convert);
    return true;
}

int TZt4to5DlgClient::ChosenTool() const
{
    return ToolNames[std::max(Tools.GetSelIndex(), 0)].second;
}

void TZt4to5DlgClient::EvViewFldr()
{
    const bool single = ZTIsChecked(SingleExercises);
    for (const uint32_t id :
         {SourceEditId, SourceLabel, TargetEditId, TargetLabel, ToolsId, ToolsLabel, SourceBrowse, TargetBrowse})
        EnableItem(id, single);
    for (const uint32_t id : {SourceListId, TargetListId})
        ShowItem(id, single);
    for (const uint32_t id : {SourceTreeId, TargetTreeId})
        ShowItem(id, !single);
    SetDirectories();
}

void TZt4to5DlgClient::SetDirectories()
{
    Fill(SourceList, SourceEdit.GetStrippedText(), _CrvDOSTable[ChosenTool()][toolfile::Definition]);
    Fill(TargetList, TargetEdit.GetStrippedText(), ToolExtension(ChosenTool(), toolfile::Definition));
}

void TZt4to5DlgClient::Browse(TEdit& edit)
{
    std::string folder = edit.GetStrippedText();
    if (BrowseDlg(this, folder, dialog::Browse).Execute() == control::Ok)
        edit.SetText(host::Lower(folder));
}

void TZt4to5DlgClient::CmConvert()
{
    if (Converting)
        return;
    if (ZTIsChecked(SingleExercises))
        ConvertExercises();
    else
        ConvertFolder();
    TellReport();
}

void TZt4to5DlgClient::ConvertFolder()
{
    const std::string source = host::Upper(SourceTree.SelectedPath()), target = host::Upper(TargetTree.SelectedPath());
    if (source.find(OldRoot) == std::string::npos)
        return Complain(text::NoSource);
    if (target.find(NewRoot) == std::string::npos)
        return Complain(text::NoTarget);
    const std::string made = target + source.substr(source.rfind('\\'));
    for (const WalkedFolder& folder : dirTreeCollector(source))
        if (!MayUseFolder(this, made + folder.Path.substr(source.size())))
            return;
    Run({source, target, WholeFolder});
    TargetTree.Refresh();
    TargetTree.SelectPath(made);
    TargetTree.SelectPath(target);
}

void TZt4to5DlgClient::ConvertExercises()
{
    const std::string source = SourceEdit.GetStrippedText(), target = TargetEdit.GetStrippedText();
    if (source.empty() || target.empty())
        return Complain(source.empty() ? text::NoSource : text::NoTarget);
    if (SourceList.GetSelIndexes().empty() || !MayUseFolder(this, host::FullPath(target)))
        return;
    for (const int index : SourceList.GetSelIndexes()) {
        const std::string name = SourceList.GetString(index);
        tConvertSettings settings = {.Source = host::JoinPath(source, name), .FileType = ChosenTool()};
        if (ChangeDstName(settings, target, name))
            Run(settings);
    }
    SetDirectories();
}

// Finds the target: one that is free, or one that may be overwritten. False: the exercise is skipped.
bool TZt4to5DlgClient::ChangeDstName(tConvertSettings& settings, const std::string& folder, std::string name)
{
    const std::string extension(ToolExtension(settings.FileType, toolfile::Definition));
    for (;;) {
        settings.Target = host::JoinPath(folder, name);
        if (!_fileExists(settings.Target + extension, false))
            return true;
        const uint32_t answer = BaseApp->DisplayMessage(GetString(text::MayOverwrite) + "\n\n" + name,
                                                        StyleOf(MsgType::Confirm), GetString(text::TargetExists));
        settings.Overwrite = answer == control::Yes;
        if (answer != control::No)
            return settings.Overwrite;
        ZTInputDlg question(this, dialog::NewName, name, LongestName, {},
                            std::make_unique<CRVNameValidator>(_NameChars), NewNameEdit);
        if (question.Execute() != control::Ok)
            return false;
    }
}

void TZt4to5DlgClient::Run(const tConvertSettings& settings)
{
    const ZTWaitMessage wait(this, GetString(text::BeingConverted));
    Converting = true;
    Enable(false);
    Engine.SetSettings(settings);
    Engine.CvtDostoWin();
    Enable();
    Converting = false;
}

// Nothing is said when all went as asked.
void TZt4to5DlgClient::TellReport()
{
    const ConversionReport report = Engine.TakeReport();
    if (!report.Problems.empty()) {
        std::string message = FormatText(GetString(text::NotAllConverted), {report.Problems.front()});
        if (report.Unwritten)
            message += GetString(text::CheckTheDisk);
        if (!Engine.LogPath().empty())
            message += FormatText(GetString(text::SeeTheLog), {Engine.LogPath()});
        BaseApp->UserWarning(message);
    }
    if (report.LeftAlone > 0)
        BaseApp->DoMessage(text::LeftAlone, MsgType::Information, {report.LeftAlone});
}
