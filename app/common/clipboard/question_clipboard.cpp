#include "app/common/clipboard/question_clipboard.h"

#include "app/common/clipboard/record_clipboard.h"
#include "core/app/base_app.h"
#include "platform/window/clipboard.h"
#include "records/poll_kind.h"

#include <algorithm>

namespace {

using Questions = std::vector<tWQUESTION0x01_tag>;

Questions FromBlock(const QuestionFormat& format, std::string_view bytes)
{
    BlockReader block(bytes);
    Questions questions;
    const auto accepted = [&](tWQUESTION0x01_tag& question) { return AcceptPasted(question, format.Kinds); };
    if (block.Read(block.Count(), questions) && std::ranges::all_of(questions, accepted))
        return questions;
    TellDamagedClipboard();
    return {};
}

Questions FromText(const QuestionFormat& format, std::string_view text, const tWQUESTION0x01_tag& blank,
                   size_t mostLabels)
{
    const auto sections = ReadMarkedText(text, std::string{mark::Stem, mark::Choices, mark::Prompt});
    if (!sections) {
        BaseApp->SysError(format.NotMarked);
        return {};
    }
    Questions questions;
    for (const ScreenText& screen : ReadScreens(*sections, format.GoesOn)) {
        tWQUESTION0x01_tag& question = questions.emplace_back(blank);
        question.Order = -1;
        question.Name = screen.Stem; // text brings no name
        if (!SetPlainLabel(question.Stem.Text, screen.Stem) ||
            !screen.PutInto(question.Choice, question.Prompt, mostLabels)) {
            BaseApp->UserInfo(clipboard::DoesNotFit);
            return {};
        }
    }
    return questions;
}

} // namespace

std::string QuestionsAsText(std::span<const tWQUESTION0x01_tag> questions, const CopyChoice& choice)
{
    MarkedText text(choice.Marks);
    for (const tWQUESTION0x01_tag& question : questions) {
        if (question.Choice.Kind != pollkind::MaximumKey) {
            text.Mark(mark::Stem);
            text.Label(question.Stem.Text);
        }
        text.Scale(question.Choice, question.Prompt);
        if (choice.Which != CopyChoice::Selected)
            text.Line();
    }
    text.End();
    text.Line();
    return std::move(text.Text);
}

bool CopyQuestions(const QuestionFormat& format, std::span<const tWQUESTION0x01_tag> questions,
                   const CopyChoice& choice)
{
    BlockWriter block;
    block.Count(questions.size());
    for (const tWQUESTION0x01_tag& question : questions)
        block.Add(question);
    return PutOnClipboard(GetString(format.Name), block, QuestionsAsText(questions, choice));
}

bool PasteQuestions(const QuestionFormat& format, const tWQUESTION0x01_tag& blank, size_t mostLabels,
                    const std::function<bool(tWQUESTION0x01_tag&)>& store)
{
    Questions questions;
    if (const auto block = clipboard::Data(GetString(format.Name)))
        questions = FromBlock(format, *block);
    else if (const auto text = BaseApp->PastedText())
        questions = FromText(format, *text, blank, mostLabels);
    return StorePasted(questions, format.NotStored, store);
}
