#pragma once
// The records of version 4, as its files hold them. A record that nothing was read into has its defaults.

#include <cstdint>
#include <cstring>
#include <string_view>

// A text of fixed width in the DOS code page: filled up with blanks, all zero when empty, and not closed.
template <size_t Size>
struct [[gnu::packed]] DosField
{
    char Bytes[Size] = {};

    DosField() = default;
    DosField(const char* text) { AsVBString(text); }

    std::string_view AsCString() const { return {Bytes, strnlen(Bytes, Size)}; } // with its blanks
    std::string_view Whole() const { return {Bytes, Size}; }
    void AsVBString(std::string_view text)
    {
        std::memset(Bytes, text.empty() ? 0 : ' ', Size);
        text.copy(Bytes, Size);
    }
};
using DosName = DosField<25>;
using DosFileName = DosField<12>;

// Items and scales.

struct [[gnu::packed]] tDSTEMSET_tag
{
    DosFileName Name;
    int16_t Count = 0, HighestId = 0;
};
using tDCHOICESET_tag = tDSTEMSET_tag;
static_assert(sizeof(tDSTEMSET_tag) == 16);

struct [[gnu::packed]] tDSTEM_tag
{
    int16_t Id = 0;
    DosName Name;
    int16_t Unused27 = 1;
    int16_t Active = 1, Order = 0;
    int16_t Value33 = 0;
    int16_t Category = 0;
    DosField<256> Text;
};
static_assert(sizeof(tDSTEM_tag) == 293);

struct [[gnu::packed]] tDCHOICE_tag
{
    int16_t Id = 0;
    DosName Name;
    int16_t Active = 1, Order = 0;
    int16_t ZeroKey = 0, HighestKey = 1;
    int16_t LabelCount = 0;
    int16_t Unused37 = 1;
    int16_t CorrectChoice = -1; // from 0
    int16_t Kind = 0;
    DosField<512> KeyLabels; // backslashes part them
    DosField<64> BarLabels;
};
static_assert(sizeof(tDCHOICE_tag) == 619);

struct [[gnu::packed]] tDPROMPT_tag
{
    int16_t Value = 2;
    DosField<64> Text;
};

struct [[gnu::packed]] DosChoicePrompt : tDCHOICE_tag
{
    tDPROMPT_tag Prompt;
};
static_assert(sizeof(DosChoicePrompt) == 685);

// Questions.

struct [[gnu::packed]] tDQMDSET_tag
{
    int16_t Unused0[2] = {};
    DosField<256> Title;
    int16_t HighestId = 0, Count = 0;
    uint8_t Unused264[100] = {};
};
static_assert(sizeof(tDQMDSET_tag) == 364);

struct [[gnu::packed]] tDQMDREC_tag
{
    int16_t Id = 0;
    DosName Name;
    int16_t StemId = 0, ChoiceId = 0; // 0 or less: none
    int16_t Value31 = -1;
    int16_t Active = 1, Order = 0;
    int16_t Unused37[5] = {};
};
static_assert(sizeof(tDQMDREC_tag) == 47);

// In memory only.
struct tDQUESTION_tag
{
    int16_t Id = -1;
    DosName Name;
    tDSTEM_tag Stem = {.Id = -1};
    tDCHOICE_tag Choice = {.Id = -1};
    int16_t Order = 0, Value = -1;
    tDPROMPT_tag Prompt;
    int16_t Active = 1;
};

// Styles say how a tool polls (P) and how it shows graphs (G). What their values mean is known to the tables that
// carry them over.
struct [[gnu::packed]] tDQMDPSTYLE_tag
{
    int16_t Values0[17] = {3, 0, 0, 0, 0, -1, 0, 1, 1, 0, 0, 3, 0, 3, 2, 4, 1};
    DosField<12> Text34;
    DosField<64> Text46;
    int16_t Values110[6] = {};
};
struct [[gnu::packed]] tDQMDGSTYLE_tag
{
    tDSTEM_tag Title = {.Active = 0};
    int16_t Values293[7] = {0, 0, 1, 0, 0, 1, 0};
    int16_t Value307 = 1;
    int16_t Values309[10] = {};
};
static_assert(sizeof(tDQMDPSTYLE_tag) == 122 && sizeof(tDQMDGSTYLE_tag) == 329);

