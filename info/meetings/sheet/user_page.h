#pragma once

#include "info/meetings/boxes/directory_boxes.h"
#include "info/meetings/sheet/folder_page.h"

class UserPage : public FolderPage
{
public:
    explicit UserPage(UserDlg& sheet);

    void EvCommand(uint32_t id, int code) override;

private:
    UserBox& Box() override { return UserNames; }
    std::string ShownName() const override { return UserNames.GetText(); }
    void Refresh(bool entered) override;
    void ShowFolder(const TreeFolder& user) override;
    void RunOwn(uint32_t action, const TreeFolder& user) override;
    bool Delete(const TreeFolder& user) override;
    bool Rename(const TreeFolder& user) override;
    void SaveAs(const TreeFolder& user) override;

    UnrestrictedUserBox UserNames;
};
