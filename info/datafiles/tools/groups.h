#pragma once
// Groupings. Their questions are a question set (see questions.h); what is said here is all that groupings add: the
// equations that combine groups into new ones. For how the tool behaves see behaviors.h.

#include "info/datafiles/tools/questions.h"
#include "records/group.h"

#include <functional>
#include <map>

inline constexpr size_t LongestEquation = 127;

void defaultLogicFileHdr0x01(tWLOGICFILEHDR0x01_tag& header);
void defaultLogicGrpHdr0x01(tWLOGICGRPHDR0x01_tag& header);
void defaultLogicSubHdr0x01(tWLOGICSUBHDR0x01_tag& header);

// An empty text and true for an equation that is not there; false when the file cannot be read.
bool loadLogicEquation(std::string_view path, std::string& text, int groupId, int equationId);
// A group that has no id yet (-1) gets `newGroupId`. A text that is too long is refused.
bool saveLogicEquation(std::string_view path, const std::string& text, int16_t& groupId, int newGroupId,
                       int equationId);

// Those of one group, by their numbers. `change` answers whether it has changed any; all are written at once.
using LogicEquations = std::map<int, std::string>;
bool changeLogicEquations(std::string_view path,
                          const std::function<bool(int groupId, LogicEquations& equations)>& change);

// The highest group number of a grouping's questions; 0 when there are none, CannotRead when the disk failed.
int getMaxGroup(std::string_view path);

void defaultGmdWeight0x01(tWWEIGHTDEF0x01_tag& weights, int id);
inline void defaultGroup(tWQUESTION0x01_tag& group, int id)
{
    defaultQuestion0x01(group, id);
}
inline void dupGroup(const tWQUESTION0x01_tag& from, tWQUESTION0x01_tag& to)
{
    to = from;
}
