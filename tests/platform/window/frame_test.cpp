/*
 * Drives windows through the toolkit and checks how a main frame, its MDI children, its bars and
 * the views of documents act on one another. Most tests start from Program, which puts a frame
 * with a client and one bar on the screen. A child opened there becomes active and lends its menu
 * to the frame, and when it closes or hides, another child in sight takes its place. Some effects
 * come only when messages are served, so tests call PumpMessages between an action and the look at
 * its result.
 */
#include "platform/host/files/paths.h"
#include "platform/qt/host.h"
#include "platform/testing/person.h"
#include "platform/window/alarm.h"
#include "platform/window/application.h"
#include "platform/window/frames/docview.h"
#include "platform/window/frames/frame.h"

#include <QApplication>
#include <QDropEvent>
#include <QKeyEvent>
#include <QMainWindow>
#include <QMenu>
#include <QMenuBar>
#include <QMimeData>
#include <QUrl>
#include <QWindow>

#include <gtest/gtest.h>

namespace {

// Both the number of the bar and the command that shows or hides it.
constexpr uint32_t showBar = 32041;

// Gives a menu with one popup, whose single item has the command 5. The group is left to the
// caller because tests merge the menus of frame and child.
TMenu MenuOf(std::string text, int group)
{
    return TMenu({{.What = TMenuItem::Kind::Popup,
                   .Text = std::move(text),
                   .Items = {{.Id = 5, .Text = "Do"}},
                   .Group = group}});
}

// An application whose main window is on the screen as soon as the constructor returns, so a test
// needs no Run. The client goes to the frame, and the frame to the application; the pointers stay
// here for the tests to look through.
struct Program : TApplication
{
    Program() : TApplication("test")
    {
        Client = new TMDIClient;
        Frame = new TDecoratedMDIFrame("Main", MenuOf("&File", 0), Client);
        Bar = new TControlBar;
        Bar->SetId(showBar);
        Frame->Insert(*Bar);
        Frame->SetBounds({50, 40, 650, 440});
        SetMainWindow(Frame);
        Frame->Create();
        Frame->Show();
        // Serves what the opening has left in the queue, so that a test starts from a frame at
        // rest.
        PumpMessages();
    }

    // Opens a child around an empty view. The menu is set before Create so that it is there by the
    // time the child becomes active.
    TMDIChild* Open(std::string title, TMenu menu)
    {
        auto* child = new TMDIChild(*Client, title, new TWindow);
        child->SetMenu(std::move(menu));
        child->Create();
        PumpMessages();
        return child;
    }

    // Reads the titles from the toolkit's own menu bar, not from the TMenu that was set, and puts
    // a space after each, so two menus read "&File &Edit ".
    std::string Menus()
    {
        std::string all;
        for (QAction* action : static_cast<QMainWindow*>(host::Outer(*Frame))->menuBar()->actions())
            all += action->text().toStdString() + " ";
        return all;
    }

    TMDIClient* Client;
    TDecoratedMDIFrame* Frame;
    TControlBar* Bar;
};

} // namespace

TEST(MdiFrame, ShowsTheActiveChildsMenuBesideItsOwn)
{
    Program program;
    EXPECT_EQ(program.Menus(), "&File ");
    TMDIChild* one = program.Open("One", MenuOf("&Edit", 1));
    EXPECT_EQ(program.Menus(), "&File &Edit ");
    // The menu of the second child replaces that of the first and is not added to it.
    TMDIChild* two = program.Open("Two", MenuOf("&View", 2));
    EXPECT_EQ(program.Menus(), "&File &View ");
    EXPECT_EQ(program.Client->ActiveChild(), two);

    two->CloseWindow();
    PumpMessages();
    EXPECT_EQ(program.Client->ActiveChild(), one);
    EXPECT_EQ(program.Menus(), "&File &Edit ");

    one->ClientWindow()->CloseWindow(); // the view goes, and its frame with it
    PumpMessages();
    EXPECT_EQ(program.Client->ActiveChild(), nullptr);
    EXPECT_EQ(program.Menus(), "&File ");
}

