#include "info/workspace/documents/tool_set_doc.h"

#include "core/app/base_app.h"
#include "core/util/child_process.h"
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/open_meeting.h"
#include "core/util/meeting/screen_colors.h"
#include "info/conversion/outdated_files.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/settings.h"
#include "info/datafiles/tools/roster.h"
#include "info/meetings/user_manager.h"
#include "info/pollscreens/screen_style.h"
#include "info/reports/building/builder.h"
#include "info/toolfiles/convert_files.h"
#include "info/toolfiles/set_transfer.h"
#include "info/toolfiles/templates/behavior_templates.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/missing_file.h"
#include "info/workspace/files/template_staging.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/views/base_view.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace text {
constexpr uint32_t SubsetsNotSaved = 16086, SetNotSaved = 16087, NotConverted = 29106;
constexpr uint32_t FileNotRead = 29107, FileNotWritten = 29108, NoMemoryForFile = 29109, FileIsNewer = 29110;
constexpr uint32_t DataSet = 40001, DataSetOf = 40025, InNoMeeting = 40008, NoteStillOpen = 41007;
constexpr uint32_t VotesOfOtherRoster = 29111, RosterIsConsolidated = 29112, PollInMaster = 29113;
} // namespace text

namespace {

void TellAboutFile(uint32_t text, std::string_view path)
{
    BaseApp->DoMessage(text, MsgType::Error, {path});
}

template <class Colors>
bool TakeTables(const tWMTGLOOKFEEL0x05_tag& look, Colors& colors, const tWFONTDESC_tag*& fontTable,
                const TColor*& colorTable, bool color)
{
    colors.BlackAndWhite = !color;
    fontTable = look.Fonts;
    colorTable = color ? _ScreenColors.data() : _BWColors.data();
    return true;
}

} // namespace

ToolSetDoc::ToolSetDoc(MtgDocManager& manager, TDocument* parent) : zt5xbsedoc(manager, parent), LookFeel(_MtgLookFeel)
{
}

ToolSetDoc::~ToolSetDoc() = default;

// Opening, saving, closing.

bool ToolSetDoc::Open(OpenMode mode, std::string_view path)
{
    std::string wanted(path.empty() ? DocPath() : path);
    if (wanted.empty()) {
        wanted = GetUntitledDocPath();
        Untitled = true;
        mode = OpenMode::Create;
    }
    if (wanted.empty())
        return CheckError(filecode::CannotWrite, Manager.DataFolder());
    ClearSetManager();
    SetDocPath(wanted);
    if (!Manager.LiesInMeeting(wanted)) // the votes beside it are other people's
        FlagTemplate();
    if (!CheckSetManager())
        return false;
    // The behaviours are made last: an empty main file without them is not damaged, its making was cut short.
    const bool mayCreate =
        mode == OpenMode::Create || (host::FileExists(GetDefPath()) && !host::FileExists(GetBehPath()));
    if (IsMissingOrEmpty(GetDefPath()) && (!mayCreate || !CreateDefaultSet()))
        return CheckError(mode == OpenMode::Create ? filecode::CannotWrite : filecode::CannotRead, GetDefPath());
    if (!Migrated() || !LoadHeader(GetDefPath()))
        return false;
    Untitled = !TemplateFlag && Set->IsUntitled();
    LoadLAFLocal();
    AfterOpen();
    if (!zt5xbsedoc::Open(mode))
        return false;
    if (UpdateUserOnFlush())
        Manager.UpdateUser(this);
    return true;
}

std::string ToolSetDoc::GetUntitledDocPath()
{
    const int tool = GetToolTypeId();
    if (tool < tool::Agenda || tool > tool::Roster)
        return {};
    std::string path = Manager.DataFolder() + std::string(_tempFile_names[size_t(tool)]);
    MakeUniquePath(path, tool, 1);
    return path;
}

bool ToolSetDoc::Migrated()
{
    int code = VerifyFiles();
    if (code == filecode::OlderVersion && IsOutdatedFile(FaultyFile)) {
        if (!ConvertMtgFiles(Manager.MainWindow(), Manager, FaultyFile, GetToolTypeId()))
            return false;
        code = VerifyFiles();
        if (code == filecode::OlderVersion) {
            TellAboutFile(text::NotConverted, FaultyFile);
            return false;
        }
    }
    return CheckError(code, FaultyFile);
}

