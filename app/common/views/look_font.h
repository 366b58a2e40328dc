#pragma once

struct tWMTGLOOKFEEL0x05_tag;

// Gives a font of a tool's look and feel the next standard size; false when there is none. The tool has fonts of its
// own from then on, or the meeting's would be back when it next opens.
bool StepLookFont(tWMTGLOOKFEEL0x05_tag& look, int font, bool larger);
