/*
 * Packs bits into bytes and keeps beside them the size in bits, which decides how many of them
 * count. Access to a single bit goes through the bounds check, while the operations on whole bytes
 * also touch the spare bits past the end. Reading and writing carry the bytes without the size, so
 * a reader needs a mask of the same size first.
 */
#include "basestation/bit_mask.h"

#include <algorithm>
#include <istream>
#include <ostream>

static uint8_t MaskOf(int bit)
{
    return 0x80 >> (bit % 8);
}

void BitMask::Initialize(int size)
{
    Bytes.clear();
    Size = 0;
    Resize(size);
}

void BitMask::Resize(int size)
{
    Size = std::max(size, 0);
    Bytes.resize(Size > 0 ? Size / 8 + 1 : 0);
}

void BitMask::ClearAll()
{
    std::ranges::fill(Bytes, 0);
}

void BitMask::SetAll()
{
    std::ranges::fill(Bytes, 0xFF);
}

void BitMask::Complement()
{
    for (uint8_t& byte : Bytes)
        byte = ~byte;
}

bool BitMask::isSet(int bit) const
{
    return Holds(bit) && (Bytes[bit / 8] & MaskOf(bit)) != 0;
}

void BitMask::Set(int bit)
{
    if (Holds(bit))
        Bytes[bit / 8] |= MaskOf(bit);
}

void BitMask::Clear(int bit)
{
    if (Holds(bit))
        Bytes[bit / 8] &= ~MaskOf(bit);
}

int BitMask::count(bool set) const
{
    int found = 0;
    for (int bit = 0; bit < Size; ++bit)
        found += isSet(bit) == set;
    return found;
}

// After SetAll a mask of 16 bits has 3 bytes of ones; growing it by 4 clears bits 16 to 19.
void BitMask::grow(int bits)
{
    const int old = Size;
    Resize(Size + bits);
    // The last byte may hold set bits beyond the old end.
    for (int bit = old; bit < std::min(Size, old + 8); ++bit)
        Clear(bit);
}

void BitMask::shrink(int bits)
{
    Resize(Size - bits);
}

void BitMask::writeto(std::ostream& to) const
{
    to.write(reinterpret_cast<const char*>(Bytes.data()), Bytes.size());
}

void BitMask::readfrom(std::istream& from)
{
    std::vector<uint8_t> bytes(Bytes.size());
    if (from.read(reinterpret_cast<char*>(bytes.data()), bytes.size()))
        Bytes = std::move(bytes);
}
