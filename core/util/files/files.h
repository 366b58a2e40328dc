#pragma once
// What the system asks of files and folders over and over. Paths are the system's own (see
// platform/host/files/paths.h).

#include "platform/host/files/files.h"

#include <string>
#include <string_view>

// A file, never a folder; with `*` and `?` any file that matches. Without `evenEmpty` an empty one counts as missing.
Presence FilePresence(std::string_view path, bool evenEmpty);
// False only for a file that surely is not there, so that nobody makes a new one over what the disk did not tell of.
bool _fileExists(std::string_view path, bool evenEmpty);
bool _dirExists(std::string_view path);
bool _drvExists(char letter);
bool _hasSubDirs(std::string_view path);
bool _IsFloppyDrive(char letter);
bool _IsCDROM(char letter);
bool _IsUNC(std::string_view path); // never: every path here begins with a drive

// May a file have the name in this path? Its drive and folder are not looked at. A dot in front would hide the file.
bool _isValidName(std::string_view path);

// The path with another extension, given with its dot. setFilePath leaves the path as it is when that is empty.
std::string _changeExt(std::string_view path, std::string_view extension);
std::string setFilePath(std::string_view path, std::string_view extension);

// The day a file was last written, or last read, as the user writes dates. Empty when there is none.
std::string _GetFileDate(std::string_view path, bool lastAccess);

// 1: done. 0: no source named. -1: the source cannot be read. -2: the target cannot be written and is as it was.
int _copyFile(std::string_view from, std::string_view to);

// Moves a file over another. Nothing to move is fine; an empty file is not moved.
bool _ZTRenameFile(std::string_view from, std::string_view to);

// With `recycle` the user can get the file back.
bool removeFile(std::string_view path, bool recycle);
bool removeEmptyFile(std::string_view path); // a file that holds something stays, and that is fine

// An archive name has another first letter in its extension. False when there is no extension.
bool buildArchiveName(std::string& path, char letter);
// Moves the present version of a file to its archive name, which it answers too when asked.
bool archiveFile(std::string_view path, std::string* archiveName, char letter);

// Appends the first number from `start` on, and the tool's extension, that no file has yet. Answers the number; 1000
// and an empty path when all up to 999 are taken.
int MakeUniquePath(std::string& path, int tool, int start);

// True when the folder is there afterwards. Makes missing parents.
bool ZTMakeDirectory(std::string_view path);
