#pragma once
// Ready-made response scales and questions that a facilitator keeps.

#include "records/choice.h"
#include "records/stem.h"

struct [[gnu::packed]] tWTEMPLATEHEADER0x01_tag
{
    int16_t Version = 0;
    int16_t Count = 0;
    int16_t Unused4 = 0;
};
static_assert(sizeof(tWTEMPLATEHEADER0x01_tag) == 6);

struct [[gnu::packed]] tWTEMPLATERECORD0x02_tag
{
    int16_t Version = 0;
    tWSTEM0x01_tag Stem;
    tWCHOICE0x04_tag Choice;
    tWPROMPT0x01_tag Prompt;
    int16_t WholeQuestion = 0; // 0: a choice alone
    uint8_t Type = 0;          // the tool it came from and its kind of scale
    uint8_t Unused3039 = 0;
};
static_assert(offsetof(tWTEMPLATERECORD0x02_tag, WholeQuestion) == 3036 && sizeof(tWTEMPLATERECORD0x02_tag) == 3040);
