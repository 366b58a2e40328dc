#pragma once
// Which files of a folder are what.

#include <string>
#include <string_view>
#include <vector>

// Whether the extension is among masks like "W??|DOC". Those for poll data ("P??", "S??") pass over the pictures,
// documents and archives that happen to begin alike: LOGO.PNG is no file of votes.
bool IsOfKind(std::string_view name, std::string_view masks);
bool HasMasks(std::string_view masks, std::string_view wanted);
std::string JoinMasks(std::string_view first, std::string_view second);

// Their whole paths.
std::vector<std::string> FilesOfKind(std::string_view folder, std::string_view masks);
std::vector<std::string> FilesExcept(std::string_view folder, std::string_view masks);

std::vector<std::string> RealSubFolders(std::string_view folder); // their names, without links to elsewhere
std::string FindLockedFile(std::string_view folder);              // in it or below; empty when there is none
bool SameContent(std::string_view one, std::string_view other);
