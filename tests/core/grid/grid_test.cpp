// A grid in a window, used by mouse and keyboard.

#include "core/app/base_app.h"
#include "core/grid/cells/grid_vote_edit.h"
#include "core/grid/grid_wnd.h"
#include "platform/testing/person.h"

#include <gtest/gtest.h>

namespace {

GridCell At(int column, int row)
{
    return {GridColumn(column), GridRow(row)};
}

// Two sheets: 40 rows and 10 columns of text, and one of votes from 1 to 10.
class GridTest : public testing::Test
{
protected:
    struct Program : zt5xbaseApp // whose texts the message boxes show
    {
        Program() : zt5xbaseApp("Grids", nullptr, {TModule::Load("Peltra32")}, {}) {}
        void SetupViewChild(baseMDIChild&, TView&) override {}
    };
    Program Application;
    TWindow Frame;
    GridWnd& Grid = *new GridWnd(&Frame, {0, 0, 600, 400}, 100);

    void SetUp() override
    {
        Frame.SetStyle(WindowStyle::Overlapped | WindowStyle::Visible);
        Frame.SetBounds({0, 0, 600, 400});
        ASSERT_TRUE(Frame.Create());
        Fill("Names", CellType::Text);
        Fill("Votes", CellType::Vote);
        Grid.GetGrid(1)->GetControl<GridVoteEdit>(CellType::Vote)->SetVoteValInfo({.Abstain = 1, .Min = 1, .Max = 10});
        Grid.SetFocus();
        PumpMessages();
    }

    void Fill(const char* name, CellType type)
    {
        ASSERT_TRUE(Grid.AddGrid(name, 7));
        GridPane& pane = *Grid.GetGrid(Grid.GetGridCount() - 1);
        pane.DeferLayout(true);
        for (int r = 0; r < 40; r++)
            pane.AddRow(r, std::to_string(r), 18);
        for (int c = 0; c < 10; c++)
            pane.AddCol(c, std::string(1, char('A' + c)), 70, type, 100 + c);
        pane.DeferLayout(false);
    }

