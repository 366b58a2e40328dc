#pragma once

class AgnSetDocument;
class TWindow;
struct tWAGNTOPIC0x01_tag;

// Chooses the tool and the file of a topic, and whether it goes on by itself. The topic changes only with OK.
bool RunAgnTopicDlg(TWindow* parent, AgnSetDocument& agenda, tWAGNTOPIC0x01_tag& topic);
