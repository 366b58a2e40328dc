#pragma once

#include "platform/resource/module.h"

#include <vector>

class zt5xbaseApp;

// Help pages and the texts about the program lie in its modules, but people read them with another program, from the
// program's folder. Those that are missing there, or differ from this release's, are put there. The
// registry learns where that folder is.
void PutProgramFiles(const zt5xbaseApp& app, const std::vector<TModule*>& modules);
