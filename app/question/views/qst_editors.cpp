/*
 * Adapts the two shared editors, for labels and for a key range, to the question tool. The
 * template adds menus, a toolbar and the command to take a scale, and reaches the question through
 * QstItems. For a turbo set it also overrides the naming and closing steps, and prepares the
 * sequence in the document so that the question is polled next.
 */
#include "app/question/views/qst_editors.h"

#include "app/common/commands.h"
#include "app/question/dialogs/def_choice_dialog.h"
#include "app/question/views/qst_base_view.h"
#include "app/question/views/qst_commands.h"
#include "app/question/views/qst_items.h"
#include "core/app/base_app.h"
#include "core/richtext/editor/editor_protocol.h"
#include "info/workspace/commands.h"
#include "info/workspace/requests.h"
#include "platform/window/frames/frame.h"

namespace menu {
constexpr uint32_t Editor = 196, EditorPopup = 197;
}
namespace topic {
constexpr uint32_t Labels = 2992010, Range = 2992100;
}
namespace text {
constexpr uint32_t Caption = 19311, NoLabelEditor = 19345, NoPolling = 19363, NoNames = 19364, NoGraph = 19333;
}

namespace {

constexpr uint32_t editorKeys = 195;

constexpr ScaleEditorText fields{.StemId = 5206,
                                 .ChoiceId = 5207,
                                 .PromptId = 5208,
                                 .ItemBehaviors = cmd::QuestionBehaviors,
                                 .NoLabelEditor = text::NoLabelEditor};

// An editor has messages of its own, which say that the question is saved.
const ToolViews waysBack{
    .NamesView = viewid::Questions, .NoPolling = text::NoPolling, .NoNames = text::NoNames, .NoGraph = text::NoGraph};

} // namespace

// The base gets its own QstItems to work on, while Doc keeps the typed document for the turbo
// checks. Only the help topic depends on which base is used.
template <class Base>
QstEditVw<Base>::QstEditVw(QstSetDocument& document)
    : Base(document, waysBack, fields, std::make_unique<QstItems>(document)), Doc(document)
{
    this->SetMenus(menu::Editor, editorKeys, menu::EditorPopup);
    this->SetCaptionTxt(text::Caption);
    this->SetHelpCtxId(std::is_same_v<Base, KeyRangeEditor> ? topic::Range : topic::Labels);
}

template <class Base>
bool QstEditVw<Base>::Find(TMessage& message)
{
    using Self = QstEditVw;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmTakeScale>(cmd::TakeScale),
    };
    // This comes before any handler, since a handler that answers the message ends the chain
    // below. The editor's own table goes first, then the base, and the commands common to the
    // set's views last.
    NoticeWayHome(*this, Doc, message);
    return Answer(table, *this, message) || Base::Find(message) || AnswerQstCommand(*this, Doc, message);
}

template <class Base>
std::vector<uint32_t> QstEditVw<Base>::GetToolBarIds()
{
    return {cmd::SaveCloseView,
            0,
            cmd::FileNotes,
            0,
            cmd::CheckSpelling,
            cmd::GraphLabels,
            cmd::TakeScale,
            cmd::LoadRecordTemplate,
            0,
            cmd::FontSizeUp,
            cmd::FontSizeDown,
            0,
            cmd::Advance,
            0,
            cmd::MeetingLookFeel,
            cmd::PollingBehaviors,
            cmd::GraphBehaviors,
            cmd::QuestionBehaviors,
            0,
            cmd::ShowSample};
}

template <class Base>
bool QstEditVw<Base>::AsksForName() const
{
    return !Doc.IsTurboSet() && Base::AsksForName();
}

template <class Base>
void QstEditVw<Base>::PrepareReturn()
{
    // Other sets keep their sequence as it is. For a turbo set the document is told to poll just
    // this question, by the id that the item has at this moment.
    if (!Doc.IsTurboSet())
        return;
    Doc.SeqInfo.EndFlag = 0;
    Doc.SeqInfo.PollRequest = pollrequest::Single;
    Doc.SeqInfo.PollQuestionId = this->Item.Id;
}

template <class Base>
bool QstEditVw<Base>::ClosesWithoutReturn() const
{
    // Reads the flag from OpenedWith, not from Doc.SeqInfo, where PrepareReturn sets it to 0.
    return Doc.IsTurboSet() && this->OpenedWith.EndFlag;
}

template <class Base>
void QstEditVw<Base>::CmTakeScale()
{
    // The editors are stored first so that the dialog starts from an item holding what was typed;
    // if that fails the dialog does not open. Changes are taken over only when the dialog answers
    // true.
    if (this->StoreEditors() && RunDefChoiceDlg(this, Doc, this->Item))
        this->TakeChanges();
}

// The members are defined in this source file, so another base needs its own line here or its
// users will not link.
template class QstEditVw<KeyLabelEditor>;
template class QstEditVw<KeyRangeEditor>;
