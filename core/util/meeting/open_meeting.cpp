#include "core/util/meeting/open_meeting.h"

tWMTGLOOKFEEL0x05_tag _MtgLookFeel;
tWVARIABLESET0x01_tag _MtgVariables;
tWGRAPHLABELS0x02_tag _MtgLabels;
tWDSPTITLESET0x01_tag _MtgTitles;
tWAPPMODE0x01_tag _AppMode;
tWPURGEDATA_tag _MtgPurge;
LOGFONT _ScreenFont;
TColor _textColor, _backColor, _highColor;
