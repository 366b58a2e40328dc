/*
 * Turns single records of version 4 into today's records: texts, scales, questions, groups,
 * templates, participants and agenda topics. Converters of plain records start from a default
 * record and overwrite what the old one knew, so a field without a counterpart keeps its default.
 * Scales pass through CvtScale; CvtChoice, CvtGroup and the template converters adjust what goes
 * in or comes out, and Join binds a text and a scale into one question. No state is kept between
 * calls.
 */
#include "convert4/engine/definitions.h"

#include "convert4/engine/dos_text.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/choice_templates.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/tools/text_substitution.h"
#include "platform/host/text.h"

namespace {

template <size_t Size>
std::string TextOf(const DosField<Size>& field)
{
    return VBtoCString(field.Whole());
}

template <size_t Size, size_t Room>
void TakeLabel(TextField<Room>& label, const DosField<Size>& field)
{
    // Room is deduced from the label, so the limit is that of today's field and not of the old
    // one.
    label = labels::FromPlain(TextOf(field), Room);
}

void TakeLabels(ChoicePrompt& choice, const tDCHOICE_tag& old, Labels labels)
{
    // LabelCount must be final by now, since it limits the labels taken from both blocks.
    choice.KeyLabels = CvtChoiceTextBlock(old.KeyLabels.Whole(), choice.LabelCount, labels);
    choice.BarLabels = CvtChoiceShortLabels(old.BarLabels.Whole(), choice.LabelCount);
}

// As it stands, whatever its kind.
ChoicePrompt CvtScale(const tDCHOICE_tag& old, const tDPROMPT_tag& prompt)
{
    constexpr int keys = 10;
    ChoicePrompt choice;
    defaultChoice0x04(choice, choice.Prompt, old.Id);
    choice.Name = TextOf(old.Name);
    choice.Active = old.Active;
    choice.Order = old.Order;
    choice.ZeroKey = old.ZeroKey;
    choice.HighestKey = old.HighestKey;
    choice.LabelCount = old.LabelCount;
    choice.Kind = old.Kind;
    // The bit lies one above the key's number: key 0 gives 2, key 3 gives 16, key 10 gives 2048.
    // Any other number, such as -1, leaves the default mask.
    if (old.CorrectChoice >= 0 && old.CorrectChoice <= keys)
        choice.CorrectKeys = static_cast<int16_t>(1 << (old.CorrectChoice + 1));
    TakeLabels(choice, old, Labels::OfKeys);
    TakeLabel(choice.Prompt.Text, prompt.Text);
    return choice;
}

tWQUESTION0x01_tag Join(const tWSTEM0x01_tag& stem, const ChoicePrompt& choice)
{
    tWQUESTION0x01_tag question;
    defaultQuestion0x01(question, -1);
    question.Stem = stem;
    question.Choice = choice;
    question.Prompt = choice.Prompt;
    question.Kind = choice.Kind;
    return question;
}

} // namespace

int16_t KindOf(int oldKind)
{
    return oldKind == 0 ? pollkind::LabelChoices : static_cast<int16_t>(oldKind);
}

tWSTEM0x01_tag CvtStem(const tDSTEM_tag& old)
{
    tWSTEM0x01_tag stem;
    defaultStem0x01(stem, old.Id);
    stem.Name = TextOf(old.Name);
    stem.Active = old.Active;
    stem.Order = old.Order;
    stem.Unused36 = old.Value33;
    stem.Subsets = static_cast<uint32_t>(old.Category);
    TakeLabel(stem.Text, old.Text);
    return stem;
}

ChoicePrompt CvtChoice(const DosChoicePrompt& old)
{
    constexpr int scoreBars = 12;
    ChoicePrompt choice = CvtScale(old, old.Prompt);
    choice.Kind = KindOf(old.Kind);
    // Pairs are answered with key 1 or 2, while the twelve labels belong to the bars. CvtScale has
    // already cut the labels by the old count, so they are taken again once LabelCount is 12.
    if (choice.Kind == pollkind::PairedComparison) {
        choice.LowestKey = 1;
        choice.HighestKey = 2;
        choice.LabelCount = scoreBars;
        TakeLabels(choice, old, Labels::OfTwoSides);
    }
    return choice;
}

tWQMDREC0x01_tag CvtQuestion(const tDQMDREC_tag& old, int16_t kind)
{
    tWQMDREC0x01_tag record;
    defaultQmdRec0x01(record, old.Id);
    record.Name = TextOf(old.Name);
    record.StemId = old.StemId;
    record.ChoiceId = old.ChoiceId;
    record.Unused34 = old.Value31;
    record.Active = old.Active;
    record.Order = old.Order;
    record.Kind = kind;
    return record;
}

