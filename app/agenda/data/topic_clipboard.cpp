#include "app/agenda/data/topic_clipboard.h"

#include "app/agenda/data/agn_document.h"
#include "app/agenda/data/topic_tools.h"
#include "app/common/clipboard/marked_text.h"
#include "app/common/clipboard/record_clipboard.h"
#include "core/app/base_app.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/topic_notes.h"
#include "platform/window/clipboard.h"

namespace dialog {
constexpr uint32_t CopyTopics = 1560;
}
namespace text {
constexpr uint32_t TopicNotPasted = 18660, TextHasNoTopics = 18661, TopicFormat = 40206;
}

namespace {

using Note = TextField<LongestNote + 1>;

struct Pasted
{
    Topics Records;
    std::vector<Note> Notes; // none for a text
};

constexpr THelpContext copyHelp[] = {
    {.Topic = 4107000, .Control = dialog::CopyTopics},
    {.Topic = 4107011, .Control = 5527},
    {.Topic = 4107013, .Control = 5528},
    {.Topic = 4107015, .Control = 5529},
    {.Topic = 4107021, .Control = 5530},
    {.Topic = 4107023, .Control = 5531},
};
constexpr CopyDialogText copyDialog{.Dialog = dialog::CopyTopics,
                                    .Selected = 5527,
                                    .Active = 5528,
                                    .All = 5529,
                                    .Marks = 5530,
                                    .Title = 5531,
                                    .TitleForCopy = true,
                                    .TitleForCut = true,
                                    .CutText = "Cut only &selected topic",
                                    .Help = copyHelp};

std::optional<Pasted> FromBlock(std::string_view bytes)
{
    BlockReader block(bytes);
    Pasted pasted;
    const int count = block.Count();
    if (block.Read(count, pasted.Records) && block.Read(count, pasted.Notes))
        return pasted;
    TellDamagedClipboard();
    return std::nullopt;
}

std::optional<Pasted> FromText(AgnSetDocument& agenda, std::string_view text)
{
    const auto sections = ReadMarkedText(text, std::string{mark::Topics});
    if (!sections) {
        BaseApp->SysError(text::TextHasNoTopics);
        return std::nullopt;
    }
    const std::optional<ListText> list = ReadList(*sections, mark::Topics);
    if (!list) {
        BaseApp->UserInfo(clipboard::DoesNotFit);
        return std::nullopt;
    }
    if (list->Title) {
        agenda.Behaviors.Title = *list->Title;
        agenda.SaveLAFLocal();
    }
    Pasted pasted;
    for (const TextField<1024>& line : list->Lines) {
        defaultAgnTopic0x01(pasted.Records.emplace_back(), -1);
        pasted.Records.back().Text = line;
    }
    return pasted;
}

} // namespace

std::optional<CopyChoice> RunAgnCopyDlg(TWindow* parent, CopyMode mode)
{
    return RunCopyDialog(parent, copyDialog, mode);
}

bool CopyTopics(AgnSetDocument& agenda, int selectedId, const CopyChoice& choice)
{
    Topics topics = agenda.GetTopics();
    std::erase_if(topics, [&](const Topic& topic) { return !choice.Takes(topic.Id == selectedId, topic.Ticked); });

    BlockWriter block;
    MarkedText text(choice.Marks);
    if (choice.Title)
        text.Title(agenda.Behaviors.Title);
    text.Mark(mark::Topics);
    block.Count(topics.size());
    for (const Topic& topic : topics) {
        block.Add(topic);
        text.Label(topic.Text);
    }
    for (const Topic& topic : topics) {
        std::string note;
        if (!agenda.FetchTopicNote(topic.Id, note))
            return false; // a cut would lose it
        Note field;
        block.Add(field = note);
    }
    text.EndList(choice.Which == CopyChoice::Selected);
    return PutOnClipboard(GetString(text::TopicFormat), block, text.Text);
}

bool PasteTopics(AgnSetDocument& agenda, int place)
{
    std::optional<Pasted> pasted;
    if (const auto block = clipboard::Data(GetString(text::TopicFormat)))
        pasted = FromBlock(*block);
    else if (const auto text = BaseApp->PastedText())
        pasted = FromText(agenda, *text);
    if (!pasted)
        return false;
    size_t next = 0;
    return StorePasted(pasted->Records, text::TopicNotPasted, [&](Topic& topic) {
        AcceptForeignTopic(topic);
        topic.Order = int16_t(place < 0 ? -1 : place + int(next));
        if (!agenda.SaveTopic(topic, Side::After))
            return false;
        if (next < pasted->Notes.size() && !pasted->Notes[next].Empty())
            agenda.StoreTopicNote(topic.Id, pasted->Notes[next].Str());
        ++next;
        return true;
    });
}
