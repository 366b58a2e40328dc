#include "core/dialogs/controls/data_lists.h"

#include "platform/resource/module.h"
#include "platform/window/application.h"

#include <gtest/gtest.h>

namespace {

template <class List>
class DataLists : public testing::Test
{
};
using Kinds = testing::Types<ZTDataCombo, ZTDataList>;

} // namespace

TYPED_TEST_SUITE(DataLists, Kinds);

TYPED_TEST(DataLists, ChooseFindAndDeleteByValue)
{
    TypeParam list(nullptr, 1);
    list.SetItemTextData(-1, "End the poll", 0);
    list.SetItemTextData(1, "Show the graph", 2);
    list.SetItemTextData(1, "Go on", 11);
    list.SetItemTextData(3, "Go on as well", 11);
    EXPECT_EQ(list.GetSelData(), -1);

    EXPECT_EQ(list.SetSelData(11), 1);
    EXPECT_EQ(list.GetSelData(), 11);
    EXPECT_EQ(list.SetSelData(12), -1);
    EXPECT_EQ(list.GetSelData(), 11);

    EXPECT_EQ(list.DelItemData(11), 3);
    EXPECT_EQ(list.DelItemData(12), -1);
    EXPECT_EQ(list.GetString(2), "Go on as well");
}

TEST(SearchList, FindsBeginningsBeforeMiddles)
{
    ZTSearchList list(nullptr, 1);
    for (const char* fruit : {"Apple", "Core", "Orange", "Apple core"})
        list.AddString(fruit);
    struct
    {
        const char* Text;
        int After, Found;
    } const cases[] = {
        {"ore", 0, 1},  {"ORE", 1, 3}, {"ore", 3, 1}, {"core", -1, 1},
        {"core", 1, 1}, {"app", 0, 3}, {"app", 3, 0}, {"xyz", 0, -1},
    };
    for (auto& one : cases)
        EXPECT_EQ(list.SearchForNext(one.Text, one.After), one.Found) << one.Text << " after " << one.After;
}

TEST(BitmapCombo, ShowsTheEntrysPictureOfItsStrip)
{
    TModule::Load("samples");
    TWindow window;
    window.SetBounds({0, 0, 200, 50});
    BitmapCombo combo(&window, 1, 4537); // an arrow, a dot, an arrow, a dot
    combo.SetBounds({0, 0, 200, 30});
    combo.AddString("Budget");
    combo.SetSelIndex(0);
    window.Create();
    auto look = [&](int type) {
        combo.SetNodeType(0, type);
        PumpMessages();
        TBitmap picture = combo.Picture();
        std::vector<uint32_t> pixels;
        for (int y = 0; y < 30; ++y) {
            for (int x = 0; x < 30; ++x)
                pixels.push_back(picture.Pixel({x, y}).Value);
        }
        return pixels;
    };
    EXPECT_EQ(look(1), look(3));
    EXPECT_NE(look(1), look(2));
    EXPECT_NE(look(2), look(0));
}
