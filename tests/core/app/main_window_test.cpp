/*
 * Runs a complete main window with toolbar, status line and document views, and switches it
 * between design mode and show time. Program sets up the application with fixed modes and bounds,
 * and Page is a view that records the display size it is told. The tests send commands to the
 * frame and mostly call PumpMessages() before they look, because part of the work is posted and
 * happens only then. The show modes are global, so each Program resets them.
 */
#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "core/app/view_frame.h"
#include "core/util/meeting/open_meeting.h"
#include "platform/testing/person.h"
#include "platform/window/frames/gadgets.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

constexpr uint32_t viewButton = 1064;

struct Page : TWindowView
{
    using TWindowView::TWindowView;
    // The page's own table is asked first, and whatever it does not answer goes on to the base
    // class, without which the view would lose its normal behavior.
    bool Find(TMessage& message) override
    {
        using Self = Page;
        static constexpr TResponse<Self> table[] = {OnView<Self, &Self::VnDisplay>(vn::DisplayChanged)};
        return Answer(table, *this, message) || TWindowView::Find(message);
    }
    void VnDisplay(intptr_t size) { Display = int(size); }
    // Still -1 if no notice has come, which can be told apart from a notice with size 0.
    int Display = -1;
};

class Program : public zt5xbaseApp
{
public:
    Program() : zt5xbaseApp("Test", TModule::Load("ztwin32"), {TModule::Load("Peltra32")}, {})
    {
        // Clears what an earlier test has left in the global modes, then switches on the parts
        // shown in design mode.
        _AppMode = {};
        _AppMode.Design = {1, 1, 1, 1, 1, 1, 1};
        // Without this, closing the program would ask a question that no test has an answer for.
        ConfirmExit = false;
        // Small enough that a third view already runs into the limit.
        MaxViews = 2;
        SetDocManager(std::make_unique<TDocManager>(this));
        InitMainWindow();
        Frame->SetBounds({30, 20, 630, 420});
        Frame->Create();
        Frame->Show();
        PumpMessages();
    }

    void SetupViewChild(baseMDIChild& child, TView&) override
    {
        // Of these three only two reach the toolbar: 0 makes a gap, and 99999 has no picture and
        // is left out.
        child.ToolIds = {0, viewButton, 99999};
        child.Create();
    }

    Page* Open()
    {
        // Expects that a view can still be created, so it must not be called once MaxViews is
        // reached. The cast holds because Kind creates nothing but pages.
        auto* view = static_cast<Page*>(DocManager()->CreateDoc(Kind)->Views().front());
        PumpMessages();
        return view;
    }

    TDocTemplate Kind{.Flags = TemplateFlags::AutoDelete,
                      .MakeDocument = [](TDocManager& manager) { return new TDocument(manager); },
                      .MakeView = [](TDocument& document) -> TView* { return new Page(document); }};
};

} // namespace

TEST(MainWindow, ComesBackFromShowTimeAsItWas)
{
    Program program;
    program.Open();
    TRect place = program.Frame->Bounds();
    TMDIChild* child = program.MDIClient->ActiveChild();
    TRect childPlace = child->Bounds();

    // The second round shows that the place remembered is still right after coming back once.
    for (int round = 0; round < 2; ++round) {
        program.Frame->SendCommand(cmd::Showtime);
        PumpMessages();
        EXPECT_EQ(program.Frame->Bounds(), screen::Area());
        EXPECT_FALSE(program.Frame->IsMenuBarShown());
        EXPECT_FALSE(program.ToolBar->IsVisible());
        EXPECT_EQ(program.Frame->GetStatlineHeight(), 0);
        EXPECT_EQ(child->ClientWindow()->ScreenRect(), screen::Area());

        // Leaving show time asks first. No must keep it running, and the answer has to be queued
        // before the command because the question opens while the command runs.
        person::Answer(control::No);
        program.Frame->SendCommand(cmd::DesignMode);
        EXPECT_TRUE(program.Frame->IsShowTime());
        person::Answer(control::Yes);
        program.Frame->SendCommand(cmd::DesignMode);
        PumpMessages();
        EXPECT_EQ(program.Frame->Bounds(), place);
        EXPECT_TRUE(program.Frame->IsMenuBarShown());
        EXPECT_TRUE(program.ToolBar->IsVisible());
        EXPECT_GT(program.Frame->GetStatlineHeight(), 0);
        EXPECT_EQ(child->Bounds(), childPlace);
    }

    _AppMode.Showtime.StatusBar = 0;
    // Forcing the status line on outweighs the show mode that hides it, and taking that back lets
    // the mode count again.
    program.Frame->ForceStatusBarOn(true);
    program.Frame->MaximizeWindow();
    EXPECT_GT(program.Frame->GetStatlineHeight(), 0);
    program.Frame->ForceStatusBarOn(false);
    EXPECT_EQ(program.Frame->GetStatlineHeight(), 0);
}