int ToolSetDoc::Verify(std::initializer_list<FileToVerify> files)
{
    for (const FileToVerify& file : files)
        if (const int code = IsMissingOrEmpty(file.Path) ? filecode::Done : file.Read(file.Path);
            code < filecode::Nothing) {
            FaultyFile = file.Path;
            return code;
        }
    return filecode::Done;
}

bool ToolSetDoc::Commit(bool force)
{
    if (!CheckSetManager())
        return false;
    if (Subsets)
        SaveSubsets();
    if (std::exchange(NewSave, false) && !MoveSet(true))
        return false;
    if (!NotifyViews(vn::Commit, force))
        return false;
    // What an editor or a poll stores on the way gives the set no name: Save still asks for one.
    if (Untitled && force)
        SetUntitled(false);
    SetDirty(false);
    return true;
}

bool ToolSetDoc::MoveSet(bool withData)
{
    if (host::SameNoCase(DocPath(), Set->GetDefPath()))
        return true;
    const bool isBrought = std::exchange(TemplateFlag, false); // from outside all meetings
    withData = withData && !isBrought;
    std::unique_ptr<FileSetManager> target = SetOfPath();
    SetDocPath(Set->GetDefPath()); // until the copy stands
    const WithVotes votes = !withData ? WithVotes::No : Untitled ? WithVotes::OfSubMeetingsToo : WithVotes::Yes;
    if (!target || !Manager.CloseByPath(target->GetDefPath(), this) || !ReplaceSet(Manager, *Set, *target, votes)) {
        FlagTemplate(isBrought);
        Manager.App.SysError(text::SetNotSaved);
        return false;
    }
    SetDocPath(target->GetDefPath());
    target->SetDataSet(withData ? Set->GetDataSet() : 0);
    const std::unique_ptr<FileSetManager> old = std::exchange(Set, std::move(target));
    if (IsReadOnly()) { // the copy is not
        SetTemplate(Manager.TemplateOf(GetToolTypeId()));
        SetTitle(GetFileName());
    }
    if (Untitled) {
        SetUntitled(false);
        Manager.App.ForgetRecentFile(old->GetDefPath());
        Manager.CheckMeeting(old->GetName(), Set->GetName(), GetToolTypeId(), false);
        old->Delete(); // only now that nothing names it, whenever the program may be stopped
    }
    SaveDataSetNumber();
    Manager.UpdateUser(this);
    return true;
}

bool ToolSetDoc::Close()
{
    if (DropFiles && Untitled && Set && !HasItems()) {
        Manager.Users().ClearMeeting(nullptr, GetFileName(), GetToolTypeId());
        Manager.App.ForgetRecentFile(DocPath());
        Set->Delete();
    }
    // However its last view went, the agenda comes back.
    EndSequence(false);
    return zt5xbsedoc::Close();
}

void ToolSetDoc::SetUntitled(bool untitled)
{
    Untitled = untitled;
    if (CheckSetManager() && Set->IsUntitled() != untitled)
        Set->SetUntitled(untitled);
}

// The set of files.

int ToolSetDoc::GetToolTypeId()
{
    return std::numeric_limits<int>::max();
}

std::unique_ptr<FileSetManager> ToolSetDoc::CreateSetManager(std::string_view folder, std::string_view name,
                                                             const FileSetOptions& options)
{
    return MakeSetManager(GetToolTypeId(), folder, name, options);
}

std::unique_ptr<FileSetManager> ToolSetDoc::SetOfPath()
{
    if (DocPath().empty())
        return nullptr;
    const host::PathParts parts = host::SplitPath(host::FullPath(DocPath()));
    const std::string folder = parts.Drive + parts.Dir;
    const IniPathManager& paths = Manager.Paths();
    const bool master =
        paths.InSubMeeting() && GetToolTypeId() != tool::Roster && host::SameNoCase(folder, paths.GetMasterPath(true));
    return CreateSetManager(folder, parts.Name,
                            {.Master = master,
                             .Template = TemplateFlag,
                             .Untitled = Untitled,
                             .DataFolder = master || TemplateFlag ? paths.GetPath(true) : ""});
}

bool ToolSetDoc::CheckSetManager()
{
    if (!Set)
        Set = SetOfPath();
    return Set != nullptr;
}

void ToolSetDoc::ClearSetManager()
{
    Set.reset();
    Subsets.reset();
}

bool ToolSetDoc::CreateDefaultSet()
{
    return CheckSetManager() && Set->CreateDefaultSet(true);
}

int ToolSetDoc::VerifyFiles()
{
    return filecode::Done;
}

