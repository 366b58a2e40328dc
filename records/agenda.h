#pragma once
// Agendas: topics, their notes, and how the agenda tool behaves.

#include "records/text_field.h"

#include <cstdint>

struct [[gnu::packed]] tWAGNSET0x01_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    int16_t Count = 0;
    int16_t HighestId = 0;
    int16_t Untitled = 0;
    int16_t ResetLocations = 0; // pending; 1 in a new agenda
    uint8_t Unused12[1022] = {};
};
static_assert(sizeof(tWAGNSET0x01_tag) == 1034);

struct [[gnu::packed]] tWAGNTOPIC0x01_tag
{
    int16_t Version = 0;
    int16_t Id = 0; // -1: not stored yet
    TextField<26> Name;
    TextField<1024> Text; // rich text
    int16_t Order = 0;
    int16_t Ticked = 0; // listed when the agenda runs
    int16_t Unused1058 = 0;
    int16_t Tool = 0; // number of the tool it runs; 0 none, 6 keypad test, 7 no tool file
    int16_t RunMode = 0;
    uint8_t Unused1064[2] = {};
    int16_t Continues = 0; // runs by itself after the topic before it
    int16_t KeepsData = 0; // never purged
    int16_t OwnFolder = 0; // 1: the tool file lies in the agenda's folder, 0: in the partner's
    uint8_t Unused1072[260] = {};
    TextField<516> ToolFile; // "\NAME.EXT", or empty
};
static_assert(offsetof(tWAGNTOPIC0x01_tag, Order) == 1054 && offsetof(tWAGNTOPIC0x01_tag, ToolFile) == 1332 &&
              sizeof(tWAGNTOPIC0x01_tag) == 1848);

struct [[gnu::packed]] tWAGNBEHAVIORS0x01_tag
{
    int16_t Version = 0;
    int16_t OutlineStyle = 0;
    int16_t MarksAllowed = 0;
    int16_t OutlineOption = 0;
    int16_t Unused8 = 0;
    int16_t Unused10 = 0;
    int16_t StatusBar = 0;
    int16_t Unused14 = 0;
    int16_t UniformText = 0;
    int16_t ShowTitle = 0;
    int16_t Unused20 = 0;
    uint8_t Unused22[4] = {};
    int16_t OnlyTicked = 0;
    int16_t ShowLogo = 0;
    TextField<260> LogoPath;
    int16_t LogoPosition = 0;
    int16_t ShowWatermark = 0;
    TextField<260> WatermarkPath;
    int16_t Unused554 = 0;
    uint8_t Unused556[12] = {};
    TextField<1024> Title;
    int16_t WatermarkDisplay = 0;
    uint8_t Unused1594[254] = {};
};
static_assert(offsetof(tWAGNBEHAVIORS0x01_tag, OnlyTicked) == 26 &&
              offsetof(tWAGNBEHAVIORS0x01_tag, LogoPosition) == 290 && offsetof(tWAGNBEHAVIORS0x01_tag, Title) == 568 &&
              sizeof(tWAGNBEHAVIORS0x01_tag) == 1848);

struct [[gnu::packed]] tWNOTEFILEHDR0x01_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    int16_t Count = 0;
    int16_t HighestId = 0;
};
static_assert(sizeof(tWNOTEFILEHDR0x01_tag) == 8);

struct [[gnu::packed]] tWNOTEHDR0x01_tag
{
    int16_t Version = 0;
    int16_t Id = 0; // of the topic
    int16_t Length = 0;
};
static_assert(sizeof(tWNOTEHDR0x01_tag) == 6);
