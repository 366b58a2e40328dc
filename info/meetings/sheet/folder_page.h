#pragma once
// What the pages of a user, a meeting and a sub-meeting share: a box of the folders of that level, the state of the
// one that it shows, and the actions on it.

#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/sheet/base_page.h"

class UserBox;

class FolderPage : public ActionPage
{
public:
    // The numbers of the radio buttons that each of these pages has.
    struct ActionIds
    {
        uint32_t None, Note, Delete, Rename, SaveAs, Compress, Protect;
    };
    FolderPage(UserDlg& sheet, uint32_t templateId, FolderLevel level, const ActionIds& ids,
               std::initializer_list<uint32_t> ownActions);

    bool Applies() const override;
    void EvCommand(uint32_t id, int code) override;

protected:
    virtual UserBox& Box() = 0;
    virtual std::string ShownName() const = 0;
    virtual void ShowFolder(const TreeFolder& folder); // its state, and what can be done with it
    virtual void RunOwn(uint32_t action, const TreeFolder& folder) = 0;
    virtual bool Delete(const TreeFolder& folder) = 0;
    virtual bool Rename(const TreeFolder& folder) = 0;
    virtual void SaveAs(const TreeFolder& folder) = 0;

    bool MayEnter() override;
    void Refresh(bool entered) override;
    void Run(uint32_t action) override;
    TreeFolder Shown() const { return Home().Child(ShownName()); }
    void ShowYesNo(uint32_t id, bool yes);

private:
    TreeFolder Home() const;
    void ShowSelection();
    void DoDelete(const TreeFolder& folder);
    void DoRename(const TreeFolder& folder);
    void DoProtect(const TreeFolder& folder);

    const FolderLevel Level;
    const ActionIds Ids;
    std::string Selected; // in the box
};
