/*
 * Lays out old records as packed structures and declares the step that takes each to version 2.
 * Some fields are named; others are plain bytes that the tables of offsets reach into. Each size
 * is part of the stored format, so a field can be renamed or split, but must keep its place and
 * length.
 */
#pragma once
// Rosters, graph labels, subsets and the behaviours of tools as earlier releases stored them.

#include "records/group.h"
#include "records/list.h"
#include "records/roster.h"
#include "records/settings.h"

struct [[gnu::packed]] tWPARSET0x01_tag
{
    int16_t Version = 1, RecordVersion = 1;
    int16_t Method = 0, Universe = 0, Count = 0;
    // Bytes 10 to 92 of the record, texts included; the table for the roster header says where
    // those begin.
    uint8_t More[83] = {};
};
static_assert(sizeof(tWPARSET0x01_tag) == 93);

struct [[gnu::packed]] tWPARTICIPANT0x01_tag
{
    int16_t Version = 1, Id = 0;
    TextField<26> Name;
    int16_t Port = 0, Address = 0, Active = 0, Weight = 0, Selected = 0;
};
static_assert(sizeof(tWPARTICIPANT0x01_tag) == 40);

struct [[gnu::packed]] tWGRAPHLABELS0x01_tag
{
    int16_t Version = 1;
    TextField<256> Labels[14];
};
// 2 + 14 * 256 bytes.
static_assert(sizeof(tWGRAPHLABELS0x01_tag) == 3586);

struct [[gnu::packed]] tWSUBSET0x01_tag
{
    // 30 bytes, so the 16 entries and the 6 bytes before them make 486.
    struct [[gnu::packed]] Entry
    {
        int16_t Number = 0, Order = 0;
        TextField<26> Name;
    };
    int16_t Version = 1;
    uint8_t LabelChoice = 0, Exclusive = 0;
    int16_t Count = 0;
    Entry Subsets[16];
};
static_assert(sizeof(tWSUBSET0x01_tag) == 486);

// Their fields are known to the tables of the conversion alone.
template <size_t Size>
struct [[gnu::packed]] OldBehaviors
{
    int16_t Version = 1;
    uint8_t Fields[Size - sizeof(int16_t)] = {};
};
using tWGMDBEHAVIORS0x01_tag = OldBehaviors<6094>;
using tWLMDBEHAVIORS0x01_tag = OldBehaviors<8584>;
using tWPARBEHAVIORS0x01_tag = OldBehaviors<428>;
// One check is enough for the three, as the template computes the length of Fields from Size.
static_assert(sizeof(tWPARBEHAVIORS0x01_tag) == 428);

void CvtParSet0x01to0x02(const tWPARSET0x01_tag& old, tWPARSET0x02_tag& set);
void CvtParticipant0x01to0x02(const tWPARTICIPANT0x01_tag& old, tWPARTICIPANT0x02_tag& participant);
void CvtGraphLabels0x01to0x02(const tWGRAPHLABELS0x01_tag& old, tWGRAPHLABELS0x02_tag& labels);
void CvtSubset0x01to0x02(const tWSUBSET0x01_tag& old, tWSUBSET0x02_tag& subsets);
void CvtGmdBehaviors0x01to0x02(const tWGMDBEHAVIORS0x01_tag& old, tWGMDBEHAVIORS0x02_tag& behaviors);
void CvtLmdBehaviors0x01to0x02(const tWLMDBEHAVIORS0x01_tag& old, tWLMDBEHAVIORS0x02_tag& behaviors);
void CvtParBehaviors0x01to0x02(const tWPARBEHAVIORS0x01_tag& old, tWPARBEHAVIORS0x02_tag& behaviors); // the defaults