TEST(MdiFrame, ListsItsChildrenUnderTheirOwnNames)
{
    Program program;
    program.Open("R&D", TMenu({{.What = TMenuItem::Kind::Popup,
                                .Text = "&Window",
                                .Items = {{.Id = cmd::CascadeChildren, .Text = "&Cascade"}},
                                .Group = 4}}));
    // The list of windows is brought up to date when its menu is about to show. No person opens
    // the menu here, so the signal is sent by hand before the last entry is read.
    const auto last = [&] {
        QMenu* menu = static_cast<QMainWindow*>(host::Outer(*program.Frame))->menuBar()->actions().back()->menu();
        emit menu->aboutToShow();
        return menu->actions().back()->text().toStdString();
    };
    // The ampersand of the title is doubled, or the toolkit would take the D for the key of the
    // entry; that key is the number in front.
    EXPECT_EQ(last(), "&1 R&&D");
    // Nine more make ten children, the first count with two digits.
    for (int number = 2; number <= 10; ++number)
        program.Open("Quiz", {});
    program.Client->MdiChildren().front()->Activate();
    EXPECT_EQ(last(), "10 Quiz") << "a second 1 would take the key of the first";
}

TEST(MdiFrame, KeepsFillingItsClientAndItsKeysWhenAChildCloses)
{
    Program program;
    TMDIChild* one = program.Open("One", {});
    TMDIChild* two = program.Open("Two", {});
    two->Maximize();
    two->CloseWindow();
    PumpMessages();
    // One was never maximized itself: it takes over the state from the child that closed.
    EXPECT_TRUE(one->IsMaximized());
    one->CloseWindow();
    PumpMessages();
    // With no child left, the client has to hold the focus, or key presses would have no window to
    // go to.
    EXPECT_TRUE(program.Client->HasFocus());
}

TEST(MdiFrame, ClosesAsAWholeWhenAChildIsToldToExit)
{
    Program program;
    // The command goes to the view within the child and has to find its way out to the frame. No
    // messages are pumped before the check, so the frame must begin to close during the call.
    program.Open("One", {})->ClientWindow()->SendCommand(cmd::Exit);
    EXPECT_TRUE(program.Frame->IsClosing());
}

namespace {

// Notes what it is told when the active child changes.
struct Child : TMDIChild
{
    // Creates itself at once, so a test can keep it on the stack. It must be declared after the
    // Program whose client it uses, and so goes before it.
    Child(TMDIClient& client, std::string title) : TMDIChild(client, title, new TWindow)
    {
        Create();
        PumpMessages();
    }
    bool Find(TMessage& message) override
    {
        using Self = Child;
        static constexpr TResponse<Self> table[] = {OnMessage<Self, &Self::EvActive>(msg::MdiActivate)};
        // The table is asked first, and whatever it does not answer goes on to the base class.
        return Answer(table, *this, message) || TMDIChild::Find(message);
    }
    void EvActive(TMdiActivateEvent& event)
    {
        // A plus stands for becoming active, a minus for stepping back, and a question mark for
        // news that concerns neither.
        Told += event.Activated == this ? '+' : event.Deactivated == this ? '-' : '?';
        // The table has already answered the message, so the base class would not see it without
        // this call.
        EvMdiActivate(event);
    }
    std::string Told;
};

} // namespace

TEST(MdiChildren, StepBackWhenTheyHideAndComeToTheFrontAgain)
{
    Program program;
    Child one(*program.Client, "One"), two(*program.Client, "Two");
    // One gives "+-", as it was active until Two came, and Two gives "+".
    EXPECT_EQ(one.Told + two.Told, "+-+");
    EXPECT_TRUE(two.ClientWindow()->HasFocus());
    two.Hide();
    EXPECT_EQ(program.Client->ActiveChild(), &one);
    EXPECT_TRUE(one.ClientWindow()->HasFocus());
    one.Hide();
    EXPECT_EQ(program.Client->ActiveChild(), nullptr);
    two.Show();
    EXPECT_EQ(program.Client->ActiveChild(), &two);
    // One was made, gave way to Two, came back when Two hid, and then hid itself. Two was made,
    // hid and was shown again. Each step left one sign.
    EXPECT_EQ(one.Told, "+-+-");
    EXPECT_EQ(two.Told, "+-+");

    one.Show();
    two.ClientWindow()->SetFocus(); // whoever asks for it
    EXPECT_EQ(program.Client->ActiveChild(), &two);
    // Ctrl+F6 steps to another child, which with two of them is One.
    person::Key(key::F6, {.Ctrl = true});
    EXPECT_EQ(program.Client->ActiveChild(), &one);
}

