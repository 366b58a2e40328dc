/*
 * Runs the look-and-feel sheet for the meeting or for one tool, and saves what it changed. The
 * constructor reads the shared definitions before it adds the pages, which then work on Copy.
 * Store writes the definitions first, then copies the changed parts into the caller's record and
 * hands that on: for a meeting to the tools' files and the manager, for a tool to its document.
 * The marks of what changed are cleared only after their store has succeeded, so a failed one can
 * be tried again.
 */
#include "info/settings/look_feel/look_feel_sheet.h"

#include "core/app/base_app.h"
#include "core/richtext/font_sizes.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/settings.h"
#include "info/settings/look_feel/look_feel_files.h"
#include "info/settings/look_feel/look_feel_page.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/paths.h"

namespace {

namespace text {
constexpr uint32_t Caption = 19801, TemplateCaption = 19802, NotSaved = 17148;
}
// Colours that nobody chooses by themselves.
constexpr int AnswersGround = 10, LikeAnswersGround[] = {12, 14, 15};

std::string DefinitionPath(std::string_view name)
{
    return host::JoinPath(SystemFolder(), std::string(name) + std::string(_DefExt));
}

// A file that is there but cannot be read now is not written over.
template <class Set>
void LoadDefinition(std::string_view name, Set& set, int (*load)(std::string_view, Set&), void (*fill)(Set&),
                    int (*save)(std::string_view, const Set&))
{
    const std::string path = DefinitionPath(name);
    if (load(path, set) == filecode::Done)
        return;
    // The defaults serve the sheet from memory even if they cannot be written, so the answer of
    // save is not needed.
    fill(set);
    if (!_fileExists(path, false))
        save(path, set);
}

template <class Set>
bool SaveDefinition(std::string_view name, const Set& set, int (*save)(std::string_view, const Set&))
{
    const std::string path = DefinitionPath(name);
    if (save(path, set) == filecode::Done)
        return true;
    DoMessage(text::NotSaved, {path});
    return false;
}

// Answers false without a current manager, and no sheet is opened then.
bool Run(tWMTGLOOKFEEL0x05_tag& record, TWindow* parent, ToolSetDoc* document, uint32_t caption,
         uint32_t templateCaption)
{
    MtgDocManager* manager = MtgDocManager::Current();
    return manager &&
           MtgLAFPropDlg(record, parent, *manager, document, caption, templateCaption).Execute() == control::Ok;
}

} // namespace

std::string SystemFolder()
{
    // Nothing is put between the two, so the startup path has to end with a separator.
    return BaseApp->GetStartupPath() + "SYSTEM";
}

MtgLAFPropDlg::MtgLAFPropDlg(tWMTGLOOKFEEL0x05_tag& record, TWindow* parent, MtgDocManager& manager,
                             ToolSetDoc* document, uint32_t caption, uint32_t templateCaption)
    : ZTPropertySheet(parent, caption ? caption : text::Caption, {.HelpButton = true}), Manager(manager), Doc(document),
      Tool(document ? document->GetToolType() : tool::None),
      TemplateCaption(templateCaption ? templateCaption : text::TemplateCaption), Copy(record), Colours(_ScreenColors),
      Record(record)
{
    LoadDefinition(_ClrClsfile, ColourSet, loadClusterSet, defaultColorClusters0x03, saveClusterSet);
    LoadDefinition(_FntClsfile, FontSet, loadClusterSet, defaultFontClusters0x02, saveClusterSet);
    LoadDefinition(_SndClsfile, Sounds, loadSoundSet, defaultSoundSet0x01, saveSoundSet);
    for (ElementKind kind : {ElementKind::Colour, ElementKind::Font}) {
        // An element number from the file must be below the count: with 20 elements, 19 stays and
        // 20 goes.
        for (Cluster& cluster : Clusters(kind).Clusters)
            std::erase_if(cluster.Members, [&](int element) { return element >= CountOf(kind); });
    }

    AddColoursPage(*this);
    AddFontsPage(*this);
    // An agenda gets neither count-down nor sounds; a roster gets only the sounds of the two.
    if (Tool != tool::Agenda && Tool != tool::Roster)
        AddCountDownPage(*this);
    if (Tool != tool::Agenda)
        AddSoundCuesPage(*this);
    if (!Doc) {
        AddClusterPage(*this, ElementKind::Colour);
        AddClusterPage(*this, ElementKind::Font);
        AddSoundSetPage(*this);
    }
}

bool MtgLAFPropDlg::IsClustered(ElementKind kind, int element)
{
    return std::ranges::any_of(Clusters(kind).Clusters,
                               [&](const Cluster& cluster) { return std::ranges::count(cluster.Members, element); });
}

bool MtgLAFPropDlg::Store()
{
    if (!StoreDefinitions())
        return false;
    if (ChangedParts.empty())
        return true;

    for (int element : LikeAnswersGround)
        Copy.Colours[element] = Copy.Colours[AnswersGround];
    // Taken before the loop changes Record, since LetToolsFollow tells by it which tools still had
    // the meeting's values.
    const tWMTGLOOKFEEL0x05_tag before = Record;
    for (const LookPart* part : ChangedParts) {
        // A meeting stores Copy and clears the flag. A tool stores Copy with the flag set or, with
        // it off, the meeting's present values, so the part is filled either way.
        const bool own = Doc && Copy.*part->Local;
        CopyFields<tWMTGLOOKFEEL0x05_tag>(Record, !Doc || own ? Copy : _MtgLookFeel, part->Fields);
        Record.*part->Local = own;
    }
    for (tWFONTDESC_tag& font : Record.Fonts)
        ConvertFontDesc(font);
    _ScreenColors = Colours;
    // From here on Record has changed, and Cancel could not take that back.
    ZTCancelToClose();
    if (!(Doc ? StoreInTool() : StoreInMeeting(before)))
        return false;
    ChangedParts.clear();
    return true;
}

bool MtgLAFPropDlg::StoreDefinitions()
{
    if (!DefinitionsChanged)
        return true;
    ZTCancelToClose();
    // The first failure ends the chain and leaves the flag set; the next Store then writes all
    // three again, including those already written.
    DefinitionsChanged =
        !(SaveDefinition(_ClrClsfile, ColourSet, saveClusterSet) &&
          SaveDefinition(_FntClsfile, FontSet, saveClusterSet) && SaveDefinition(_SndClsfile, Sounds, saveSoundSet));
    return !DefinitionsChanged;
}

bool MtgLAFPropDlg::StoreInMeeting(const tWMTGLOOKFEEL0x05_tag& before)
{
    // A tool file that fails is only reported; the result is that of ApplyLookFeel.
    const std::string failed = LetToolsFollow(Manager.DataFolder(), before, Record);
    if (!failed.empty())
        DoMessage(text::NotSaved, {failed});
    return Manager.ApplyLookFeel();
}

bool MtgLAFPropDlg::StoreInTool()
{
    const bool saved = Doc->SaveLAFLocal();
    if (!saved)
        DoMessage(text::NotSaved, {Doc->GetBehPath()});
    // The views are told even when saving failed, because the record in memory has already
    // changed.
    Doc->NotifyViews(vn::LookFeel);
    return saved;
}

bool RunMtgbeh(tWMTGLOOKFEEL0x05_tag& lookFeel, TWindow* parent)
{
    return Run(lookFeel, parent, nullptr, 0, 0);
}

bool RunToolBehovr(TWindow* parent, ToolSetDoc& document, uint32_t caption, uint32_t templateCaption)
{
    return Run(document.LookFeel, parent, &document, caption, templateCaption);
}
