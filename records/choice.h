#pragma once
// Response scales of questions and criteria of lists, both called choices, each with its prompt.

#include "records/poll_kind.h"
#include "records/text_field.h"

#include <cstdint>

struct [[gnu::packed]] tWCHOICESET0x02_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    int16_t Unused4 = 0;
    TextField<25> Name;
    int16_t Count = 0;
    int16_t HighestId = 0;
};
static_assert(sizeof(tWCHOICESET0x02_tag) == 35);

struct [[gnu::packed]] tWCHOICE0x04_tag
{
    int16_t Version = 0;
    int16_t Id = 0;
    TextField<26> Name;
    int16_t Active = 0;
    int16_t Order = 0;
    int16_t Weight = 0;
    int16_t ZeroKey = 0; // 1: the keys start at 0, not at 1
    int16_t LowestKey = 0;
    int16_t HighestKey = 0;
    int16_t Unused42 = 0;
    uint8_t Unused44[4] = {};
    int16_t LabelCount = 0;
    int16_t Unused50 = 0;
    int16_t AbstainMode = 0; // 0 none, 1 key 10, 2 key 0
    int16_t DisplaySwitches[5] = {};
    int16_t CorrectKeys = 0; // bit k: key k is correct
    int16_t Kind = 0;        // see pollkind
    int16_t Unused68 = 0;
    int16_t MaxKeyOption = 0;
    int16_t UseColour = 0;
    int16_t Colour = 0;
    uint32_t Subsets = 0;
    uint8_t Unused80[60] = {};
    int16_t BandCount = 0; // colour bands, with their upper limits
    float BandLimits[6] = {};
    TextField<1024> KeyLabels; // rich text, one paragraph a label
    TextField<256> BarLabels;  // plain text, one line a label
};
static_assert(offsetof(tWCHOICE0x04_tag, Weight) == 34 && offsetof(tWCHOICE0x04_tag, HighestKey) == 40 &&
              offsetof(tWCHOICE0x04_tag, LabelCount) == 48 && offsetof(tWCHOICE0x04_tag, CorrectKeys) == 64 &&
              offsetof(tWCHOICE0x04_tag, Kind) == 66 && offsetof(tWCHOICE0x04_tag, Subsets) == 76 &&
              offsetof(tWCHOICE0x04_tag, BandCount) == 140 && offsetof(tWCHOICE0x04_tag, KeyLabels) == 166 &&
              sizeof(tWCHOICE0x04_tag) == 1446);

struct [[gnu::packed]] tWPROMPT0x01_tag
{
    int16_t Version = 0;
    int16_t Unused2 = 0;
    TextField<256> Text;
};
static_assert(sizeof(tWPROMPT0x01_tag) == 260);

struct [[gnu::packed]] tWDATARECINFO_tag
{
    int16_t Order = 0;
    int16_t Id = 0;
    int16_t Active = 0;
};
static_assert(sizeof(tWDATARECINFO_tag) == 6);

struct [[gnu::packed]] tWCRITERIAPREFIX_tag
{
    int16_t Order = 0;
    int16_t Id = 0;
    int16_t Active = 0;
    int16_t Kind = 0;
};
static_assert(sizeof(tWCRITERIAPREFIX_tag) == 8);

struct [[gnu::packed]] ChoiceWeight
{
    int16_t Id = 0;
    int16_t Weight = 0;
};
static_assert(sizeof(ChoiceWeight) == 4);

// A choice as its file keeps it: with its prompt behind it.
struct [[gnu::packed]] ChoicePrompt : tWCHOICE0x04_tag
{
    tWPROMPT0x01_tag Prompt;
};
static_assert(sizeof(ChoicePrompt) == 1706);
