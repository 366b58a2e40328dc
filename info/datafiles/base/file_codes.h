#pragma once
// What the load, save and count functions of the data files answer. Counting functions answer the count itself.

namespace filecode {
enum : int
{
    Done = 1,
    Nothing = 0,     // nothing to do, or nothing found
    CannotRead = -1, // no such file, another kind of file, or a damaged one
    CannotWrite = -2,
    OutOfMemory = -3,
    OlderVersion = -5, // the file waits for the up-converter
    NewerVersion = -6
};

constexpr int OfVersion(int stored, int current)
{
    return stored > current ? NewerVersion : stored < current ? OlderVersion : Done;
}

// What a save answers for a file that opened like this: what cannot be read cannot be written either.
constexpr int ToWrite(int opened)
{
    return opened == CannotRead ? CannotWrite : opened;
}
} // namespace filecode