bool ToolSetDoc::CheckError(int code, std::string_view path, bool report)
{
    if (!report || (QuietDisk && (code == filecode::CannotRead || code == filecode::CannotWrite)))
        return code == filecode::Done;
    switch (code) {
    case filecode::CannotRead:
        TellAboutFile(text::FileNotRead, path);
        break;
    case filecode::CannotWrite:
        TellAboutFile(text::FileNotWritten, path);
        break;
    case filecode::OutOfMemory:
        TellAboutFile(text::NoMemoryForFile, path);
        break;
    case filecode::NewerVersion:
        TellAboutFile(text::FileIsNewer, path);
        break;
    case filecode::OlderVersion:
        // A version that no release has written is damage. A question's index speaks for its scales too.
        if (IsOutdatedFile(path) || IsOutdatedFile(GetChoicePath()))
            ConvertMtgFiles(Manager.MainWindow(), Manager, GetDefPath(), GetToolTypeId());
        else
            CheckError(filecode::CannotRead, path);
        break;
    }
    return code == filecode::Done;
}

bool ToolSetDoc::CheckVotesSaved(int code, std::string_view path)
{
    if (code == filecode::Nothing)
        TellAboutFile(text::VotesOfOtherRoster, path);
    return CheckError(code, path);
}

std::string ToolSetDoc::GetDefPath() const
{
    return Set ? Set->GetDefPath() : "";
}

std::string ToolSetDoc::GetBehPath() const
{
    return Set ? Set->GetBehPath() : "";
}

std::string ToolSetDoc::GetStemPath() const
{
    return Set ? Set->GetStemPath() : "";
}

std::string ToolSetDoc::GetChoicePath() const
{
    return Set ? Set->GetChoicePath() : "";
}

std::string ToolSetDoc::GetNotePath() const
{
    return Set ? Set->GetNotePath() : "";
}

std::string ToolSetDoc::GetSubsetPath() const
{
    return Set ? Set->GetSubsetPath() : "";
}

std::string ToolSetDoc::GetLogicalPath() const
{
    return Set ? Set->GetLogicalPath() : "";
}

std::string ToolSetDoc::GetPrnPath() const
{
    return Set ? Set->GetPrnPath() : "";
}

std::string ToolSetDoc::GetDataPath() const
{
    return Set ? Set->GetDataPath() : "";
}

std::string ToolSetDoc::GetDisplayPath() const
{
    return Set ? Set->GetDisplayPath() : "";
}

std::string ToolSetDoc::GetDefExt() const
{
    return Set ? Set->GetDefExt() : "";
}

std::string ToolSetDoc::GetStemExt() const
{
    return Set ? Set->GetStemExt() : "";
}

std::string ToolSetDoc::GetChoiceExt() const
{
    return Set ? Set->GetChoiceExt() : "";
}

std::string ToolSetDoc::GetMeetingPath() const
{
    return Set ? Set->GetDataFolder() : "";
}

std::string ToolSetDoc::GetFileName() const
{
    return Set ? Set->GetName() + Set->GetDefExt() : "";
}

// What the meeting remembers.

bool ToolSetDoc::IsRecorded() const
{
    return Set && !TemplateFlag && host::SameNoCase(Set->GetDataFolder(), Manager.Paths().GetPath(true));
}

bool ToolSetDoc::UpdateUserOnFlush()
{
    return !TemplateFlag && Template() != Manager.TemplateOf(GetToolTypeId(), TemplateUse::Lending);
}

void ToolSetDoc::SaveAsCurrent()
{
    CMtgIni* ini = Manager.MtgIni();
    if (!CheckSetManager() || !IsRecorded() || !ini)
        return;
    const CMtgIni::Tool tool = IniPathManager::GetToolType(GetToolTypeId());
    const bool changes = !host::SameNoCase(ini->GetCur(tool), GetFileName());
    ini->SetCur(tool, GetFileName());
    ini->SetTool(tool, StartUpMode::LastUsed, GetFileName());
    if (changes && tool == CMtgIni::Tool::Roster)
        Manager.EvClearParCount();
}

void ToolSetDoc::SaveFileInfo(int item, int criterion)
{
    SaveAsCurrent();
    if (!IsRecorded())
        return;
    tWFILEINFO_tag info{.Name = GetFileName()};
    int dataSet = dataset::None;
    Manager.Paths().GetFileInfo(GetFileName(), info, dataSet);
    info.Item = int16_t(item);
    info.Criterion = int16_t(criterion);
    Manager.Paths().SaveFileInfo(info, Set->GetDataSet());
}

