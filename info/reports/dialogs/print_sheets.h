#pragma once
// The sheets in which a report is set up. Each answers true after OK.

#include <string_view>

class PrintSettings;
class TWindow;

// What to print and how. After OK the document's file is written; the settings may have changed in any case.
bool RunPrintWhat(PrintSettings& settings, TWindow* parent);

// These two change the settings only after OK.
bool RunPrintAdvanced(PrintSettings& settings, TWindow* parent); // the levels of tables and graphs
bool RunPrintDetail(PrintSettings& settings, TWindow* parent, std::string_view caption); // the active list's elements
