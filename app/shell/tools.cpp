#include "app/shell/tools.h"

#include "app/agenda/agenda_tool.h"
#include "app/group/group_tool.h"
#include "app/list/list_tool.h"
#include "app/question/question_tool.h"
#include "app/roster/roster_tool.h"

void RegisterTools(MtgDocManager& manager)
{
    RegisterAgendaTool(manager);
    RegisterGroupTool(manager);
    RegisterQuestionTool(manager);
    RegisterListTool(manager);
    RegisterRosterTool(manager);
}
