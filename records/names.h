#pragma once
// The small entries by which pick lists, outlines and reports name a record. Built in memory, stored inside others.

#include "records/text_field.h"

#include <cstdint>

struct [[gnu::packed]] tWNAME_tag
{
    int16_t Id = 0;
    TextField<26> Name;
};
static_assert(sizeof(tWNAME_tag) == 28);

// A question, choice, criterion or list item in a pick list.
struct [[gnu::packed]] tWPICKEMNAME_tag
{
    int16_t Order = 0;
    int16_t Id = 0;
    TextField<26> Name;
    int16_t Active = 0;
    uint32_t Subsets = 0; // bit n: member of the subset with bit number n
    int16_t Kind = 0;     // of its choice scale
};
static_assert(sizeof(tWPICKEMNAME_tag) == 38);

struct [[gnu::packed]] tWWEIGHTDEF0x01_tag
{
    int16_t Version = 0;
    int16_t Id = 0;
    uint8_t Weights[66] = {};
};
static_assert(sizeof(tWWEIGHTDEF0x01_tag) == 70);
