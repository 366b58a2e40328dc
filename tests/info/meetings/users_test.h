/*
 * Gives a test a user manager, the boxes its callers would hand over, and a check on dialogs: one
 * that nobody announced fails the test and is cancelled, and an answer left over fails it at the
 * end.
 */
#pragma once
// A user manager in a program without documents.

#include "core/app/base_app.h"
#include "info/meetings/boxes/drive_boxes.h"
#include "info/meetings/user_manager.h"
#include "tests/info/meetings/folder_test.h"

class UsersTest : public testing::Test
{
protected:
    UsersTest()
    {
        EXPECT_TRUE(Users.InitSystem());
        host::CreateFolder(Root);
        person::InUnexpectedDialog([](TDialog& box) {
            ADD_FAILURE() << "Nobody expected " << box.TemplateId() << ": " << TextOfMessage(box);
            box.Destroy(control::Cancel);
        });
    }
    ~UsersTest() override
    {
        EXPECT_FALSE(person::IsAnswerLeft()) << "a dialog was expected";
        person::InUnexpectedDialog(nullptr);
    }

    // The boxes of a caller show this folder.
    void Show(const std::string& path)
    {
        const TreeFolder folder = At(path);
        Drives.SetDirectory('C');
        // Users are listed from Root, and meetings from the folder of the user just selected.
        UserNames.SetDirectory(Root, folder.NameAt(FolderLevel::User));
        Meetings.SetDirectory(folder.UpTo(FolderLevel::User).Path(), folder.NameAt(FolderLevel::Meeting));
    }

    struct Program : zt5xbaseApp
    {
        Program() : zt5xbaseApp("Zentara", TModule::Load("ztwin32"), {TModule::Load("Peltra32")}, {}) {}
        void SetupViewChild(baseMDIChild&, TView&) override {}
    } App;
    // Members are built in this order: the manager needs App, and the boxes below need Parent.
    CUserManager Users{App, App.GetStartupPath()};
    TWindow Parent;
    DriveBox Drives{&Parent, 1};
    UserBox UserNames{&Parent, 2};
    MeetingBox Meetings{&Parent, 3};
};
