#pragma once
// Votes as a text that spreadsheets and statistics programs read. A tool puts its sections together from what is here;
// the whole is written at the end, so that a failure leaves the file as it was.

#include "core/util/meeting/choice_keys.h"
#include "info/toolfiles/export_dialogs.h"
#include "records/roster.h"

#include <functional>
#include <span>
#include <string>
#include <vector>

class TextExport
{
public:
    // A participant's id is the position of their votes.
    TextExport(const tWEXPSETTINGS_tag& settings, std::vector<tWPARTICIPANT0x02_tag> roster);

    const tWEXPSETTINGS_tag Settings;
    std::string Text;

    // Who is exported. Mark the voters of every exported column before anything is written.
    bool HasRoster() const { return !Roster.empty(); }
    int RosterCount() const { return int(Roster.size()); }
    void MarkVoters(std::span<const int16_t> votes);
    void ForgetVoters();
    std::vector<int> Positions() const; // of those who pass the filters

    // A line, field by field: `Field(3).Field().Field(name).EndLine()`. A field is quoted where it has to be.
    TextExport& Field(std::string_view text = {});
    TextExport& Field(int number);
    TextExport& Quoted(std::string_view text); // in any case
    void EndLine();
    void Line(std::string_view text); // as it stands
    void Heading(uint32_t text);      // an empty line, then that text
    char Delimiter() const { return Between; }

    // Their names and weights, as far as the settings want them.
    void WriteParticipants(uint32_t heading);

    // The line of letters, then a line for each participant. Who lies beyond a column has no vote in it.
    struct Column
    {
        int Place; // gives the letter
        std::span<const int16_t> Votes;
    };
    void WriteVotes(std::span<const Column> columns);

    // A line for each key: its number, its label and that of its bar. Takes the stored scale.
    void WriteKeyLabels(const tWCHOICE0x04_tag& choice, KeyRange keys);

private:
    void NextField();

    std::vector<tWPARTICIPANT0x02_tag> Roster;
    std::vector<bool> Voted; // by position
    char Between;
    bool InLine = false;
};

// A stored label as it is exported: variables filled in, without formatting.
std::string ExportedLabel(std::string_view label);

// Asks whether a file that exists shall be appended to, lets `write` fill the text behind a wait message, stores it
// in the folder and tells `done`. False: cancelled, or failed and told; `write` tells its own failures.
bool RunTextExport(std::string_view folder, std::string_view name, TextExport& out, uint32_t done,
                   const std::function<bool()>& write);
