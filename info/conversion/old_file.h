#pragma once
// A file of an earlier release, read whole. It is opened for reading only, and never made.

#include <cstring>
#include <string>
#include <string_view>

class OldFile
{
public:
    // False when it cannot be read or has another identifier. An empty `check`: the kind has none.
    bool Read(std::string_view path, std::string_view check);
    bool DiskFailed() const { return Failed; } // then the file may well be sound

    // The place is behind the identifier at first.
    void MoveTo(size_t place) { Place = place; }
    size_t Left() const { return Place < Content.size() ? Content.size() - Place : 0; }

    // All of it or nothing.
    bool TakeBytes(void* to, size_t size);
    template <typename Record>
    bool Take(Record& record)
    {
        return TakeBytes(&record, sizeof record);
    }

    // Every record begins with its version: the word so far ahead, or 0 behind the end.
    int PeekWord(size_t ahead = 0) const;

private:
    std::string Content;
    size_t Place = 0;
    bool Failed = false;
};
