#pragma once
// List items and question texts, both called stems.

#include "records/text_field.h"

#include <cstdint>

struct [[gnu::packed]] tWSTEMSET0x01_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    TextField<25> Name;
    int16_t Count = 0;
    int16_t HighestId = 0;
};
static_assert(sizeof(tWSTEMSET0x01_tag) == 33);

struct [[gnu::packed]] tWSTEM0x01_tag
{
    int16_t Version = 0;
    int16_t Id = 0;
    TextField<26> Name;
    int16_t Unused30 = 0;
    int16_t Active = 0; // takes part in the list's series of polls
    int16_t Order = 0;
    int16_t Unused36 = 0;
    int16_t Unused38 = 0;
    uint32_t Subsets = 0; // bit n: member of the subset with bit number n
    uint8_t Unused44[4] = {};
    TextField<1024> Text; // rich text
    uint8_t Unused1072[256] = {};
};
static_assert(offsetof(tWSTEM0x01_tag, Text) == 48 && sizeof(tWSTEM0x01_tag) == 1328);

// The order of a list without its texts; in memory and inside report descriptors.
struct [[gnu::packed]] tWSTEMPREFIX_tag
{
    int16_t Order = 0;
    int16_t Id = 0;
    int16_t Active = 0;
    uint32_t Subsets = 0;
};
static_assert(sizeof(tWSTEMPREFIX_tag) == 10);
