#pragma once
// List exercises: items (see stems.h) that the audience rates by criteria (see choices.h). What is said here is the
// list file itself, which only names the set. Results: see filecode. For how the tool behaves see behaviors.h.

#include "info/reports/rotation_desc.h"
#include "records/list.h"

#include <string_view>
#include <vector>

void defaultListSet0x01(tWLMDSET0x01_tag& set);

int defaultLmdFile(std::string_view path, std::string_view name); // also over an old one
int loadLmdFile(std::string_view path, tWLMDSET0x01_tag& set);
int saveLmdFile(std::string_view path, tWLMDSET0x01_tag& set);
int getLmdUntitledFlag(std::string_view path, int& flag);
int setLmdUntitledFlag(std::string_view path, int flag);

// Every item rated on every criterion: all items for the first criterion, then for the next.
int loadLstRotationDesc(std::string_view itemPath, std::string_view choicePath, std::vector<RotationDesc>& rotations);