TEST(MainWindow, KeepsABarHiddenThatAPersonHasHidden)
{
    Program program;
    program.Open();
    program.Frame->SendCommand(cmd::ToolBar);
    // Called twice, this enters show time and leaves it again. The return must not bring back the
    // toolbar that was hidden by command, while the status line does return.
    program.Frame->MaximizeWindow();
    program.Frame->MaximizeWindow();
    EXPECT_FALSE(program.ToolBar->IsShown());
    EXPECT_GT(program.Frame->GetStatlineHeight(), 0);

    program.Frame->MaximizeWindow();
    program.Frame->Post(msg::ShowModes); // another meeting's modes: they count anew
    PumpMessages();
    program.Frame->MaximizeWindow();
    EXPECT_TRUE(program.ToolBar->IsShown());
}

TEST(MainWindow, ShowsTheButtonsOfTheActiveViewAndNoMoreViewsThanAllowed)
{
    Program program;
    size_t own = program.ToolBar->Count();
    Page* first = program.Open();
    EXPECT_EQ(program.ToolBar->Count(), own + 2); // a gap, and the one button that has a picture
    EXPECT_THAT(program.ToolBar->WithId(viewButton), NotNull());
    program.Open();

    person::Answer(control::Ok); // "no more windows"
    program.DocManager()->CreateDoc(program.Kind);
    PumpMessages();
    // The queued answer has been used, which proves that the box about too many windows did
    // appear.
    EXPECT_FALSE(person::IsAnswerLeft());
    EXPECT_THAT(program.MDIClient->MdiChildren(), SizeIs(2));
    EXPECT_EQ(program.MDIClient->OpenViews, 2);

    // Closing a view must lower the count of open views, or the next Open() would be refused.
    first->CloseWindow();
    PumpMessages();
    program.Open();
    EXPECT_THAT(program.MDIClient->MdiChildren(), SizeIs(2));

    program.MDIClient->CloseChildren();
    PumpMessages();
    EXPECT_EQ(program.ToolBar->Count(), own);
}

// As polling does it: the view stays hidden while the results are shown, then goes on.
TEST(MainWindow, FillsTheScreenWithWhicheverViewIsShownInShowTime)
{
    Program program;
    Page* polling = program.Open();
    TWindow* frame = polling->Parent();
    TRect place = frame->Bounds();
    program.Frame->MaximizeWindow();
    PumpMessages();
    auto fills = [](TWindow& view) { return view.IsVisible() && view.ScreenRect() == screen::Area(); };

    // A second view of the same document. Hiding the first one's frame must hand both the screen
    // and the focus to this one.
    auto* results = static_cast<Page*>(program.DocManager()->CreateView(polling->Document()));
    frame->Hide();
    PumpMessages();
    EXPECT_TRUE(fills(*results));
    EXPECT_TRUE(results->HasFocus());
    results->CloseWindow();
    PumpMessages();
    EXPECT_THAT(program.DocManager()->Documents(), SizeIs(1)); // its hidden view keeps it
    frame->Show();
    PumpMessages();
    EXPECT_TRUE(fills(*polling));
    EXPECT_TRUE(polling->HasFocus());

    program.Frame->MaximizeWindow();
    PumpMessages();
    EXPECT_EQ(frame->Bounds(), place);
}

TEST(MainWindow, TellsViewsTheSizeOfTheDisplayWhileTheShowModesLetItCount)
{
    Program program;
    Page* page = program.Open();
    for (int counts : {0, 1}) {
        _AppMode.DisplayNotice = uint8_t(counts);
        program.Frame->Send(msg::ShowModes);
        PumpMessages();
        // The size is packed with the height in the upper 16 bits and the width in the lower. When
        // the modes do not let it count, the view is told 0 and is not left without a notice.
        EXPECT_EQ(page->Display, counts ? screen::Area().Height() << 16 | screen::Area().Width() : 0);
    }
}

