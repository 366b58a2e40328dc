#pragma once

#include "records/agenda.h"

class AgnSetDocument;
class TWindow;

// Asks which kind of tool a topic shall get, and makes its file, which a person names. The topic changes only when that
// was done. Nothing is opened.
bool MakeToolForTopic(TWindow* parent, AgnSetDocument& agenda, tWAGNTOPIC0x01_tag& topic);
