#pragma once
// For platform/host alone: where a path lies on the machine, and the operations that change its disk. All of them pass
// here, so that tests can break each one.

#include "platform/host/files.h"

#include <string>
#include <string_view>

namespace host {

// The folder or file in the host's own writing. None: it is there. NotFound: `native` is where it would be made.
FileError Locate(std::string_view path, std::string& native);

bool IsDriveRoot(std::string_view path);

// Whether a path of the system can say this name of the host's.
bool CanBeSaid(const std::string& nativeName);

FileError ReadInfo(const std::string& native, FileInfo& info);

// The folder of this system's settings, ZENTARA_HOME. Paths reach it as the drive `@:`, which no one sees.
std::string HomeFolder();

// The folder that a drive letter stands for; empty when it stands for none.
std::string DriveFolder(char letter);

// May this file be written, replaced or deleted? A missing one may.
FileError CheckChange(const std::string& native);

} // namespace host

namespace host::disk {

FileError ErrorOf(int number); // an errno
FileError Write(int file, const void* from, size_t size, size_t& written);
FileError SetLength(int file, int64_t length);
FileError Flush(int file);
FileError FlushFolderOf(const std::string& native);
enum class Target
{
    Keep, // an existing one is an error
    Replace
};
FileError Rename(const std::string& from, const std::string& to, Target target);
FileError Delete(const std::string& native); // a file, a link or an empty folder

} // namespace host::disk
