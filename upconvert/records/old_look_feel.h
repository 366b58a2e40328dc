/*
 * Gives the four old layouts of the look and feel as one packed template and declares the steps
 * between them and up to version 5. The longer steps give the same result as the single ones run
 * in turn.
 */
#pragma once
// The look and feel as earlier releases stored it. Each step starts from the defaults of the version that it makes.

#include "records/look_feel.h"

// Switches start at byte 2 and colours at 32 in each version, so one table of offsets serves them
// all. The number and the lengths of the two lists are what differs.
template <int Number, size_t ColourCount, size_t FontCount>
struct [[gnu::packed]] OldLookFeel
{
    int16_t Version = Number;
    uint8_t Switches[30] = {};         // timers and sounds, as they still lie
    uint8_t Colours[ColourCount] = {}; // 0: not set
    tWFONTDESC_tag Fonts[FontCount];
};
using tWMTGLOOKFEEL0x01_tag = OldLookFeel<1, 80, 30>;
using tWMTGLOOKFEEL0x02_tag = OldLookFeel<2, 80, 30>;
using tWMTGLOOKFEEL0x03_tag = OldLookFeel<3, 96, 40>;
using tWMTGLOOKFEEL0x04_tag = OldLookFeel<4, 96, 40>;
// With fonts of 64 bytes: 2 + 30 + 80 + 30 * 64 = 2032, and 2 + 30 + 96 + 40 * 64 = 2688.
static_assert(sizeof(tWMTGLOOKFEEL0x02_tag) == 2032 && sizeof(tWMTGLOOKFEEL0x04_tag) == 2688);

// Version 1 needs no defaults, as no step makes a record of it.
void defaultOldMtgBehaviors0x02(tWMTGLOOKFEEL0x02_tag& look);
void defaultOldMtgBehaviors0x03(tWMTGLOOKFEEL0x03_tag& look);
void defaultOldMtgBehaviors0x04(tWMTGLOOKFEEL0x04_tag& look);

void CvtMtgBehaviors0x01to0x02(const tWMTGLOOKFEEL0x01_tag& old, tWMTGLOOKFEEL0x02_tag& look);
void CvtMtgBehaviors0x02to0x03(const tWMTGLOOKFEEL0x02_tag& old, tWMTGLOOKFEEL0x03_tag& look);
void CvtMtgBehaviors0x03to0x04(const tWMTGLOOKFEEL0x03_tag& old, tWMTGLOOKFEEL0x04_tag& look);
void CvtMtgBehaviors0x04to0x05(const tWMTGLOOKFEEL0x04_tag& old, tWMTGLOOKFEEL0x05_tag& look);
void CvtMtgBehaviors0x02to0x04(const tWMTGLOOKFEEL0x02_tag& old, tWMTGLOOKFEEL0x04_tag& look);
void CvtMtgBehaviors0x01to0x04(const tWMTGLOOKFEEL0x01_tag& old, tWMTGLOOKFEEL0x04_tag& look);
void CvtMtgBehaviors0x03to0x05(const tWMTGLOOKFEEL0x03_tag& old, tWMTGLOOKFEEL0x05_tag& look);
void CvtMtgBehaviors0x02to0x05(const tWMTGLOOKFEEL0x02_tag& old, tWMTGLOOKFEEL0x05_tag& look);
void CvtMtgBehaviors0x01to0x05(const tWMTGLOOKFEEL0x01_tag& old, tWMTGLOOKFEEL0x05_tag& look);
