/*
 * Drives the conversion program through its window as a person would: it selects folders or
 * exercises, presses buttons and answers the boxes that follow. The fixture creates the
 * application over a source meeting that is already on disk, and the helpers queue answers for
 * dialogs to come. Answers must therefore be queued before the key or button that opens the
 * dialog, in the order in which the dialogs appear. What was converted is then judged by the files
 * on disk.
 */
#include "convert4/window/conversion_app.h"
#include "convert4/window/dlg_client.h"
#include "core/util/files/files.h"
#include "info/meetings/access/secrets.h"
#include "info/workspace/files/ini_files.h"
#include "platform/host/settings.h"
#include "platform/testing/person.h"
#include "platform/window/frames/frame.h"
#include "tests/convert4/dos_files.h"
#include "tests/support/answers.h"

#include <gtest/gtest.h>

namespace {

constexpr uint32_t SourceList = 8011, TargetList = 8012, SourceEdit = 8013, TargetEdit = 8015, Tools = 8017;
constexpr uint32_t SingleExercises = 8020, SourceTree = 8022, TargetTree = 8023, Convert = 8026, NewName = 8028;
constexpr uint32_t BoxText = 3590;

const std::string Old = "C:\\ZT4XDATA\\SMITH", New = "C:\\ZT5XDATA\\SMITH";

class ConversionWindow : public testing::Test
{
protected:
    ConversionWindow()
    {
        PutFiles(Old, DosMeeting());
        App.InitInstance();
        Client = static_cast<TZt4to5DlgClient*>(static_cast<TFrameWindow*>(App.MainWindow())->ClientWindow());
    }
    // An answer left over means that a dialog the test counted on never opened.
    ~ConversionWindow() override { EXPECT_FALSE(person::IsAnswerLeft()); }

    // The cast is unchecked, so the caller must name the class that really belongs to the number.
    template <typename Control>
    Control& Item(uint32_t id)
    {
        return *static_cast<Control*>(Client->Item(id));
    }

    static void ExpectBox(const std::string& beginning, uint32_t answer = control::Ok)
    {
        // Captures by value, because the function runs only when the box opens, long after
        // ExpectBox() has returned.
        person::InNextDialog([=](TDialog& box) {
            EXPECT_EQ(box.GetItemText(BoxText).substr(0, beginning.size()), beginning);
            person::Press(box, answer);
        });
    }

    static void ExpectQuestion(const std::string& file, uint32_t answer)
    {
        ExpectBox("The selected filename already exists in the destination directory.  "
                  "Would you like to overwrite this file?\n\n" +
                      file,
                  answer);
    }

    static void Rename(const std::string& name) { AnswerWith(NewName, name); }

    TZt4to5App App;
    TZt4to5DlgClient* Client;
};

} // namespace

TEST_F(ConversionWindow, ConvertsTheChosenFolderAndTellsWhatWentWrong)
{
    // With neither folder chosen the source is asked for first; the target is complained about
    // only once the source is valid.
    ExpectBox("A valid Zentara 4 source");
    person::Press(*Client, Convert);
    Item<FolderTree>(SourceTree).SelectPath(Old);
    ExpectBox("A valid Zentara 5 destination");
    person::Press(*Client, Convert);

    // One damaged roster leads to the closing message but must not keep the quiz from being
    // converted.
    PutFiles(Old, {{"BAD.DPM", "damaged"}});
    Item<FolderTree>(TargetTree).SelectPath("C:\\ZT5XDATA");
    ExpectBox("Not everything could be converted");
    person::Press(*Client, Convert);
    EXPECT_TRUE(host::FileExists(New + "\\QUIZ.WQM"));
    Item<FolderTree>(TargetTree).SelectPath(New);
    EXPECT_EQ(Item<FolderTree>(TargetTree).SelectedPath(), New);
}

TEST_F(ConversionWindow, NamesTheDiskWhenSomethingCouldNotBeSaved)
{
    Item<FolderTree>(SourceTree).SelectPath(Old);
    Item<FolderTree>(TargetTree).SelectPath("C:\\ZT5XDATA");
    // Set only after both folders are selected, so that the failure falls into what the button
    // starts.
    host::testing::FailOperation(1);
    person::InNextDialog([](TDialog& box) {
        EXPECT_NE(box.GetItemText(BoxText).find("Check that the disk has room"), std::string::npos);
        person::Press(box, control::Ok);
    });
    person::Press(*Client, Convert);
}

