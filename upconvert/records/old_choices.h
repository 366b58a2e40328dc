/*
 * Describes old records byte for byte and declares the steps that lift them to newer versions. The
 * conversion tables address fields by offset, so a field that is added, resized or moved here
 * changes what they read. The size assertions notice a changed length, but not two fields that
 * trade places. A converter overwrites the whole record that it is given to fill.
 */
#pragma once
// Response scales, their file's header and their templates as earlier releases stored them.

#include "records/template.h"

struct [[gnu::packed]] tWCHOICE0x01_tag
{
    int16_t Version = 1;
    int16_t Id = 0;
    TextField<26> Name;
    int16_t Active = 0, Order = 0;
    uint8_t Scale[102] = {}; // keys, kind and switches
    int32_t BandLimits[6] = {};
    TextField<1024> KeyLabels;
    TextField<256> BarLabels;
};
// 2 + 2 + 26 + 4 + 102 + 24 + 1024 + 256 bytes, without padding.
static_assert(sizeof(tWCHOICE0x01_tag) == 1440);

// Versions 2 and 3 lie alike and differ in their number, yet are separate types, so the compiler
// refuses a record of the wrong version.
template <int Number>
struct [[gnu::packed]] WeightedChoice
{
    int16_t Version = Number;
    int16_t Id = 0;
    TextField<26> Name;
    int16_t Active = 0, Order = 0;
    // These two bytes push the rest back: Scale starts at 36, where version 1 has it at 34.
    int16_t Weight = 0; // had no meaning yet
    uint8_t Scale[102] = {};
    int32_t BandLimits[6] = {};
    TextField<1024> KeyLabels;
    TextField<256> BarLabels;
};
using tWCHOICE0x02_tag = WeightedChoice<2>;
using tWCHOICE0x03_tag = WeightedChoice<3>;
static_assert(sizeof(tWCHOICE0x03_tag) == 1442);

struct [[gnu::packed]] tWCHOICESET0x01_tag
{
    int16_t Version = 1, RecordVersion = 1;
    TextField<25> Name;
    int16_t Count = 0, HighestId = 0;
};
static_assert(sizeof(tWCHOICESET0x01_tag) == 33);

struct [[gnu::packed]] tWTEMPLATERECORD0x01_tag
{
    int16_t Version = 1;
    tWSTEM0x01_tag Stem;
    // The template record counts its versions separately: its version 1 holds a choice of version
    // 3.
    tWCHOICE0x03_tag Choice;
    tWPROMPT0x01_tag Prompt;
    int16_t WholeQuestion = 0, Type = 0;
};
static_assert(sizeof(tWTEMPLATERECORD0x01_tag) == 3036);

void defaultOldChoice0x02(tWCHOICE0x02_tag& choice, tWPROMPT0x01_tag& prompt, int id);
void defaultOldChoice0x03(tWCHOICE0x03_tag& choice, tWPROMPT0x01_tag& prompt, int id);

void CvtChoice0x01to0x02(const tWCHOICE0x01_tag& old, tWCHOICE0x02_tag& choice);
void CvtChoice0x02to0x03(const tWCHOICE0x02_tag& old, tWCHOICE0x03_tag& choice);
void CvtChoice0x03to0x04(const tWCHOICE0x03_tag& old, tWCHOICE0x04_tag& choice);
void CvtChoice0x01to0x03(const tWCHOICE0x01_tag& old, tWCHOICE0x03_tag& choice);
void CvtChoice0x02to0x04(const tWCHOICE0x02_tag& old, tWCHOICE0x04_tag& choice);
void CvtChoice0x01to0x04(const tWCHOICE0x01_tag& old, tWCHOICE0x04_tag& choice);

void CvtChoiceSet0x01to0x02(const tWCHOICESET0x01_tag& old, tWCHOICESET0x02_tag& set);
void CvtTemplateRecord0x01to0x02(const tWTEMPLATERECORD0x01_tag& old, tWTEMPLATERECORD0x02_tag& record);
