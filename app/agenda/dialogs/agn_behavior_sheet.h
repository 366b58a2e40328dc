#pragma once

class AgnSetDocument;
class TWindow;

// Both answer whether anything was applied.
bool RunAgnBehSheet(TWindow* parent, AgnSetDocument& agenda);
bool RunAgnLookFeel(TWindow* parent, AgnSetDocument& agenda);
