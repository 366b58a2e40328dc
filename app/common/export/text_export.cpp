#include "app/common/export/text_export.h"

#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/files/names.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/item_letters.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/toolfiles/export_file.h"
#include "platform/host/files/paths.h"
#include "records/votes.h"

#include <algorithm>
#include <charconv>
#include <utility>

namespace text {
constexpr uint32_t NotWritten = 44003, NoFileName = 44004, Exporting = 44053;
} // namespace text

namespace {

constexpr char quote = '"';

} // namespace

TextExport::TextExport(const tWEXPSETTINGS_tag& settings, std::vector<tWPARTICIPANT0x02_tag> roster)
    : Settings(settings), Roster(std::move(roster)), Between(ExportDelimiter(settings.Format))
{
    std::erase_if(Roster, [](const tWPARTICIPANT0x02_tag& one) { return one.Id < 0; });
    std::ranges::stable_sort(Roster, {}, [](const tWPARTICIPANT0x02_tag& one) -> int { return one.Id; });
    ForgetVoters();
}

void TextExport::ForgetVoters()
{
    Voted.assign(Roster.empty() ? 0 : size_t(Roster.back().Id) + 1, false);
}

void TextExport::MarkVoters(std::span<const int16_t> votes)
{
    for (size_t position = 0; position < std::min(votes.size(), Voted.size()); ++position)
        if (votes[position] != NoVote)
            Voted[position] = true;
}

std::vector<int> TextExport::Positions() const
{
    std::vector<int> positions;
    for (const tWPARTICIPANT0x02_tag& one : Roster) {
        const bool leftOut = (Settings.VotersOnly && !Voted[size_t(one.Id)]) ||
                             (Settings.WeightedOnly && !one.Weight) || (Settings.ActiveOnly && !one.Active) ||
                             (Settings.SelectedOnly && !one.Selected);
        if (!leftOut)
            positions.push_back(int(one.Id));
    }
    return positions;
}

void TextExport::NextField()
{
    if (std::exchange(InLine, true))
        Text += Between;
}

TextExport& TextExport::Field(std::string_view text)
{
    if (text.find_first_of(std::string{Between, quote, '\r', '\n'}) != text.npos)
        return Quoted(text);
    NextField();
    Text += text;
    return *this;
}

TextExport& TextExport::Field(int number)
{
    NextField();
    char digits[12];
    Text.append(digits, std::to_chars(std::begin(digits), std::end(digits), number).ptr);
    return *this;
}

TextExport& TextExport::Quoted(std::string_view text)
{
    NextField();
    Text += quote;
    for (char c : text)
        Text.append(c == quote ? 2 : 1, c == '\r' ? '\n' : c); // a line break; alone, it would end the row for many
    Text += quote;
    return *this;
}

void TextExport::EndLine()
{
    Text += "\r\n";
    InLine = false;
}

void TextExport::Line(std::string_view text)
{
    Text += text;
    EndLine();
}

void TextExport::Heading(uint32_t text)
{
    EndLine();
    Line(GetString(text));
}

void TextExport::WriteParticipants(uint32_t heading)
{
    if (!HasRoster() || !(Settings.Names || Settings.Weights))
        return;
    const std::vector<int> positions = Positions();
    Line(GetString(heading));
    Field(int(positions.size())).EndLine();
    for (const tWPARTICIPANT0x02_tag& one : Roster) {
        if (!std::ranges::binary_search(positions, int(one.Id)))
            continue;
        Field(one.Id + 1).Field();
        if (Settings.Names)
            Field(one.Name.View());
        if (Settings.Weights)
            Field(int(one.Weight));
        EndLine();
    }
}

void TextExport::WriteVotes(std::span<const Column> columns)
{
    Field("P").Field();
    for (const Column& column : columns) {
        NextField();
        Text += createFamilyLetterBar(column.Place);
    }
    EndLine();
    for (int position : Positions()) {
        Field(position + 1).Field();
        for (const Column& column : columns)
            Field(size_t(position) < column.Votes.size() ? column.Votes[size_t(position)] : NoVote);
        EndLine();
    }
}

void TextExport::WriteKeyLabels(const tWCHOICE0x04_tag& choice, KeyRange keys)
{
    tWCHOICE0x04_tag plain = choice;
    plain.KeyLabels = ExportedLabel(choice.KeyLabels);
    const std::vector<std::string> labels = getChoiceLabels(plain, keys.Low, keys.High);
    const std::vector<std::string> bars = getChoiceBarLabels(plain, keys.Low, keys.High);
    for (size_t i = 0; i < labels.size(); ++i)
        Field(keys.Low + int(i)).Quoted(labels[i]).Quoted(bars[i]).EndLine();
}

std::string ExportedLabel(std::string_view label)
{
    return labels::Plain(labels::Filled(label, std::string::npos, labels::Variables()));
}

bool RunTextExport(std::string_view folder, std::string_view name, TextExport& out, uint32_t done,
                   const std::function<bool()>& write)
{
    if (name.empty() || name.find_first_of(_NameChars) != name.npos) {
        BaseApp->DoMessage(text::NoFileName, MsgType::Error, {name});
        return false;
    }
    const std::string path =
        host::JoinPath(folder, std::string(name) + std::string(ExportExtension(out.Settings.Format)));
    const std::optional<bool> append = AskToAppend(BaseApp->MainWindow(), path);
    if (!append)
        return false;

    ZTWaitMessage wait(BaseApp->MainWindow(), GetString(text::Exporting));
    if (!write())
        return false;
    const bool stored = StoreExport(path, out.Text, *append);
    wait.KillMessage();
    BaseApp->DoMessage(stored ? done : text::NotWritten, stored ? MsgType::Information : MsgType::Error, {path});
    return stored;
}
