#include "core/outline/row_stack.h"

#include <gtest/gtest.h>

class RowStackTest : public testing::Test
{
protected:
    // Every row is 10 high but the fifth one.
    RowStack Stack{[this](int row) { return ++Measured, row == 4 ? 250 : 10; }};
    int Measured = 0;

    void SetUp() override
    {
        Stack.SetRoom(100);
        Stack.SetCount(10000);
    }
};

TEST_F(RowStackTest, MeasuresOnlyWhatIsSeen)
{
    EXPECT_EQ(Stack.RowAt(35), 3);
    Stack.ScrollTo(5000);
    EXPECT_EQ(Stack.RowAt(99), 5009);
    Stack.Show(9999);
    EXPECT_EQ(Stack.Top(), 9990);
    EXPECT_LT(Measured, 60);
}

TEST_F(RowStackTest, ShowsARowWithTheLeastMovement)
{
    Stack.ScrollTo(100);
    Stack.Show(109);
    EXPECT_EQ(Stack.Top(), 100);
    Stack.Show(110);
    EXPECT_EQ(Stack.Top(), 101);
    Stack.Show(50);
    EXPECT_EQ(Stack.Top(), 50);
    EXPECT_EQ(Stack.Y(53), 30);
}

TEST_F(RowStackTest, PassesAHighRowInSteps)
{
    Stack.ScrollTo(4);
    std::vector<std::pair<int, int>> seen;
    for (int i = 0; i < 8; i++) {
        seen.emplace_back(Stack.Top(), Stack.Y(Stack.Top()));
        Stack.ScrollDown();
    }
    EXPECT_EQ(seen, (std::vector<std::pair<int, int>>{
                        {4, 0}, {4, -25}, {4, -50}, {4, -75}, {4, -100}, {4, -125}, {4, -150}, {5, 0}}));
    Stack.ScrollTo(5);
    Stack.ScrollUp();
    EXPECT_EQ(Stack.Y(4), -150); // from below, its end comes first
    EXPECT_TRUE(Stack.HidesStartOf(4));
    EXPECT_FALSE(Stack.HidesEndOf(4));
}

TEST_F(RowStackTest, StaysWithinItsRows)
{
    Stack.ScrollTo(9990);
    Stack.ScrollDown();
    EXPECT_EQ(Stack.Top(), 9990);
    Stack.SetCount(5);
    EXPECT_EQ(Stack.Top(), 4);
    Stack.SetCount(0);
    EXPECT_EQ(Stack.Top(), 0);
    EXPECT_EQ(Stack.RowAt(0), -1);
    Stack.ScrollDown();
    Stack.ScrollUp();
    EXPECT_EQ(Stack.Top(), 0);
}