void ToolSetDoc::SaveDataSetNumber()
{
    if (!IsRecorded() || Set->DataMask().empty())
        return;
    tWFILEINFO_tag info{.Name = GetFileName()};
    int dataSet = dataset::None;
    Manager.Paths().GetFileInfo(GetFileName(), info, dataSet);
    Manager.Paths().SaveFileInfo(info, Set->GetDataSet());
}

ztbseview* ToolSetDoc::FindView(uint32_t viewId, int id, bool activate)
{
    ztbseview* view = activate ? QueryView(viewId, id) : nullptr;
    if (!view)
        return OpenViewById(viewId, id);
    view->BringToFront();
    return view;
}

// Subsets.

tWSUBSET0x02_tag& ToolSetDoc::InitSubsets()
{
    if (Subsets)
        return *Subsets;
    Subsets = std::make_unique<tWSUBSET0x02_tag>();
    defaultSubset0x02(*Subsets);
    const std::string path = CheckSetManager() ? GetSubsetPath() : "";
    SubsetsUsable = !path.empty();
    if (SubsetsUsable && !IsMissingOrEmpty(path))
        SubsetsUsable = CheckError(loadSubsets(path, *Subsets), path);
    else if (!IsReadOnly())
        SaveSubsets();
    Subsets->Count = std::clamp<int16_t>(int16_t(Subsets->Count), 0, std::size(Subsets->Subsets));
    return *Subsets;
}

bool ToolSetDoc::SaveSubsets()
{
    if (!SubsetsUsable || IsReadOnly() || saveSubsets(GetSubsetPath(), *Subsets) == filecode::Done)
        return true;
    Manager.App.SysError(text::SubsetsNotSaved);
    return false;
}

bool ToolSetDoc::IsReadOnly() const
{
    return Template() && Has(Template()->Flags, TemplateFlags::ReadOnly);
}

tWSUBSET0x02_tag* ToolSetDoc::FindSubsets()
{
    return InitSubsets().Count > 0 ? Subsets.get() : nullptr;
}

bool ToolSetDoc::LoadSubset(int number, tWSUBSETNAME0x02_tag& subset)
{
    const tWSUBSET0x02_tag& all = InitSubsets();
    for (int i = 0; i < all.Count; ++i)
        if (all.Subsets[i].Number == number) {
            subset = all.Subsets[i];
            return true;
        }
    return false;
}

std::string ToolSetDoc::GetCurrentSubsetString(int subset)
{
    tWSUBSETNAME0x02_tag found;
    return LoadSubset(subset - 1, found) ? found.Name.Str() : "";
}

// Polls and their data.

std::string ToolSetDoc::NameOfVoters(int dataSet) const
{
    return Set ? Set->GetVoteRosterName(dataSet) : "";
}

std::string ToolSetDoc::NameOfDataSet(int number) const
{
    const std::string voters = NameOfVoters(number);
    return FormatText(GetString(voters.empty() ? text::DataSet : text::DataSetOf), {number + 1, voters});
}

bool ToolSetDoc::FoundDataSet()
{
    return CheckSetManager() && Set->HasDataSet(Set->GetDataSet());
}

bool ToolSetDoc::AllowPoll()
{
    if (TemplateFlag) {
        Manager.App.DoMessage(text::InNoMeeting, MsgType::Information, {DocPath()});
        return false;
    }
    // The roster that the poll would be taken with. Where there are no votes and none is active, it makes its own.
    const IniPathManager& paths = Manager.Paths();
    auto* polling = dynamic_cast<PollingDoc*>(this);
    const bool isThere = polling && (FoundDataSet() || !paths.GetActiveRoster().empty());
    const std::string roster = GetToolTypeId() == tool::Roster ? DocPath()
                               : isThere                       ? paths.GetPath(true) + polling->GetAlignedParName()
                                                               : "";
    int method = RosterMethod::Anonymous;
    if (_fileExists(roster, false) && getParMethodFlag(roster, method) == filecode::Done &&
        method == RosterMethod::Consolidated) {
        Manager.App.UserInfo(text::RosterIsConsolidated);
        return false;
    }
    return !paths.IsConsolidated() || paths.InSubMeeting() || Manager.App.UserYesNo(text::PollInMaster) == control::Yes;
}

DocLoan ToolSetDoc::GetCurParDoc()
{
    return Manager.LendParDoc();
}

