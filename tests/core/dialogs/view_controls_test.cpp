// What the views of the tools are made of.

#include "core/dialogs/controls/label_edit.h"
#include "core/dialogs/controls/screen_controls.h"
#include "core/dialogs/controls/tab_stops.h"
#include "core/dialogs/controls/view_scroller.h"
#include "core/richtext/font_sizes.h"
#include "platform/testing/person.h"
#include "tests/support/pixels.h"

#include <gtest/gtest.h>

namespace {

struct View : TWindow
{
    View()
    {
        ChangeStyle({}, WindowStyle::Overlapped | WindowStyle::HScroll | WindowStyle::VScroll);
        SetBounds({0, 0, 400, 300});
    }
    bool Find(TMessage& message) override
    {
        if (message.What == TMessage::Kind::Notice && message.Code >= ZtLabelEdit::PreviousField &&
            message.Code <= ZtLabelEdit::NextField)
            Told = message.Code;
        return TWindow::Find(message);
    }
    int Told = 0;
};

} // namespace

TEST(TabStops, GoRoundAmongThoseThatCanBeReached)
{
    View view;
    TEdit first(&view, 1, 0, {}, {0, 0, 50, 20}), disabled(&view, 2, 0, {}, {0, 30, 50, 50}),
        hidden(&view, 3, 0, {}, {0, 60, 50, 80}), last(&view, 4, 0, {}, {0, 90, 50, 110});
    TStatic text(&view, 5, "text", {0, 120, 50, 140});
    disabled.Enable(false);
    hidden.Hide();
    ASSERT_TRUE(view.Create());

    EXPECT_EQ(GetFirstTabStop(view), &first);
    EXPECT_EQ(GetLastTabStop(view), &last);
    EXPECT_EQ(GetNextTabStop(first), &last);
    EXPECT_EQ(GetNextTabStop(last), &first);
    EXPECT_EQ(GetPreviousTabStop(first), &last);
    EXPECT_EQ(GetNextTabStop(text), nullptr);

    person::Click(first, {5, 5});
    EXPECT_TRUE(SetFocusToLastTabStop(view));
    EXPECT_TRUE(last.HasFocus());
    EXPECT_TRUE(SetFocusToNextTabStop(last));
    EXPECT_TRUE(first.HasFocus());
    last.Enable(false);
    EXPECT_FALSE(SetFocusToNextTabStop(first));
}

TEST(LabelEdit, IsOneLineHighAndTellsTab)
{
    View view;
    ZtLabelEdit edit(&view, 100, 100, {10, 10, 110, 90});
    LOGFONT font = DefaultLogFont(700);
    font.Height = -30;
    edit.SetDefaultFont(font);
    ASSERT_TRUE(view.Create());
    EXPECT_EQ(edit.Bounds(), TRect(10, 10, 110, 10 + edit.GetFontHeight()));
    EXPECT_GT(edit.GetFontHeight(), 30);

    person::Click(edit, {5, 5});
    person::Key(key::Tab);
    EXPECT_EQ(view.Told, 101);
    person::Key(key::Tab, {.Shift = true});
    EXPECT_EQ(view.Told, 100);
    EXPECT_TRUE(edit.HasFocus());
    person::Type("Yes");
    EXPECT_EQ(edit.GetText(), "Yes");
}

TEST(ScreenText, StandsWhereItIsTold)
{
    View view;
    ZTStatic text(&view, 1, "HHH", {0, 0, 200, 100});
    text.SetDefaultColor(0, 15);
    ASSERT_TRUE(view.Create());
    TColor ground = text.Picture().Pixel({199, 99});

    text.SetJustification(VertAlign::Top, TextAlign::Left);
    TRect topLeft = InkOf(text.Picture(), ground);
    text.SetJustification(VertAlign::Middle, TextAlign::Center);
    TRect middle = InkOf(text.Picture(), ground);
    text.SetJustification(VertAlign::Bottom, TextAlign::Right);
    TRect bottomRight = InkOf(text.Picture(), ground);

    EXPECT_LT(topLeft.left, 5);
    EXPECT_NEAR(middle.left + middle.right, 200, 3);
    EXPECT_NEAR(middle.top * 2, topLeft.top + bottomRight.top, 2);
    EXPECT_GT(bottomRight.right, 195);
    EXPECT_EQ(bottomRight.Size(), topLeft.Size());

    text.SetText(std::string(100, 'H')); // begins at the left when there is no room
    EXPECT_LT(InkOf(text.Picture(), ground).left, 5);
}

TEST(ViewScroller, KnowsItsWholeSizeAndBringsThingsIntoView)
{
    View view;
    ASSERT_TRUE(view.Create());
    ZTScroller scroller(view);
    TSize seen = view.ClientRect().Size();
    EXPECT_EQ(scroller.GetFullSize(), view.ClientRect());

    scroller.SetRange({seen.cx, 2000});
    seen = view.ClientRect().Size();
    EXPECT_EQ(scroller.GetFullSize().bottom, 2000);
    scroller.EvScroll(ScrollBar::Vertical, {.How = TScrollEvent::Kind::LineDown});
    EXPECT_EQ(scroller.GetViewportRect().top, seen.cy / 5);
    scroller.ScrollTo({0, 0});

    TWindow& child = *new TWindow(&view);
    child.Create();
    child.SetBounds({0, 100, 50, 150});
    TRect below(10, seen.cy - 5, 30, seen.cy + 20);
    EXPECT_FALSE(scroller.IsRectVisible(below));
    scroller.ScrollRectIntoView(below);
    EXPECT_EQ(scroller.GetViewportRect().top, 30);
    EXPECT_EQ(child.Bounds().top, 70);
    scroller.ScrollRectIntoView({10, -5, 30, 10});
    EXPECT_EQ(scroller.GetViewportRect().top, 15);
    EXPECT_TRUE(scroller.IsRectVisible({-10, 0, 30, 10})); // sideways a part is enough
}
