#include "info/toolfiles/where_am_i.h"

#include "core/util/files/tool_files.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/views/base_view.h"

namespace {

namespace dialog {
constexpr uint32_t Where = 1979;
}
constexpr uint32_t FileLabel = 6590, FileText = 6591, ToolLabel = 6592, ToolText = 6593, ViewLabel = 6594,
                   ViewText = 6595;
constexpr const char* ToolNames[] = {"", "Agenda", "Grouping", "Questions", "List", "Participant roster"};

class WhereAmI : public PathErrorDlg
{
public:
    WhereAmI(TWindow* parent, MtgDocManager& manager)
        : PathErrorDlg(parent, dialog::Where, manager.Paths(), {}), View(manager.GetActiveView())
    {
    }

    void SetupWindow() override
    {
        PathErrorDlg::SetupWindow();
        for (uint32_t label : {FileLabel, ToolLabel, ViewLabel})
            EnableItem(label, View != nullptr);
        if (!View)
            return;
        auto* document = dynamic_cast<ToolSetDoc*>(&View->Document());
        const int kind = document ? document->GetToolType() : tool::None;
        SetItemText(ToolText, kind > tool::None && kind <= tool::Roster ? ToolNames[kind] : "");
        SetItemText(FileText, View->Document().Title());
        SetItemText(ViewText, View->GetPrompt());
    }

private:
    ztbseview* View;
};

} // namespace

void RunWhereAmI(TWindow* parent, MtgDocManager& manager)
{
    WhereAmI(parent, manager).Execute();
}
