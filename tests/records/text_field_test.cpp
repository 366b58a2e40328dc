/*
 * Checks that a TextField cuts text to its fixed bytes, fills the rest with zeros and leaves the
 * members beside it untouched.
 */
#include "records/stem.h"

#include <gtest/gtest.h>

namespace {

TEST(TextField, CutsWhatDoesNotFitAndClearsWhatWasThere)
{
    TextField<6> field;
    std::memset(field.Bytes, 'x', sizeof field.Bytes);
    EXPECT_EQ(field.View(), "xxxxxx"); // no zero byte: reading stops at the field's end

    // Six bytes hold five letters and the closing zero, so "budge" is left.
    field = "budget plan";
    EXPECT_EQ(field, "budge");
    field = "a";
    EXPECT_EQ(std::string(field.Bytes, 6), std::string("a\0\0\0\0\0", 6));
    field = std::string_view("a\0b", 3);
    EXPECT_EQ(field, "a");
}

TEST(TextField, LeavesTheNeighboursInARecordAlone)
{
    tWSTEM0x01_tag stem;
    stem.Id = 7;
    stem.Unused30 = 9;
    stem.Name = std::string(100, 'n');
    EXPECT_EQ(stem.Id, 7);
    EXPECT_EQ(stem.Unused30, 9);
    EXPECT_EQ(stem.Name, std::string(25, 'n'));
}

} // namespace
