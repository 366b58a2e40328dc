#pragma once
// The labels of a record as they are shown, polled, printed or exported: with their placeholders filled in, or as plain
// text. Each function takes a record that has labels and changes it, or its copy: subVar(stem), subVar(stem, shown).

#include "records/agenda.h"
#include "records/poll_kind.h"
#include "records/question.h"
#include "records/roster.h"
#include "records/settings.h"

#include <string>
#include <string_view>
#include <vector>

namespace labels {

template <class Change>
void ForEach(tWSTEM0x01_tag& stem, Change change)
{
    change(stem.Text);
}
template <class Change>
void ForEach(tWCHOICE0x04_tag& choice, Change change)
{
    change(choice.KeyLabels);
}
template <class Change>
void ForEach(tWPROMPT0x01_tag& prompt, Change change)
{
    change(prompt.Text);
}
template <class Change>
void ForEach(tWQUESTION0x01_tag& question, Change change)
{
    change(question.Stem.Text);
    change(question.Choice.KeyLabels);
    change(question.Prompt.Text);
}
template <class Change>
void ForEach(tWAGNTOPIC0x01_tag& topic, Change change)
{
    change(topic.Text);
}
template <class Change>
void ForEach(tWDSPTITLE_tag& title, Change change)
{
    change(title.Text);
}
template <size_t Size, class Change>
void ForEach(TextField<Size>& label, Change change) // of an axis, for instance
{
    change(label);
}

struct Placeholder
{
    std::string Find; // in any letter case
    std::string By;
};
std::vector<Placeholder> Variables();
std::vector<Placeholder> Keys(const tWCHOICE0x04_tag& choice);

// One after the other. A label without any of them keeps its bytes.
std::string Filled(std::string_view label, size_t fieldSize, const std::vector<Placeholder>& placeholders);
std::string Plain(std::string_view label);
// The other way: what a person reads as this text, braces and backslashes too.
std::string FromPlain(std::string_view plain, size_t fieldSize = std::string::npos);

template <class Record>
void Fill(Record& record, const std::vector<Placeholder>& placeholders)
{
    ForEach(record, [&](auto& label) { label = Filled(label, sizeof label, placeholders); });
}

} // namespace labels

// "@v1@" to "@v16@": the variables of the open meeting.
template <class Record>
void subVar(Record& record)
{
    labels::Fill(record, labels::Variables());
}
template <class Record>
void subVar(const Record& record, Record& shown)
{
    shown = record;
    subVar(shown);
}

// "@l@" and "@h@": the lowest and highest key. "@0@" to "@10@" are the keys themselves, "@hide0@" to "@hide10@"
// nothing.
inline void subMaxKey(tWCHOICE0x04_tag& choice)
{
    labels::Fill(choice, labels::Keys(choice));
}
inline void subMaxKey(tWQUESTION0x01_tag& question)
{
    labels::Fill(question.Prompt, labels::Keys(question.Choice));
    subMaxKey(question.Choice);
}
template <class Record>
void subMaxKey(const Record& record, Record& shown)
{
    shown = record;
    subMaxKey(shown);
}

// As people see it: with the keys of a scale, and the meeting's variables.
inline tWQUESTION0x01_tag ShownQuestion(tWQUESTION0x01_tag question)
{
    if (question.Choice.Kind == pollkind::MaximumKey)
        subMaxKey(question);
    subVar(question);
    return question;
}

inline tWPROMPT0x01_tag ShownPrompt(tWPROMPT0x01_tag prompt, const tWCHOICE0x04_tag& choice)
{
    if (choice.Kind == pollkind::MaximumKey)
        labels::Fill(prompt, labels::Keys(choice));
    subVar(prompt);
    return prompt;
}

inline void subOverlapGroup(tWSTEM0x01_tag& stem, std::string_view subgroup)
{
    labels::Fill(stem, {{"@subgroup@", std::string(subgroup)}});
}
inline void subOverlapGroup(tWQUESTION0x01_tag& question, std::string_view subgroup)
{
    subOverlapGroup(question.Stem, subgroup);
}

inline void subParName(tWCHOICE0x04_tag& choice, const tWPARTICIPANT0x02_tag& participant)
{
    labels::Fill(choice, {{"@name@", participant.Name.Str()}});
}
inline void subParName(tWQUESTION0x01_tag& question, const tWPARTICIPANT0x02_tag& participant)
{
    subParName(question.Choice, participant);
}

template <class Record>
void stripRtf(Record& record)
{
    labels::ForEach(record, [](auto& label) { label = labels::Plain(label); });
}
template <class Record>
void stripRtf(const Record& record, Record& plain)
{
    plain = record;
    stripRtf(plain);
}
