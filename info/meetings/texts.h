#pragma once
// The numbers of the texts that several parts of the folder management show. For its sources alone.

#include <cstdint>

namespace text {
inline constexpr uint32_t CannotCopy = 14011, FolderNotMade = 14916, CannotDelete = 14919, NameTaken = 14922;
inline constexpr uint32_t FileNameTaken = 17139, CannotUseFile = 17148, ModelMissing = 17153;
inline constexpr uint32_t DestroyData = 17640;
inline constexpr uint32_t ErrorCaption = 19618, ConfirmCaption = 19619;
inline constexpr uint32_t CannotRename = 41001, FilesAreLocked = 41002, NameRefused = 41003;
} // namespace text
