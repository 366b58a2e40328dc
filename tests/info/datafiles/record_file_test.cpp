/*
 * Checks that a file of stem records stays readable when a save breaks off, when its header or its
 * end is wrong, and when its version is another one. BreakEachOperation writes the items a, b and
 * c, hands one save to BreakEachCallOf and lets a check read the file back. Texts turns what is
 * read into one letter for each record, so a whole file compares as a short string. The tests
 * share one path, so each starts by deleting the file.
 */
#include "info/datafiles/tools/stems.h"

#include "tests/info/datafiles/failing_disk.h"

namespace {

constexpr const char* Path = "C:\\SET.WLS";

tWSTEM0x01_tag Stem(int id, char fill)
{
    // Id -1 asks for a new item. A long text of one repeated letter makes a record put together
    // from two writes easy to notice.
    tWSTEM0x01_tag stem;
    defaultStem0x01(stem, id);
    stem.Text = std::string(900, fill);
    return stem;
}

// The first letter of each item's text.
std::string Texts()
{
    std::string texts;
    std::vector<tWSTEM0x01_tag> stems;
    EXPECT_EQ(loadStemFile(Path, stems), filecode::Done);
    // A text that is not 900 times its own first letter shows as '!'. An empty text does too,
    // since text[0] is then the terminating zero.
    for (const auto& stem : stems) {
        const std::string text = stem.Text.Str();
        texts += text == std::string(900, text[0]) ? text[0] : '!';
    }
    return texts;
}

// Saves into a file of three items; see BreakEachCallOf.
void BreakEachOperation(const std::function<int()>& save, const std::function<void()>& check)
{
    // Without a file the ids start at 1, so the items a, b and c get 1, 2 and 3; the tests below
    // address b as 2.
    host::DeleteFile(Path);
    std::vector<tWSTEM0x01_tag> stems = {Stem(-1, 'a'), Stem(-1, 'b'), Stem(-1, 'c')};
    ASSERT_EQ(saveStemArray(Path, "", stems, Which::All, Change::Save, KeepPlace::No), filecode::Done);
    BreakEachCallOf(save, check);
}

} // namespace

TEST(RecordFile, AddingThatFailsLeavesTheOthers)
{
    BreakEachOperation(
        [] {
            // The stem is made anew for each try, because a save that succeeds writes the new id
            // into it. Id -1 must remain exactly when the save fails.
            tWSTEM0x01_tag stem = Stem(-1, 'd');
            const int code = saveStemRecord(Path, "", stem, Change::Save, KeepPlace::No);
            EXPECT_EQ(stem.Id == -1, code != filecode::Done);
            return code;
        },
        [] { EXPECT_TRUE(Texts() == "abc" || Texts() == "abcd") << Texts(); });
    EXPECT_EQ(Texts(), "abcd");
}

TEST(RecordFile, UpdatingThatFailsHarmsNoOtherRecord)
{
    // Only the neighbours are checked while the calls fail. The middle record may be old, new or
    // damaged, but it must still count as one of three.
    BreakEachOperation(
        [] {
            tWSTEM0x01_tag stem = Stem(2, 'B');
            return saveStemRecord(Path, "", stem, Change::Save, KeepPlace::Yes);
        },
        [] {
            const std::string texts = Texts();
            EXPECT_EQ(texts.size(), 3u);
            EXPECT_EQ(texts[0], 'a');
            EXPECT_EQ(texts[2], 'c');
        });
    EXPECT_EQ(Texts(), "aBc");
}

TEST(RecordFile, DeletingLeavesTheOldFileOrTheNewOne)
{
    // Deleting is held to more than updating: a reader may find the old list or the new one, and
    // nothing between them.
    BreakEachOperation(
        [] {
            tWSTEM0x01_tag stem = Stem(2, 'b');
            return saveStemRecord(Path, "", stem, Change::Delete, KeepPlace::No);
        },
        [] { EXPECT_TRUE(Texts() == "abc" || Texts() == "ac") << Texts(); });
    EXPECT_EQ(Texts(), "ac");
}

// Older releases wrote the header first, and converters name the final count before the first record.
TEST(RecordFile, BelievesNoHeaderThatCountsMoreThanThereIs)
{
    host::DeleteFile(Path);
    tWSTEMSET0x01_tag set;
    defaultStemSet0x01(set);
    // The header claims three items before there is a record, so the count must come from the
    // records present: 0 here, then 1, 2 and 3 as they are added.
    set.Count = 3;
    set.HighestId = 3;
    ASSERT_EQ(saveStemSet(Path, set), filecode::Done);
    EXPECT_EQ(loadTotalItems(Path), 0);
    for (int id = 1; id <= 3; ++id) {
        tWSTEM0x01_tag stem = Stem(id, "xyz"[id - 1]);
        ASSERT_EQ(saveStemRecord(Path, "", stem, Change::Save, KeepPlace::No), filecode::Done);
        EXPECT_EQ(stem.Id, id);
        EXPECT_EQ(loadTotalItems(Path), id);
    }
    std::string cut = ContentOf(Path);
    // Taking 100 bytes off leaves the third record incomplete, and it is no longer read.
    cut.resize(cut.size() - 100);
    host::ReplaceFile(Path, cut);
    EXPECT_EQ(Texts(), "xy");
    tWSTEM0x01_tag stem = Stem(-1, 'w');
    EXPECT_EQ(saveStemRecord(Path, "", stem, Change::Save, KeepPlace::No), filecode::Done);
    // The lost record had id 3. The new item gets 4, not 3, and takes the place of the incomplete
    // record.
    EXPECT_EQ(stem.Id, 4);
    EXPECT_EQ(Texts(), "xyw");
}

TEST(RecordFile, AnswersByTheVersionOfTheRecords)
{
    host::DeleteFile(Path);
    tWSTEM0x01_tag stem = Stem(-1, 'a');
    saveStemRecord(Path, "", stem, Change::Save, KeepPlace::No);
    const std::string current = ContentOf(Path);
    for (const auto& [version, code] : {std::pair(0, -5), {2, -6}}) {
        std::string other = current;
        // Byte 27 holds the version. With 0 each call answers -5, with 2 it answers -6, and the
        // file must keep every byte.
        other[27] = static_cast<char>(version);
        host::ReplaceFile(Path, other);
        for (Change change : {Change::Save, Change::Delete})
            EXPECT_EQ(saveStemRecord(Path, "", stem, change, KeepPlace::No), code);
        EXPECT_EQ(saveStemSet(Path, {1, 1}), code);
        EXPECT_EQ(ContentOf(Path), other);
    }
}
