#pragma once
// The notes of an agenda: at most one text for each topic.

#include "records/agenda.h"

#include <cstdint>
#include <string>
#include <string_view>

inline constexpr size_t LongestNote = 1023;

void defaultNoteFileHdr0x01(tWNOTEFILEHDR0x01_tag& header);
void defaultNoteHdr0x01(tWNOTEHDR0x01_tag& header);

// An empty text and true for a topic without a note; false when the notes cannot be read.
bool loadTopicNote(std::string_view path, std::string& text, int topicId);

// A topic that has no id yet (-1) gets `newId`. A text that is too long is cut.
bool saveTopicNote(std::string_view path, const std::string& text, int16_t& topicId, int newId);
