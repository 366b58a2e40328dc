#pragma once
// What is set for a whole meeting, each kind in a small file of its own. The loaders answer a filecode and fill in
// defaults where the file gives nothing, except for the subsets and the criterion, which then stay as they were.

#include "records/choice.h"
#include "records/settings.h"

#include <string_view>

void defaultDspLabels0x02(tWGRAPHLABELS0x02_tag& labels);
void defaultDspTitles0x01(tWDSPTITLESET0x01_tag& titles);
void defaultShowModes0x01(tWAPPMODE0x01_tag& modes);
void defaultVariables0x01(tWVARIABLESET0x01_tag& variables);
void defaultSoundSet0x01(tWSOUNDSET0x01_tag& sounds);
void defaultSubset0x02(tWSUBSET0x02_tag& subsets);

int loadVariables(std::string_view path, tWVARIABLESET0x01_tag& variables);
int saveVariables(std::string_view path, const tWVARIABLESET0x01_tag& variables);
int loadGraphLabels(std::string_view path, tWGRAPHLABELS0x02_tag& labels, tWDSPTITLESET0x01_tag& titles);
int saveGraphLabels(std::string_view path, const tWGRAPHLABELS0x02_tag& labels, const tWDSPTITLESET0x01_tag& titles);
int loadSubsets(std::string_view path, tWSUBSET0x02_tag& subsets);
int saveSubsets(std::string_view path, const tWSUBSET0x02_tag& subsets);
int loadSoundSet(std::string_view path, tWSOUNDSET0x01_tag& sounds);
int saveSoundSet(std::string_view path, const tWSOUNDSET0x01_tag& sounds);
int loadShowModes(std::string_view path, tWAPPMODE0x01_tag& modes);
int saveShowModes(std::string_view path, const tWAPPMODE0x01_tag& modes);

// The criterion that the criteria editor starts from.
int loadCritEditBeh(std::string_view path, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt);
int saveCritEditBeh(std::string_view path, const tWCHOICE0x04_tag& criterion, const tWPROMPT0x01_tag& prompt);
