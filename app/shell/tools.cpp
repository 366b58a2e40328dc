#include "app/shell/tools.h"

#include "app/list/list_tool.h"
#include "app/question/question_tool.h"

void RegisterTools(MtgDocManager& manager)
{
    // Agendas

    // Group sets

    // Question sets
    RegisterQuestionTool(manager);

    // Lists
    RegisterListTool(manager);

    // Rosters
}
