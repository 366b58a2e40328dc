#pragma once
// From the settings of a report to what it shows.

#include "info/reports/rendering/report_pages.h"

class PrintSettings;

// Builds all that the settings ask for, in the order of the report. `progress` is called again and again meanwhile.
std::vector<RenderComposite> BuildItems(PrintSettings& settings, const std::function<void()>& progress = {});

// The items of settings that ask for an export; empty when they hold no table.
std::string CsvOf(std::vector<RenderComposite>& items);
