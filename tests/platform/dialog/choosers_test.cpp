/*
 * Tests the file choosers and the find dialog by working them as a person would. A chooser blocks
 * its caller, so whatever answers it is arranged beforehand: either queued through the person
 * helpers, or done by a repeating Qt timer that fires inside the chooser's own event loop. The
 * timer is for steps such as picking a filter or pressing Delete in the file list. The find dialog
 * does not block, and sends its requests to its owner.
 */
#include "platform/window/dialogs/choosers.h"

#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/qt/toolkit.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QFileDialog>
#include <QLineEdit>
#include <QMessageBox>
#include <QPushButton>
#include <QTest>
#include <QTimer>
#include <gmock/gmock.h>

using namespace testing;

TEST(Choosers, GivePathsOfTheSystem)
{
    host::CreateFolder("C:\\Sets");
    // The filter pairs a description with its patterns, all parted by bars.
    TFileChoice choice{.Title = "Save questions",
                       .Filter = "Question sets (*.WQM)|*.WQM|All files (*.*)|*.*|",
                       .Folder = "C:\\Sets",
                       .DefaultExt = "WQM"};
    // A name without an extension gets the default one, while Autumn.WQM below must not get it
    // twice.
    person::AnswerFile("C:\\Sets\\Spring");
    EXPECT_EQ(ChooseFileToSave(nullptr, choice), "C:\\Sets\\Spring.WQM");
    person::AnswerFile("C:\\Sets\\Autumn.WQM");
    EXPECT_EQ(ChooseFileToSave(nullptr, choice), "C:\\Sets\\Autumn.WQM");
    person::AnswerFile("Z:\\tmp\\Winter.WQM"); // outside the system's own drives
    EXPECT_EQ(ChooseFileToSave(nullptr, choice), "Z:\\tmp\\Winter.WQM");
    // An empty answer stands for a chooser that was cancelled.
    person::AnswerFile("");
    EXPECT_EQ(ChooseFileToOpen(nullptr, choice), std::nullopt);
}

TEST(Choosers, ReplaceAFileOnlyWhenThatIsMeant)
{
    ASSERT_EQ(host::ReplaceFile("C:\\Old.WQM", "votes"), FileError::None);
    // The existing file raises a question, and Enter takes its default, which is not to replace.
    // The chooser then asks again and gets the second name. Only the explicit Yes further down
    // gives the old path back.
    person::AnswerFile("C:\\Old.WQM");
    person::InNextDialog([](TDialog&) { person::Key(key::Enter); });
    person::AnswerFile("C:\\New.WQM");
    EXPECT_EQ(ChooseFileToSave(nullptr, {}), "C:\\New.WQM");
    person::AnswerFile("C:\\Old.WQM");
    person::Answer(control::Yes);
    EXPECT_EQ(ChooseFileToSave(nullptr, {}), "C:\\Old.WQM");
}

// With dots in its name, too.
TEST(Choosers, GiveAFileTheExtensionUnderWhichItIsFound)
{
    const TFileChoice choice{.Filter = "Texts (*.TXT;*.CSV)|*.TXT;*.CSV|All files (*.*)|*.*|",
                             .Folder = "C:\\",
                             .Name = "Quiz.WQN",
                             .DefaultExt = "TXT"};
    // These serve as positions in the filter list: false is 0, the texts, and true is 1, all
    // files.
    const bool inKind = false, amongAll = true;
    // The ".27" is no extension of the filter, so TXT is added, while .csv is one, whatever its
    // case. WQN stays because the suggested name has it too. Among all files any extension will
    // do, and only a bare name gets TXT.
    for (auto [filter, typed, expected] : {std::tuple(inKind, "Results 3.4.27", "Results 3.4.27.TXT"),
                                           {inKind, "Results 3.4.27.csv", "Results 3.4.27.csv"},
                                           {inKind, "Quiz 2.WQN", "Quiz 2.WQN"},
                                           {amongAll, "Results.md", "Results.md"},
                                           {amongAll, "Results", "Results.TXT"}}) {
        // Qt's application object has to exist before a timer can run.
        Toolkit();
        QTimer hands;
        hands.callOnTimeout([&, filter = filter, typed = typed] {
            // The timer may fire before the chooser is up; it then simply tries again 50 ms later.
            auto* chooser = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
            if (!chooser)
                return;
            chooser->selectNameFilter(chooser->nameFilters().at(filter));
            chooser->findChild<QLineEdit*>("fileNameEdit")->setText(typed);
            // QFileDialog makes accept protected, but through QDialog it can be called.
            static_cast<QDialog*>(chooser)->accept();
        });
        hands.start(50);
        EXPECT_EQ(ChooseFileToSave(nullptr, choice), "C:\\" + std::string(expected));
    }
}

