/*
 * Runs the sheet in which templates are saved, loaded and managed, for the open tool or for one
 * topic of an agenda. RunSheet builds the pages on a common base that knows the kind of template
 * shown. Loading expands the archive into a temporary folder and hands that to TemplateLoader; the
 * path of the new tool comes back through Made. Notes of a template are edited in an expanded copy
 * of their own, which is packed into the archive again when another template is chosen or the page
 * is left.
 */
#include "info/toolfiles/templates/tool_templates.h"

#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/child_process.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/archive/compressor.h"
#include "info/toolfiles/templates/template_loader.h"
#include "info/toolfiles/templates/template_page.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "platform/host/files/files.h"
#include "records/agenda.h"

#include <utility>

namespace {

namespace dialog {
constexpr uint32_t Load = 1924, Save = 1925, Manage = 1926;
}
namespace text {
constexpr uint32_t Caption = 19660, ReplaceSet = 17670, CloseNotes = 48035;
}
constexpr uint32_t KindBox = 7218, LoadName = 7232, WithToolsBox = 7250, AgendaFrame = 7253, WholeAgenda = 7254;
constexpr uint32_t OneTopic = 7255, NotesButton = 3005;

constexpr THelpContext Help[] = {
    {8110000, 0, dialog::Save},
    {8110100, 0, dialog::Load},
    {8110200, 0, dialog::Manage},
    {8110035, 0, NotesButton},
    {8110120, 0, KindBox},
    {8110221, 0, TemplatePage::ActionBox},
    {8110111, 0, LoadName},
    {8110012, 0, TemplatePage::ListId},
    {8110011, 0, TemplatePage::SaveName},
    {8110041, 0, WholeAgenda},
    {8110211, 0, TemplatePage::ManageName},
    {8110042, 0, OneTopic},
    {8110051, 0, WithToolsBox},
};

using Role = ShelfPage::Role;

// A template that lies expanded while somebody edits its notes.
class TemplateNotes
{
public:
    bool Open(MtgDocManager& manager, const std::string& archive, int tool)
    {
        // Only the first call expands. A later one runs the editor on the same copy, so that text
        // not packed yet is kept.
        if (Archive.empty()) {
            const auto set = Scratch.Expand(archive) ? TemplateLoader::MainSetIn(Scratch, tool) : nullptr;
            if (!set)
                return false;
            Archive = archive;
            NotePath = set->GetNotePath();
            Before = Note();
        }
        manager.RunNotes(NotePath, Editor);
        return true;
    }

    // False when the editor stays open, or the template could not be written.
    bool Store()
    {
        // The editor has to end before the note is read and compared. Ok tries once more to close
        // it.
        while (!Editor.CloseProcess()) {
            if (BaseApp->UserOkCancel(text::CloseNotes) != control::Ok)
                return false;
        }
        // The archive is written only when the text differs from that at opening, and then with
        // all files of the copy, not the note alone.
        return Note() == Before || Compressor(*BaseApp, Archive, false).Compress(Scratch.Files());
    }

private:
    std::string Note() const
    {
        std::string note;
        host::ReadWholeFile(NotePath, note);
        return note;
    }

    ScratchFolder Scratch;
    ChildProcess Editor;
    std::string Archive, NotePath, Before;
};

class TemplateBase : public TemplatePage
{
public:
    TemplateBase(ZTPropertySheet& sheet, MtgDocManager& manager, const Layout& layout)
        : TemplatePage(sheet, manager, layout, ::Help)
    {
    }

    void SetupWindow() override
    {
        TemplatePage::SetupWindow();
        EnableItem(OneTopic, OffersTopic);
        // Saving starts with the whole agenda, to match ShowsTopic and the name that TemplateSave
        // puts in the field. The other pages start with the topic where one is offered.
        ZTCheck(OffersTopic && Does != Role::Save ? OneTopic : WholeAgenda, true);
    }

protected:
    virtual int Tool() const = 0;
    // The button can stay ticked while another kind of tool is chosen, so the tool is checked too.
    bool IsTopic() const { return Tool() == tool::Agenda && ZTIsChecked(OneTopic); }

    std::string Extension() const override
    {
        return std::string(IsTopic() ? _AgnTpcExt : ToolExtension(Tool(), toolfile::TemplateDefinition));
    }

