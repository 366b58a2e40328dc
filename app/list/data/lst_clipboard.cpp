/*
 * Copies items and criteria of a list to the clipboard and pastes them back. Copying offers two
 * forms at once: a block of whole records under a named format, and marked text. Pasting prefers
 * the block and turns to the text when there is no block; either way the records are first
 * gathered in a vector and then handed to the document. The copy functions and the block readers
 * have to agree on the order of counts and records.
 */
#include "app/list/data/lst_clipboard.h"

#include "app/common/clipboard/marked_text.h"
#include "app/common/clipboard/record_clipboard.h"
#include "app/list/data/lst_document.h"
#include "core/app/base_app.h"
#include "info/datafiles/tools/stems.h"
#include "platform/window/clipboard.h"
#include "records/poll_kind.h"

namespace dialog {
constexpr uint32_t Copy = 1656;
}
namespace text {
constexpr uint32_t ItemFormat = 19012, CriterionFormat = 19013, NotPasted = 19014, NotMarked = 19015;
constexpr uint32_t DefaultName = 18964;
} // namespace text

namespace {

using Items = std::vector<tWSTEM0x01_tag>;
using Criteria = std::vector<ChoicePrompt>;

// Criteria from a block are checked against these methods; AcceptPasted gets them for each one.
constexpr int16_t methods[] = {pollkind::LabelChoices, pollkind::MaximumKey, pollkind::PairedComparison};

constexpr uint32_t selectedButton = 4544, activeButton = 4545, allButton = 4546, titleCheck = 4547, marksCheck = 4548;
constexpr THelpContext help[] = {
    {.Topic = 1107000, .Control = dialog::Copy}, {.Topic = 1107011, .Control = selectedButton},
    {.Topic = 1107013, .Control = activeButton}, {.Topic = 1107015, .Control = allButton},
    {.Topic = 1107021, .Control = marksCheck},   {.Topic = 1107023, .Control = titleCheck},
};

// A clipboard without text ends quietly; text that ReadMarkedText does not accept is reported
// here, so callers need no message of their own.
std::optional<std::vector<MarkedSection>> SectionsOnClipboard()
{
    const std::optional<std::string> text = BaseApp->PastedText();
    if (!text)
        return std::nullopt;
    auto sections = ReadMarkedText(*text, std::string{mark::Title, mark::Items, mark::Choices, mark::Prompt});
    if (!sections)
        BaseApp->SysError(text::NotMarked);
    return sections;
}

Items ItemsOfBlock(std::string_view bytes)
{
    BlockReader block(bytes);
    Items items;
    if (!block.Read(block.Count(), items))
        TellDamagedClipboard();
    for (tWSTEM0x01_tag& item : items)
        AcceptPasted(item);
    return items;
}

Items ItemsOfText(ListSetDocument& document, std::span<const MarkedSection> sections)
{
    const std::optional<ListText> list = ReadList(sections, mark::Items);
    if (!list) {
        BaseApp->UserInfo(clipboard::DoesNotFit);
        return {};
    }
    // The title is saved at once, before the items, and does not depend on whether these are
    // stored later.
    if (list->Title) {
        document.Behaviors.ListTitle = *list->Title;
        document.SaveLAFLocal();
    }
    Items items;
    for (const TextField<1024>& line : list->Lines) {
        defaultStem0x01(items.emplace_back(), -1);
        items.back().Text = line;
    }
    return items;
}

Criteria CriteriaOfBlock(std::string_view bytes)
{
    BlockReader block(bytes);
    // The first count is that of the prompts, the second that of the choices before them.
    // CopyCriteria writes them equal.
    const int count = block.Count(), beforePrompts = block.Count();
    std::vector<tWCHOICE0x04_tag> choices;
    std::vector<tWPROMPT0x01_tag> prompts;
    // Each prompt needs the choice at its index, hence no more prompts than choices; choices
    // beyond them are dropped.
    bool sound = count <= beforePrompts && block.Read(beforePrompts, choices) && block.Read(count, prompts);
    Criteria criteria;
    for (size_t i = 0; sound && i < prompts.size(); ++i) {
        // One criterion that is not accepted ends the loop and discards the whole block.
        sound = AcceptPasted(choices[i], prompts[i], methods);
        criteria.push_back({choices[i], prompts[i]});
    }
    if (sound)
        return criteria;
    TellDamagedClipboard();
    return {};
}

Criteria CriteriaOfText(ListSetDocument& document, std::vector<MarkedSection> sections)
{
    ChoicePrompt blank;
    defaultChoice0x04(blank, blank.Prompt, -1);
    document.InitCritDefaults(blank, pollkind::LabelChoices);
    blank.Order = -1;
    // `sections` is a copy of the caller's, so stem sections can be taken out before ReadScreens
    // sees them.
    std::erase_if(sections, [](const MarkedSection& section) { return section.Mark == mark::Stem; });
    Criteria criteria;
    for (const ScreenText& screen : ReadScreens(sections, LabelGoesOn::WhenIndented)) {
        // The new criterion counts towards the number in its own name: with 4 criteria in the
        // list, the first new one gets 5 and the next 6, as nothing is stored until all are read.
        ChoicePrompt& criterion = criteria.emplace_back(blank);
        if (!screen.PutInto(criterion, criterion.Prompt, MostLabelsOf(blank))) {
            BaseApp->UserInfo(clipboard::DoesNotFit);
            return {};
        }
        // Text brings no name, and neither the list of criteria nor a graph could tell it from others.
        criterion.Name = GetString(text::DefaultName) + std::to_string(document.GetCritCount() + std::ssize(criteria));
    }
    return criteria;
}

} // namespace

