#pragma once
// Response scales and whole questions that a facilitator keeps for other sets. Results: see filecode.

#include "records/question.h"
#include "records/template.h"

#include <span>
#include <string_view>
#include <vector>

void defaultTemplateHdr0x01(tWTEMPLATEHEADER0x01_tag& header);
void defaultTemplateRecord0x02(tWTEMPLATERECORD0x02_tag& record);

int CreateChoiceTemplateFile(std::string_view path); // with its folder, where there is none yet
int LoadChoiceTemplateFile(std::string_view path, std::vector<tWTEMPLATERECORD0x02_tag>& records);
int SaveChoiceTemplateFile(std::string_view path, std::span<const tWTEMPLATERECORD0x02_tag> records);

// These make a template. What it is made from loses its id and place, so that it can be stored anew.
void CvtCritTemplate(tWCHOICE0x04_tag& criterion, const tWPROMPT0x01_tag& prompt, tWTEMPLATERECORD0x02_tag& out);
void CvtQstChoiceTemplate(tWCHOICE0x04_tag& choice, const tWPROMPT0x01_tag& prompt, tWTEMPLATERECORD0x02_tag& out);
void CvtGrpChoiceTemplate(tWCHOICE0x04_tag& choice, const tWPROMPT0x01_tag& prompt, tWTEMPLATERECORD0x02_tag& out);
void CvtQstTemplate(tWQUESTION0x01_tag& question, tWTEMPLATERECORD0x02_tag& out);
void CvtGrpTemplate(tWQUESTION0x01_tag& group, tWTEMPLATERECORD0x02_tag& out);
