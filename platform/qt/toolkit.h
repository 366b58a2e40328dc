#pragma once
// The toolkit's one application object. Whoever needs it first makes it, so fonts and pictures work in console
// programs and tests too.

class QApplication;

QApplication& Toolkit();

bool HasDisplay(); // somebody can see a window and answer
