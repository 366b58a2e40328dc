#pragma once
// Which files of a folder are what.

#include <string>
#include <string_view>
#include <vector>

// Votes or statistics: RESULTS.SAV and LOGO.PSD are none. A vote file has the exact extension of one, as QUIZ.PQ0, and
// begins like one or has its set beside it or in the master meeting.
bool IsPollData(std::string_view path);
bool BeginsAsPollData(std::string_view content);

// Whether the extension is among masks like "W??|DOC". Those with marks find the tools' own files alone.
bool IsOfKind(std::string_view path, std::string_view masks);
bool HasMasks(std::string_view masks, std::string_view wanted);
std::string JoinMasks(std::string_view first, std::string_view second);

// Their whole paths.
std::vector<std::string> FilesOfKind(std::string_view folder, std::string_view masks);
std::vector<std::string> FilesExcept(std::string_view folder, std::string_view masks);

std::string FindLockedFile(std::string_view folder); // in it or below; empty when there is none
bool SameContent(std::string_view one, std::string_view other);
