#include "app/group/views/grp_editors.h"

#include "app/common/commands.h"
#include "app/group/data/group_kinds.h"
#include "app/group/dialogs/logical_group_dialog.h"
#include "app/group/views/grp_commands.h"
#include "app/group/views/grp_items.h"
#include "core/richtext/editor/editor_protocol.h"
#include "info/workspace/commands.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"

namespace menu {
constexpr uint32_t Editor = 316, EditorPopup = 317, Labels = 322, LabelsPopup = 323;
}
namespace topic {
constexpr uint32_t GroupEditor = 3992010;
}
namespace text {
constexpr uint32_t EditorCaption = 18764, LabelsCaption = 18783;
constexpr uint32_t NoPolling = 16040, NoGraph = 18793, NoNames = 18801, NoLabelEditor = 18802;
} // namespace text

namespace {

constexpr uint32_t editorKeys = 315;

constexpr ScaleEditorText fields{.StemId = 4007,
                                 .ChoiceId = 4008,
                                 .PromptId = 4009,
                                 .ItemBehaviors = cmd::GroupBehaviors,
                                 .NoLabelEditor = text::NoLabelEditor,
                                 .GroupKeys = true};

const ToolViews waysBack{
    .NamesView = viewid::Groups, .NoPolling = text::NoPolling, .NoNames = text::NoNames, .NoGraph = text::NoGraph};

} // namespace

GrpEditVw::GrpEditVw(GrpSetDocument& groupSet)
    : KeyLabelEditor(groupSet, waysBack, fields, std::make_unique<GroupItems>(groupSet)), GroupSet(groupSet)
{
    SetMenus(menu::Editor, editorKeys, menu::EditorPopup);
    SetCaptionTxt(text::EditorCaption);
    SetHelpCtxId(topic::GroupEditor);
}

bool GrpEditVw::Find(TMessage& message)
{
    using Self = GrpEditVw;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmEquation, &Self::CeEquation>(cmd::GroupEquation),
        OnEnable<Self, &Self::CeBehaviors>(cmd::GroupBehaviors),
    };
    return Answer(table, *this, message) || KeyLabelEditor::Find(message) || AnswerGrpCommand(*this, GroupSet, message);
}

std::vector<uint32_t> GrpEditVw::GetToolBarIds()
{
    return {cmd::SaveCloseView,
            0,
            cmd::FileNotes,
            0,
            cmd::CheckSpelling,
            cmd::GraphLabels,
            0,
            cmd::FontSizeUp,
            cmd::FontSizeDown,
            0,
            cmd::Advance,
            cmd::MeetingLookFeel,
            cmd::PollingBehaviors,
            cmd::GraphBehaviors,
            cmd::GroupBehaviors,
            0,
            cmd::ShowSample};
}

bool GrpEditVw::IsLogical() const
{
    return IsLogicalGroup(Item.Choice.Kind);
}

void GrpEditVw::CeEquation(TCommandEnabler& enabler)
{
    enabler.Enable(IsLogical() && Labels->GetTextLen() > 0);
}

// The equation of a new group is stored under the id that the next new group gets, so this one is saved at once.
void GrpEditVw::CmEquation()
{
    const int line = Labels->GetLineObjectIndex();
    bool changed = false;
    // Those that are stored must stand at their lines as they are now.
    if (!StoreEditors() || (Item.Id > 0 && !SaveWithoutName()) ||
        !RunLogicalGrpDlg(GroupSet, this, Item.Id, line, Labels->GetLineObjectText(line), changed))
        return;
    if (Item.Name.Empty()) {
        std::string name = DefaultName();
        Items->MendName(name, Item.Kind);
        Item.Name = name;
    }
    if (changed)
        SetModified(true);
    SaveWithoutName();
}

GrpEdtLabelView::GrpEdtLabelView(GrpSetDocument& groupSet) : GrpViewOf(groupSet, std::make_unique<GroupItems>(groupSet))
{
    SetMenus(menu::Labels, menu::Labels, menu::LabelsPopup);
    SetCaptionTxt(text::LabelsCaption);
}
