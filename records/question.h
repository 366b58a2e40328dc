#pragma once
// Questions: the index of a question set, a whole question, and how the question tool behaves.

#include "records/choice.h"
#include "records/stem.h"

struct [[gnu::packed]] tWQMDSET0x01_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    int16_t HighestId = 0;
    int16_t Count = 0;
    int16_t Untitled = 0;
    uint8_t Unused10[204] = {};
};
static_assert(sizeof(tWQMDSET0x01_tag) == 214);

struct [[gnu::packed]] tWQMDREC0x01_tag
{
    int16_t Version = 0;
    int16_t Id = 0;
    TextField<26> Name;
    int16_t StemId = 0;   // 0 or less: none
    int16_t ChoiceId = 0; // 0 or less: none
    int16_t Unused34 = 0;
    int16_t Active = 0;
    int16_t Order = 0;
    int16_t Kind = 0; // a copy of the choice's
    uint32_t Subsets = 0;
    uint8_t Unused46[10] = {};
};
static_assert(sizeof(tWQMDREC0x01_tag) == 56);

// A question with its text, scale and prompt. Stored split over three files.
struct [[gnu::packed]] tWQUESTION0x01_tag
{
    int16_t Version = 0;
    int16_t Id = 0;
    TextField<26> Name;
    tWSTEM0x01_tag Stem;
    tWCHOICE0x04_tag Choice;
    int16_t Order = 0;
    int16_t Unused2806 = 0;
    tWPROMPT0x01_tag Prompt;
    int16_t Active = 0;
    int16_t Kind = 0; // a copy of the choice's
    uint32_t Subsets = 0;
};
static_assert(offsetof(tWQUESTION0x01_tag, Choice) == 1358 && offsetof(tWQUESTION0x01_tag, Prompt) == 2808 &&
              offsetof(tWQUESTION0x01_tag, Subsets) == 3072 && sizeof(tWQUESTION0x01_tag) == 3076);

struct [[gnu::packed]] tWQMDPREFIX_tag
{
    int16_t Order = 0;
    int16_t Id = 0;
    int16_t Active = 0;
    int16_t StemId = 0;
};
static_assert(sizeof(tWQMDPREFIX_tag) == 8);

struct [[gnu::packed]] tWQUESTPREFIX_tag
{
    int16_t Order = 0;
    int16_t Id = 0;
    int16_t Active = 0;
    int16_t StemId = 0;
    int16_t ChoiceId = 0;
};
static_assert(sizeof(tWQUESTPREFIX_tag) == 10);

struct [[gnu::packed]] tWQMDBEHAVIORS0x01_tag
{
    int16_t Version = 0;
    int16_t PauseRule = 0;  // 0 every question, 3 next question in another subset, 4 end of the series, 5 never
    int16_t OpenAction = 0; // 0 the series, 1 in a loop, 3 pick from the list, 6 subset by subset
    uint8_t Unused6[1292] = {};
    int16_t AdvanceWhenAllVoted = 0;
    int16_t AdvanceOnTimeout = 0;
    int16_t PollDataKeepMode = 0; // 0 ask, 1 replace the run, 2 add a run
    uint8_t Unused1304[6] = {};
    int16_t DataDisplayMode = 0; // 0 diversity, 1 consensus, 2 standard deviation, 3 variance
    uint8_t Unused1312[8] = {};
    int16_t AvgSortOrder = 0;
    int16_t AvgDisplayMode = 0;
    int16_t AvgScaleMode = 0;
    int16_t AvgPageSize = 0;
    int16_t AvgScaleOption = 0;
    int16_t AvgLabelMode = 0;
    int16_t AvgSecondStatistic = 0;
    int16_t AvgPageSize2 = 0;
    int16_t Unused1336 = 0;
    int16_t FreqMode = 0;
    int16_t FreqKind = 0;
    int16_t FreqScaleMode = 0;
    int16_t FreqShowAverage = 0;
    int16_t FreqShowRespondents = 0;
    int16_t FreqShowAbstentions = 0;
    int16_t FreqTrimUnusedKeys = 0;
    int16_t Unused1352 = 0;
    uint8_t Unused1354[6] = {};
    int16_t Unused1360 = 0;
    int16_t Unused1362 = 0;
    int16_t DspFirstGraph = 0;
    int16_t Unused1366 = 0;
    int16_t Unused1368 = 0;
    int16_t DspFirstGraphSubset = 0;
    int16_t SeqFirstGraph = 0;
    int16_t Unused1374 = 0;
    int16_t SeqFirstGraphSubset = 0;
    uint8_t Unused1378[6] = {};
    int16_t HideKeyNumbers = 0;
    int16_t Unused1386 = 0;
    int16_t NewMaxKeyLowest = 0;
    int16_t NewMaxKeyHighest = 0;
    int16_t NewMaxKeyOption = 0;
    uint8_t Unused1394[264] = {};
    int16_t NewAbstainMode = 0;
    int16_t Unused1660 = 0;
    int16_t NewZeroKey = 0;
    int16_t NewChoiceFlags[5] = {};
    uint8_t Unused1674[4] = {};
    TextField<256> ListTitle;
    int16_t ShowSample = 0;
    int16_t Unused1936 = 0;
    int16_t Unused1938 = 0;
    int16_t Unused1940 = 0;
    TextField<1024> GraphTitles[6];
    int16_t CustomTitles = 0;
    uint8_t Unused8088[536] = {};
    int16_t PollStartMode = 0; // 1: show the question first, open the vote on the next command
    int16_t NewKeyColourSwitch = 0;
    int16_t NewKeyColour = 0;
    int16_t NewBandSwitch = 0;
    int16_t NewBandOn = 0;
    float NewBandLimits[3] = {};
    uint8_t Unused8646[78] = {};
};
static_assert(offsetof(tWQMDBEHAVIORS0x01_tag, AdvanceWhenAllVoted) == 1298 &&
              offsetof(tWQMDBEHAVIORS0x01_tag, AvgSortOrder) == 1320 &&
              offsetof(tWQMDBEHAVIORS0x01_tag, DspFirstGraph) == 1364 &&
              offsetof(tWQMDBEHAVIORS0x01_tag, NewMaxKeyLowest) == 1388 &&
              offsetof(tWQMDBEHAVIORS0x01_tag, NewAbstainMode) == 1658 &&
              offsetof(tWQMDBEHAVIORS0x01_tag, ListTitle) == 1678 &&
              offsetof(tWQMDBEHAVIORS0x01_tag, GraphTitles) == 1942 &&
              offsetof(tWQMDBEHAVIORS0x01_tag, PollStartMode) == 8624 && sizeof(tWQMDBEHAVIORS0x01_tag) == 8724);
