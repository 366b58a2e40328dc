#include "core/dialogs/boxes/message_box.h"

#include "tests/core/dialogs/dialog_test.h"

using MessageBoxTest = DialogTest;

TEST_F(MessageBoxTest, AnswersWithThePressedButton)
{
    struct
    {
        BoxButtons Buttons;
        BoxDefault Default;
        int Key;
        uint32_t Answer;
    } const cases[] = {
        {BoxButtons::Ok, BoxDefault::First, key::Enter, control::Ok},
        {BoxButtons::OkCancel, BoxDefault::First, key::Enter, control::Ok},
        {BoxButtons::OkCancel, BoxDefault::Second, key::Enter, control::Cancel},
        {BoxButtons::OkCancel, BoxDefault::First, key::Escape, control::Cancel},
        {BoxButtons::YesNo, BoxDefault::Second, key::Enter, control::No},
        {BoxButtons::YesNoCancel, BoxDefault::Second, key::Enter, control::No},
        {BoxButtons::YesNoCancel, BoxDefault::Third, key::Enter, control::Cancel},
        {BoxButtons::AbortRetryIgnore, BoxDefault::Third, key::Enter, control::Ignore},
        {BoxButtons::RetryCancel, BoxDefault::First, 'R', control::Retry},
    };
    for (auto& one : cases) {
        person::InNextDialog([&](TDialog& box) {
            EXPECT_EQ(box.GetItemText(3590), "May it go on?");
            person::Key(one.Key, {.Alt = one.Key == 'R'});
        });
        EXPECT_EQ(
            ZTMessageBox(nullptr).DoMessage("May it go on?", "Zentara", {one.Buttons, BoxIcon::Question}, one.Default),
            one.Answer);
    }
}

TEST_F(MessageBoxTest, EscapeLeavesAQuestionOnlyWhereItCanBeCancelled)
{
    for (auto [buttons, answer] : {std::pair{BoxButtons::Ok, control::Ok},
                                   {BoxButtons::YesNo, control::Yes},
                                   {BoxButtons::YesNoCancel, control::Cancel}}) {
        person::InNextDialog([buttons = buttons](TDialog& box) {
            person::Key(key::Escape);
            if (buttons == BoxButtons::YesNo)
                person::Press(box, control::Yes);
        });
        EXPECT_EQ(ZTMessageBox(nullptr).DoMessage("Go on?", "Zentara", {buttons}), answer);
    }
}

TEST_F(MessageBoxTest, ShowsThePointerWhileItIsOpen)
{
    int hidden = screen::ShowPointer(false);
    person::InNextDialog([&](TDialog& box) {
        EXPECT_EQ(screen::ShowPointer(true), hidden + 2);
        screen::ShowPointer(false);
        person::Press(box, control::Ok);
    });
    ZTMessageBox(nullptr).DoMessage("The audience can see this.", "Zentara", {});
    EXPECT_EQ(screen::ShowPointer(true), hidden + 1);
}