// Lists.

struct [[gnu::packed]] tDLMDSET_tag
{
    int16_t Unused0[2] = {};
    DosField<256> Title;
    int16_t Value260 = 0, Value262 = 0;
    uint8_t Unused264[136] = {};
};
static_assert(sizeof(tDLMDSET_tag) == 400);

struct [[gnu::packed]] tDLMDPSTYLE_tag
{
    int16_t Values0[4] = {1};
    tDSTEM_tag Title = {.Active = 0};
    int16_t Values301[5] = {1, 0, 0, 0, 1};
    int16_t Value311 = 1;
    int16_t Values313[14] = {0, 0, 0, 0, 0, 2, 2, 0, 0, 0, 1, 0, 2, 1};
    DosField<12> Text341, Text353;
    int16_t Values365[6] = {};
};
struct [[gnu::packed]] tDLMDGSTYLE_tag
{
    tDSTEM_tag Title = {.Active = 0};
    tDPROMPT_tag Prompts[2];
    int16_t Values425[10] = {0, 0, 0, 0, 0, 2, 0, 0, 1, 0};
    int16_t Value445 = 2;
    int16_t Values447[12] = {0, 0, 0, 0, 0, 0, 1};
};
static_assert(sizeof(tDLMDPSTYLE_tag) == 377 && sizeof(tDLMDGSTYLE_tag) == 471);

// Groups.

struct [[gnu::packed]] tDGMDSET_tag
{
    int16_t Unused0[2] = {};
    DosField<256> Title;
    int16_t Count = 0, HighestId = 0;
    uint8_t Unused264[52] = {};
};
static_assert(sizeof(tDGMDSET_tag) == 316);

struct [[gnu::packed]] tDGROUP_tag
{
    int16_t Id = 0;
    DosName Name;
    tDSTEM_tag Stem = {.Id = -1};
    tDCHOICE_tag Choice = {.Id = -1}; // the subgroups
    tDPROMPT_tag Prompt = {.Value = 0};
    int16_t Overlaps = 0;
    int16_t Active = 0, Order = 0;
    int16_t Unused1011[5] = {};
};
static_assert(sizeof(tDGROUP_tag) == 1021);

struct [[gnu::packed]] tDGMDPSTYLE_tag
{
    int16_t Values0[4] = {3};
    tDSTEM_tag Exclusive = {.Active = 0, .Text = "Which of the following subgroups BEST describes you?"};
    tDSTEM_tag Overlapping = {.Active = 0, .Text = "Are you a member of the @subgroup@ subgroup?"};
    int16_t Values594[14] = {0, -1, 0, 0, 3, 2, -1};
};
struct [[gnu::packed]] tDGMDGSTYLE_tag
{
    int16_t Values[14] = {0, 0, 1, 1};
};
static_assert(sizeof(tDGMDPSTYLE_tag) == 622 && sizeof(tDGMDGSTYLE_tag) == 28);

struct [[gnu::packed]] tDWEIGHTDEF_tag
{
    int16_t Id = 0;
    uint8_t Weights[66] = {};
};
static_assert(sizeof(tDWEIGHTDEF_tag) == 68);

// Rosters.

struct [[gnu::packed]] tDPARSET_tag
{
    int16_t Unused0[2] = {};
    DosField<256> Title;
    int16_t Method = 0, Universe = 0, Count = 0, CreatedCount = 0;
    uint8_t Unused268[40] = {};
};
static_assert(sizeof(tDPARSET_tag) == 308);

struct [[gnu::packed]] tDPARNAME_tag
{
    int16_t Id = 0;
    DosName Name;
    int16_t Active = 0, Weight = 0;
};
static_assert(sizeof(tDPARNAME_tag) == 31);

