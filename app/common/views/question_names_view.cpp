#include "app/common/views/question_names_view.h"

#include "app/polling/commands.h"
#include "info/workspace/commands.h"

QuestionNamesView::QuestionNamesView(PollingDoc& document, const ToolViews& views, const NamesViewText& text,
                                     std::unique_ptr<ScaledItems> items, const CopyDialogText& copyDialog,
                                     const QuestionFormat& format)
    : NamesView(document, views, text, std::move(items)), CopyDialog(copyDialog), Format(format)
{
}

bool QuestionNamesView::Find(TMessage& message)
{
    using Self = QuestionNamesView;
    static constexpr TResponse<Self> table[] = {
        OnEnable<Self, &Self::CeSelection>(cmd::ShowGraph),
    };
    return Answer(table, *this, message) || NamesView::Find(message);
}

bool QuestionNamesView::CopyRecords(CopyMode mode)
{
    const std::optional<CopyChoice> choice = RunCopyDialog(this, CopyDialog, mode);
    const auto questions = choice ? LoadChosen(*choice) : std::nullopt;
    return questions && CopyQuestions(Format, *questions, *choice);
}

void QuestionNamesView::PollSelected()
{
    Route().StartPolling({.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = SelectedId()});
}
