#pragma once
// How the tools behave. Each tool keeps its behaviours, and a look and feel of its own, in one file. Results: see
// filecode. What a file does not give has its defaults after a load, but for the look and feel of an agenda, which then
// stays as it was. The default...File functions write the defaults where there is no file yet.

#include "info/datafiles/base/field_copy.h"
#include "records/agenda.h"
#include "records/group.h"
#include "records/list.h"
#include "records/look_feel.h"
#include "records/question.h"
#include "records/roster.h"

#include <string_view>

void defaultQstBehaviors0x01(tWQMDBEHAVIORS0x01_tag& behaviors);
void defaultListBehaviors0x02(tWLMDBEHAVIORS0x02_tag& behaviors);
void defaultGrpBehaviors0x02(tWGMDBEHAVIORS0x02_tag& behaviors);
void defaultAgnBehaviors0x01(tWAGNBEHAVIORS0x01_tag& behaviors);
void defaultParBehaviors0x02(tWPARBEHAVIORS0x02_tag& behaviors);

int loadQstBehaviors(std::string_view path, tWQMDBEHAVIORS0x01_tag& behaviors, tWMTGLOOKFEEL0x05_tag& lookFeel);
int saveQstBehaviors(std::string_view path, const tWQMDBEHAVIORS0x01_tag& behaviors,
                     const tWMTGLOOKFEEL0x05_tag& lookFeel);
int defaultQstBehFile(std::string_view path);

int loadLmdBehaviors(std::string_view path, tWLMDBEHAVIORS0x02_tag& behaviors, tWMTGLOOKFEEL0x05_tag& lookFeel);
int saveLmdBehaviors(std::string_view path, const tWLMDBEHAVIORS0x02_tag& behaviors,
                     const tWMTGLOOKFEEL0x05_tag& lookFeel);
int defaultBehaviorFile(std::string_view path); // of a list

int loadGrpBehaviors(std::string_view path, tWGMDBEHAVIORS0x02_tag& behaviors, tWMTGLOOKFEEL0x05_tag& lookFeel);
int saveGrpBehaviors(std::string_view path, const tWGMDBEHAVIORS0x02_tag& behaviors,
                     const tWMTGLOOKFEEL0x05_tag& lookFeel);
int defaultGrpBehFile(std::string_view path);

int loadAgnBehaviors(std::string_view path, tWAGNBEHAVIORS0x01_tag& behaviors, tWMTGLOOKFEEL0x05_tag& lookFeel);
int saveAgnBehaviors(std::string_view path, const tWAGNBEHAVIORS0x01_tag& behaviors,
                     const tWMTGLOOKFEEL0x05_tag& lookFeel);
int defaultAgnBehFile(std::string_view path);

// A roster without the file has the defaults: that is Done too.
int loadParBehaviors(std::string_view path, tWPARBEHAVIORS0x02_tag& behaviors, tWMTGLOOKFEEL0x05_tag& lookFeel);
int saveParBehaviors(std::string_view path, const tWPARBEHAVIORS0x02_tag& behaviors,
                     const tWMTGLOOKFEEL0x05_tag& lookFeel);
int defaultParBehFile(std::string_view path);

// Copy what one kind of behaviour sheet edits.
tWQMDBEHAVIORS0x01_tag& transferQstBehaviors(tWQMDBEHAVIORS0x01_tag& to, const tWQMDBEHAVIORS0x01_tag& from,
                                             eBEHEDITTYPE kind);
tWLMDBEHAVIORS0x02_tag& transferListBehaviors(tWLMDBEHAVIORS0x02_tag& to, const tWLMDBEHAVIORS0x02_tag& from,
                                              eBEHEDITTYPE kind);
tWGMDBEHAVIORS0x02_tag& transferGrpBehaviors(tWGMDBEHAVIORS0x02_tag& to, const tWGMDBEHAVIORS0x02_tag& from,
                                             eBEHEDITTYPE kind);
tWAGNBEHAVIORS0x01_tag& transferAgnBehaviors(tWAGNBEHAVIORS0x01_tag& to, const tWAGNBEHAVIORS0x01_tag& from,
                                             eBEHEDITTYPE kind);