struct [[gnu::packed]] tDPARSTYLES_tag
{
    int16_t Id = 0;
    DosName Name;
    tDPROMPT_tag Prompt = {.Value = 0};
    int16_t Values93[10] = {};
};
static_assert(sizeof(tDPARSTYLES_tag) == 113);

struct [[gnu::packed]] tDPARSETDATAHEADER_tag
{
    int16_t Unused0 = 0, Count = 0, Unused4 = 0;
    DosFileName Name;
};
struct [[gnu::packed]] tDPARDATA_tag
{
    int16_t Id = 0, Value = 0;
};
static_assert(sizeof(tDPARSETDATAHEADER_tag) == 18 && sizeof(tDPARDATA_tag) == 4);

// Agendas.

using tDAGNSET_tag = tDGMDSET_tag;

struct [[gnu::packed]] tDAGNS_tag
{
    int16_t Id = 0;
    DosName Name;
    tDSTEM_tag Stem;
    uint8_t Unused320[262] = {};
    int16_t Ticked = 0;
    int16_t Unused584[2] = {};
    DosFileName ToolFile;
    uint8_t Unused600[14] = {};
};
static_assert(sizeof(tDAGNS_tag) == 614);

struct [[gnu::packed]] tDAGNGSTYLE_tag
{
    tDSTEM_tag Title = {.Unused27 = 0, .Active = 0};
    uint8_t Unused293[21] = {}; // some files have another byte behind it
};
static_assert(sizeof(tDAGNGSTYLE_tag) == 314);

// Votes and their statistics.

struct [[gnu::packed]] tDQMDDATAFILEHEADER_tag
{
    DosFileName Roster;
    DosFileName Unused12[3];
    int16_t Width = 0; // votes in every record
};
struct [[gnu::packed]] tDQMDDISPLAYFILEHEADER_tag
{
    DosFileName Roster;
    DosFileName Unused12[3];
    int16_t Participants = 0;
};
static_assert(sizeof(tDQMDDATAFILEHEADER_tag) == 50 && sizeof(tDQMDDISPLAYFILEHEADER_tag) == 50);

struct [[gnu::packed]] tDQMDDATARECORDHEADER_tag
{
    int16_t ItemId = 0;
    int16_t CriterionId = 0; // 0 where the tool has none
    int16_t Flags = 0;
    int16_t Run = 0; // from 1
};
using tDQMDDISPLAYRECORDHEADER_tag = tDQMDDATARECORDHEADER_tag;
static_assert(sizeof(tDQMDDATARECORDHEADER_tag) == 8);

struct [[gnu::packed]] tDGRAPHSTATS_tag
{
    static constexpr int Groups = 10;
    int16_t Value0 = 0, Kind = 0, Lowest = 0, Highest = 0;
    int32_t Counts[Groups][14] = {};
    int32_t Responses[Groups] = {}, Sum[Groups] = {}, SumOfSquares[Groups] = {};
    float Average[Groups] = {}, Deviation[Groups] = {}, LargestDeviation[Groups] = {}, Diversity[Groups] = {};
};

struct [[gnu::packed]] DosDisplayRecord : tDQMDDISPLAYRECORDHEADER_tag
{
    tDGRAPHSTATS_tag Statistics;
};
static_assert(sizeof(DosDisplayRecord) == 856);

struct [[gnu::packed]] tDGMDDATAFILEHEADER_tag
{
    DosFileName Roster, Unused12;
    int16_t Width = 0;
    int16_t Unused26[2] = {};
};
struct [[gnu::packed]] tDGMDDATARECORDHEADER_tag
{
    int16_t ItemId = 0, Flags = 0, Run = 0;
    int16_t Unused6[12] = {};
};
static_assert(sizeof(tDGMDDATAFILEHEADER_tag) == 30 && sizeof(tDGMDDATARECORDHEADER_tag) == 30);
