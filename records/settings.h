#pragma once
// What is set for a whole meeting: show modes, graph texts, variables, sounds, subsets.

#include "records/text_field.h"

#include <cstdint>

// The bars of the main window in one mode; each 1 shown, 0 hidden.
struct [[gnu::packed]] ShowBars
{
    uint8_t MenuBar = 0;
    uint8_t ToolBar = 0;
    uint8_t EditBar = 0;
    uint8_t AtTop = 0; // tool bar and edit bars; 0: at the bottom
    uint8_t Caption = 0;
    uint8_t StatusBar = 0;
    uint8_t Unused = 0;
};

struct [[gnu::packed]] tWAPPMODE0x01_tag
{
    int16_t Version = 0;
    ShowBars Design;
    uint8_t DesignMaximised = 0; // document windows; in show time they always are
    uint8_t SingleWindow = 0;
    uint8_t SingleTool = 0;
    uint8_t SingleDesignFile = 0;
    uint8_t SingleEditor = 0;
    uint8_t DisplayNotice = 0; // views are told when the display changes
    uint8_t MainWindow = 0;    // 2 maximised, 1 normal, 0 minimised
    uint8_t Unused16[21] = {};
    ShowBars Showtime;
    uint8_t Unused44[6] = {};
    uint8_t PointerStays = 0; // the rest of the pointer's fields apply when it is 0
    uint8_t Unused51[3] = {};
    uint8_t PointerToCorner = 0;
    uint8_t Unused55[16] = {};
    uint8_t ConfirmExit = 0;
    uint8_t Unused72[2] = {};
    int16_t PointerWake = 0;  // a hidden pointer shows again beyond 15 + 5 * this pixels
    int16_t PointerDelay = 0; // it hides after 1000 + 250 * this milliseconds
    uint8_t SpellCheckInShowtime = 0;
    uint8_t Unused79[8] = {};
};
static_assert(offsetof(tWAPPMODE0x01_tag, MainWindow) == 15 && offsetof(tWAPPMODE0x01_tag, Showtime) == 37 &&
              offsetof(tWAPPMODE0x01_tag, PointerStays) == 50 && offsetof(tWAPPMODE0x01_tag, PointerToCorner) == 54 &&
              offsetof(tWAPPMODE0x01_tag, ConfirmExit) == 71 && offsetof(tWAPPMODE0x01_tag, PointerWake) == 74 &&
              offsetof(tWAPPMODE0x01_tag, SpellCheckInShowtime) == 78 && sizeof(tWAPPMODE0x01_tag) == 87);

// Positions in tWGRAPHLABELS0x02_tag::labels.
namespace GraphLabel {
enum
{
    Average,
    PercentCorrect,
    ParticipantResponse,
    Frequency,
    Percent,
    Diversity,
    Consensus,
    StandardDeviation,
    Variance,
    All,
    Yes,
    No,
    PressAnyKey,
    Abstain,
    SampleData,
    DataBoxAverage
};
}

struct [[gnu::packed]] tWGRAPHLABELS0x02_tag
{
    int16_t Version = 0;
    TextField<256> Labels[16];
    int16_t UseGraphAverage = 0; // the data box shows the graph's own label for the average
    TextField<256> Variability;
    int16_t UseGraphVariability = 0;
    TextField<256> Responses;
    TextField<256> Abstains;
    TextField<256> Cumulative;
    TextField<256> Unused5126[5];
};
static_assert(offsetof(tWGRAPHLABELS0x02_tag, UseGraphAverage) == 4098 && sizeof(tWGRAPHLABELS0x02_tag) == 6406);

struct [[gnu::packed]] tWDSPTITLE_tag
{
    TextField<1024> Text; // rich text
};
static_assert(sizeof(tWDSPTITLE_tag) == 1024);

// Positions in tWDSPTITLESET0x01_tag::titles.
namespace GraphTitle {
enum
{
    AllPolls,
    AllCriteria,
    PercentCorrect,
    ResponseAllCriteria,
    Results,
    Variability,
    Groups
};
}

struct [[gnu::packed]] tWDSPTITLESET0x01_tag
{
    int16_t Version = 0;
    tWDSPTITLE_tag Titles[7];
    uint8_t GroupTitleFromQuestion = 0;
};
static_assert(sizeof(tWDSPTITLESET0x01_tag) == 7171);

struct [[gnu::packed]] tWVARIABLE_tag
{
    uint8_t Unused0 = 0;
    uint8_t NameChanged = 0;
    TextField<20> Name;
    TextField<50> Value;
};
struct [[gnu::packed]] tWVARIABLESET0x01_tag
{
    int16_t Version = 0;
    tWVARIABLE_tag Variables[16];
};
static_assert(sizeof(tWVARIABLESET0x01_tag) == 1154);

struct [[gnu::packed]] tWSOUND_tag
{
    uint8_t Unused0[2] = {};
    TextField<26> Name;
    TextField<260> Path;
};
struct [[gnu::packed]] tWSOUNDSET0x01_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    tWSOUND_tag Sounds[16];
};
static_assert(sizeof(tWSOUNDSET0x01_tag) == 4612);

struct [[gnu::packed]] tWSUBSETNAME0x02_tag
{
    int16_t Number = 0; // the bit in an item's subsets; people see it one higher
    int16_t Order = 0;
    int16_t Active = 0; // takes part when a tool is polled subset by subset
    TextField<26> Name;
};
static_assert(sizeof(tWSUBSETNAME0x02_tag) == 32);

struct [[gnu::packed]] tWSUBSET0x02_tag
{
    int16_t Version = 0;
    uint8_t LabelChoice = 0; // lists show 0 an item's text, else its second label
    uint8_t Exclusive = 0;   // an item belongs to one subset at most
    int16_t Count = 0;
    tWSUBSETNAME0x02_tag Subsets[16];
};
static_assert(sizeof(tWSUBSET0x02_tag) == 518);

// What a purge deletes and asks; in memory only.
struct tWPURGEDATA_tag
{
    bool PollData = false;
    bool AnonParticipants = false;
    bool BlankLists = false;
    bool NamedParticipants = false;
    bool ConfirmPurge = false;
    bool FixedOption = false;
    bool ConfirmEach = false;
};
static_assert(sizeof(tWPURGEDATA_tag) == 7);
