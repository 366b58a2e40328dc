// Templates and backups of the real tools.

#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/agenda.h"
#include "info/meetings/archive/archive_format.h"
#include "info/meetings/archive/expander.h"
#include "info/meetings/user_manager.h"
#include "info/toolfiles/templates/tool_templates.h"
#include "info/toolfiles/tool_backup.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/testing/broken_disk.h"
#include "tests/support/program_fixture.h"
#include "tests/support/sheets.h"
#include "tests/support/voted_meeting.h"

namespace {

constexpr uint32_t LoadName = 7232, SaveName = 7233, BackupName = 7239, OneTopic = 7255;

using Contents = std::map<std::string, std::string>; // by the names of the files

class KeptTools : public ProgramFixture
{
protected:
    void SetUp() override
    {
        // Comes first, as the meeting is made through the manager of the running program.
        ProgramFixture::SetUp();
        VotedMeeting{}.Make(Manager());
    }

    // Saves the current document as the template KEPT, and loads that as AGAIN.
    void KeepAndLoad(bool oneTopic = false)
    {
        // Only prepared here: the sheet appears inside ToolTemplates below, while the captured
        // oneTopic is still alive.
        InNextSheet([&](TPropertySheet& sheet) {
            if (oneTopic)
                person::Press(*sheet.CurrentPage(), OneTopic);
            person::Fill(*sheet.CurrentPage(), SaveName, "KEPT");
            // Apply writes the template but leaves the sheet open, so the next page can load it in
            // the same visit. The choice of one topic is made on each page separately.
            person::Press(sheet, control::SheetApply);
            TDialog& load = Turn(sheet, 1);
            if (oneTopic)
                person::Press(load, OneTopic);
            person::Fill(load, LoadName, "AGAIN");
            person::Press(sheet, control::Ok);
        });
        EXPECT_TRUE(ToolTemplates(App->MainWindow(), Manager(), true));
        Settle();
    }

    // Unpacks an archive into a map, so that two states of it can be compared as a whole. The
    // folders are not kept apart: of two members with the same name the later one stays.
    Contents Inside(const std::string& archive)
    {
        std::vector<ArchiveFolder> folders;
        EXPECT_TRUE(ReadArchive(*App, archive, folders));
        Contents contents;
        for (const ArchiveFolder& folder : folders)
            for (const ArchiveMember& member : folder.Members)
                if (!IsFolderIni(member.Name)) // goes along, too, when it can't be read: it may hold a password
                    contents[member.Name] = member.Content;
        return contents;
    }