TEST(MdiChildren, ThatAreMinimizedLeaveTheKeysToTheOneInSight)
{
    Program program;
    Child one(*program.Client, "One"), two(*program.Client, "Two");
    // Maximized first, so that two things can be seen: One takes over the state when Two is
    // minimized, and Two still has it when it is opened again.
    two.Maximize();
    two.Minimize();
    EXPECT_TRUE(two.IsMinimized() && one.IsMaximized());
    EXPECT_EQ(program.Client->ActiveChild(), &one);
    EXPECT_TRUE(one.ClientWindow()->HasFocus());
    one.Minimize();
    // Both are minimized now, and a minimized child does not count as active.
    EXPECT_EQ(program.Client->ActiveChild(), nullptr);
    two.Activate();
    EXPECT_TRUE(two.IsMaximized() && two.ClientWindow()->HasFocus());
}

TEST(MdiChildren, FillTheClientInTurnAndComeBackToTheirPlaces)
{
    Program program;
    Child one(*program.Client, "One"), two(*program.Client, "Two");
    // Places from before any child was maximized, to compare with at the end.
    TRect first = one.Bounds(), second = two.Bounds();
    EXPECT_NE(first, second);
    two.Maximize();
    EXPECT_EQ(two.ClientWindow()->ScreenRect(), program.Client->ScreenRect());
    EXPECT_EQ(host::Outer(*program.Frame)->windowTitle(), "Main - [Two]");

    Child three(*program.Client, "Three");
    // A new child takes over the maximized state from the active one, which goes back to its own
    // place meanwhile.
    EXPECT_TRUE(three.IsMaximized());
    EXPECT_EQ(two.Bounds(), second);
    three.Hide();
    EXPECT_TRUE(two.IsMaximized());
    program.Frame->SetBounds({50, 40, 750, 540});
    PumpMessages();
    // Two is maximized again after Three has hidden, and so follows the client when the frame
    // grows.
    EXPECT_EQ(two.Bounds().Size(), program.Client->ClientRect().Size());
    two.Restore();
    // The larger frame has not touched the place that Two remembers, nor that of One, which was
    // never maximized.
    EXPECT_EQ(two.Bounds(), second);
    EXPECT_EQ(one.Bounds(), first);
    EXPECT_EQ(host::Outer(*program.Frame)->windowTitle(), "Main");
}

TEST(MdiChildren, AreActiveWhenTheMainWindowOpensWithThem)
{
    TApplication program("test");
    auto* client = new TMDIClient;
    auto* frame = new TDecoratedMDIFrame("Main", {}, client);
    program.SetMainWindow(frame);
    frame->Create();
    // Made while the frame is still hidden. The child is active at once, but the focus is looked
    // at only after the frame has been shown.
    Child child(*client, "Child");
    EXPECT_EQ(client->ActiveChild(), &child);
    frame->Show();
    PumpMessages();
    EXPECT_TRUE(child.ClientWindow()->HasFocus());
}

TEST(MdiFrame, FreesTheMenusOfEarlierChildren)
{
    Program program;
    auto menus = [&] {
        // Lets the loop turn first, so that menus whose deletion waits for it are not counted.
        PumpMessages();
        return host::Outer(*program.Frame)->findChildren<QMenu*>().size();
    };
    auto before = menus();
    for (int i = 0; i < 3; ++i)
        program.Frame->SetMenu(MenuOf("&File", 0));
    EXPECT_EQ(menus(), before);
}

