/*
 * Checks how settings are copied between records, merged from a tool into a meeting, and restored
 * from defaults. The first test counts the bytes that each kind of sheet transfers, the second
 * merges the same tool twice, before and after its local marks are set. The last one works on a
 * real file, where an absent file and an unusable one must be told apart.
 */
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/settings/look_feel.h"
#include "tests/info/datafiles/failing_disk.h"

namespace {

// How many bytes of a record a sheet's part has.
template <typename Record>
int Moved(Record& (*transfer)(Record&, const Record&, eBEHEDITTYPE), int kind)
{
    Record to, from;
    // Zeros in the target and ones in the source make each copied byte countable, whatever field
    // it belongs to.
    std::memset(static_cast<void*>(&to), 0, sizeof to);
    std::memset(static_cast<void*>(&from), 1, sizeof from);
    transfer(to, from, static_cast<eBEHEDITTYPE>(kind));
    const auto* bytes = reinterpret_cast<const char*>(&to);
    return static_cast<int>(std::count(bytes, bytes + sizeof to, 1));
}

} // namespace

TEST(Behaviors, MoveWhatOneSheetEdits)
{
    // One row for each transfer function, one column for each kind. Adding a field to a record
    // changes these sums.
    const std::vector<std::vector<int>> expected = {
        // all, polling, graphs, look and feel, items, choices, item editor, another
        {8724, 28, 6200, 0, 8724, 30, 8724, 8724},
        {8586, 36, 54, 0, 34, 20, 8, 8586},
        {7118, 18, 18, 0, 7118, 9, 7118, 7118},
        {2688, 8, 0, 2688, 0, 0, 0, 0},
    };
    for (int kind = 0; kind < 8; ++kind) {
        SCOPED_TRACE(kind);
        EXPECT_EQ(Moved(transferQstBehaviors, kind), expected[0][kind]);
        EXPECT_EQ(Moved(transferListBehaviors, kind), expected[1][kind]);
        EXPECT_EQ(Moved(transferGrpBehaviors, kind), expected[2][kind]);
        EXPECT_EQ(Moved(transferMtgBehaviors, kind), expected[3][kind]);
    }
}

TEST(Behaviors, TakeIntoTheMeetingsLookOnlyWhatTheToolMarks)
{
    tWMTGLOOKFEEL0x05_tag meeting, tool;
    defaultMtgBehaviors0x05(meeting);
    defaultMtgBehaviors0x05(tool);
    tool.CountDownSeconds = 60;
    tool.AutoNonResponders = 2;
    tool.QuarterCue = 9;
    tool.Colours[0] = 7;
    tool.Fonts[1].Size = 40;
    tool.Fonts[1].Style = 4;

    tWMTGLOOKFEEL0x05_tag merged = meeting;
    MergeLAFLocal(merged, tool);
    // The countdown and the font size come over without a mark; the cue, the colours and the style
    // wait for theirs.
    EXPECT_EQ(merged.CountDownSeconds, 60);
    EXPECT_EQ(merged.AutoNonResponders, 0);
    EXPECT_EQ(merged.QuarterCue, 3);
    EXPECT_EQ(merged.Colours[0], 0);
    EXPECT_EQ(merged.Fonts[1].Size, 40);
    EXPECT_EQ(merged.Fonts[1].Style, 0);
    // 40 points at 96 dots to the inch are 53 pixels; a negative height means the height of the
    // characters.
    EXPECT_EQ(merged.Fonts[1].Font.Height, -53); // made fit for its size

    tool.LocalTimer = tool.LocalSounds = tool.LocalColours = tool.LocalFonts = 1;
    MergeLAFLocal(merged, tool);
    EXPECT_EQ(merged.AutoNonResponders, 2);
    EXPECT_EQ(merged.QuarterCue, 9);
    EXPECT_EQ(merged.Colours[0], 7);
    // Style 4 arrives only now, and makes the font bold.
    EXPECT_EQ(merged.Fonts[1].Font.Weight, 700);
}

// A damaged or newer file is not overwritten with defaults; a missing or empty one is.
TEST(Behaviors, AreWrittenBackOnlyWhereThereWasNoFile)
{
    constexpr const char* path = "C:\\SET.WQB";
    host::DeleteFile(path);
    tWQMDBEHAVIORS0x01_tag behaviors;
    tWMTGLOOKFEEL0x05_tag look;
    EXPECT_EQ(loadQstBehaviors(path, behaviors, look), filecode::CannotRead); // and leaves an empty file
    EXPECT_EQ(behaviors.ListTitle, "Questions");
    EXPECT_EQ(defaultQstBehFile(path), filecode::Done);
    std::string content = ContentOf(path);
    // This byte belongs to the version, so the file now looks newer than the program knows.
    content[25] = 2;
    for (const auto& [stored, code] : {std::pair(content, -6), {content.substr(0, 20), -1}}) {
        host::ReplaceFile(path, stored);
        EXPECT_EQ(defaultQstBehFile(path), code);
        // The stored bytes must be the same after the refusal.
        EXPECT_EQ(ContentOf(path), stored);
    }
    host::ReplaceFile(path, content);
    // Cleared first, so that the title can only come from the load below.
    behaviors = {};
    EXPECT_EQ(loadQstBehaviors(path, behaviors, look), filecode::NewerVersion);
    EXPECT_EQ(behaviors.ListTitle, "Questions"); // the program runs on defaults
}
