#pragma once

class TWindow;

// Asks for the number of a help topic and shows it: for those who write the pages.
void HelpDialog(TWindow* parent);