// The toolkit goes on in it afterwards, where no sanitizer looks.
TEST(MdiFrame, KeepsTheMenuAndTheButtonsWhoseCommandStillRuns)
{
    // The view of the child. It runs Do on command 5, the one item of the menu that MenuOf makes,
    // so a click in the frame's menu has to reach the active child's view.
    struct Worker : TWindow
    {
        bool Find(TMessage& message) override
        {
            static constexpr TResponse<Worker> table[] = {OnCommand<Worker, &Worker::CmDo>(5)};
            return Answer(table, *this, message) || TWindow::Find(message);
        }
        void CmDo() { Do(); }
        std::function<void()> Do;
    };
    Program program;
    auto* worker = new Worker;
    auto* child = new TMDIChild(*program.Client, "One", worker);
    child->Create();
    // A maximized child has its buttons in the corner of the frame's menu bar, where the test
    // picks them up.
    child->Maximize();
    const QMenuBar& bar = *static_cast<QMainWindow*>(host::Outer(*program.Frame))->menuBar();
    // A QPointer becomes null when its object is deleted, so these two tell later whether the menu
    // and the buttons still live.
    const QPointer<QMenu> menu = bar.actions().front()->menu();
    const QPointer<QWidget> buttons = bar.cornerWidget();

    bool kept = false;
    // Has the menu rebuilt and the title changed while the old menu's command is still running,
    // then turns a loop for 20 milliseconds in which a deletion that was put off could come
    // through. Both objects must outlast that loop, since the toolkit returns into them.
    worker->Do = [&] {
        program.Frame->RefreshMenu();
        child->SetTitle("Two");
        TModalLoop box;
        TAlarm end([&] { box.End(0); });
        end.Set(20);
        box.Run();
        kept = menu && buttons;
    };
    // The command runs to its end within trigger, so kept is set by the next line.
    menu->actions().front()->trigger();
    EXPECT_TRUE(kept);
    PumpMessages();
    // Once the command is over, the old menu and buttons must really go.
    EXPECT_FALSE(menu || buttons);
}

TEST(DroppedFiles, ReachTheClientFromWhereverTheyFall)
{
    struct Client : TMDIClient
    {
        bool Find(TMessage& message) override
        {
            using Self = Client;
            static constexpr TResponse<Self> table[] = {OnMessage<Self, &Self::EvDropFiles>(msg::DropFiles)};
            return Answer(table, *this, message) || TMDIClient::Find(message);
        }
        void EvDropFiles(TDropEvent& event) { Files = event.Files; }
        std::vector<std::string> Files;
    };
    Program program;
    auto& client = *new Client;
    // This client takes the place of the one that Program made, so the test goes on with its own
    // reference and not with program.Client.
    program.Frame->SetClientWindow(&client);
    client.ChangeStyle({}, WindowStyle::AcceptFiles);
    Child child(client, "Child");

    QMimeData data;
    // One local file and one web address. Only the file may arrive, and under its C: name,
    // although the toolkit gets the native path.
    data.setUrls({QUrl::fromLocalFile(QString::fromStdString(host::NativePath("C:\\SET.WQM"))), QUrl("http://x/")});
    for (QPoint at : {QPoint(100, 100), QPoint(590, 390)}) { // on the child, and on the ground
        client.Files.clear();
        // The events go to the toolkit's window of the whole frame, so finding what lies below the
        // point is part of what is tested.
        QWindow* window = host::Outer(*program.Frame)->windowHandle();
        // Qt chooses the target of a drop while the drag enters or moves, so this event has to
        // come before the drop.
        QDragEnterEvent enter(at, Qt::CopyAction, &data, Qt::LeftButton, {});
        QCoreApplication::sendEvent(window, &enter);
        QDropEvent drop(at, Qt::CopyAction, &data, Qt::LeftButton, {});
        QCoreApplication::sendEvent(window, &drop);
        EXPECT_TRUE(client.Files.empty()); // the program that they come from waits for us
        PumpMessages();
        EXPECT_EQ(client.Files, std::vector<std::string>{"C:\\SET.WQM"});
    }
}