TEST(MainWindow, NamesTheCommandsOfTheActiveChildsMenu)
{
    Program program;
    program.Open();
    program.MDIClient->ActiveChild()->SetMenu(TMenu({{.What = TMenuItem::Kind::Popup,
                                                      .Text = "&Edit",
                                                      .Items = {{.Id = 77, .Text = "Paste &special...\tF9"}},
                                                      .Group = 1}}));
    // The hint drops the ampersand, the dots and everything from the tab on, so "Paste
    // &special...\tF9" becomes "Paste special".
    EXPECT_EQ(program.Frame->GetHintText(77, true), "Paste special");
    std::string text;
    person::InNextDialog([&](TDialog& box) {
        text = box.GetItemText(3590);
        person::Press(box, control::Ok);
    });
    program.NotImplemented(77);
    // The box names the command by its path through the menu, in capitals, which requires finding
    // the popup that holds number 77.
    EXPECT_THAT(text, HasSubstr("EDIT/PASTE SPECIAL"));
}

TEST(MainWindow, ShowsThePointerInShowTimeOnlyWhileItIsUsed)
{
    Program program;
    // Raises the pointer's display count and lowers it again, so it returns the current count
    // without changing it.
    auto count = [] { return screen::ShowPointer(true), screen::ShowPointer(false); };
    int before = count();
    _AppMode.PointerDelay = -4; // hides it at once
    program.Frame->MaximizeWindow();
    EXPECT_EQ(count(), before - 1);
    // Handed to the frame directly, so the state can be seen before the pump runs, which hides the
    // pointer again at once under this delay.
    program.Frame->ProcessMouseMsg({.Id = msg::LButtonDown});
    EXPECT_EQ(count(), before);
    PumpMessages();
    EXPECT_EQ(count(), before - 1);
    program.Frame->MaximizeWindow();
    EXPECT_EQ(count(), before);
}

TEST(MainWindow, BlanksTheScreenUntilAKeyOrAClickAndKeepsThePointerCount)
{
    Program program;
    // Raises the count by one. Blanking lowers it once although the command is sent twice, so the
    // next raise gives the same number again.
    int count = screen::ShowPointer(true);
    program.Frame->SendCommand(cmd::BlankScreen);
    program.Frame->SendCommand(cmd::BlankScreen);
    PumpMessages();
    EXPECT_EQ(screen::ShowPointer(true), count);
    TWindow* dark = TWindow::FocusWindow();
    ASSERT_THAT(dark, NotNull());
    EXPECT_EQ(dark->ScreenRect(), screen::Area());
    dark->SetBounds({0, 0, 80, 60}); // as it is on a screen that has grown
    program.Frame->Send(msg::DisplayChange, 0, screen::PackedSize());
    EXPECT_EQ(dark->ScreenRect(), screen::Area());
    person::Key(key::Space);
    EXPECT_FALSE(dark->IsVisible());
    // Ending the blank screen gives back one and this call adds another, hence two more than at
    // first. The loop below takes back the three raises of the test.
    EXPECT_EQ(screen::ShowPointer(true), count + 2);
    for (int i = 0; i < 3; ++i)
        screen::ShowPointer(false);
}

TEST(Messages, OpenTheBoxOfTheirNumber)
{
    Program program;
    // The last case has no text of its own and so brings up an error about the missing message.
    // The first holds a %s within its argument, which must be shown as it is.
    struct
    {
        uint32_t id;
        TextArguments arguments;
        const char* text;
        const char* caption;
    } cases[] = {
        {16410, {"x%s"}, "The value \"x%s\" on the command line", "Test Error"},
        {15507, {}, "No more windows", "Test Information"},
        {19598, {}, "String resource number 19598 is not in a range", "Test Error"},
        {16411, {}, "does not know the switch \"%s\"", "Test Error"}, // without arguments as it stands
        {14500, {}, "The requested information message is missing.", "Test Error"},
    };
    for (auto& c : cases) {
        std::string text, caption;
        person::InNextDialog([&](TDialog& box) {
            text = box.GetItemText(3590);
            caption = box.Title();
            person::Press(box, control::Ok);
        });
        program.DoMessage(c.id, c.arguments);
        EXPECT_THAT(text, HasSubstr(c.text)) << c.id;
        EXPECT_EQ(caption, c.caption) << c.id;
    }
}

TEST(Messages, OfAnotherThreadWaitForTheAnswer)
{
    Program program;
    person::Answer(control::Yes);
    uint32_t answer = 0;
    // The asking thread stays inside DoMessage() until the box is answered, so this thread has to
    // pump messages before it may join.
    std::thread asking([&] { answer = DoMessage(17642); });
    while (answer == 0)
        PumpMessages();
    asking.join();
    EXPECT_EQ(answer, control::Yes);
}
