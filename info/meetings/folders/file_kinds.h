#pragma once
// Which files of a folder are what.

#include <string>
#include <string_view>
#include <vector>

bool IsPollData(std::string_view path); // votes or statistics: QUIZ.PQ0, but not LOGO.PSD

// A master meeting lends its sub-meetings what they vote on. People are others in each, and an agenda opens what lies
// beside it.
bool IsLent(int tool);

// Whether the extension is among masks like "W??|DOC". Those with marks find the tools' own files alone.
bool IsOfKind(std::string_view path, std::string_view masks);
bool HasMasks(std::string_view masks, std::string_view wanted);
std::string JoinMasks(std::string_view first, std::string_view second);

std::vector<std::string> FilesOfKind(std::string_view folder, std::string_view masks); // their whole paths

std::string FindLockedFile(std::string_view folder); // in it or below; empty when there is none
bool SameContent(std::string_view one, std::string_view other);
