#pragma once
// The look and feel of a meeting: its defaults, its file, and what a tool keeps of its own.

#include "info/datafiles/base/field_copy.h"
#include "records/look_feel.h"

#include <string_view>

// Slots without a default keep what the record held.
void defaultMtgBehaviors0x05(tWMTGLOOKFEEL0x05_tag& lookFeel);

int loadMtgBehaviors(std::string_view path, tWMTGLOOKFEEL0x05_tag& lookFeel);
int saveMtgBehaviors(std::string_view path, const tWMTGLOOKFEEL0x05_tag& lookFeel);
// Writes the defaults where there is no file yet.
int defaultMtgBehaviorFile(std::string_view path);

tWMTGLOOKFEEL0x05_tag& transferMtgBehaviors(tWMTGLOOKFEEL0x05_tag& to, const tWMTGLOOKFEEL0x05_tag& from,
                                            eBEHEDITTYPE kind);

// Brings into the meeting's look and feel what a tool has marked as its own.
void MergeLAFLocal(tWMTGLOOKFEEL0x05_tag& to, const tWMTGLOOKFEEL0x05_tag& tool);
