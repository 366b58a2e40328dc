#pragma once
// What people wrote in version 4, record by record, as today's files keep it.

#include "convert4/old/records.h"
#include "info/datafiles/tools/roster.h"
#include "records/agenda.h"
#include "records/question.h"
#include "records/template.h"

#include <span>

inline constexpr int MostSubgroups = 9;

int16_t KindOf(int oldKind); // there was one kind before there were numbers for them

tWSTEM0x01_tag CvtStem(const tDSTEM_tag& old);
ChoicePrompt CvtChoice(const DosChoicePrompt& old);
tWQMDREC0x01_tag CvtQuestion(const tDQMDREC_tag& old, int16_t kind);
tWQUESTION0x01_tag CvtGroup(const tDGROUP_tag& old);

tWTEMPLATERECORD0x02_tag CvtQuestionTemplate(const tDSTEM_tag& stem, const DosChoicePrompt& choice);
tWTEMPLATERECORD0x02_tag CvtCriterionTemplate(const DosChoicePrompt& choice);

// A participant's id is their place; where the roster is larger than its names, the rest have none.
Participants CvtRoster(const tDPARSET_tag& oldSet, std::span<const tDPARNAME_tag> old, tWPARSET0x02_tag& set);

tWAGNTOPIC0x01_tag CvtTopic(const tDAGNS_tag& old, int place);

// The tool of a main file of version 4, whose name gets today's extension. None, and no change, for any other.
int DetermineFileType(std::string& path);
