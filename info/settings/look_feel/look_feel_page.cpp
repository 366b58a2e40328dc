/*
 * Gives the pages of the look-and-feel sheet their common behaviour: showing the shared copy,
 * noting what was edited, and loading or saving templates. Refresh carries values from Copy to the
 * controls; the pages write edits back to Copy and call Edited, which tells the sheet what its
 * Store has to save. A page with a part marks that part, one without marks the shared definitions.
 * In a tool, the part's flag decides whether its controls can be edited.
 */
#include "info/settings/look_feel/look_feel_page.h"

#include "core/app/base_app.h"
#include "core/util/meanwhile.h"
#include "info/datafiles/base/file_codes.h"
#include "info/settings/look_feel/look_feel_files.h"
#include "info/toolfiles/templates/behavior_templates.h"
#include "info/workspace/manager/mtg_doc_manager.h"

#include <utility>

namespace {

namespace text {
constexpr uint32_t TemplateFailed = 17148;
}
constexpr uint32_t LocalBox = 7458, TemplateButton = 3021;

} // namespace

LAFPage::LAFPage(MtgLAFPropDlg& sheet, uint32_t templateId, const LookPart* part, uint32_t toolHelpId)
    : ZTPropertyPage(sheet, templateId), Owner(sheet), Copy(sheet.Copy),
      Part(part), Rows{{8120030, 0, LocalBox}, {8991020, 0, TemplateButton}}
{
    if (Owner.Doc)
        HelpId = toolHelpId;
}

void LAFPage::SetupWindow()
{
    ZTPropertyPage::SetupWindow();
    ShowItem(LocalBox, Owner.Doc != nullptr);
}

bool LAFPage::Find(TMessage& message)
{
    using Self = LAFPage;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmLocal>(LocalBox),
        OnCommand<Self, &Self::CmTemplate>(TemplateButton),
    };
    return Answer(table, *this, message) || ZTPropertyPage::Find(message);
}

bool LAFPage::SetActive(TNotify& notify)
{
    if (!Part && !Owner.Manager.AllowAccess(eAccessLevel::Administrator, &Owner))
        notify.GoToPage = dialog::LookColours;
    else
        Refresh();
    return true;
}

bool LAFPage::Apply(TNotify&)
{
    // The pages of a property sheet are told of Apply one by one. Only the one that shows stores,
    // so Store runs once for them all.
    return Owner.CurrentPage() != this || Owner.Store();
}

void LAFPage::Refresh()
{
    const Meanwhile showing(Showing, true);
    if (Part) {
        ZTCheck(LocalBox, Copy.*Part->Local);
        EnableItem(TemplateButton, IsEditable());
    }
    TransferToControls();
}

void LAFPage::Edited()
{
    if (Part)
        Owner.ChangedParts.insert(Part);
    else
        Owner.DefinitionsChanged = true;
    Changed();
}

void LAFPage::EnableItems(std::initializer_list<uint32_t> ids, bool on)
{
    for (uint32_t id : ids)
        EnableItem(id, on);
}

void LAFPage::AddHelp(uint32_t topic, std::initializer_list<uint32_t> ids)
{
    for (uint32_t id : ids)
        Rows.push_back({topic, 0, id});
}

void LAFPage::CmLocal()
{
    // Only the flag changes here. The part's values stay in Copy, and Store takes the meeting's in
    // their place while the flag is off.
    Copy.*Part->Local = ZTIsChecked(LocalBox);
    Edited();
    Refresh();
}

void LAFPage::CmTemplate()
{
    using Actions = tWBEHTEMPLATE_tag::Actions;
    tWBEHTEMPLATE_tag request{.Caption = Owner.TemplateCaption};
    std::string path;
    if (!CanClose() || !RunTemplates(this, path, request, Owner.Doc) || request.Action == Actions::Managed)
        return;
    const int code =
        request.Action == Actions::Load ? LoadTemplate(path, request.Option) : SaveTemplate(path, request.Option);
    if (code != filecode::Done)
        DoMessage(text::TemplateFailed, {path});
}

int LAFPage::LoadTemplate(const std::string& path, bool whole)
{
    tWMTGLOOKFEEL0x05_tag stored;
    const int code = LoadLookFeel(Owner.Tool, path, stored);
    if (code != filecode::Done)
        return code;
    for (TPropertyPage* one : Owner.Pages()) {
        auto* page = static_cast<LAFPage*>(one);
        if (!page->Part || (!whole && page != this))
            continue;
        CopyFields<tWMTGLOOKFEEL0x05_tag>(Copy, stored, page->Part->Fields);
        // For a meeting the flag stays 0. In a tool, the page that asked becomes the tool's own
        // even if the template's flag is 0; other pages take the template's flag.
        Copy.*page->Part->Local = Owner.Doc && (page == this || stored.*page->Part->Local);
        page->Edited();
    }
    Refresh();
    return code;
}

int LAFPage::SaveTemplate(const std::string& path, bool whole)
{
    return ChangeLookFeel(Owner.Tool, path, [&](tWMTGLOOKFEEL0x05_tag& stored) {
        // With whole, the file takes the entire copy; else ChangeLookFeel keeps what lies outside
        // this part.
        if (whole)
            stored = Copy;
        CopyFields<tWMTGLOOKFEEL0x05_tag>(stored, Copy, Part->Fields);
        stored.*Part->Local = Copy.*Part->Local;
    });
}
