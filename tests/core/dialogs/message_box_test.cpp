#include "core/dialogs/message_box.h"

#include "platform/testing/person.h"
#include "platform/window/application.h"

#include <gtest/gtest.h>

namespace {

class MessageBox : public testing::Test
{
protected:
    TApplication Application{"Zentara 5.3"};
};

} // namespace

TEST_F(MessageBox, AnswersWithThePressedButton)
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
