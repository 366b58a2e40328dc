#include "app/common/clipboard/marked_text.h"

#include "core/util/meeting/choice_keys.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/strings.h"
#include "info/datafiles/tools/text_substitution.h"
#include "records/poll_kind.h"

#include <algorithm>
#include <ranges>

namespace {

constexpr std::string_view lineEnd = "\r\n";
constexpr std::string_view knownMarks = "SCPTIAE";
constexpr std::string_view screenOrder = "SCP";

std::vector<std::string> SplitLines(std::string_view text)
{
    std::vector<std::string> lines;
    while (!text.empty()) {
        const size_t end = std::min(text.find_first_of(lineEnd), text.size());
        lines.emplace_back(text.substr(0, end));
        text.remove_prefix(end);
        text.remove_prefix(text.starts_with(lineEnd) ? lineEnd.size() : std::min<size_t>(1, text.size()));
    }
    return lines;
}

char MarkOf(std::string_view line)
{
    line = line.substr(0, line.find_last_not_of(" \t") + 1); // a spreadsheet fills the row with tabs
    return line.size() == 2 && line[0] == '#' && knownMarks.find(line[1]) != knownMarks.npos ? line[1] : 0;
}

// A line that was broken between two words goes on with a blank.
void GoOn(std::string& text, std::string_view line)
{
    if (!text.empty() && !line.empty() && text.back() != ' ' && line.front() != ' ')
        text += ' ';
    text += line;
}

std::string Joined(const std::vector<std::string>& lines)
{
    std::string text;
    for (const std::string& line : lines)
        GoOn(text, line);
    return text;
}

bool BeginsSmall(std::string_view text)
{
    return text.front() >= 'a' && text.front() <= 'z';
}

// A list all in small letters is one label a line, too.
bool GoesOn(std::string_view label, std::string_view line, LabelGoesOn rule)
{
    return rule == LabelGoesOn::WhenIndented ? line.front() == ' ' || line.front() == '\t'
                                             : BeginsSmall(line) && !BeginsSmall(label);
}

std::vector<std::string> ReadLabels(const std::vector<std::string>& lines, LabelGoesOn rule)
{
    std::vector<std::string> labels;
    for (const std::string& line : lines) {
        if (_isBlank(line))
            continue;
        if (!labels.empty() && GoesOn(labels.back(), line, rule))
            GoOn(labels.back(), line);
        else
            labels.push_back(line);
    }
    return labels;
}

std::vector<std::string> LabelLines(const tWCHOICE0x04_tag& plain)
{
    if (plain.Kind == pollkind::MaximumKey)
        return {plain.KeyLabels.Str()};
    if (plain.Kind == pollkind::PairedComparison) {
        const auto [first, second] = getChoiceLabelsCompare(plain);
        return {first, second};
    }
    const KeyRange keys = getMinMaxKey(plain);
    std::vector<std::string> labels = getChoiceLabels(plain, keys.Low, keys.High);
    labels.resize(std::min(labels.size(), size_t(std::max<int>(plain.LabelCount, 0))));
    return labels;
}

} // namespace

void MarkedText::Mark(char what)
{
    if (Marks)
        Line(std::string{'#', what});
}

void MarkedText::Line(std::string_view plain)
{
    for (char c : plain)
        Text += c == '\r' || c == '\n' ? ' ' : c;
    Text += lineEnd;
}

void MarkedText::Label(std::string_view label)
{
    Line(labels::Plain(labels::Filled(label, std::string::npos, labels::Variables())));
}

void MarkedText::Title(std::string_view label)
{
    Mark(mark::Title);
    Line(labels::Plain(label));
    Line();
}

void MarkedText::Scale(const tWCHOICE0x04_tag& choice, const tWPROMPT0x01_tag& prompt)
{
    tWCHOICE0x04_tag plain;
    subVar(choice, plain);
    stripRtf(plain);
    Mark(mark::Choices);
    for (const std::string& label : LabelLines(plain))
        Line(label);
    if (labels::Plain(prompt.Text).empty())
        return;
    Mark(mark::Prompt);
    Label(prompt.Text);
}

void MarkedText::End()
{
    if (Marks)
        Text += {'#', mark::End};
}

void MarkedText::EndList(bool ofOne)
{
    if (ofOne)
        Mark(mark::End);
    else
        End();
}

std::optional<std::vector<MarkedSection>> ReadMarkedText(std::string_view text, std::string_view marks)
{
    std::vector<MarkedSection> sections;
    for (std::string& line : SplitLines(text)) {
        if (const char found = MarkOf(line))
            sections.push_back({found, {}});
        else if (!sections.empty())
            sections.back().Lines.push_back(std::move(line));
    }
    const bool wanted = std::ranges::any_of(sections, [&](auto& one) { return marks.find(one.Mark) != marks.npos; });
    while (!sections.empty() && sections.back().Mark != mark::End)
        sections.pop_back();
    if (!wanted || sections.empty())
        return std::nullopt;
    sections.pop_back();
    return sections;
}

std::optional<ListText> ReadList(std::span<const MarkedSection> sections, char what)
{
    ListText list;
    bool fits = true;
    for (const MarkedSection& section : sections) {
        if (section.Mark == mark::Title && !section.Lines.empty())
            fits &= SetPlainLabel(list.Title.emplace(), section.Lines.front());
        if (section.Mark != what)
            continue;
        for (const std::string& line : section.Lines)
            if (!_isBlank(line))
                fits &= SetPlainLabel(list.Lines.emplace_back(), line);
    }
    return fits ? std::optional(list) : std::nullopt;
}

void AddLine(std::string& text, std::string_view line)
{
    if (!text.empty() && !line.empty())
        text += '\n';
    text += line;
}

bool ScreenText::PutInto(tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt, size_t mostLabels) const
{
    std::string labels;
    for (const std::string& label : Labels | std::views::take(mostLabels))
        AddLine(labels, label);
    const bool fits = SetPlainLabel(choice.KeyLabels, labels) && SetPlainLabel(prompt.Text, Prompt);

    choice.LabelCount = int16_t(std::ranges::count(labels::Plain(choice.KeyLabels), '\n') + 1);
    choice.ZeroKey = choice.ZeroKey != 0;
    choice.LowestKey = int16_t(1 - choice.ZeroKey);
    choice.HighestKey = int16_t(choice.LabelCount - choice.ZeroKey);
    return fits;
}

std::vector<ScreenText> ReadScreens(std::span<const MarkedSection> sections, LabelGoesOn rule)
{
    std::vector<ScreenText> screens;
    size_t before = screenOrder.npos;
    for (const MarkedSection& section : sections) {
        const size_t rank = screenOrder.find(section.Mark);
        if (rank != screenOrder.npos && (before == screenOrder.npos || rank <= before))
            screens.emplace_back();
        before = rank;
        if (section.Mark == mark::Stem)
            screens.back().Stem = Joined(section.Lines);
        else if (section.Mark == mark::Choices)
            screens.back().Labels = ReadLabels(section.Lines, rule);
        else if (section.Mark == mark::Prompt)
            screens.back().Prompt = Joined(section.Lines);
    }
    return screens;
}
