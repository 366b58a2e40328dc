#pragma once

class QstSetDocument;
class TWindow;
struct tWQUESTION0x01_tag;

// Lets a person leaf through the scales of the set, and give the question one of them: shared, or as a copy.
bool RunDefChoiceDlg(TWindow* parent, QstSetDocument& document, tWQUESTION0x01_tag& question);
