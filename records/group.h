#pragma once
// Groupings: the equations of logical groups, and how the group tool behaves. A grouping question is a question.

#include "records/text_field.h"

#include <cstdint>

struct [[gnu::packed]] tWLOGICFILEHDR0x01_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    int16_t Count = 0;
    int16_t HighestId = 0;
};
static_assert(sizeof(tWLOGICFILEHDR0x01_tag) == 8);

struct [[gnu::packed]] tWLOGICGRPHDR0x01_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    int16_t Id = 0;
    int16_t Count = 0; // of its equations
};
static_assert(sizeof(tWLOGICGRPHDR0x01_tag) == 8);

struct [[gnu::packed]] tWLOGICSUBHDR0x01_tag
{
    int16_t Version = 0;
    int16_t Id = 0;
    int16_t Length = 0;
};
static_assert(sizeof(tWLOGICSUBHDR0x01_tag) == 6);

struct [[gnu::packed]] tWGMDBEHAVIORS0x02_tag
{
    int16_t Version = 0;
    int16_t PauseRule = 0;  // 0 every question, 3 next question in another subset, 4 end of the series, 5 never
    int16_t OpenAction = 0; // 0 the series, 3 pick from the list, 6 subset by subset
    uint8_t Unused6[4] = {};
    int16_t ShowSample = 0; // before the first subgroup
    uint8_t Unused12[1286] = {};
    int16_t AdvanceWhenAllVoted = 0;
    int16_t AdvanceOnTimeout = 0;
    int16_t PollDataKeepMode = 0; // 0 ask, 1 poll again, 2 refuse, 5 skip
    int16_t Unused1304 = 0;
    int16_t SlicingGroup = 0; // -1 none
    int16_t Unused1308 = 0;
    int16_t MinRespondents = 0; // of a slice
    int16_t ThresholdMode = 0;  // fewer: 0 show, 1 ask, 2 refuse
    int16_t FreqMode = 0;       // 0 percentages, 1 frequencies
    int16_t FreqKind = 0;       // 0 bars alone, 8 bars with the vote screen
    int16_t Unused1318 = 0;
    int16_t FreqCheckA = 0;
    int16_t Unused1322 = 0;
    int16_t FreqCheckB = 0;
    uint8_t Unused1326[6] = {};
    int16_t HideKeyNumbers = 0;
    uint8_t Unused1334[2] = {};
    uint8_t NewExclusive = 0;
    int16_t NewDefaults = 0; // new groups take the next values
    int16_t Unused1339 = 0;
    int16_t NewAbstainMode = 0;
    int16_t NewDisplaySwitch = 0;
    uint8_t Unused1345[4] = {};
    TextField<256> CountsText;
    TextField<256> PercentText;
    TextField<256> AllText;
    uint8_t Unused2117 = 0;
    TextField<256> NamesTitle;
    int16_t ShowPreview = 0;
    int16_t Unused2376 = 0;
    int16_t Unused2378 = 0;
    int16_t Unused2380 = 0;
    TextField<1024> ExclusiveQuestion;   // what a new group of each kind asks
    TextField<1024> OverlappingQuestion; // "@subgroup@" stands for the subgroup's name
    TextField<1024> LogicalQuestion;
    TextField<1024> GraphTitle;
    int16_t TitleFromQuestion = 0;
    int16_t CustomTitle = 0;
    uint8_t Unused6482[536] = {};
    int16_t HoldBeforeScreen = 0;
    uint8_t Unused7020[98] = {};
};
static_assert(offsetof(tWGMDBEHAVIORS0x02_tag, AdvanceWhenAllVoted) == 1298 &&
              offsetof(tWGMDBEHAVIORS0x02_tag, NewExclusive) == 1336 &&
              offsetof(tWGMDBEHAVIORS0x02_tag, CountsText) == 1349 &&
              offsetof(tWGMDBEHAVIORS0x02_tag, NamesTitle) == 2118 &&
              offsetof(tWGMDBEHAVIORS0x02_tag, ExclusiveQuestion) == 2382 &&
              offsetof(tWGMDBEHAVIORS0x02_tag, TitleFromQuestion) == 6478 &&
              offsetof(tWGMDBEHAVIORS0x02_tag, HoldBeforeScreen) == 7018 && sizeof(tWGMDBEHAVIORS0x02_tag) == 7118);
