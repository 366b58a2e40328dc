/*
 * Lists the questions of a set by name and starts polls from that list. The list itself comes from
 * the shared names view, which the constructor sets up with the texts, command ids, item source
 * and clipboard format for questions. Messages arrive in Find, which tries the command that takes
 * a question to a group and then hands over to the base. Advance reads the OpenAction of the set
 * to decide between a run through the questions and a poll of the selected one.
 */
#include "app/question/views/qst_names_view.h"

#include "app/common/commands.h"
#include "app/group/group_tool.h"
#include "app/polling/commands.h"
#include "app/question/data/qst_clipboard.h"
#include "app/question/dialogs/conv_qst_dialog.h"
#include "app/question/views/qst_commands.h"
#include "app/question/views/qst_items.h"
#include "core/app/base_app.h"
#include "info/workspace/commands.h"
#include "info/workspace/requests.h"
#include "records/poll_kind.h"

namespace menu {
constexpr uint32_t Questions = 191, QuestionsPopup = 193;
}
namespace topic {
constexpr uint32_t Questions = 2992000;
}
namespace text {
constexpr uint32_t Caption = 19310, NoSample = 19316, Empty = 19317, FormatName = 19356;
constexpr uint32_t OutOfStep = 16088, NotInFile = 16089;
constexpr uint32_t NothingToPoll = 19329, NoOpenAction = 19337, DeleteWithVotes = 19338, Untagged = 44013,
                   OnlyKeyLabels = 44030, TooManyAnswers = 44039;
} // namespace text

namespace {

constexpr NamesViewText names{.Outline = {.Saved = vn::QuestionSaved,
                                          .ClipboardFormat = text::FormatName,
                                          .Delete = text::ReallyDeleteItem,
                                          .DeleteWithVotes = text::DeleteWithVotes,
                                          .OutOfStep = text::OutOfStep,
                                          .NotInFile = text::NotInFile,
                                          .Untagged = text::Untagged},
                              .TitleId = 5205,
                              .ListId = 5204,
                              .NoSample = text::NoSample,
                              .Empty = text::Empty,
                              .ItemBehaviors = cmd::QuestionBehaviors,
                              .NewFromTemplate = cmd::NewFromTemplate,
                              .KeepAsTemplate = cmd::KeepAsTemplate};

} // namespace

QstNamesVw::QstNamesVw(QstSetDocument& document)
    : QstViewOf(document, names, std::make_unique<QstItems>(document), QstCopyDialog, QstClipboardFormat)
{
    // The same id under which MakeQstView creates this view.
    QueryId = viewid::Questions;
    SetMenus(menu::Questions, menu::Questions, menu::QuestionsPopup);
    SetCaptionTxt(text::Caption);
    SetHelpCtxId(topic::Questions);
}

std::vector<uint32_t> QstNamesVw::GetToolBarIds()
{
    // The zeros are no commands; they part the ids into groups.
    return {cmd::CloseDocument,
            cmd::SaveCloseView,
            0,
            cmd::PurgeFile,
            cmd::FileNotes,
            0,
            cmd::NewRecord,
            cmd::EditRecord,
            cmd::GraphLabels,
            cmd::NewFromTemplate,
            0,
            cmd::MoveRecordUp,
            cmd::MoveRecordDown,
            0,
            cmd::Advance,
            cmd::TurboQuestion,
            cmd::GoHome,
            0,
            cmd::PollingBehaviors,
            cmd::GraphBehaviors,
            0,
            cmd::ShowGraph};
}

bool QstNamesVw::Find(TMessage& message)
{
    using Self = QstNamesVw;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmToGroup, &Self::CeSelection>(cmd::QuestionToGroup),
    };
    // The base is asked only when the table has no answer, so an entry here goes before a base
    // handler for the same command.
    return Answer(table, *this, message) || QstViewOf::Find(message);
}

bool QstNamesVw::PasteRecords()
{
    return PasteQuestions(Doc);
}

void QstNamesVw::Advance()
{
    if (!ReadyToAdvance(Doc.HasItems(), text::NothingToPoll))
        return;
    // Series, BySubset and Loop start alike. The action itself is not passed on, so whatever sets
    // them apart has to come from the request that Doc makes. Pick polls the selected question,
    // and PollsSelected in the header must name the same action. A value outside these four starts
    // no poll and tells the user so.
    switch (Behaviors.OpenAction) {
    case qstopen::Series:
    case qstopen::BySubset:
    case qstopen::Loop:
        Route().StartPolling({.ReturnMode = viewmode::Names, .Request = Doc.SeriesRequest(), .ItemId = SelectedId()});
        break;
    case qstopen::Pick:
        PollSelected();
        break;
    default:
        CannotPoll(text::NoOpenAction);
    }
}

void QstNamesVw::CmToGroup()
{
    // Without a selected question the access check is not made at all.
    if (!SelectedName() || !AllowAccess(eAccessLevel::Author))
        return;
    // A copy, so that the id and name given to the dialog do not depend on the list staying as it
    // is.
    const tWPICKEMNAME_tag name = *SelectedName();
    tWQUESTION0x01_tag question;
    if (name.Kind == pollkind::MaximumKey)
        BaseApp->UserInfo(text::OnlyKeyLabels);
    else if (Doc.LoadQuestion(name.Id, question) && !FitsIntoGroup(question.Choice.LabelCount))
        BaseApp->UserInfo(FormatText(GetString(text::TooManyAnswers), {question.Choice.LabelCount}));
    else
        RunConvQstDlg(this, name.Id, name.Name, Doc);
}
