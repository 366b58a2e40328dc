#include "app/group/group_tool.h"

#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_document.h"
#include "app/group/views/grp_views.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"

namespace text {
constexpr uint32_t GroupsFile = 45015;
}

void RegisterGroupTool(MtgDocManager& manager)
{
    manager.RegisterTool({
        .Tool = tool::Group,
        .Description = text::GroupsFile,
        .MakeDocument = [](MtgDocManager& owner) { return new GrpSetDocument(owner); },
        .MakeView =
            [](ToolSetDoc& document) { return MakeGrpView(static_cast<GrpSetDocument&>(document), viewid::Groups); },
    });
}

bool FitsIntoGroup(int answers)
{
    return answers <= MostSubgroups;
}

bool AddGroupFromQuestion(PollingDoc& groupSet, const tWQUESTION0x01_tag& question, std::span<const int16_t> votes,
                          std::string_view roster)
{
    auto* groups = dynamic_cast<GrpSetDocument*>(&groupSet);
    return groups && groups->AddGroupFromQuestion(question, votes, roster);
}
