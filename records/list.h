/*
 * Lays out two packed records byte by byte: a small header for a list and a large block of
 * settings for the tool that works on lists. Neither has code of its own beyond what TextField
 * brings, so a default-built record is all zeros, Version included, and whoever creates one has to
 * fill it in. The static asserts pin sizes and chosen offsets, so a shifted field stops the build.
 */
#pragma once
// Lists: the list file's header, and how the list tool behaves.

#include "records/text_field.h"

#include <cstdint>

// Packing matters here: the four numbers and the 25 spare bytes put Name at the odd offset 33, and
// 33 + 254 gives the 287 asserted below.
struct [[gnu::packed]] tWLMDSET0x01_tag
{
    int16_t Version = 0;
    int16_t Unused2 = 0;
    int16_t Unused4 = 0;
    int16_t Untitled = 0;
    uint8_t Unused8[25] = {};
    // Holds 253 bytes of text at most, since assignment cuts the rest to leave room for the
    // closing zero.
    TextField<254> Name;
};
static_assert(sizeof(tWLMDSET0x01_tag) == 287);

// The number in an Unused name is the field's byte offset: ThanksText starts at 278 and takes
// 1024, four int16_t follow, and so Unused1310 lies at 1310. Keep these fields in place, or
// everything after them moves.
struct [[gnu::packed]] tWLMDBEHAVIORS0x02_tag
{
    int16_t Version = 0;
    // Zero is a real choice in these codes, not "unset": a zeroed record pauses at every screen
    // and polls from the first one.
    int16_t PauseRule = 0;     // 0 every screen, 1 next criterion, 2 next item, 3 next subset, 4 end, 5 never
    int16_t OpenAction = 0;    // 0 poll from the first screen, 2 or 4 the list view, 3 the criteria view
    int16_t SequenceOrder = 0; // 0 criterion, 1 item, 2 subset and criterion, 3 subset and item
    int16_t OpenToList = 0;
    int16_t ClearItemsOnReset = 0;
    int16_t Unused12 = 0;
    int16_t GraphRuleFlags = 0;
    int16_t Unused16 = 0;
    TextField<260> Unused18;
    TextField<1024> ThanksText;
    int16_t AdvanceWhenAllVoted = 0;
    int16_t AdvanceOnTimeout = 0;
    int16_t PollDataRunMode = 0;
    int16_t PollDataKeepMode = 0;
    uint8_t Unused1310[4] = {};
    int16_t DataDisplayMode = 0; // 0 diversity, 1 consensus, 2 standard deviation, 3 variance
    uint8_t Unused1316[8] = {};
    int16_t AvgSortOrder = 0;
    int16_t AvgOrder = 0;
    int16_t AvgStatistic = 0;
    int16_t AvgPageSize = 0;
    int16_t AvgScaleMode = 0;
    int16_t AvgLabelMode = 0;
    int16_t AvgSecondStatistic = 0;
    int16_t AvgPageSize2 = 0;
    int16_t Unused1340 = 0;
    int16_t FreqMode = 0;
    int16_t FreqKind = 0;
    int16_t AvgStatisticCopy = 0;
    int16_t FreqCheckA = 0;
    int16_t FreqCheckB = 0;
    int16_t FreqCheckC = 0;
    int16_t FreqCheckD = 0;
    int16_t FreqScaleMode = 0;
    int16_t FreqStatistic = 0;
    int16_t AvgSecondStatisticCopy = 0;
    int16_t DspFirstGraph = 0;
    int16_t DspFirstGraphCrit2 = 0;
    int16_t DspFirstGraphCrit = 0;
    int16_t DspFirstGraphKind = 0;
    int16_t Unused1370 = 0;
    int16_t Unused1372 = 0;
    int16_t DspFirstGraphSubset = 0;
    int16_t SeqFirstGraph = 0;
    int16_t SeqFirstGraphCrit2 = 0;
    int16_t SeqFirstGraphCrit = 0;
    int16_t SeqFirstGraphKind = 0;
    int16_t Unused1384 = 0;
    int16_t SeqFirstGraphSubset = 0;
    uint8_t Unused1388[6] = {};
    int16_t HideKeyNumbers = 0;
    int16_t ItemViewMode = 0;
    int16_t ItemViewMode2 = 0;
    int16_t ItemViewFlagA = 0; // the list's title shows
    int16_t ItemViewFlagB = 0; // all items in the list's font
    int16_t ItemViewFlagC = 0;
    int16_t ItemViewFlagD = 0;
    int16_t OutlineDepth = 0;
    int16_t OutlineMode = 0;
    int16_t OutlineFlagA = 0;
    int16_t OutlineFlagB = 0;
    int16_t OutlineFlagC = 0;
    int16_t ItemEditFlags[4] = {};
    int16_t EnterAddsItem = 0;
    int16_t ItemEditFlagLast = 0;
    int16_t NewCritDisplay = 0;
    int16_t NewCritFlags[7] = {};
    uint8_t Unused1446[4] = {};
    int16_t WeightsInUse = 0;
    int16_t Unused1452 = 0;
    uint8_t Unused1454[56] = {};
    int16_t NewCritScale = 0;
    // Starts at 1512 and ends where CriteriaTitle begins, 1536. The packed record itself may lie
    // at any address, so copy a value out rather than keep a float pointer to it.
    float NewCritScaleLimits[6] = {};
    TextField<256> CriteriaTitle;
    int16_t CritViewMode = 0;
    int16_t Unused1794 = 0;
    int16_t NewCritLowKey = 0;
    int16_t NewCritHighKey = 0;
    int16_t Unused1800 = 0;
    int16_t Unused1802 = 0;
    TextField<1024> ListTitle;      // rich text
    // The position selects the graph, so the order is part of the format.
    TextField<1024> GraphTitles[5]; // all polls, all criteria, cumulative, variability, profile
    int16_t CustomTitles = 0;
    uint8_t Unused7950[6] = {};
    int16_t Unused7956 = 0;
    uint8_t Unused7958[528] = {};
    int16_t PollStartMode = 0;
    int16_t NewCritLabels[2] = {};
    int16_t NewCritUseScale = 0;
    uint8_t Unused8494[92] = {};
};
// Swapping two fields of equal size between these points, such as AvgOrder and AvgStatistic, still
// compiles but changes the meaning of stored data.
static_assert(offsetof(tWLMDBEHAVIORS0x02_tag, ThanksText) == 278 &&
              offsetof(tWLMDBEHAVIORS0x02_tag, AvgSortOrder) == 1324 &&
              offsetof(tWLMDBEHAVIORS0x02_tag, DspFirstGraph) == 1362 &&
              offsetof(tWLMDBEHAVIORS0x02_tag, ItemViewMode) == 1396 &&
              offsetof(tWLMDBEHAVIORS0x02_tag, WeightsInUse) == 1450 &&
              offsetof(tWLMDBEHAVIORS0x02_tag, CriteriaTitle) == 1536 &&
              offsetof(tWLMDBEHAVIORS0x02_tag, ListTitle) == 1804 &&
              offsetof(tWLMDBEHAVIORS0x02_tag, PollStartMode) == 8486 && sizeof(tWLMDBEHAVIORS0x02_tag) == 8586);
