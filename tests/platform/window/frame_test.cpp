#include "platform/qt/host.h"
#include "platform/window/application.h"
#include "platform/window/docview.h"
#include "platform/window/frame.h"

#include <QApplication>
#include <QKeyEvent>
#include <QMainWindow>
#include <QMenuBar>

#include <gtest/gtest.h>

namespace {

constexpr uint32_t showBar = 32041;

TMenu MenuOf(std::string text, int group)
{
    return TMenu({{.What = TMenuItem::Kind::Popup,
                   .Text = std::move(text),
                   .Items = {{.Id = 5, .Text = "Do"}},
                   .Group = group}});
}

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
        PumpMessages();
    }

    TMDIChild* Open(std::string title, TMenu menu)
    {
        auto* child = new TMDIChild(*Client, title, new TWindow);
        child->SetMenu(std::move(menu));
        child->Create();
        PumpMessages();
        return child;
    }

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

TEST(MdiFrame, KeepsFillingItsClientAndItsKeysWhenAChildCloses)
{
    Program program;
    TMDIChild* one = program.Open("One", {});
    TMDIChild* two = program.Open("Two", {});
    two->Maximize();
    two->CloseWindow();
    PumpMessages();
    EXPECT_TRUE(one->IsMaximized());
    one->CloseWindow();
    PumpMessages();
    EXPECT_TRUE(program.Client->HasFocus());
}

TEST(MdiFrame, ClosesAsAWholeWhenAChildIsToldToExit)
{
    Program program;
    program.Open("One", {})->ClientWindow()->SendCommand(cmd::Exit);
    EXPECT_TRUE(program.Frame->IsClosing());
}

TEST(DecoratedFrame, ShowsAndHidesABarByItsNumberAndGivesItsPlaceToTheClient)
{
    Program program;
    int without = program.Frame->ClientRect().Height();
    int with = program.Client->Bounds().Height();
    EXPECT_LT(with, without);
    program.Frame->SendCommand(showBar);
    EXPECT_EQ(program.Client->Bounds().Height(), without);
    program.Frame->SendCommand(showBar);
    EXPECT_EQ(program.Client->Bounds().Height(), with);

    program.Frame->Insert(*program.Bar, TDecoratedFrame::Location::Bottom);
    EXPECT_EQ(program.Client->Bounds().top, 0);
    EXPECT_EQ(program.Bar->Bounds().bottom, without);
}

TEST(Frame, CoversTheScreenAndComesBackAsItWas)
{
    Program program;
    TRect before = program.Frame->Bounds();
    for (int round = 0; round < 2; ++round) {
        program.Frame->EnterFullScreen();
        PumpMessages();
        EXPECT_EQ(program.Frame->Bounds(), screen::Area());
        program.Frame->LeaveFullScreen();
        PumpMessages();
        EXPECT_EQ(program.Frame->Bounds(), before);
    }
    program.Frame->Show(ShowAs::Maximized);
    PumpMessages();
    program.Frame->EnterFullScreen();
    program.Frame->LeaveFullScreen();
    PumpMessages();
    EXPECT_TRUE(program.Frame->IsMaximized());
    EXPECT_EQ(program.Frame->NormalBounds().Size(), before.Size());
}

namespace {

// A view that answers event 300 and 301 as it is told.
class Asked : public TWindowView
{
public:
    Asked(TDocument& document, std::string& calls, char name, bool answer)
        : TWindowView(document), Calls(calls), Name(name), Reply(answer)
    {
    }
    bool Find(TMessage& message) override
    {
        using Self = Asked;
        static constexpr TResponse<Self> table[] = {OnView<Self, &Self::VnAsked>(300)};
        return Answer(table, *this, message) || TWindowView::Find(message);
    }

private:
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
    static int alive = 0;
    struct Document : TDocument
    {
        using TDocument::TDocument;
        Document(TDocManager& manager) : TDocument(manager) { ++alive; }
        ~Document() override { --alive; }
    };
    Program program;
    TDocManager manager(&program);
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