tWQUESTION0x01_tag CvtGroup(const tDGROUP_tag& old)
{
    // The changes go into a copy, before CvtScale reads it: -1 keeps CvtScale from marking a
    // correct key, and a count of 12 becomes 9 for the labels and the highest key alike. With 9
    // labels or fewer, HighestKey stays as it was.
    tDCHOICE_tag subgroups = old.Choice;
    subgroups.Kind = old.Overlaps ? pollkind::OverlappingGroups : pollkind::ExclusiveGroups;
    subgroups.CorrectChoice = -1;
    if (subgroups.LabelCount > MostSubgroups)
        subgroups.LabelCount = subgroups.HighestKey = MostSubgroups;
    tWQUESTION0x01_tag group = Join(CvtStem(old.Stem), CvtScale(subgroups, old.Prompt));
    group.Id = old.Id;
    group.Name = TextOf(old.Name);
    group.Active = old.Active;
    group.Order = old.Order;
    return group;
}

tWTEMPLATERECORD0x02_tag CvtQuestionTemplate(const tDSTEM_tag& stem, const DosChoicePrompt& choice)
{
    // This takes CvtScale and not CvtChoice, so a kind of 0 is handed on as 0 and paired
    // comparisons keep their old keys and counts.
    tWQUESTION0x01_tag question = Join(CvtStem(stem), CvtScale(choice, choice.Prompt));
    question.Name = question.Choice.Name;
    tWTEMPLATERECORD0x02_tag record;
    CvtQstTemplate(question, record);
    return record;
}

tWTEMPLATERECORD0x02_tag CvtCriterionTemplate(const DosChoicePrompt& choice)
{
    ChoicePrompt criterion = CvtScale(choice, choice.Prompt);
    tWTEMPLATERECORD0x02_tag record;
    CvtCritTemplate(criterion, criterion.Prompt, record);
    return record;
}

Participants CvtRoster(const tDPARSET_tag& oldSet, std::span<const tDPARNAME_tag> old, tWPARSET0x02_tag& set)
{
    // The larger number wins: a universe of 5 with 3 names gives five participants with ids 0 to 4
    // and addresses 1 to 5. The last two are active, with weight 1.
    Participants participants(std::max<ptrdiff_t>(oldSet.Universe, std::ssize(old)));
    for (size_t i = 0; i < participants.size(); ++i) {
        const tDPARNAME_tag from = i < old.size() ? old[i] : tDPARNAME_tag{.Active = 1, .Weight = 1};
        tWPARTICIPANT0x02_tag& participant = participants[i];
        defaultParticipant0x02(participant);
        participant.Id = participant.Order = static_cast<int16_t>(i);
        participant.Name = TextOf(from.Name);
        participant.Port = 1;
        participant.Address = static_cast<int16_t>(i + 1);
        participant.Active = from.Active;
        participant.Weight = from.Weight;
    }
    defaultParset0x02(set);
    set.Method = oldSet.Method;
    set.Universe = set.Count = static_cast<int16_t>(participants.size());
    set.CreatedCount = oldSet.CreatedCount;
    set.Untitled = 0;
    return participants;
}

tWAGNTOPIC0x01_tag CvtTopic(const tDAGNS_tag& old, int place)
{
    tWAGNTOPIC0x01_tag topic;
    defaultAgnTopic0x01(topic, place + 1);
    topic.Order = static_cast<int16_t>(place);
    topic.Name = TextOf(old.Name);
    TakeLabel(topic.Text, old.Stem.Text);
    topic.Ticked = old.Ticked;
    // DetermineFileType rewrites `file`, so it must run before ToolFile is put together.
    std::string file = DosFileNameOf(old.ToolFile.Whole());
    topic.Tool = static_cast<int16_t>(DetermineFileType(file));
    topic.ToolFile = file.empty() ? file : '\\' + file;
    return topic;
}

int DetermineFileType(std::string& path)
{
    // Without a dot this is the length of the path, so substr yields an empty piece instead of
    // throwing.
    const size_t dot = std::min(path.rfind('.'), path.size());
    for (int id = tool::Agenda; id <= tool::Roster; ++id) {
        const std::string_view old = _CrvDOSTable[id][toolfile::Definition];
        // Compares as many characters as the old extension has; whatever follows them is dropped
        // when the new extension is put on.
        if (host::SameNoCase(path.substr(dot, old.size()), old)) {
            path = path.substr(0, dot) + std::string(ToolExtension(id, toolfile::Definition));
            return id;
        }
    }
    return tool::None;
}