void ToolSetDoc::PurgeData(const tWPURGEDATA_tag& what)
{
    if (!what.PollData || !CheckSetManager())
        return;
    if (!Set->DeleteData())
        CheckError(filecode::CannotWrite, GetDataPath());
    if (auto* polling = dynamic_cast<PollingDoc*>(this)) {
        SeqInfo.ClearLastPolled();
        polling->LoadDataSet(0, false);
    }
    if (what.BlankLists)
        PurgeItems();
    Manager.Users().CheckCurrentData(GetMeetingPath() + GetFileName(), GetToolTypeId());
}

// Notes and templates.

void ToolSetDoc::EditFileNote()
{
    if (!NoteEditor)
        NoteEditor = std::make_unique<ChildProcess>();
    if (CheckSetManager())
        Manager.RunNotes(GetNotePath(), *NoteEditor);
}

bool ToolSetDoc::CloseFileNote()
{
    if (!NoteEditor || NoteEditor->CloseProcess())
        return true;
    Manager.App.UserInfo(text::NoteStillOpen);
    return false;
}

bool ToolSetDoc::MakeTemplate(std::string_view path, const MakeTemplateOptions& options)
{
    const std::string staging = Manager.App.GetTempDir();
    if (staging.empty() || !Commit())
        return false;
    EmptyStagingFolder(staging);
    if (!Set->Copy(staging, host::SplitPath(path).Name, false))
        return CheckError(filecode::CannotWrite, staging);
    return !options.Compress || CompressStagingFolder(staging, path);
}

bool ToolSetDoc::BehTemplate(TWindow* parent, std::string& path, tWBEHTEMPLATE_tag& request)
{
    return RunBehTemplates(parent, *this, path, request);
}

bool ToolSetDoc::CritEditTemplate(TWindow* parent, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt)
{
    using Action = tWBEHTEMPLATE_tag::Actions;
    tWBEHTEMPLATE_tag request{.Kind = tWBEHTEMPLATE_tag::Kinds::CriteriaEdit, .OptionLock = true};
    std::string path;
    if (!BehTemplate(parent, path, request) || request.Action == Action::Managed)
        return false;
    return CheckError(request.Action == Action::Load ? loadCritEditBeh(path, criterion, prompt)
                                                     : saveCritEditBeh(path, criterion, prompt),
                      path);
}

// How its screens look.

bool ToolSetDoc::LoadLAFLocal()
{
    LookFeel = _MtgLookFeel;
    return true;
}

std::unique_ptr<Builder> ToolSetDoc::CreateBuilder(int)
{
    return nullptr;
}

bool ToolSetDoc::GetPollScnFontColors(PollScnFonts& fonts, PollScnColors& colors, const tWFONTDESC_tag*& fontTable,
                                      const TColor*& colorTable, bool color) const
{
    defaultPollingFonts(fonts);
    setupPollingColors(colors, LookFeel.Colours);
    return TakeTables(LookFeel, colors, fontTable, colorTable, color);
}

bool ToolSetDoc::GetGraphScnFontColors(GraphBarScnFonts& fonts, GraphBarScnColors& colors,
                                       const tWFONTDESC_tag*& fontTable, const TColor*& colorTable, bool color) const
{
    defaultGraphingFonts(fonts);
    setupGraphingColors(colors, LookFeel.Colours);
    return TakeTables(LookFeel, colors, fontTable, colorTable, color);
}

bool ToolSetDoc::GetGraphScnFontColors(GraphXYScnFonts& fonts, GraphXYScnColors& colors,
                                       const tWFONTDESC_tag*& fontTable, const TColor*& colorTable, bool color) const
{
    defaultGraphingFonts(fonts);
    setupGraphingColors(colors, LookFeel.Colours);
    return TakeTables(LookFeel, colors, fontTable, colorTable, color);
}

bool ToolSetDoc::GetListScnFontColors(ListScnFonts& fonts, ListScnColors& colors, const tWFONTDESC_tag*& fontTable,
                                      const TColor*& colorTable, bool color) const
{
    defaultListFonts(fonts);
    setupListColors(colors, LookFeel.Colours);
    return TakeTables(LookFeel, colors, fontTable, colorTable, color);
}

bool ToolSetDoc::GetTopicScnFontColors(AgnScnFonts& fonts, AgnScnColors& colors, const tWFONTDESC_tag*& fontTable,
                                       const TColor*& colorTable, bool color) const
{
    defaultTopicFonts(fonts);
    setupTopicColors(colors, LookFeel.Colours);
    return TakeTables(LookFeel, colors, fontTable, colorTable, color);
}
