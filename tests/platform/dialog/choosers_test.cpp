#include "platform/window/dialogs/choosers.h"

#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"

#include <gmock/gmock.h>

using namespace testing;

TEST(Choosers, GivePathsOfTheSystem)
{
    host::CreateFolder("C:\\Sets");
    TFileChoice choice{.Title = "Save questions",
                       .Filter = "Question sets (*.WQM)|*.WQM|All files (*.*)|*.*|",
                       .Folder = "C:\\Sets",
                       .DefaultExt = "WQM"};
    person::AnswerFile("C:\\Sets\\Spring");
    EXPECT_EQ(ChooseFileToSave(nullptr, choice), "C:\\Sets\\Spring.WQM");
    person::AnswerFile("C:\\Sets\\Autumn.WQM");
    EXPECT_EQ(ChooseFileToSave(nullptr, choice), "C:\\Sets\\Autumn.WQM");
    person::AnswerFile("Z:\\tmp\\Winter.WQM"); // outside the system's own drives
    EXPECT_EQ(ChooseFileToSave(nullptr, choice), "Z:\\tmp\\Winter.WQM");
    person::AnswerFile("");
    EXPECT_EQ(ChooseFileToOpen(nullptr, choice), std::nullopt);
}

TEST(Choosers, ReplaceAFileOnlyWhenThatIsMeant)
{
    ASSERT_EQ(host::ReplaceFile("C:\\Old.WQM", "votes"), FileError::None);
    person::AnswerFile("C:\\Old.WQM");
    person::InNextDialog([](TDialog&) { person::Key(key::Enter); });
    person::AnswerFile("C:\\New.WQM");
    EXPECT_EQ(ChooseFileToSave(nullptr, {}), "C:\\New.WQM");
    person::AnswerFile("C:\\Old.WQM");
    person::Answer(control::Yes);
    EXPECT_EQ(ChooseFileToSave(nullptr, {}), "C:\\Old.WQM");
}

namespace {

struct Searched : TWindow
{
    Searched() { SetStyle(WindowStyle::Visible | WindowStyle::Overlapped); }
    bool Find(TMessage& message) override
    {
        using Self = Searched;
        static constexpr TResponse<Self> table[] = {OnMessage<Self, &Self::EvFind>(msg::FindReplace)};
        return Answer(table, *this, message) || TWindow::Find(message);
    }
    void EvFind(TFindRequest& request)
    {
        Asked += std::to_string(int(request.Do)) + request.Find + (request.Down ? "+" : "-") + request.Replace + " ";
    }
    std::string Asked;
};

} // namespace

TEST(FindDialog, StaysOpenBesideItsOwner)
{
    Searched owner;
    owner.Create();
    auto* find = dynamic_cast<TDialog*>(OpenFindDialog(owner, {.Find = "vote"}, true));
    ASSERT_NE(find, nullptr);
    person::Look(*find, "find");
    person::Key(key::Enter);
    person::Fill(*find, 102, "poll");
    person::Press(*find, 105);
    person::Press(*find, 112);
    TWindowHandle handle = find->Handle();
    person::Key(key::Escape);
    PumpMessages();
    EXPECT_EQ(owner.Asked, "0vote+ 1vote-poll 3vote-poll ");
    EXPECT_EQ(TWindow::FromHandle(handle), nullptr);
}
