/*
 * Hands the manager one entry for the question tool, with the functions that make its document and
 * its main view. The view's cast relies on the document being the QstSetDocument that MakeDocument
 * returns.
 */
#include "app/question/question_tool.h"

#include "app/question/data/qst_document.h"
#include "app/question/views/qst_views.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"

namespace text {
constexpr uint32_t QuestionSets = 44010;
}

void RegisterQuestionTool(MtgDocManager& manager)
{
    manager.RegisterTool({
        .Tool = tool::Question,
        .Description = text::QuestionSets,
        .MakeDocument = [](MtgDocManager& owner) { return new QstSetDocument(owner); },
        .MakeView =
            [](ToolSetDoc& document) { return MakeQstView(static_cast<QstSetDocument&>(document), viewid::Questions); },
    });
}
