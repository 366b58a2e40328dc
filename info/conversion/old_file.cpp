/*
 * Reads a whole file into memory and hands it out from a moving place, testing what is left before
 * it copies.
 */
#include "info/conversion/old_file.h"

#include "core/util/files/binary_file.h"

bool OldFile::Read(std::string_view path, std::string_view check)
{
    Place = check.empty() ? 0 : BinaryFile::IdentifierSize;
    const FileError error = host::ReadWholeFile(path, Content);
    // A missing file is no disk failure, though the answer is false for it too.
    Failed = error != FileError::None && error != FileError::NotFound;
    if (error != FileError::None || Content.size() < Place)
        return false;
    return check.empty() || BinaryFile::IdentifierOf(Content) == check;
}

bool OldFile::TakeBytes(void* to, size_t size)
{
    if (size > Left())
        return false;
    if (size > 0)
        std::memcpy(to, Content.data() + Place, size);
    Place += size;
    return true;
}

int OldFile::PeekWord(size_t ahead) const
{
    int16_t word = 0;
    // A word that the end cuts off counts as 0, like one that lies behind it.
    if (Left() >= ahead + sizeof word)
        std::memcpy(&word, Content.data() + Place + ahead, sizeof word);
    return word;
}