    // `store` writes over the archive that it has made of the set before that had notes. Each failure must be told.
    void BreakUnder(ToolSetDoc& set, const std::string& archive, int stride, const std::function<bool()>& store)
    {
        // Counts the boxes that report something. The question whether to replace the archive is
        // expected in each run, so it gets Yes and is not counted.
        int messages = 0;
        person::InUnexpectedDialog([&](TDialog& box) {
            const bool asks = TextsOf(box).find("replace it?") != std::string::npos;
            messages += !asks;
            box.Destroy(asks ? control::Yes : control::Ok);
        });
        // The two notes give two contents to compare with. The order matters: the archive ends up
        // with the old content while the set already holds the new one, so each attempt below has
        // something to overwrite.
        host::ReplaceFile(set.GetNotePath(), "new");
        ASSERT_TRUE(store());
        const Contents fresh = Inside(archive);
        host::ReplaceFile(set.GetNotePath(), "old");
        ASSERT_TRUE(store());
        const Contents old = Inside(archive);
        host::ReplaceFile(set.GetNotePath(), "new");
        BreakDiskAtEachCall({.Work =
                                 [&] {
                                     // Cleared for each attempt, or a message from an earlier
                                     // failure would excuse a silent one now.
                                     messages = 0;
                                     const bool done = store();
                                     EXPECT_TRUE(done || messages > 0);
                                     // An attempt that returns true but has shown a message does
                                     // not count as success. After a failure the archive must hold
                                     // the old or the new content completely, not a mixture; after
                                     // a success only the new one will do.
                                     return done && messages == 0;
                                 },
                             .AfterFailure = [&] { EXPECT_TRUE(Inside(archive) == old || Inside(archive) == fresh); },
                             .AfterSuccess = [&] { EXPECT_TRUE(Inside(archive) == fresh); },
                             .Stride = stride});
        // The handler refers to the local counter and must be gone before this method returns.
        person::InUnexpectedDialog(nullptr);
    }
};

TEST_F(KeptTools, OfEachKindComeBackFromATemplateWithoutTheirVotes)
{
    for (const char* file : {"QUIZ.WQM", "IDEAS.WLM", "WHO.WGM", "PEOPLE.WPM"}) {
        SCOPED_TRACE(file);
        ToolSetDoc* set = Open(Folder + file);
        ASSERT_TRUE(set);
        KeepAndLoad();
        // The loaded copy has become the current tool. Its name keeps the extension of the
        // original, so QUIZ.WQM comes back as AGAIN.WQM, with its items but without data sets.
        ToolSetDoc* again = Manager().GetCurrentTool();
        ASSERT_TRUE(again);
        EXPECT_EQ(again->GetFileName(), "AGAIN" + host::SplitPath(file).Ext);
        EXPECT_TRUE(again->HasItems());
        EXPECT_THAT(again->Set->DataSets(), testing::IsEmpty());
    }
}

TEST_F(KeptTools, ComeBackWithTheirTopic)
{
    // Reads the agenda from the disk at each call, so the same lambda serves before and after the
    // loading.
    const auto topics = [&] {
        std::vector<tWAGNTOPIC0x01_tag> all;
        loadAgnFile(Folder + "DAY.WAM", all);
        return all;
    };
    ToolSetDoc* agenda = Open(Folder + "DAY.WAM");
    std::string file;
    // Walks down the agenda until the selected row has a file that a template can be made of, and
    // leaves its name in `file`. The count of topics only keeps the search from running on past
    // the end.
    for (size_t row = 0; !agenda->GetTemplateFile(file) && row < topics().size(); ++row)
        person::Key(key::Down);
    const size_t before = topics().size();
    KeepAndLoad(true);
    const std::string again = "AGAIN" + host::SplitPath(file).Ext;
    EXPECT_TRUE(host::FileExists(Folder + again));
    EXPECT_EQ(topics().size(), before + 1);
    // The agenda stores the file with a leading backslash: for a set of questions it would be
    // \AGAIN.WQM.
    EXPECT_TRUE(std::ranges::any_of(topics(), [&](const auto& topic) { return topic.ToolFile.Str() == '\\' + again; }));
}

TEST_F(KeptTools, AreLoadedByWhomeverMayNotManageThem)
{
    Open(Folder + "QUIZ.WQM");
    Manager().Users().SetAccessLevel(eAccessLevel::Author);
    InNextSheet([](TPropertySheet& sheet) {
        // The box belongs to the turn to page 2, which is refused. The current page must then
        // still be one from which a template can be loaded.
        ExpectBox("level 3", control::Cancel);
        sheet.SelectPage(2);
        EXPECT_TRUE(sheet.CurrentPage()->Item(LoadName));
        person::Press(sheet, control::Cancel);
    });
    // Opens the sheet for which the steps above were prepared.
    ToolTemplates(App->MainWindow(), Manager(), true);
}

TEST_F(KeptTools, HaveInTheirBackupWhatStandsInAnEditor)
{
    ToolSetDoc* set = Open(Folder + "IDEAS.WLM");
    // Opens an editor and types into it without saving. The list is then brought to the front, so
    // the backup can't find the words by looking at the active view alone.
    person::Key(key::Enter);
    person::Type("Newest words");
    set->QueryView(viewid::List)->BringToFront();
    InNextSheet([](TPropertySheet& sheet) {
        person::Fill(*sheet.CurrentPage(), BackupName, "KEPT");
        person::Press(sheet, control::Ok);
    });
    EXPECT_TRUE(ToolBackup(App->MainWindow(), Manager(), true));
    // A backup has the extension of its set with the last letter replaced by an exclamation mark:
    // .WLM becomes .WL!.
    const Contents files = Inside("C:\\ZT5XDATA\\ANNA\\BACKUP\\KEPT.WL!");
    EXPECT_TRUE(std::ranges::any_of(
        files, [](const auto& file) { return file.second.find("Newest words") != std::string::npos; }));
}

TEST_F(KeptTools, StayWholeInATemplateWhenTheDiskBreaks)
{
    ToolSetDoc* set = Open(Folder + "QUIZ.WQM");
    // Calls MakeTemplate directly, without the sheet, so its return value tells BreakUnder whether
    // the archive was written.
    BreakUnder(*set, "C:\\KEPT.TQM", 1, [&] { return set->MakeTemplate("C:\\KEPT.TQM", {}); });
}

TEST_F(KeptTools, StayWholeInTheTemplateOfAnAgendaWhenTheDiskBreaks)
{
    ToolSetDoc* agenda = Open(Folder + "DAY.WAM");
    // The files of the agenda's tools go into the archive as well, so the comparison of its
    // contents covers them too.
    BreakUnder(*agenda, "C:\\KEPT.TAM", 7,
               [&] { return agenda->MakeTemplate("C:\\KEPT.TAM", {.WithToolFiles = true}); });
}

TEST_F(KeptTools, StayWholeInABackupWhenTheDiskBreaks)
{
    ToolSetDoc* set = Open(Folder + "QUIZ.WQM");
    InNextSheet([&](TPropertySheet& sheet) {
        // Runs while the sheet is open, since a backup is written by its Apply.
        BreakUnder(*set, "C:\\ZT5XDATA\\ANNA\\BACKUP\\KEPT.WQ!", 1, [&] {
            // The name is emptied and set again before each Apply, so that the page sees a change
            // although the name stays the same.
            sheet.CurrentPage()->SetItemText(BackupName, "");
            sheet.CurrentPage()->SetItemText(BackupName, "KEPT");
            return sheet.Apply();
        });
        // Cancel only closes the sheet; what Apply has written stays on the disk.
        person::Press(sheet, control::Cancel);
    });
    ToolBackup(App->MainWindow(), Manager(), true);
}

} // namespace
