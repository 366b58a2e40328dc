#include "platform/window/frames/recent.h"

#include "platform/window/frames/menu.h"
#include "platform/window/frames/recent_menu.h"

#include <gtest/gtest.h>

TEST(RecentFiles, KeepTheLastOnesInOrder)
{
    TRecentFiles recent("C:\\RECENT.INI", 3);
    for (const char* path : {"C:\\A", "C:\\B", "C:\\C", "c:\\a", "C:\\D"})
        recent.SaveMenuChoice(path);
    EXPECT_EQ(TRecentFiles("C:\\RECENT.INI", 3).Files(), (std::vector<std::string>{"C:\\D", "c:\\a", "C:\\C"}));
    recent.RemoveMenuChoice("C:\\A");
    EXPECT_EQ(recent.Files(), (std::vector<std::string>{"C:\\D", "C:\\C"}));
    recent.SaveMenuChoice("C:\\TOM\\DAY");
    recent.MoveMenuChoices("c:\\Tom", "C:\\THOMAS");
    recent.MoveMenuChoices("C:\\D", "C:\\E");
    recent.MoveMenuChoices("C:\\THOM", "C:\\ANNA");
    EXPECT_EQ(recent.Files(), (std::vector<std::string>{"C:\\THOMAS\\DAY", "C:\\E", "C:\\C"}));
}

TEST(RecentFiles, CanBeToldApartInTheMenu)
{
    TMenu menu;
    menu.Items = {TMenuItem{.Items = {TMenuItem{.Id = cmd::FirstRecentFile}}}};
    ListRecentFiles(menu, {"C:\\DATA\\Tom\\Kickoff\\Day.WAM", "C:\\DATA\\Anna\\Kickoff\\DAY.WAM",
                           "C:\\DATA\\Anna\\Kickoff\\Plans.WQM", "C:\\Day.WAM"});
    std::vector<std::string> texts;
    for (const TMenuItem& item : menu.Items.front().Items)
        texts.push_back(item.Text);
    EXPECT_EQ(texts, (std::vector<std::string>{"&1 Tom\\Kickoff\\Day.WAM", "&2 Anna\\Kickoff\\DAY.WAM",
                                               "&3 Kickoff\\Plans.WQM", "&4 C:\\Day.WAM"}));
}
