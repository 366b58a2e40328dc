#pragma once
// What the open meeting brings for all its tools: filled when it opens, read everywhere.

#include "platform/draw/geometry.h"
#include "records/look_feel.h"
#include "records/settings.h"

extern tWMTGLOOKFEEL0x05_tag _MtgLookFeel;
extern tWVARIABLESET0x01_tag _MtgVariables;
extern tWGRAPHLABELS0x02_tag _MtgLabels;
extern tWDSPTITLESET0x01_tag _MtgTitles;
extern tWAPPMODE0x01_tag _AppMode;
extern tWPURGEDATA_tag _MtgPurge; // what the last purge chose
extern LOGFONT _ScreenFont;
extern TColor _textColor, _backColor, _highColor;