    void FillList() override
    {
        for (uint32_t id : {AgendaFrame, WholeAgenda, OneTopic})
            ShowItem(id, Tool() == tool::Agenda);
        TemplatePage::FillList();
    }

    // A page overrides the one that fits its role; the other does nothing and answers false.
    bool Save(const std::string&) override { return false; }
    bool Load(const std::string&) override { return false; }

    // Asked each time: loading a template may have closed the one before.
    ToolSetDoc* Doc() const { return Manager.GetCurrentTool(); }

    bool OffersTopic = false;
};

class TemplateSave : public TemplateBase
{
public:
    TemplateSave(ZTPropertySheet& sheet, MtgDocManager& manager)
        : TemplateBase(sheet, manager, {Role::Save, dialog::Save, ListId, SaveName})
    {
        // Relies on an open tool, which RunSheet checks before it makes this page. GetTemplateFile
        // fills OtherName for the topic, and its answer decides whether a topic is offered.
        OffersTopic = Doc()->GetTemplateFile(OtherName);
        OtherName = host::SplitPath(OtherName).Name;
        Name->SetText(host::SplitPath(Doc()->DocPath()).Name);
        ZTCheck(WithToolsBox, true);
        ShowItem(WithToolsBox, Tool() == tool::Agenda);
    }

    void EvCommand(uint32_t id, int code) override
    {
        if (code == notice::Clicked && id == NotesButton && Doc())
            Doc()->EditFileNote();
        else if (code == notice::Clicked && (id == WholeAgenda || id == OneTopic))
            TemplateKindChanged();
        else
            TemplateBase::EvCommand(id, code);
    }

private:
    int Tool() const override { return Doc() ? Doc()->GetToolType() : tool::None; }

    void TemplateKindChanged()
    {
        // A click on the button already chosen must not swap the names. With agenda A and topic T,
        // the first click on the topic shows T and keeps A; a second would otherwise bring A back.
        if (IsTopic() == std::exchange(ShowsTopic, IsTopic()))
            return;
        Name->SetText(std::exchange(OtherName, Name->GetText()));
        // For a topic the box is ticked and locked. Back at the whole agenda it is free again, but
        // still ticked.
        EnableItem(WithToolsBox, !IsTopic());
        if (IsTopic())
            ZTCheck(WithToolsBox, true);
        Refill();
    }

    bool Save(const std::string& name) override
    {
        if (!Doc() || !MayWriteAs(name))
            return false;
        ZTWaitCursor wait;
        return Doc()->MakeTemplate(PathOf(name),
                                   {.WholeAgenda = !IsTopic(), .WithToolFiles = ZTIsChecked(WithToolsBox)});
    }

    std::string OtherName; // of the topic while the agenda's is shown, and the other way round
    bool ShowsTopic = false;
};

// Also the page that manages the templates.
class TemplateLoad : public TemplateBase
{
public:
    TemplateLoad(ZTPropertySheet& sheet, MtgDocManager& manager, const Layout& layout, tWAGNTOPIC0x01_tag* topic)
        : TemplateBase(sheet, manager, layout), Topic(topic), Kinds(this, KindBox, manager,
                                                                    topic   ? topic->Tool
                                                                    : Doc() ? Doc()->GetToolType()
                                                                            : tool::None)
    {
        // The managing page offers topics at all times. The loading page does so only when the
        // open document can take one, and not when the sheet is there to fill a given topic.
        OffersTopic = Does == Role::Manage || (!topic && Doc() && Doc()->CanLoadTemplate());
    }

    std::string Made; // the path of the tool that was loaded last

    void EvCommand(uint32_t id, int code) override
    {
        const bool kind =
            id == KindBox ? code == notice::Selected : code == notice::Clicked && (id == WholeAgenda || id == OneTopic);
        if (kind)
            Refill();
        else if (id == NotesButton && code == notice::Clicked)
            ViewNotes();
        else
            TemplateBase::EvCommand(id, code);
    }

    // The page is not left while notes are still open or could not be written.
    bool KillActive(TNotify& notify) override { return StoreNotes() && TemplateBase::KillActive(notify); }
    bool QueryCancel(TNotify&) override
    {
        StoreNotes();
        return false;
    }

private:
    int Tool() const override { return Kinds.Tool(); }