TEST(Choosers, RefuseANameThatWouldBeCutShort)
{
    // Taken from the back: the quotes and then the slash are refused, and "3b" comes last.
    std::vector<const char*> names = {"3b", "3a/3b", "Class \"3b\""};
    Toolkit();
    QTimer hands;
    hands.callOnTimeout([&] {
        auto* chooser = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
        if (!chooser)
            return;
        chooser->findChild<QLineEdit*>("fileNameEdit")->setText(names.back());
        // Must come before accept, which can open the refusal box and let the timer fire again
        // before it returns.
        names.pop_back();
        static_cast<QDialog*>(chooser)->accept();
    });
    hands.start(50);
    for (int refused = 0; refused < 2; ++refused)
        person::Answer(control::Ok);
    EXPECT_EQ(ChooseFileToSave(nullptr, {.Folder = "C:\\"}), "C:\\3b");
}

// Whoever chooses a place for a file is one key and a Yes away from losing a whole meeting.
TEST(Choosers, DeleteNothing)
{
    ASSERT_EQ(host::ReplaceFile("C:\\Votes.WQM", "votes"), FileError::None);
    Toolkit();
    QTimer hands;
    // Says Yes to whatever question comes up, so the file survives only if the chooser itself will
    // not delete it.
    hands.callOnTimeout([] {
        QWidget* box = QApplication::activeModalWidget();
        auto* chooser = qobject_cast<QFileDialog*>(box);
        if (auto* question = qobject_cast<QMessageBox*>(box))
            return question->button(QMessageBox::Yes)->click();
        auto* files = chooser ? chooser->findChild<QAbstractItemView*>("treeView") : nullptr;
        // The list fills some time after the chooser opens. Going on with an empty one would
        // select nothing and prove nothing.
        if (!files || files->model()->rowCount(files->rootIndex()) == 0)
            return;
        files->selectAll();
        files->setFocus();
        QTest::keyClick(files, Qt::Key_Delete);
        chooser->reject();
    });
    hands.start(50);
    EXPECT_EQ(ChooseFileToOpen(nullptr, {.Folder = "C:\\"}), std::nullopt);
    EXPECT_TRUE(host::FileExists("C:\\Votes.WQM"));
}

namespace {

struct Searched : TWindow
{
    Searched() { SetStyle(WindowStyle::Visible | WindowStyle::Overlapped); }
    bool Find(TMessage& message) override
    {
        using Self = Searched;
        static constexpr TResponse<Self> table[] = {OnMessage<Self, &Self::EvFind>(msg::FindReplace)};
        return Answer(table, *this, message) || TWindow::Find(message);
    }
    void EvFind(TFindRequest& request)
    {
        // Writes the deed's number, the text sought, + for down or - for up, and the replacement.
        // "0vote+ " is thus deed 0, downwards, with nothing to put in its place.
        Asked += std::to_string(int(request.Do)) + request.Find + (request.Down ? "+" : "-") + request.Replace + " ";
    }
    std::string Asked;
};

} // namespace

TEST(FindDialog, StaysOpenBesideItsOwner)
{
    Searched owner;
    owner.Create();
    auto* find = dynamic_cast<TDialog*>(OpenFindDialog(owner, {.Find = "vote"}, true));
    ASSERT_NE(find, nullptr);
    person::Look(*find, "find");
    person::Key(key::Enter);
    person::Fill(*find, 102, "poll");
    person::Press(*find, 105);
    person::Press(*find, 112);
    // Escape ends in the dialog's deletion, so its handle is kept to ask afterwards without
    // touching the pointer.
    TWindowHandle handle = find->Handle();
    person::Key(key::Escape);
    PumpMessages();
    EXPECT_EQ(owner.Asked, "0vote+ 1vote-poll 3vote-poll ");
    EXPECT_EQ(TWindow::FromHandle(handle), nullptr);
}
