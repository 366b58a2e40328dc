/*
 * Checks the small building blocks of the application by tables of input and expected result:
 * filling in message texts, telling a message's kind from its number, searching modules for
 * resources, choosing a help file and waking the hidden pointer. The tests need no window.
 */
#include "core/app/format_text.h"
#include "core/app/help_manager.h"
#include "core/app/idle_pointer.h"
#include "core/app/message_kind.h"
#include "core/app/module_manager.h"

#include <gtest/gtest.h>

TEST(FormatText, FillsInWhateverTheDataHolds)
{
    // Arguments are inserted in a single pass, so a %s or %n inside a name stays plain text. A
    // placeholder without an argument becomes empty, unless no arguments are given at all, in
    // which case the text is left untouched. Unknown placeholders such as %x stay too.
    struct
    {
        const char* text;
        TextArguments arguments;
        const char* result;
    } cases[] = {
        {"%s of %d", {"Anna %s %n", 12}, "Anna %s %n of 12"},
        {"The %s resource %u could not be found", {"menu", 161u}, "The menu resource 161 could not be found"},
        {"%s and %s", {"one"}, "one and "},
        {"50% of %x, 100%%", {"a"}, "50% of %x, 100%"},
        {"ends with %", {"a"}, "ends with %"},
        {"left alone: %s", {}, "left alone: %s"},
    };
    for (auto& c : cases)
        EXPECT_EQ(FormatText(c.text, c.arguments), c.result);
}

TEST(MessageKind, FollowsTheNumber)
{
    // The numbers sit at the edges of the ranges. For instance 17507 is still Information and
    // 17508 already Confirm, and 18008 is the last Confirm before Retry begins at 18009.
    struct
    {
        uint32_t id;
        std::optional<MsgType> kind;
    } cases[] = {
        {14000, std::nullopt},     {14001, MsgType::Error},       {15002, MsgType::Error},
        {15003, MsgType::Warning}, {15504, MsgType::Information}, {16005, MsgType::Error},
        {16506, MsgType::Warning}, {17507, MsgType::Information}, {17508, MsgType::Confirm},
        {18008, MsgType::Confirm}, {18009, MsgType::Retry},       {18509, MsgType::Retry},
        {18510, std::nullopt},
    };
    for (auto& c : cases)
        EXPECT_EQ(KindOfMessage(c.id), c.kind) << c.id;
}

TEST(ModuleManager, AsksTheListsInTheirOrder)
{
    TModule *program = TModule::Load("ztwin32"), *texts = TModule::Load("Peltra32"),
            *samples = TModule::Load("samples");
    ASSERT_TRUE(program && texts && samples);
    ModuleManager manager(program, {texts}, {samples});

    EXPECT_EQ(manager.GetModule(161, ResourceKind::Menu), texts); // both have one
    EXPECT_EQ(ModuleManager(program, {samples}, {texts}).GetModule(161, ResourceKind::Menu), samples);
    EXPECT_EQ(manager.GetDialogModule(4000), samples);
    EXPECT_EQ(manager.GetDialogModule(9), nullptr);
    // Where no list has the resource, an accelerator table falls back to the program's module, but
    // a dialog gives null.
    EXPECT_EQ(manager.GetAccelModule(9), program);
    EXPECT_EQ(manager.GetStringModule(14016), program);
    EXPECT_EQ(ModuleManager(nullptr, {program}, {}).GetString(14016), ""); // the program's own module alone
    EXPECT_EQ(manager.GetModule("peltra32"), texts);
    EXPECT_EQ(manager.GetModule("PELTRA32.DLL"), texts);
    EXPECT_EQ(manager.GetModule("other"), nullptr);
    // One module must have the whole range of strings: up to 19600 it is found, and a single
    // number more gives null.
    EXPECT_EQ(manager.GetStringModule(19598, 19600), texts);
    EXPECT_EQ(manager.GetStringModule(19598, 19601), nullptr);
}

TEST(HelpManager, PicksTheFileByTheMillions)
{
    // The millions are added to 18513: 3'000'100 gives 18516 and 8'991'090 gives 18521. Topics
    // below a million, above the known range or negative get 18513 itself.
    EXPECT_EQ(ZtHelpManager::HelpFileOf(3'000'100), 18516u);
    EXPECT_EQ(ZtHelpManager::HelpFileOf(8'991'090), 18521u);
    for (int topic : {12, 999'999, 12'000'000, -1'000'000})
        EXPECT_EQ(ZtHelpManager::HelpFileOf(topic), 18513u) << topic;
}

TEST(IdlePointer, HidesAfterARestAndIsNotWokenByATouchOfTheTable)
{
    IdlePointer pointer;
    pointer.SetSteps(2, 1); // 1500 ms, 20 pixels
    EXPECT_EQ(pointer.Delay(), 1500);
    pointer.Hidden({100, 100});
    // The pointer rests within 80 to 119 in both directions around 100. The lower edge belongs to
    // it and the upper does not, so 80 does not wake it while 79 and 120 do.
    EXPECT_FALSE(pointer.Wakes({80, 119}));
    EXPECT_TRUE(pointer.Wakes({79, 100}));
    EXPECT_TRUE(pointer.Wakes({100, 120}));
}
