#pragma once
// A page over a shelf of named things: templates or backups. It puts one onto the shelf, takes one from there, or
// copies, renames and deletes them. A sheet has a page for each of these; only the one in front acts.

#include "core/dialogs/bases/property_sheet.h"
#include "info/meetings/boxes/file_boxes.h"
#include "info/toolfiles/tool_boxes.h"
#include "info/workspace/files/path_manager.h"

#include <optional>

class ShelfPage : public ZTPropertyPage
{
public:
    enum class Role
    {
        Save,
        Load,
        Manage // needs access level 3
    };
    struct Layout
    {
        Role Does;
        uint32_t Dialog, List, Name; // 0: no edit for a name
        uint32_t Actions = 0;
    };

    ShelfPage(ZTPropertySheet& sheet, MtgDocManager& manager, const Layout& layout, std::span<const THelpContext> help);

    void SetupWindow() override;
    void EvCommand(uint32_t id, int code) override;
    bool SetActive(TNotify& notify) override;
    bool KillActive(TNotify& notify) override;
    bool Apply(TNotify& notify) override;
    std::span<const THelpContext> HelpRows() const override { return Help; }

protected:
    // The shelf. Unless a page knows better, it is a folder with a file for each thing.
    virtual std::string Folder() const = 0; // with its backslash
    virtual std::string Extension() const = 0;
    virtual int Access() const = 0; // to it, 1 to 4
    virtual void ShowPlace() {}     // another page may have chosen another shelf
    virtual void FillList();
    virtual bool MayUse() { return true; } // asks for the passwords of whom it belongs to, before anything is done

    // What Apply does. Each says why it answers false; then the page stays.
    virtual bool Save(const std::string& name) = 0;
    virtual bool Load(const std::string& newName) = 0; // the chosen one
    virtual bool Manage(FileAction action, const std::string& newName);
    virtual bool CheckName() { return Name->CheckName(); }

    void Refill(); // another shelf, or other things on it
    virtual void ShowChoice();
    std::string Chosen() const { return List.GetSelString(); }
    std::string PathOf(std::string_view name) const { return Folder() + std::string(name) + Extension(); }
    // The folder is there, and the name free or given up. Without a `question` nobody is asked.
    bool MakeRoomFor(const std::string& name, uint32_t question);

    ZTPropertySheet& Owner;
    MtgDocManager& Manager;
    const Role Does;
    ToolList List;
    std::optional<FileNameEdit> Name;
    uint32_t ExistsText = 0, DeleteText = 0; // for Manage; both with a place for a name
    bool Guarded = true;                     // managing asks for its access level

private:
    CPathManager Home() const; // of the shelf; messages about what lies there name it
    bool Agrees(uint32_t question, const std::string& name);
    bool IsReady() const;
    void EnableButtons();

    std::optional<FileActionBox> Actions;
    std::span<const THelpContext> Help;
    bool Applied = false; // and nothing was changed since: OK has nothing left to do
    bool GivenUp = false; // Cancel was the answer: the page has nothing more to do
    bool Filling = false;
};
