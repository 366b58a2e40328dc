#pragma once

// Which tool a topic runs, and where its file lies.

#include "records/agenda.h"

#include <string>
#include <string_view>

class ToolSetDoc;

// "QUIZ.WQM". Empty also for what is no plain name of a main file of the topic's tool: files are deleted by it.
std::string ToolFileOf(const tWAGNTOPIC0x01_tag& topic);
void SetToolFile(tWAGNTOPIC0x01_tag& topic, std::string_view file);
void ClearTool(tWAGNTOPIC0x01_tag& topic);
bool CanRun(const tWAGNTOPIC0x01_tag& topic);       // it names a file, or is the keypad test
bool IsTurboTopic(const tWAGNTOPIC0x01_tag& topic); // its file is made when it is first run
std::string ToolName(int tool);                     // empty for a number that is no topic's

// Makes a topic that comes from the clipboard or a template a new one, and drops what cannot be believed.
void AcceptForeignTopic(tWAGNTOPIC0x01_tag& topic);

// In a sub-meeting a file lies in its folder or in the master meeting's. A master's agenda runs the sub-meeting's own
// file where there is one. Empty for a topic without a file.
std::string TopicToolPath(const ToolSetDoc& agenda, const tWAGNTOPIC0x01_tag& topic);
bool ToolFileExists(const ToolSetDoc& agenda, const tWAGNTOPIC0x01_tag& topic);
bool ToolLiesInMaster(const ToolSetDoc& agenda, const tWAGNTOPIC0x01_tag& topic); // while a sub-meeting is open
void SetToolLocation(const ToolSetDoc& agenda, tWAGNTOPIC0x01_tag& topic, bool inMaster);

bool HasToolData(const ToolSetDoc& agenda, const tWAGNTOPIC0x01_tag& topic); // of its own tool, in the open meeting
