/*
 * Walks through short texts with a speller and collects the words it does not know. CheckBlock
 * gives the next such word or nothing at the end, ReplaceBlockWord may change it, and
 * NextBlockWord moves on. The tests use the same word file, so each deletes it before it makes a
 * speller.
 */
#include "core/richtext/spelling/spell_block.h"

#include "platform/host/files/files.h"

#include <gtest/gtest.h>

namespace {

const std::string Words = "C:\\WORDS.TXT";

std::string Misspelt(std::string text, const TSpeller& speller)
{
    SpellBlock block(text, speller);
    std::string found;
    while (auto word = block.CheckBlock()) {
        // Nothing is replaced in this loop, so the positions must fit the text as it was passed
        // in.
        EXPECT_EQ(text.substr(size_t(word->Position), word->Text.size()), word->Text);
        found += word->Text + "|";
        block.NextBlockWord();
    }
    return found;
}

} // namespace

TEST(Spelling, FindsWordsThatNoDictionaryKnows)
{
    host::DeleteFile(Words);
    TSpeller speller({"en_US", "xx_XX"}, Words);
    ASSERT_TRUE(speller.HasDictionary());
    // Words that begin with a digit pass, and so do names between two @, while "@nmae" lacks the
    // second @ and is checked. Byte 0x92 serves as an apostrophe like the plain one.
    struct
    {
        std::string Text, Found;
    } cases[] = {
        {"", ""},
        {"Which of these would you choose?", ""},
        {"teh quikc fox\rjumsp\nover", "teh|quikc|jumsp|"},
        {"Don't, don\x92t, the dogs' 'bones', 3rd, 2nd of 50", ""},
        {"Is @subgroup@ or @v1@ like @nmae", "nmae|"},
        {"un caf\xE9.", "un|caf\xE9|"},
        {std::string(500, 'x'), ""},
    };
    for (auto& c : cases)
        EXPECT_EQ(Misspelt(c.Text, speller), c.Found) << c.Text;
    EXPECT_EQ(speller.Suggest("quikc").front(), "quick");
}

TEST(Spelling, CorrectionsKeepThePositionsRight)
{
    host::DeleteFile(Words);
    TSpeller speller({"en_US"}, Words);
    // The words stand at 0, 4 and 9. "them" is one longer than "teh", which moves the second to 5;
    // "a lott" adds two more, which moves the third to 12.
    SpellBlock block("teh alot xyzzy", speller);
    EXPECT_EQ(block.CheckBlock()->Position, 0);
    block.ReplaceBlockWord("them");
    block.NextBlockWord();
    EXPECT_EQ(block.CheckBlock()->Position, 5);
    block.ReplaceBlockWord("a lott"); // what the person wants is not judged again
    block.NextBlockWord();
    EXPECT_EQ(block.CheckBlock()->Position, 12);
    block.NextBlockWord();
    EXPECT_FALSE(block.CheckBlock());
}

TEST(Spelling, RemembersTheUsersOwnWords)
{
    // The first speller is gone before the second opens the same file, so the learned word must
    // come from the file, while the ignored one is found again.
    host::DeleteFile(Words);
    {
        TSpeller speller({"en_US"}, Words);
        speller.Ignore("zentara");
        EXPECT_TRUE(speller.Learn("Kr\xE4mer"));
        EXPECT_EQ(Misspelt("Kr\xE4mer zentara", speller), "");
    }
    EXPECT_EQ(Misspelt("Kr\xE4mer zentara", TSpeller({"en_US"}, Words)), "zentara|");
}