TEST(DecoratedFrame, ShowsAndHidesABarByItsNumberAndGivesItsPlaceToTheClient)
{
    Program program;
    // The inside of the frame includes the room of the bar, while the client gets what the bar
    // leaves over.
    int without = program.Frame->ClientRect().Height();
    int with = program.Client->Bounds().Height();
    EXPECT_LT(with, without);
    // The same command works both ways: it hides the bar the first time and shows it again the
    // second.
    program.Frame->SendCommand(showBar);
    EXPECT_EQ(program.Client->Bounds().Height(), without);
    program.Frame->SendCommand(showBar);
    EXPECT_EQ(program.Client->Bounds().Height(), with);

    // Inserting a bar that is already there moves it. The client now begins at the top, and the
    // bar ends at the lower edge of the frame.
    program.Frame->Insert(*program.Bar, TDecoratedFrame::Location::Bottom);
    EXPECT_EQ(program.Client->Bounds().top, 0);
    EXPECT_EQ(program.Bar->Bounds().bottom, without);
}

TEST(Frame, OutlivesItsClientAndItsBars)
{
    TDecoratedFrame frame(nullptr, "Frame", new TWindow);
    auto* bar = new TControlBar;
    frame.Insert(*bar);
    frame.Create();
    // The client and the bar close on their own. The frame has to forget both, so that commands
    // end at the frame itself and no later layout reaches a window that is gone.
    frame.ClientWindow()->CloseWindow();
    bar->CloseWindow();
    PumpMessages();
    EXPECT_EQ(frame.ClientWindow(), nullptr);
    EXPECT_EQ(frame.CommandTarget(), &frame);
    // Makes the frame lay out and show itself with nothing left inside.
    frame.SetSize({400, 300});
    frame.Show();
    PumpMessages();
}

TEST(Frame, GivesButtonsThatFindNoRoomAnotherRow)
{
    Program program;
    // Fifteen buttons fit in one row at a width of 700 but not at 300.
    for (uint32_t command = 1; command <= 15; ++command)
        program.Bar->Add<TButtonGadget>(command);
    // Gives the frame a width and returns the height of the bar that follows from it. On the way
    // it checks that the last button lies wholly inside the bar.
    const auto heightAt = [&](int width) {
        program.Frame->SetSize({width, 400});
        PumpMessages();
        const TRect last = program.Bar->WithId(15)->Bounds(), room = program.Bar->ClientRect();
        EXPECT_TRUE(last.right <= room.right && last.bottom <= room.bottom) << width;
        return room.Height();
    };
    const int oneRow = heightAt(700);
    EXPECT_GT(heightAt(300), oneRow);
    // The bar must also give the extra row back when there is room again.
    EXPECT_EQ(heightAt(700), oneRow);
}

TEST(Frame, CoversTheScreenAndComesBackAsItWas)
{
    Program program;
    TRect before = program.Frame->Bounds();
    // The second round would show whatever the first had failed to put back.
    for (int round = 0; round < 2; ++round) {
        program.Frame->EnterFullScreen();
        PumpMessages();
        EXPECT_EQ(program.Frame->Bounds(), screen::Area());
        program.Frame->LeaveFullScreen();
        PumpMessages();
        EXPECT_EQ(program.Frame->Bounds(), before);
    }
    // A frame that was maximized must come back maximized, not merely with the same size.
    program.Frame->Show(ShowAs::Maximized);
    PumpMessages();
    program.Frame->EnterFullScreen();
    program.Frame->LeaveFullScreen();
    PumpMessages();
    EXPECT_TRUE(program.Frame->IsMaximized());
}

namespace {

// A view that answers event 300 and 301 as it is told.
class Asked : public TWindowView
{
public:
    // All views of a test write to the same string, which is held by reference and must outlive
    // them. It shows who was asked and in what order.
    Asked(TDocument& document, std::string& calls, char name, bool answer)
        : TWindowView(document), Calls(calls), Name(name), Reply(answer)
    {
    }
    bool Find(TMessage& message) override
    {
        using Self = Asked;
        // Only 300 stands in the table, so 301 finds no handler here; the test below relies on
        // that.
        static constexpr TResponse<Self> table[] = {OnView<Self, &Self::VnAsked>(300)};
        return Answer(table, *this, message) || TWindowView::Find(message);
    }

private:
    // With an argument other than 0 the view closes itself while it is being asked, and still
    // gives its answer.
    bool VnAsked(intptr_t close)
    {
        Calls += Name;
        if (close)
            Destroy();
        return Reply;
    }
    std::string& Calls;
    char Name;
    bool Reply;
};

} // namespace