TEST_F(ConversionWindow, AsksBeforeItOverwritesAlsoUnderANewName)
{
    PutFiles(New, {{"IDEAS.WLM", "mine"}, {"TAKEN.WLM", "mine"}});
    person::Press(*Client, SingleExercises);
    person::Fill(*Client, SourceEdit, Old);
    person::Fill(*Client, TargetEdit, New);
    person::Choose(*Client, Tools, "List tool");
    EXPECT_EQ(Item<TListBox>(SourceList).GetString(0), "IDEAS");
    Item<TListBox>(SourceList).SetSel(0, true);
    // Answering No leads to a dialog for a new name, and that name is checked in turn. The four
    // answers are used up in this order: IDEAS refused, TAKEN entered and refused, FREE entered
    // and accepted.
    ExpectQuestion("IDEAS", control::No);
    Rename("TAKEN");
    ExpectQuestion("TAKEN", control::No);
    Rename("FREE");
    person::Press(*Client, Convert);
    EXPECT_EQ(ContentOf(New + "\\IDEAS.WLM") + ContentOf(New + "\\TAKEN.WLM"), "minemine");
    EXPECT_EQ(Item<TListBox>(TargetList).GetString(0), "FREE");
    EXPECT_TRUE(host::FileExists(New + "\\FREE.PL0") && host::FileExists(New + "\\STAFF.WPM"));

    Item<TListBox>(SourceList).SetSel(0, true);
    // Votes of a third run that the source does not have. Overwriting must remove them, as they
    // belong to the list that is being replaced.
    PutFiles(New, {{"IDEAS.PL2", "taken since"}});
    ExpectQuestion("IDEAS", control::Yes);
    person::Press(*Client, Convert);
    EXPECT_EQ(ContentOf(New + "\\IDEAS.WLM"), ContentOf(New + "\\FREE.WLM"));
    EXPECT_FALSE(host::FileExists(New + "\\IDEAS.PL2"));
}

TEST_F(ConversionWindow, AsksThePasswordOfTheFolderThatItWritesInto)
{
    constexpr uint32_t password = 6667;
    host::CreateFolder(New + "\\MEET");
    // The password protects only the MEET folder below the target, not the folder that is selected
    // for the conversion of everything.
    ASSERT_TRUE(CMtgIni(New + "\\MEET\\CRVMTG.INI").SetPassword(StoredSecret("secret1")));
    PutFiles(Old + "\\MEET", DosMeeting());
    const auto cancel = [] {
        person::InNextDialog([](TDialog& question) {
            ASSERT_TRUE(question.Item(password));
            person::Press(question, control::Cancel);
        });
    };
    Item<FolderTree>(SourceTree).SelectPath(Old);
    Item<FolderTree>(TargetTree).SelectPath("C:\\ZT5XDATA");
    // The run over the whole folder would write into MEET as well. Cancelling must stop all of it,
    // so the later check also finds nothing converted in the folder above.
    cancel();
    person::Press(*Client, Convert);

    person::Press(*Client, SingleExercises);
    person::Fill(*Client, SourceEdit, Old);
    person::Fill(*Client, TargetEdit, New + "\\MEET");
    // Clears the selection, so that the next press has nothing to convert. A password dialog here
    // would find no answer waiting.
    Item<TListBox>(SourceList).SetSel(0, false);
    person::Press(*Client, Convert); // nothing is selected, so nothing is asked
    Item<TListBox>(SourceList).SetSel(0, true);
    cancel();
    person::Press(*Client, Convert);
    EXPECT_FALSE(_fileExists(New + "\\MEET\\*.W*", true) || _fileExists(New + "\\*.W*", true));
    AnswerWith(password, "secret1");
    person::Press(*Client, Convert);
    EXPECT_TRUE(host::FileExists(New + "\\MEET\\QUIZ.WQM"));
}

TEST_F(ConversionWindow, ConvertsOnEnterAndEndsOnClose)
{
    Client->Item(SourceTree)->SetFocus();
    ExpectBox("A valid Zentara 4 source");
    person::Key(key::Enter);
    const TWindow* frame = App.MainWindow();
    person::Press(*Client, control::Cancel);
    // The order matters: the frame is looked at only if the application still has a main window,
    // since the pointer may no longer be valid otherwise.
    EXPECT_TRUE(!App.MainWindow() || frame->IsClosing());
}

TEST(ConversionProgram, RegistersUnlessASwitchSaysOtherwise)
{
    // The rounds build on each other: the first registers, the second has an entry to remove, and
    // the third registers again. "unregister" lacks the leading sign of a switch and so does not
    // count as one, and the case of the letters does not matter.
    for (const auto& [argument, registered] : {std::pair("unregister", true), {"/UNREG", false}, {"-other", true}}) {
        TZt4to5App::ProcessCmdLine({argument});
        const auto icon = host::ReadRegistry(host::RegistryRoot::LocalMachine,
                                             "SOFTWARE\\Classes\\Zt4to5.Application\\DefaultIcon", "@");
        EXPECT_EQ(icon == host::ProgramPath(), registered) << argument;
    }
}
