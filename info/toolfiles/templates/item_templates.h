#pragma once
// Scales and whole questions that are kept under a name, to be used again. Each function lets a person keep what is
// passed as a template, or replace it by one; true only when that was done. What is loaded has no ids yet.

#include "records/question.h"
#include "records/template.h"

class TWindow;

enum class TemplateAction
{
    Load,
    Save
};

bool ChoiceTemplate(TWindow* parent, tWTEMPLATERECORD0x02_tag& record, TemplateAction use, bool choicesOnly);
bool CritTemplate(TWindow* parent, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt, TemplateAction use);
bool QuestionTemplate(TWindow* parent, tWQUESTION0x01_tag& question, TemplateAction use, bool choicesOnly);
bool GroupTemplate(TWindow* parent, tWQUESTION0x01_tag& group, TemplateAction use, bool choicesOnly);
