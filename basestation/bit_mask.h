#pragma once

#include <cstdint>
#include <iosfwd>
#include <vector>

// A growable set of bits. The first bit of each byte is its most significant one.
class BitMask
{
public:
    BitMask() = default;
    explicit BitMask(int size) { Initialize(size); }
    void Initialize(int size);

    void ClearAll();
    void SetAll();
    void Complement();

    // A bit outside the mask is never set, and setting it does nothing.
    bool isSet(int bit) const;
    void Set(int bit);
    void Clear(int bit);

    int count(bool set) const;
    int size() const { return Size; }
    void grow(int bits); // the new bits are clear
    void shrink(int bits);

    void writeto(std::ostream& to) const;
    void readfrom(std::istream& from); // changes nothing when the stream ends too early

private:
    bool Holds(int bit) const { return bit >= 0 && bit < Size; }
    void Resize(int size);

    std::vector<uint8_t> Bytes; // always one more than Size / 8, unless the mask is empty
    int Size = 0;
};
