/*
 * Lets the person pick a template file for settings and hands its path and the wanted action back
 * to the caller. RunTemplates finds the extension from the kind of settings and the document, then
 * runs a sheet with pages to load, save and manage. The pages share one Choice, which refers to
 * the caller's request and path. Answer fills in both when a page is applied, while the option is
 * written at each click.
 */
#include "info/toolfiles/templates/behavior_templates.h"

#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/toolfiles/templates/template_page.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/manager/mtg_doc_manager.h"

#include <utility>

namespace {

namespace dialog {
constexpr uint32_t Load = 1928, Save = 1929, Manage = 1930;
}
namespace text {
constexpr uint32_t Caption = 19660, ReallyDelete = 17910;
}
constexpr uint32_t OptionOn = 7230, OptionOff = 7231, OptionLabel = 7237, OptionBox = 7260;

using Request = tWBEHTEMPLATE_tag;
using Kinds = Request::Kinds;
using Role = ShelfPage::Role;

constexpr THelpContext Help[] = {
    {8210000, 0, dialog::Load},
    {8211000, 0, dialog::Save},
    {8211100, 0, dialog::Manage},
    {8210021, 0, OptionOn},
    {8210022, 0, OptionOff},
    {8210011, 0, TemplatePage::ListId},
    {8211011, 0, TemplatePage::SaveName},
    {8211111, 0, TemplatePage::ManageName},
    {8211121, 0, TemplatePage::ActionBox},
};

// Without a document the kind alone decides. With one, it picks a column in the extensions of the
// document's tool, where graph labels and print labels share the column of the behaviours.
std::string_view ExtensionOf(Kinds kind, ToolSetDoc* document)
{
    if (!document)
        return kind == Kinds::GraphLabels ? _MtgDspTplExt : kind == Kinds::PrintLabels ? _MtgRptTplExt : _MtgBehExt;
    const int column = kind == Kinds::CriteriaEdit    ? toolfile::CriteriaBehaviours
                       : kind == Kinds::PrintSettings ? toolfile::TemplatePrintSettings
                                                      : toolfile::TemplateBehaviours;
    if (const std::string_view extension = ToolExtension(document->GetToolType(), column); !extension.empty())
        return extension;
    // Agendas and rosters have no extension of their own for print settings.
    return _MtgPrnSettingTplExt;
}

// Holds references, so the caller's request and path must outlive the sheet.
struct Choice
{
    Request& Asked;
    std::string& Path;
    std::string Extension;
    bool Answered = false;
};

class BehBasePage : public TemplatePage
{
public:
    BehBasePage(ZTPropertySheet& sheet, MtgDocManager& manager, const Layout& layout, Choice& choice)
        : TemplatePage(sheet, manager, layout, ::Help), Result(choice), Asked(choice.Asked)
    {
        DeleteText = text::ReallyDelete;
    }

    void EvCommand(uint32_t id, int code) override
    {
        // The two buttons are one choice, so a click on either reads OptionOn; the box is read by
        // itself. The other page shows the new value when it comes to the front.
        if (code == notice::Clicked && (id == OptionOn || id == OptionOff || id == OptionBox))
            Asked.Option = ZTIsChecked(id == OptionBox ? OptionBox : OptionOn);
        else
            TemplatePage::EvCommand(id, code);
    }

private:
    std::string Extension() const override { return Result.Extension; }

    void ShowPlace() override
    {
        TemplatePage::ShowPlace();
        if (Does == Role::Manage)
            return;
        // Print settings show the box alone, print labels show neither, and the other kinds show
        // the two buttons with their label.
        const bool print = Asked.Kind == Kinds::PrintSettings;
        for (uint32_t id : {OptionLabel, OptionOn, OptionOff}) {
            ShowItem(id, !print && Asked.Kind != Kinds::PrintLabels);
            EnableItem(id, !Asked.OptionLock);
        }
        ShowItem(OptionBox, print);
        ZTCheck(OptionBox, Asked.Option);
        ZTCheck(Asked.Option ? OptionOn : OptionOff, true);
    }

    // Load and Save replace what was answered before, but Managed counts only as the first answer.
    // Saving A and then renaming B leaves Save with the path of A; renaming B first and then
    // saving A ends the same way.
    bool Answer(Request::Actions action, const std::string& name)
    {
        // The caller has yet to load or save what was applied before.
        if (std::exchange(Result.Answered, true) && action == Request::Actions::Managed)
            return true;
        Asked.Action = action;
        Result.Path = PathOf(name);
        return true;
    }
    // With 0 no question is asked: a file of that name goes to the trash at Apply, before the
    // caller writes the new one. If that fails there is no answer.
    bool Save(const std::string& name) override { return MakeRoomFor(name, 0) && Answer(Request::Actions::Save, name); }
    bool Load(const std::string&) override { return Answer(Request::Actions::Load, Chosen()); }
    bool Manage(FileAction action, const std::string& newName) override
    {
        // A refused or failed action gives no answer, so the caller does not hear of a change that
        // was not made.
        return TemplatePage::Manage(action, newName) && Answer(Request::Actions::Managed, newName);
    }

    Choice& Result;
    Request& Asked;
};

} // namespace

bool RunTemplates(TWindow* parent, std::string& path, tWBEHTEMPLATE_tag& request, ToolSetDoc* document)
{
    MtgDocManager* manager = MtgDocManager::Current();
    if (!manager)
        return false;
    using Page = TemplatePage;
    // Made before the pages, which keep references to it, and so destroyed after them.
    Choice choice{request, path, std::string(ExtensionOf(request.Kind, document))};
    ZTPropertySheet sheet(parent, request.Caption ? request.Caption : text::Caption, {.HelpButton = true});
    BehBasePage load(sheet, *manager, {Role::Load, dialog::Load, Page::ListId, 0}, choice);
    BehBasePage save(sheet, *manager, {Role::Save, dialog::Save, Page::ListId, Page::SaveName}, choice);
    BehBasePage manage(sheet, *manager, {Role::Manage, dialog::Manage, Page::ListId, Page::ManageName, Page::ActionBox},
                       choice);
    // OK alone is not enough: the sheet can also close after a cancelled deletion, with nothing
    // answered.
    return sheet.Execute() == control::Ok && choice.Answered;
}
