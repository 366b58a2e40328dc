/*
 * Pins the byte layout of the print settings file and the rules for reading older, damaged or
 * edited files. Unusual supplies options that differ from the defaults, Written turns them into
 * bytes, and With changes a number at a given offset before ReadFrom reads the result back. The
 * label test does the same for the text file of print labels.
 */
#include "info/reports/settings/print_options.h"
#include "info/reports/settings/prn_label.h"
#include "platform/host/files/files.h"
#include "tests/support/contents.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

constexpr std::string_view Path = "C:\\QUIZ.WQP";

// The type of the value decides how many bytes are overwritten: a char one, an int16_t two, an int
// four. They must lie within the bytes, as memcpy does not check.
template <class Number>
std::string With(std::string bytes, size_t offset, Number value)
{
    std::memcpy(bytes.data() + offset, &value, sizeof value);
    return bytes;
}

PrintOptions Unusual()
{
    PrintOptions options;
    options.FiguresPerPage = 6;
    options.Margins.top = 1200;
    options.Lines = TableLines::AlternatingGrey;
    options.VertCritId = 7;
    options.NumberFigures = true;
    options.TableList.RotationWord = 0x1600;
    options.GraphList.Rotations[4].emplace_back().SetParticipant({.Id = 9});
    return options;
}

PrintOptions ReadFrom(const std::string& bytes, WithLists lists = WithLists::No)
{
    host::ReplaceFile(Path, bytes);
    // Reading starts from unusual values, so a default found afterwards was put there by the
    // reader and is not a leftover.
    PrintOptions options = Unusual();
    EXPECT_TRUE(ReadPrintOptions(Path, options, lists));
    return options;
}

std::string Written(WithLists lists)
{
    EXPECT_TRUE(WritePrintOptions(Path, Unusual(), lists));
    return ContentOf(Path);
}

} // namespace

TEST(PrintSettingsFile, HasItsFieldsInPlace)
{
    using namespace std::string_literals;
    EXPECT_EQ(Written(WithLists::No).size(), 210u);
    const std::string bytes = Written(WithLists::Yes);
    // The lists follow the 210 fixed bytes: 20 for each of the two, and 62 for the single
    // participant.
    ASSERT_EQ(bytes.size(), 210u + 2 * 20 + 62);
    EXPECT_EQ(bytes.substr(0, 16), "ZTPS\2\0\1\0\7\0\0\0\6\0\0\0"s);
    EXPECT_EQ(bytes.substr(72 + 28, 6), "Arial\0"s);
    EXPECT_EQ(bytes.substr(192, 18), "\1\1\3\0\0\0\xFF\xFF\7\0\7\0\0\x16\1\3\0\0"s);

    PrintOptions read;
    ASSERT_TRUE(ReadPrintOptions(Path, read, WithLists::Yes));
    ASSERT_TRUE(WritePrintOptions(Path, read, WithLists::Yes));
    EXPECT_EQ(ContentOf(Path), bytes);
}

TEST(PrintSettingsFile, OfOlderVersionsGetsDefaultsForWhatItLacks)
{
    const std::string bytes = Written(WithLists::Yes);
    // The version is the number at offset 4. Version 0 has 56 fixed bytes with the lists right
    // behind them, so the margins are not in it and fall back to 750.
    const PrintOptions oldest = ReadFrom(With(bytes.substr(0, 56), 4, 0) + bytes.substr(210), WithLists::Yes);
    EXPECT_EQ(oldest.Margins.top, 750);
    EXPECT_EQ(oldest.TableList.RotationWord, 0x1600u);
    EXPECT_EQ(oldest.GraphList.Rotations[4].size(), 1u);
    const PrintOptions second = ReadFrom(With(bytes.substr(0, 198), 4, 0x10000));
    EXPECT_EQ(second.Lines, TableLines::AlternatingGrey);
    EXPECT_EQ(second.VertCritId, -1);
    EXPECT_FALSE(ReadFrom(With(bytes.substr(0, 206), 4, 0x10001)).NumberFigures);
    EXPECT_EQ(ReadFrom(With(bytes, 202, int16_t(3))).VertCritId, 3) << "the repetition counts";
}

TEST(PrintSettingsFile, ThatIsDamagedChangesNothing)
{
    const std::string bytes = Written(WithLists::Yes);
    // In turn: a wrong first letter, a cut inside the header, one byte too few in the fixed part
    // and in the lists, then a negative and a huge number where the lists begin. The file holds 6
    // figures per page, so a partial read would show.
    for (const std::string& damaged :
         {With(bytes, 0, 'X'), bytes.substr(0, 6), bytes.substr(0, 209), bytes.substr(0, bytes.size() - 1),
          With(bytes, 210, -1), With(bytes, 210, INT_MAX)}) {
        host::ReplaceFile(Path, damaged);
        PrintOptions options;
        EXPECT_FALSE(ReadPrintOptions(Path, options, WithLists::Yes));
        EXPECT_EQ(options.FiguresPerPage, 1);
    }
    // A count that no page layout offers does not spoil the file; it is read as 1.
    for (int figures : {0, -2, 5, 1000})
        EXPECT_EQ(ReadFrom(With(bytes, 12, figures)).FiguresPerPage, 1);
}

TEST(PrintLabels, LieOverTheirDefaultsAndKeepStrangers)
{
    PrnLabel labels;
    labels.SetToDefault();
    EXPECT_FALSE(labels.ReadFile(Path));
    // A line is split at its first equals sign and keeps the blanks around it. So the value "Seite
    // = " stays whole, and "HF_DATE " with its blank is an unknown label, kept and written back
    // behind the known ones. A line without the sign gets an empty value.
    host::ReplaceFile(Path, "HF_PAGE=Seite = \r\nHF_DATE =Datum\nZZ");
    ASSERT_TRUE(labels.ReadFile(Path));
    EXPECT_EQ(labels[PrnLabel::HF_PAGE], "Seite = ");
    EXPECT_EQ(labels[PrnLabel::HF_DATE], "Date:");
    ASSERT_TRUE(labels.WriteFile(Path));
    EXPECT_THAT(ContentOf(Path), AllOf(StartsWith("CAR_CLASS_RPT_TITLE=Class report\r\n"),
                                       HasSubstr("HF_DATE =Datum\r\n"), EndsWith("TL_TABLE_REF=Table--\r\nZZ=\r\n")));
}
