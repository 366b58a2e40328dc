#pragma once
// How a meeting looks: colours, fonts, timers and sound cues.

#include "records/font.h"

#include <cstddef>

struct [[gnu::packed]] tWMTGLOOKFEEL0x05_tag
{
    int16_t Version = 0;
    uint8_t LocalTimer = 0; // the tool keeps its own values from here to ShowRemaining
    int16_t BarState = 0;   // bits 0 and 1
    int16_t Unused5 = 0;
    int16_t CountDown = 0; // bits 0 and 1: a poll counts down when either is set
    int16_t CountDownSeconds = 0;
    int16_t Unused11 = 0;
    uint8_t AutoNonResponders = 0; // 2: the list of those who have not voted shows by itself
    int8_t NonResponderLimit = 0;  // ... when no more than so many are missing
    int16_t ShowRemaining = 0;
    uint8_t LocalSounds = 0;
    uint8_t SoundFiles = 0;
    int16_t QuarterCue = 0;
    int16_t ScreenCue = 0;
    int16_t EndCue = 0;
    int16_t Unused25 = 0;
    uint8_t Unused27[2] = {};
    uint8_t SoundsOn = 0;
    uint8_t LocalColours = 0;
    uint8_t LocalFonts = 0;
    uint8_t Colours[96] = {}; // by number in the meeting's palette
    tWFONTDESC_tag Fonts[40];
};
static_assert(offsetof(tWMTGLOOKFEEL0x05_tag, ShowRemaining) == 15 && offsetof(tWMTGLOOKFEEL0x05_tag, Colours) == 32 &&
              offsetof(tWMTGLOOKFEEL0x05_tag, Fonts) == 128 && sizeof(tWMTGLOOKFEEL0x05_tag) == 2688);

struct [[gnu::packed]] tWPALETTEHDR0x01_tag
{
    int16_t Version = 0;
};
static_assert(sizeof(tWPALETTEHDR0x01_tag) == 2);