    GridPane& Pane() { return *Grid.GetCurGrid(); }
    TWindow& Tabs() { return *Grid.ChildWithId(103); }
    void Click(GridCell at)
    {
        TRect cell = Pane().CellRect(at);
        person::Click(Pane(), {(cell.left + cell.right) / 2, (cell.top + cell.bottom) / 2});
    }
};

TEST_F(GridTest, MovesByKeyboardAndKeepsTheCurrentCellInSight)
{
    ASSERT_TRUE(Pane().HasFocus());
    person::Key(key::Right);
    person::Key(key::Down);
    EXPECT_EQ(Pane().CurrentCell(), At(1, 1));
    EXPECT_TRUE(Pane().IsCurrent(At(1, 1)));
    EXPECT_FALSE(Pane().IsCurrent(At(0, 0)));
    person::Key(key::End);
    person::Key(key::End, {.Shift = true});
    EXPECT_EQ(Pane().CurrentCell(), At(9, 39));
    EXPECT_FALSE(Pane().CellRect(At(9, 39)).IsEmpty());
    EXPECT_TRUE(Pane().CellRect(At(0, 0)).IsEmpty());
    person::Key(key::Tab); // nothing lies there
    EXPECT_EQ(Pane().CurrentCell(), At(9, 39));
    person::Key(key::Home, {.Ctrl = true});
    EXPECT_EQ(Pane().CurrentCell(), At(0, 0));
    person::Key(key::End, {.Ctrl = true});
    EXPECT_EQ(Pane().CurrentCell(), At(9, 39));
}

TEST_F(GridTest, EditsCellAfterCell)
{
    person::Key(key::Enter);
    person::Type("Anna");
    person::Key(key::Enter); // one down
    person::Key(key::Enter);
    person::Type("Bert");
    person::Key(key::Tab); // one to the right
    EXPECT_EQ(Pane().GetData(At(0, 0)), "Anna");
    EXPECT_EQ(Pane().GetData(At(0, 1)), "Bert");
    EXPECT_EQ(Pane().CurrentCell(), At(1, 1));
    EXPECT_TRUE(Pane().HasFocus());
    EXPECT_TRUE(Grid.IsDirty());
    EXPECT_TRUE(Pane().IsDirtyCol(0));
    EXPECT_FALSE(Pane().IsDirtyCol(1));
    Grid.ClearDirty();

    // Escape drops what was typed; a text that stays the same changes nothing.
    person::Key(key::Enter);
    person::Type("x");
    person::Key(key::Escape);
    EXPECT_EQ(Pane().GetData(At(1, 1)), "");
    ASSERT_TRUE(Pane().BeginEdit(At(0, 0)));
    person::Key(key::Enter);
    EXPECT_FALSE(Grid.IsDirty());
    EXPECT_EQ(Pane().CurrentCell(), At(0, 1)); // below the cell that was edited
}

TEST_F(GridTest, NamesTypedBelowTheLastRowReplaceNoneThere)
{
    person::Key(key::End, {.Shift = true});
    const GridCell last = Pane().CurrentCell();
    for (const char* name : {"Yves", "Zoe", "Anna"}) {
        person::Type(name);
        person::Key(key::Enter);
    }
    EXPECT_EQ(Pane().GetData(last), "Yves");
    EXPECT_FALSE(Pane().IsEditing());
    person::Key(key::Enter); // who means that cell may write there again
    person::Type("Yvonne");
    person::Key(key::Enter);
    EXPECT_EQ(Pane().GetData(last), "Yvonne");
}

TEST_F(GridTest, ADoubleClickEditsTheCellThatItsFirstClickBroughtIntoSight)
{
    int row = Pane().Rows().LastVisible(); // its lower part is hidden
    TRect cell = Pane().CellRect(At(0, row));
    TMouseEvent twice{.At = {cell.left + 5, cell.top + 2}};
    person::Click(Pane(), twice.At);
    ASSERT_LT(Pane().CellRect(At(0, row)).bottom, twice.At.y);
    Pane().SendEvent(msg::LButtonDblClk, twice);
    person::Type("Anna");
    person::Key(key::Enter);
    EXPECT_EQ(Pane().GetData(At(0, row)), "Anna");
}

TEST_F(GridTest, ClickElsewhereStoresTheEditAndMakesThatCellCurrent)
{
    person::Key(key::Enter);
    person::Type("Anna");
    Click(At(2, 3));
    EXPECT_EQ(Pane().GetData(At(0, 0)), "Anna");
    EXPECT_EQ(Pane().CurrentCell(), At(2, 3));
    EXPECT_TRUE(Pane().HasFocus());
    EXPECT_FALSE(Pane().IsEditing());
}

TEST_F(GridTest, WhatIsTypedOutlastsScrollingItsCellOutOfSight)
{
    person::Key(key::Enter);
    person::Type("An");
    TMouseEvent down{.Wheel = -1};
    Pane().SendEvent(msg::MouseWheel, down);
    ASSERT_TRUE(Pane().CellRect(At(0, 0)).IsEmpty());
    person::Type("na");
    EXPECT_FALSE(Pane().CellRect(At(0, 0)).IsEmpty());
    person::Key(key::Enter);
    EXPECT_EQ(Pane().GetData(At(0, 0)), "Anna");
}

TEST_F(GridTest, ARefusedTextStaysInItsOpenEditor)
{
    ASSERT_TRUE(Grid.SetCurGrid(1));
    for (const char* wrong : {"0", "11", "3a"}) {
        person::Key(key::Enter);
        person::Type(wrong);
        for (int i = 0; i < 4; i++)
            person::InNextDialog([](TDialog& box) {
                EXPECT_NE(box.GetItemText(3590).find("1 to 10"), std::string::npos);
                person::Press(box, control::Ok);
            });
        Click(At(2, 3));
        EXPECT_TRUE(Pane().IsEditing()) << wrong;
        EXPECT_EQ(Pane().CurrentCell(), At(0, 0));
        person::Click(Tabs(), {60, 5});
        EXPECT_EQ(Grid.GetCurGrid(), Grid.GetGrid(1));
        EXPECT_FALSE(Grid.OkToClose());
        PumpMessages(); // the box has gone, the window is active again
        person::Key(key::Tab);
        EXPECT_FALSE(person::IsAnswerLeft());
        EXPECT_TRUE(Pane().IsEditing());
        EXPECT_NE(TWindow::FocusWindow(), &Pane()); // the editor has it
        person::Key(key::Escape);
    }
    person::Key(key::Enter);
    person::Type("a");
    person::Click(Tabs(), {60, 5});
    EXPECT_EQ(Grid.GetGrid(1)->GetData(At(0, 0)), "A");
    EXPECT_EQ(Grid.GetCurGrid(), Grid.GetGrid(0));
    EXPECT_TRUE(Pane().HasFocus());
}

TEST_F(GridTest, AViewSaysWhichVotesEachCellMayHold)
{
    struct View : TWindow
    {
        bool EvRange(uintptr_t item, intptr_t editor)
        {
            int column = reinterpret_cast<CellItem*>(item)->Place.Column;
            reinterpret_cast<GridVoteEdit*>(editor)->SetVoteValInfo({.Abstain = 0, .Min = 1, .Max = column});
            return true;
        }
        bool Find(TMessage& message) override
        {
            using Self = View;
            static constexpr TResponse<Self> table[] = {OnMessage<Self, &Self::EvRange>(msg::GridVoteRange)};
            return Answer(table, *this, message) || TWindow::Find(message);
        }
    };
    View view;
    Fill("Questions", CellType::AskedVote);
    Grid.SetCurGrid(2);
    Pane().GetControl<GridVoteEditEx>(CellType::AskedVote)->SetViewPtr(&view);
    for (int column : {4, 5}) {
        ASSERT_TRUE(Pane().BeginEdit(At(column, 0)));
        person::Type("5");
        person::Answer(control::Ok);
        EXPECT_EQ(Pane().EndEdit(), column == 5);
        EXPECT_EQ(person::IsAnswerLeft(), column == 5);
        Pane().CancelEdit();
    }
}

TEST_F(GridTest, APauseOfTheLayoutHoldsUntilItsOwnEnd)
{
    Pane().DeferLayout(true);
    Pane().DeferLayout(true);
    Pane().SetColSize(0, 200);
    Pane().DeferLayout(false);
    EXPECT_LT(Pane().Columns()[1].Position, 200);
    Pane().DeferLayout(false);
    EXPECT_GT(Pane().Columns()[1].Position, 200);
}

TEST_F(GridTest, LosingTheFocusKeepsWhatWasTyped)
{
    TEdit other(&Frame, 5, 0, {}, {0, 0, 10, 10});
    other.Create();
    person::Key(key::Enter);
    person::Type("Anna");
    other.SetFocus();
    EXPECT_TRUE(other.HasFocus());
    EXPECT_FALSE(Pane().IsEditing());
    EXPECT_EQ(Pane().GetData(At(0, 0)), "Anna");
}

TEST_F(GridTest, ShowsOneSheetAtATime)
{
    person::Key(key::Enter);
    person::Type("Anna");
    person::Key(key::Tab, {.Ctrl = true});
    EXPECT_EQ(Grid.GetGrid(0)->GetData(At(0, 0)), "Anna");
    EXPECT_EQ(Grid.GetCurGrid(), Grid.GetGrid(1));
    EXPECT_FALSE(Grid.GetGrid(0)->IsVisible());
    EXPECT_TRUE(Grid.GetGrid(1)->HasFocus());
    person::Key(key::Tab, {.Ctrl = true}); // it is the last one
    EXPECT_EQ(Grid.GetCurGrid(), Grid.GetGrid(1));

    GridPane* first = Grid.GetGrid(0);
    EXPECT_EQ(Grid.GetGridById(7), first);
    EXPECT_FALSE(Grid.DeleteGrid(2));
    EXPECT_TRUE(Grid.DeleteGrid(1)); // the shown one: its neighbour comes
    EXPECT_EQ(Grid.GetCurGrid(), first);
    EXPECT_TRUE(first->IsVisible());
    EXPECT_TRUE(first->HasFocus());
    person::Key(key::Enter);
    Grid.DeleteAll();
    EXPECT_EQ(Grid.GetCurGrid(), nullptr);
    EXPECT_TRUE(Grid.OkToClose());
    PumpMessages();

    Fill("New", CellType::Text); // the keyboard goes on there
    person::Key(key::Down);
    EXPECT_EQ(Pane().CurrentCell(), At(0, 1));
}

TEST_F(GridTest, ResizesAndFreezesByDragging)
{
    auto drag = [&](TPoint from, TPoint to, bool shift) {
        TMouseEvent mouse{.At = from, .LeftDown = true, .Shift = shift};
        Pane().SendEvent(msg::LButtonDown, mouse);
        mouse.At = to;
        Pane().SendEvent(msg::MouseMove, mouse);
        Pane().SendEvent(msg::LButtonUp, mouse);
    };
    const Axis &columns = Pane().Columns(), &rows = Pane().Rows();
    int border = columns[0].End();
    drag({border, 5}, {border + 30, 5}, false);
    EXPECT_EQ(columns[0].End(), border + 30);
    drag({border + 30, 5}, {0, 5}, false);
    EXPECT_EQ(columns[0].Size, 6);
    drag({5, rows[2].End()}, {5, rows[2].End() + 10}, false);
    EXPECT_EQ(rows[2].Size, rows[1].Size + 10);

    drag({columns.Start() - 2, 5}, {columns[2].Position + 2, 5}, true);
    EXPECT_EQ(columns.Frozen(), 1);
    drag({5, rows.Start() - 2}, {5, rows[3].Position}, true);
    EXPECT_EQ(rows.Frozen(), 2);
    person::Key(key::Left, {.Ctrl = true});
    EXPECT_EQ(columns.Frozen(), 0);
}

TEST_F(GridTest, ReadOnlyCellsAreNotEdited)
{
    Pane().SetColReadOnly(0, true);
    person::Key(key::Enter);
    EXPECT_FALSE(Pane().IsEditing());
    TRect cell = Pane().CellRect(At(0, 2));
    person::Click(Pane(), {cell.left + 5, cell.top + 5});
    EXPECT_FALSE(Pane().BeginEdit(At(0, 2)));
    EXPECT_TRUE(Pane().BeginEdit(At(1, 2)));
}

} // namespace
