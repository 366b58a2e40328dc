#pragma once

#include "platform/resource/module.h"

#include <vector>

// Every module of resources that was built, the tests' own among them.
std::vector<TModule*> AllModules();