    void ShowChoice() override
    {
        // Notes of the template chosen before are put away first. If that fails, Notes and NotesOf
        // stay with that template.
        StoreNotes();
        TemplateBase::ShowChoice();
        EnableItem(NotesButton, !Chosen().empty());
    }

    void ViewNotes()
    {
        // Notes of another template must be stored before new ones are opened. For the same
        // template the object is kept and its expanded copy used again.
        if (NotesOf != PathOf(Chosen()) && !StoreNotes())
            return;
        if (!Notes)
            Notes.emplace();
        NotesOf = PathOf(Chosen());
        if (!Notes->Open(Manager, NotesOf, IsTopic() ? tool::None : Tool()))
            Notes.reset();
    }

    bool StoreNotes()
    {
        // True also when there were no notes. After a failure the object stays, so that the edited
        // text is not lost and storing can be tried again.
        if (Notes && Notes->Store())
            Notes.reset();
        return !Notes;
    }

    bool Load(const std::string& newName) override
    {
        const auto target = MakeSetManager(Tool(), Manager.DataFolder(), newName);
        // A topic is not asked about here, since LoadTopic settles the clash of its tool through
        // Resolve.
        if (!IsTopic() && ConfirmReplace(this, Manager.Paths(), *target, text::ReplaceSet) != control::Yes)
            return false;
        const ScratchFolder scratch;
        if (!scratch.Expand(PathOf(Chosen())))
            return false;
        // The loader holds a reference to scratch, which therefore has to outlive it.
        TemplateLoader loader(this, Manager, scratch);
        // Made is left alone, because the topic goes into the agenda that is already open and no
        // other document has to be opened for it.
        if (IsTopic())
            return loader.LoadTopic(newName);
        if (!loader.LoadTool(*target))
            return false;
        Made = target->GetDefPath();
        if (Topic) {
            // From here the caller's topic points to the new tool, with the leading backslash that
            // RenameInTopics also counts on.
            Topic->Tool = int16_t(Tool());
            Topic->OwnFolder = 1;
            Topic->ToolFile = '\\' + newName + target->GetDefExt();
        }
        return true;
    }

    tWAGNTOPIC0x01_tag* const Topic;
    ToolKindBox Kinds;
    std::optional<TemplateNotes> Notes;
    std::string NotesOf; // the template that they belong to
};

// Answers the path of the tool that was made, if any.
std::string RunSheet(TWindow* parent, MtgDocManager& manager, bool withSave, tWAGNTOPIC0x01_tag* topic, bool& applied)
{
    using Page = TemplatePage;
    ZTPropertySheet sheet(parent, text::Caption, {.HelpButton = true});
    // Declared out here because a page has to live until Execute returns, also when it is made
    // inside the condition.
    std::optional<TemplateSave> save;
    if (withSave && manager.GetCurrentTool())
        save.emplace(sheet, manager);
    TemplateLoad load(sheet, manager, {Role::Load, dialog::Load, Page::ListId, LoadName}, topic);
    TemplateLoad manage(sheet, manager, {Role::Manage, dialog::Manage, Page::ListId, Page::ManageName, Page::ActionBox},
                        topic);
    applied = sheet.Execute() == control::Ok;
    return load.Made;
}

} // namespace

bool ToolTemplates(TWindow* parent, MtgDocManager& manager, bool withSave)
{
    bool applied = false;
    const std::string made = RunSheet(parent, manager, withSave, nullptr, applied);
    // This hangs on made and not on applied: a tool that was loaded is opened even if the sheet
    // did not end with Ok.
    const TDocTemplate* kind = made.empty() ? nullptr : manager.TemplateOf(GetToolId(host::SplitPath(made).Ext));
    if (kind && manager.SingleModeOk(*kind, made))
        manager.OpenToolDocument(runmode::Person, made);
    return applied;
}

bool AgnTemplates(TWindow* parent, tWAGNTOPIC0x01_tag& topic, MtgDocManager& manager)
{
    bool applied = false;
    // Ok does not count here, since loading has by then already changed the topic; the caller has
    // to learn of that in either case.
    return !RunSheet(parent, manager, false, &topic, applied).empty();
}
