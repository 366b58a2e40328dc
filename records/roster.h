#pragma once
// The people in the room, and how the roster tool behaves.

#include "records/keypads.h"
#include "records/text_field.h"

namespace RosterMethod {
enum : int16_t
{
    Anonymous,
    Named,
    Consolidated
};
}

struct [[gnu::packed]] tWPARSET0x02_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    int16_t Method = 0;   // RosterMethod
    int16_t Universe = 0; // ids handed out so far; the next participant gets this one
    int16_t Count = 0;
    int16_t CreatedCount = 0;
    int16_t Untitled = 0;
    uint8_t Unused14[25] = {};
    int16_t Unassigned = 0; // somebody may have no keypad yet
    uint8_t Unused41[52] = {};
    tWPADDEFS0x01_tag Keypads;
};
static_assert(offsetof(tWPARSET0x02_tag, Unassigned) == 39 && sizeof(tWPARSET0x02_tag) == 467);

struct [[gnu::packed]] tWPARTICIPANT0x02_tag
{
    int16_t Version = 0;
    int16_t Id = 0; // from 0; the participant's position in every vote record
    TextField<26> Name;
    int16_t Port = 0;    // 1 to 9, 0 none; in a consolidated roster the sub-meeting
    int16_t Address = 0; // on that port, 0 none; in a consolidated roster the number in the sub-meeting
    int16_t Active = 0;
    int16_t Weight = 0;
    int16_t Selected = 0; // by the roster tool's filter
    int16_t Order = 0;
    int16_t Unused42 = 0;
};
static_assert(sizeof(tWPARTICIPANT0x02_tag) == 44);

struct [[gnu::packed]] tWPARBEHAVIORS0x02_tag
{
    int16_t Version = 0;
    uint8_t Unused2[4] = {};
    int16_t Unused6 = 0;
    uint8_t Unused8[4] = {};
    int16_t DataHandling = 0;
    int16_t Unused14 = 0;
    int16_t Unused16 = 0;
    uint8_t Unused18[300] = {};
    int16_t Unused318 = 0;
    int16_t UseWeights = 0;
    uint8_t Unused322[106] = {};
};
static_assert(offsetof(tWPARBEHAVIORS0x02_tag, UseWeights) == 320 && sizeof(tWPARBEHAVIORS0x02_tag) == 428);

// Where a participant of a consolidated roster comes from; in memory only.
struct tCONSPARMAP_tag
{
    int16_t SubMeeting = -1;
    int16_t Row = -1; // in the consolidated roster
    int16_t Participant = -1;
};

// Whether a participant voted; in memory only.
struct tCONSPARSRVY_tag
{
    uint8_t Voted = 0;
};
