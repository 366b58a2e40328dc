// Outlines in a window, used by mouse and keyboard.

#include "core/outline/record_list_box.h"
#include "core/richtext/editor/editor_protocol.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

// Hears what an outline tells.
class Around : public TWindow
{
public:
    std::vector<int> Notices;
    std::optional<TRect> Wanted;

    Around()
    {
        SetStyle(WindowStyle::Overlapped | WindowStyle::Visible);
        SetBounds({0, 0, 400, 300});
    }
    void EvNotice(TMessage& message) { Notices.push_back(message.Code); }
    void EvCaretAt(TRect& row) { Wanted = row; }
    bool Find(TMessage& message) override
    {
        using Self = Around;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::EvNotice>(102),
            OnMessage<Self, &Self::EvCaretAt>(msg::EditorCaretAt),
        };
        return Answer(table, *this, message) || TWindow::Find(message);
    }
};

std::vector<tWSTEM0x01_tag> Stems(int count)
{
    std::vector<tWSTEM0x01_tag> stems(count);
    for (int i = 0; i < count; i++) {
        stems[i].Id = int16_t(100 + i);
        stems[i].Order = int16_t(i);
        stems[i].Active = i != 1;
        stems[i].Text = "Item " + std::to_string(i);
    }
    return stems;
}

std::vector<std::string> Texts(const TOutliner& outline)
{
    std::vector<std::string> texts;
    for (int row = 0; row < outline.GetCount(); row++)
        texts.emplace_back(outline.GetNodeAtIndex(row)->GetText());
    return texts;
}

template <class Box>
class Shown
{
public:
    Around Frame;
    Box& Outline = *new Box(&Frame, 102, {0, 0, 400, 300});
    Shown() { Frame.Create(); }
};

} // namespace

TEST(StemListBox, ShowsRecordsAndTheirMarks)
{
    Shown<StemListBox> shown;
    StemListBox& outline = shown.Outline;
    auto stems = Stems(3);
    outline.LoadItems(stems, Load::ShownOnly);
    EXPECT_EQ(outline.GetCount(), 2);
    outline.LoadItems(stems);
    EXPECT_EQ(outline.GetCount(), 3);
    EXPECT_TRUE(outline.GetTagState(0));
    EXPECT_FALSE(outline.GetTagState(1));

    EXPECT_EQ(outline.ToggleItem(0), 0);
    EXPECT_EQ(outline.GetItem(0)->Item.Active, 0);
    EXPECT_EQ(outline.ToggleItem(3), -1);
    EXPECT_FALSE(outline.GetTagState(-1));

    EXPECT_EQ(outline.SelAtRecId(102), 2);
    EXPECT_EQ(outline.SelAtRecId(5), -1);
    EXPECT_EQ(outline.GetSelIndex(), 2);

    std::vector<PostFixItem> shares = {{.Text = "50%"}, {.Text = "20%"}, {.Text = "30%"}};
    outline.LoadItems(stems, shares);
    EXPECT_FALSE(outline.GetTagState(0));
    EXPECT_EQ(outline.GetNodeAtIndex(2)->PostFix->Text, "30%");
}

TEST(StemListBox, RowsGrowWithTheirText)
{
    Shown<StemListBox> shown;
    StemListBox& outline = shown.Outline;
    outline.LoadItems(Stems(3));
    int height = outline.ItemRect(0).Height();
    outline.GetItem(0)->SetText(std::string(100, 'W'));
    outline.Invalidate(false);
    EXPECT_GT(outline.ItemRect(0).Height(), 2 * height);
    EXPECT_EQ(outline.ItemRect(1).Height(), height);

    LOGFONT large = DefaultLogFont(400);
    large.Height = -40;
    outline.SetLocks(stdLockSetUniformList());
    outline.SetDefaultFont(large);
    EXPECT_GE(outline.ItemRect(1).Height(), 40);
}

TEST(StemListBox, MovingRowsRenumbersTheRecords)
{
    Shown<StemListBox> shown;
    StemListBox& outline = shown.Outline;
    outline.LoadItems(Stems(4));
    EXPECT_FALSE(outline.MoveUp(0));
    EXPECT_FALSE(outline.MoveDown(3));
    EXPECT_TRUE(outline.MoveUp(2));
    EXPECT_EQ(Texts(outline), (std::vector<std::string>{"Item 0", "Item 2", "Item 1", "Item 3"}));
    EXPECT_TRUE(outline.DeleteNodeAtIndex(0));
    for (int row = 0; row < 3; row++)
        EXPECT_EQ(outline.GetItem(row)->Item.Order, row);
}

TEST(StemListBox, OnlyALeftClickOnATagChangesIt)
{
    Shown<StemListBox> shown;
    shown.Outline.SetCheckable(true);
    shown.Outline.LoadItems(Stems(2));
    const TPoint tag = {5, shown.Outline.ItemRect(1).top + 5};
    person::Click(shown.Outline, tag, MouseButton::Right);
    EXPECT_EQ(shown.Outline.GetSelIndex(), 1); // the menu is about this row
    EXPECT_EQ(std::ranges::count(shown.Frame.Notices, notice::Changed), 0);
    person::Click(shown.Outline, tag);
    EXPECT_EQ(std::ranges::count(shown.Frame.Notices, notice::Changed), 1);
}

