/*
 * Checks the bit container's counting, resizing and byte form, with indices and sizes taken past
 * both ends.
 */
#include "basestation/bit_mask.h"

#include <gtest/gtest.h>
#include <sstream>

TEST(BitMask, CountsAndKeepsToItsSize)
{
    BitMask mask(10);
    // The repeated 9 counts once, and 10 and -1 fall outside the ten bits and change nothing,
    // which leaves 2.
    for (int bit : {0, 9, 9, 10, -1})
        mask.Set(bit);
    EXPECT_EQ(mask.count(true), 2);
    EXPECT_FALSE(mask.isSet(10));

    mask.Complement();
    EXPECT_EQ(mask.count(true), 8);
    mask.SetAll();
    mask.Clear(3);
    EXPECT_EQ(mask.count(false), 1);
}

TEST(BitMask, GrowsWithClearBitsAndShrinks)
{
    BitMask mask(10);
    mask.SetAll();
    mask.grow(2);
    EXPECT_EQ(mask.count(true), 10);
    mask.grow(100);
    EXPECT_EQ(mask.count(true), 10);
    mask.shrink(107);
    EXPECT_EQ(mask.count(true), 5);
    mask.shrink(6);
    EXPECT_EQ(mask.size(), 0);
}

TEST(BitMask, TravelsAsBytes)
{
    BitMask mask(256);
    mask.Set(0);
    mask.Set(255);
    std::stringstream stream;
    mask.writeto(stream);
    // Bit 0 is the top bit of the first byte. 256 bits take 33 bytes, the last one empty.
    EXPECT_EQ(stream.str(), '\x80' + std::string(30, 0) + '\x01' + '\0');

    BitMask copy(256), longer(300);
    longer.Set(7);
    copy.readfrom(stream);
    EXPECT_TRUE(copy.isSet(255));
    longer.readfrom(stream); // nothing is left
    EXPECT_TRUE(longer.isSet(7));
}
