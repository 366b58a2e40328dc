/*
 * Checks how stems get their ids and places in a list file, and what saving, deleting and
 * relabelling do to the others. The fixture starts each test with a, b and c, saved one after the
 * other under the ids 1 to 3. Save and Delete both go through saveStemRecord, and Names reads the
 * whole file back as a string such as "a1 b2 c3 ", in the order in which the items load.
 */
#include "info/datafiles/tools/stems.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using ::testing::ElementsAre;

namespace {

constexpr const char* Path = "C:\\STEMS.WLS";

tWSTEM0x01_tag Stem(int id, std::string_view name)
{
    tWSTEM0x01_tag stem;
    defaultStem0x01(stem, id);
    stem.Name = name;
    stem.Text = std::string(name) + " text";
    return stem;
}

// Takes the stem by reference, because the save writes the id and the place back into it.
int Save(tWSTEM0x01_tag& stem, KeepPlace keepPlace = KeepPlace::No)
{
    return saveStemRecord(Path, "Set", stem, Change::Save, keepPlace);
}

int Delete(int id)
{
    // Deleting goes by the id alone; the empty name does not matter.
    tWSTEM0x01_tag stem = Stem(id, "");
    return saveStemRecord(Path, "Set", stem, Change::Delete, KeepPlace::No);
}

std::string Names()
{
    std::vector<tWSTEM0x01_tag> stems;
    std::string names;
    // A file that does not load yields its code as text, so that the failed comparison shows it.
    if (int code = loadStemFile(Path, stems); code != filecode::Done)
        return "code " + std::to_string(code);
    for (const auto& stem : stems)
        names += stem.Name.Str() + std::to_string(stem.Id) + ' ';
    return names;
}

class Stems : public ::testing::Test
{
protected:
    Stems()
    {
        host::DeleteFile(Path);
        for (const char* name : {"a", "b", "c"}) {
            tWSTEM0x01_tag stem = Stem(-1, name);
            EXPECT_EQ(Save(stem), filecode::Done);
        }
    }
};

TEST_F(Stems, GetIdsThatAreNeverGivenAgain)
{
    EXPECT_EQ(Names(), "a1 b2 c3 ");
    EXPECT_EQ(Delete(3), filecode::Done);
    tWSTEM0x01_tag stem = Stem(-1, "d");
    EXPECT_EQ(Save(stem), filecode::Done);
    // The deleted item had the highest id, so the file must remember that number apart from its
    // records. It does so even once the last item is gone, as the 5 below shows.
    EXPECT_EQ(stem.Id, 4);
    for (int id : {1, 2, 4})
        EXPECT_EQ(Delete(id), filecode::Done);
    EXPECT_EQ(loadTotalItems(Path), 0);
    stem = Stem(-1, "e");
    EXPECT_EQ(Save(stem), filecode::Done);
    EXPECT_EQ(Names(), "e5 ");
}

TEST_F(Stems, AreUpdatedInPlaceAndAddedWhenTheFileLostThem)
{
    tWSTEM0x01_tag stem = Stem(1, "A");
    stem.Order = 9;
    EXPECT_EQ(Save(stem, KeepPlace::Yes), filecode::Done);
    // When the place is kept, the Order of 9 is ignored and the one in the file is handed back.
    // Without that, the item moves behind the others.
    EXPECT_EQ(stem.Order, 1);
    EXPECT_EQ(Names(), "A1 b2 c3 ");
    stem.Order = 9;
    EXPECT_EQ(Save(stem), filecode::Done);
    EXPECT_EQ(Names(), "b2 c3 A1 ");

    EXPECT_EQ(Delete(2), filecode::Done);
    stem = Stem(2, "B");
    EXPECT_EQ(Save(stem), filecode::Done);
    // An id that is no longer in the file is added under the same number. Of the negative ids only
    // -1 asks for a new item; -2 is refused.
    EXPECT_EQ(stem.Id, 2);
    EXPECT_EQ(loadTotalItems(Path), 3);
    stem = Stem(-2, "x");
    EXPECT_EQ(Save(stem), filecode::Nothing);
}

TEST_F(Stems, SavedTogetherWriteOnlyTheActiveOnesWhenAsked)
{
    std::vector<tWSTEM0x01_tag> stems = {Stem(-1, "d"), Stem(2, "B"), Stem(-1, "e"), Stem(77, "none")};
    stems[0].Active = 0;
    EXPECT_EQ(saveStemArray(Path, "Set", stems, Which::Active, Change::Save, KeepPlace::Yes), filecode::Done);
    // The inactive d is skipped and uses up no id, so e gets 4. Unlike a single save, the array
    // does not add the unknown id 77.
    EXPECT_EQ(Names(), "a1 B2 c3 e4 ");
    stems = {Stem(1, ""), Stem(2, "")};
    stems[0].Active = 0;
    EXPECT_EQ(saveStemArray(Path, "Set", stems, Which::Active, Change::Delete, KeepPlace::No), filecode::Done);
    EXPECT_EQ(Names(), "a1 c3 e4 ");

    host::DeleteFile(Path);
    stems = {Stem(8, "x"), Stem(9, "y")};
    stems[0].Active = 0;
    EXPECT_EQ(saveStemArray(Path, "Set", stems, Which::Active, Change::Save, KeepPlace::No), filecode::Done);
    // A new file numbers its items afresh: y arrives with id 9 and gets 1.
    EXPECT_EQ(Names(), "y1 ");
}

TEST_F(Stems, TellTheirSeriesAndSubsets)
{
    std::vector<tWSTEM0x01_tag> stems = {Stem(1, ""), Stem(3, "")};
    stems[0].Order = 5;
    stems[1].Active = 0;
    EXPECT_EQ(saveStemPlaces(Path, stems), filecode::Done);
    std::vector<int> ids;
    EXPECT_EQ(getListSeries(Path, ids), filecode::Done);
    // Item 3 is inactive and left out of the series, though it remains in the file. Item 1 now
    // stands behind 2.
    EXPECT_THAT(ids, ElementsAre(2, 1));

    stems[1].Subsets = 6;
    EXPECT_EQ(saveStemCategories(Path, stems), filecode::Done);
    const int asked[] = {3, 8};
    uint32_t subsets[] = {0, 1};
    EXPECT_EQ(getCategories(Path, asked, subsets), filecode::Done);
    // There is no item 8, so the value passed in for it, 1, is left alone.
    EXPECT_THAT(subsets, ElementsAre(6, 1));
    EXPECT_EQ(Names(), "c3 b2 a1 "); // names and texts are not touched
}

} // namespace