TEST(Documents, AskAllViewsEvenWhenTheyCloseMeanwhileAndGoWithTheLast)
{
    // Static because a local struct cannot reach the ordinary variables of the function around it.
    static int alive = 0;
    struct Document : TDocument
    {
        using TDocument::TDocument;
        Document(TDocManager& manager) : TDocument(manager) { ++alive; }
        ~Document() override { --alive; }
    };
    Program program;
    TDocManager manager(&program);
    // NoAutoView leaves it to the test to add the views, and AutoDelete lets the document go with
    // the last of them, which alive shows in the end.
    TDocTemplate made{.Filter = "*.WQM;*.OLD",
                      .Flags = TemplateFlags::NoAutoView | TemplateFlags::AutoDelete,
                      .MakeDocument = [](TDocManager& m) { return new Document(m); }};
    EXPECT_TRUE(made.Matches("C:\\A\\SET.WQM"));
    EXPECT_FALSE(made.Matches("C:\\A\\SET.WLM"));

    TDocument* document = manager.CreateDoc(made);
    ASSERT_TRUE(document);
    std::string calls;
    auto* first = new Asked(*document, calls, 'a', false);
    auto* second = new Asked(*document, calls, 'b', true);
    first->Create();
    second->Create();
    new TMDIChild(*program.Client, "", first);

    // One refusal makes the result false, but the views after it are still asked: a says no, b
    // says yes, and both are noted. QueryViews stops at the first view that says yes, which is b
    // after a, so the calls add up to "abab".
    EXPECT_FALSE(document->NotifyViews(300));
    EXPECT_TRUE(document->NotifyViews(301)); // nobody handles it
    EXPECT_EQ(document->QueryViews(300), second);
    EXPECT_EQ(document->QueryViews(301), nullptr);
    EXPECT_EQ(calls, "abab");

    EXPECT_FALSE(document->NotifyViews(300, 1)); // both close while they are asked
    EXPECT_EQ(calls, "ababab");
    PumpMessages();
    EXPECT_EQ(alive, 0);
    EXPECT_TRUE(manager.Documents().empty());
}

TEST(Documents, GoOnceWhenAllCloseWhileOneOpens)
{
    static TDocManager* closer;
    struct Document : TDocument
    {
        using TDocument::TDocument;
        // Closes all documents, its own among them, while CreateDoc is still busy with it, and
        // then reports failure. Both would remove the document, but it may go only once.
        bool InitDoc() override
        {
            closer->CloseAll();
            return false;
        }
    };
    Program program;
    TDocManager manager(&program);
    closer = &manager;
    const TDocTemplate made{.MakeDocument = [](TDocManager& m) { return new Document(m); }};
    EXPECT_FALSE(manager.CreateDoc(made));
    PumpMessages();
    EXPECT_TRUE(manager.Documents().empty());
}

TEST(Documents, AreAskedOnceWhenTheirViewsCloseTogether)
{
    struct Document : TDocument
    {
        using TDocument::TDocument;
        // Counts the question and refuses: from 0, the first call makes 1, which is not 0. The
        // test sets the count back before each question.
        bool CanClose() override { return ++Asked == 0; }
        int Asked = 0;
    };
    Program program;
    program.SetDocManager(std::make_unique<TDocManager>(&program));
    Document document(*program.DocManager());
    // In the second round the document has two views, yet the client and the program must each ask
    // it just once.
    for (int views = 1; views <= 2; ++views) {
        (new TMDIChild(*program.Client, "", new TWindowView(document)))->Create();
        document.Asked = 0;
        EXPECT_FALSE(program.Client->CloseChildren()) << views;
        EXPECT_EQ(document.Asked, 1) << views;
        document.Asked = 0;
        EXPECT_FALSE(program.CanClose()) << views;
        EXPECT_EQ(document.Asked, 1) << views;
    }
}
