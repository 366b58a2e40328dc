#pragma once

#include "platform/resource/module.h"

#include <functional>
#include <vector>

class TDialog;

// Every module of resources that was built, the tests' own among them.
std::vector<TModule*> AllModules();

// Makes each dialog of each module and hands it over before it shows, with the desktop's font at so many percent.
void ForEachDialog(int fontPercent, const std::function<void(TModule&, TDialog&)>& look);
