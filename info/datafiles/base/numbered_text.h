#pragma once
// Notes and equations: free texts by number. A file keeps each as a small header and a text of fixed length, padded
// with zero bytes.

#include "core/util/files/binary_file.h"

#include <algorithm>
#include <cstring>
#include <string>
#include <string_view>
#include <vector>

struct NumberedText
{
    int Id = 0;
    std::string Text;
};

inline NumberedText* FindText(std::vector<NumberedText>& texts, int id)
{
    const auto found = std::ranges::find(texts, id, &NumberedText::Id);
    return found == texts.end() ? nullptr : &*found;
}

// Opens the file, which stays locked, and reads what lies behind the version block. See BinaryFile::OpenToSave.
inline Presence ReadTextFile(BinaryFile& file, std::string_view path, std::string& content)
{
    if (const Presence found = file.OpenToSave(path); found != Presence::There)
        return found;
    content.resize(std::max<int64_t>(0, file.Length() - BinaryFile::BehindVersionBlock));
    const bool read = file.SkipVersion() && file.Read(content.data(), content.size()) == content.size();
    return read && !file.DiskFailed() ? Presence::There : Presence::Unknown;
}

// Takes a record off the front of the content.
template <typename Record>
bool TakeRecord(std::string_view& content, Record& record)
{
    if (content.size() < sizeof record)
        return false;
    std::memcpy(static_cast<void*>(&record), content.data(), sizeof record);
    content.remove_prefix(sizeof record);
    return true;
}

// Identifier and version block, for the records to follow.
inline std::string StartTextFile(std::string_view check)
{
    std::string content(check);
    content.resize(BinaryFile::BehindVersionBlock);
    return content;
}

template <typename Record>
void PutRecord(std::string& content, const Record& record)
{
    content.append(reinterpret_cast<const char*>(&record), sizeof record);
}

template <typename Header>
bool TakeText(std::string_view& content, NumberedText& text)
{
    Header header;
    if (!TakeRecord(content, header) || header.Length < 0 || size_t(header.Length) > content.size()) {
        content = {}; // nobody can tell where the next one begins
        return false;
    }
    const std::string_view stored = content.substr(0, std::max(0, header.Length - 1));
    text = {header.Id, std::string(stored.substr(0, stored.find('\0')))};
    content.remove_prefix(header.Length);
    return true;
}

template <typename Header>
void PutText(std::string& content, const NumberedText& text, size_t length)
{
    Header header;
    header.Version = 1;
    header.Id = static_cast<int16_t>(text.Id);
    header.Length = static_cast<int16_t>(length);
    PutRecord(content, header);
    const size_t end = content.size() + length;
    content += std::string_view(text.Text).substr(0, std::min(text.Text.find('\0'), length - 1));
    content.resize(end);
}