TEST(PickemListBox, MovingNamesKeepsTheirOrder)
{
    Shown<PickemListBox> shown;
    std::vector<tWPICKEMNAME_tag> names(2);
    names[0].Order = 5;
    shown.Outline.LoadItems(names);
    EXPECT_TRUE(shown.Outline.MoveDown(0));
    EXPECT_EQ(shown.Outline.GetItem(1)->Item.Order, 5);
}

TEST(AgendaListBox, IsUsedByMouseAndKeyboard)
{
    Shown<AgendaListBox> shown;
    std::vector<tWAGNTOPIC0x01_tag> topics(100);
    shown.Outline.LoadItems(topics);
    person::Click(shown.Outline, {50, shown.Outline.ItemRect(2).top + 3});
    EXPECT_EQ(shown.Outline.GetSelIndex(), 2);
    EXPECT_EQ(shown.Frame.Notices, (std::vector{notice::SetFocus, notice::Selected}));
    EXPECT_EQ(shown.Frame.Wanted, shown.Outline.ItemRect(2));

    person::Key(key::Down);
    EXPECT_EQ(shown.Outline.GetSelIndex(), 3);
    person::Key(key::End);
    EXPECT_EQ(shown.Outline.GetSelIndex(), 99);
    EXPECT_FALSE(shown.Outline.ItemRect(99).IsEmpty());
    EXPECT_TRUE(shown.Outline.ItemRect(0).IsEmpty());
    person::Key(key::Down);
    person::Key(key::PageUp);
    EXPECT_LT(shown.Outline.GetSelIndex(), 95);
    person::Key(key::Home);
    EXPECT_EQ(shown.Outline.GetTopIndex(), 0);
}

// A node that shows its name.
class Named : public TNode
{
public:
    explicit Named(std::string name) : Name(std::move(name)) {}
    std::string_view GetText() const override { return Name; }

private:
    std::string Name;
};

TEST(TOutliner, OpensAndClosesWhatLiesBelow)
{
    Shown<TOutliner> shown;
    TOutliner& outline = shown.Outline;
    TNodeView* view = outline.AddView(std::make_unique<NameView>());
    auto add = [&](TNode* parent, const char* name) {
        return outline.AddNode(parent, std::make_unique<Named>(name), view);
    };
    TNode* a = add(nullptr, "a");
    TNode* inner = add(a, "a1");
    add(inner, "a1x");
    add(a, "a2");
    add(nullptr, "b");
    outline.UpdateRows();
    EXPECT_EQ(Texts(outline), (std::vector<std::string>{"a", "b"}));

    outline.OpenChildList(0);
    outline.OpenChildList(1);
    EXPECT_EQ(Texts(outline), (std::vector<std::string>{"a", "a1", "a1x", "a2", "b"}));
    EXPECT_EQ(outline.GetNodeAtIndex(2)->Level(), 2);

    // A double click closes; what was open below is closed, too.
    person::Click(outline, {50, 5});
    person::Click(outline, {50, 5});
    TMouseEvent twice{.At = {50, 5}};
    outline.SendEvent(msg::LButtonDblClk, twice);
    EXPECT_EQ(Texts(outline), (std::vector<std::string>{"a", "b"}));
    EXPECT_FALSE(inner->IsOpen());
    EXPECT_EQ(shown.Frame.Notices.back(), notice::DoubleClicked);

    person::Key(key::Right);
    EXPECT_EQ(Texts(outline), (std::vector<std::string>{"a", "a1", "a2", "b"}));
    person::Key(key::Left);
    EXPECT_EQ(outline.GetCount(), 2);
    EXPECT_EQ(outline.GetSelectedNode(), a);
}

TEST(TOutliner, ADoubleClickOpensTheRowThatItsFirstClickBroughtIntoSight)
{
    Shown<TOutliner> shown;
    TOutliner& outline = shown.Outline;
    TNodeView* view = outline.AddView(std::make_unique<NameView>());
    for (int i = 0; i < 40; i++)
        outline.AddNode(outline.AddNode(nullptr, std::make_unique<Named>("parent"), view),
                        std::make_unique<Named>("child"), view);
    outline.UpdateRows();
    int row = 0;
    while (outline.ItemRect(row).bottom <= outline.ClientRect().bottom)
        row++; // its lower part is hidden
    TMouseEvent twice{.At = {50, outline.ItemRect(row).top + 1}};
    person::Click(outline, twice.At);
    outline.SendEvent(msg::LButtonDblClk, twice);
    EXPECT_TRUE(outline.GetNodeAtIndex(row)->IsOpen());
}

TEST(Outliner, AnEmptyOneTakesEveryKey)
{
    Shown<StemListBox> shown;
    shown.Outline.SetFocus();
    for (int key : {key::PageUp, key::PageDown, key::Up, key::Down, key::Home, key::End, key::Left, key::Right})
        person::Key(key);
    EXPECT_EQ(shown.Outline.GetSelectedNode(), nullptr);
}