const CopyDialogText LstItemsCopyDialog{.Dialog = dialog::Copy,
                                        .Selected = selectedButton,
                                        .Active = activeButton,
                                        .All = allButton,
                                        .Marks = marksCheck,
                                        .Title = titleCheck,
                                        .TitleForCopy = true,
                                        .CutText = "Cut only &selected item",
                                        .Help = help};

// Uses the same dialog as the items, so the words of its buttons are replaced, and it sets no
// TitleForCopy, since CriteriaAsText writes no title.
const CopyDialogText LstCriteriaCopyDialog{
    .Dialog = dialog::Copy,
    .Selected = selectedButton,
    .Active = activeButton,
    .All = allButton,
    .Marks = marksCheck,
    .Title = titleCheck,
    .CutText = "Cut only &selected criterion",
    .CopyTexts = {"Copy only &selected criterion", "Copy all &active criteria", "Co&py all criteria"},
    .Help = help};

std::string ItemsAsText(std::span<const tWSTEM0x01_tag> items, std::string_view title, const CopyChoice& choice)
{
    MarkedText text(choice.Marks);
    if (choice.Title)
        text.Title(title);
    text.Mark(mark::Items);
    for (const tWSTEM0x01_tag& item : items)
        text.Label(item.Text);
    text.EndList(choice.Which == CopyChoice::Selected);
    return std::move(text.Text);
}

std::string CriteriaAsText(std::span<const ChoicePrompt> criteria, const CopyChoice& choice)
{
    MarkedText text(choice.Marks);
    for (const ChoicePrompt& criterion : criteria)
        text.Scale(criterion, criterion.Prompt);
    text.EndList(choice.Which == CopyChoice::Selected);
    return std::move(text.Text);
}

bool CopyItems(std::span<const tWSTEM0x01_tag> items, std::string_view title, const CopyChoice& choice)
{
    BlockWriter block;
    // The count has to come first, as ItemsOfBlock reads it to know how many records follow.
    block.Count(items.size());
    for (const tWSTEM0x01_tag& item : items)
        block.Add(item);
    return PutOnClipboard(GetString(text::ItemFormat), block, ItemsAsText(items, title, choice));
}

bool CopyCriteria(std::span<const ChoicePrompt> criteria, const CopyChoice& choice)
{
    BlockWriter block;
    block.Count(criteria.size());
    block.Count(criteria.size());
    // Taken as the choice record alone, so the prompt is not written here; all prompts follow
    // after all choices, the way CriteriaOfBlock reads them.
    for (const tWCHOICE0x04_tag& criterion : criteria)
        block.Add(criterion);
    for (const ChoicePrompt& criterion : criteria)
        block.Add(criterion.Prompt);
    return PutOnClipboard(GetString(text::CriterionFormat), block, CriteriaAsText(criteria, choice));
}

bool PasteItems(ListSetDocument& document)
{
    Items items;
    // A block that is there but yields no items does not lead to the text.
    if (const auto block = clipboard::Data(GetString(text::ItemFormat)))
        items = ItemsOfBlock(*block);
    else if (const auto sections = SectionsOnClipboard())
        items = ItemsOfText(document, *sections);
    if (items.empty())
        return false;
    if (document.SaveStemArray(items, Which::All))
        return true;
    TellNotStored(text::NotPasted);
    return false;
}

bool PasteCriteria(ListSetDocument& document)
{
    Criteria criteria;
    if (const auto block = clipboard::Data(GetString(text::CriterionFormat)))
        criteria = CriteriaOfBlock(*block);
    else if (const auto sections = SectionsOnClipboard())
        criteria = CriteriaOfText(document, *sections);
    // Criteria go to the document one by one and with Tell::Nobody, unlike items, which PasteItems
    // stores in a single call.
    return StorePasted(criteria, text::NotPasted, [&](ChoicePrompt& criterion) {
        return document.SaveCritRecord(criterion, criterion.Prompt, Side::After, KeepPlace::No,
                                       ListSetDocument::Tell::Nobody);
    });
}
