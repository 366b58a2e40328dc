#pragma once
// Boxes that fill themselves with the folders below a root. Filters act at the next fill; names compare in any letter
// case. Whoever owns several refills the one below when the choice in one changes.

#include "platform/window/controls/controls.h"

#include <functional>
#include <string>
#include <string_view>

class BaseDirBox : public TComboBox
{
public:
    BaseDirBox(TWindow* parent, uint32_t id, int limit) : TComboBox(parent, id, Kind::DropDownList, limit) {}

    void CopyStrings(const BaseDirBox& other); // and its choice

protected:
    virtual void DeleteEntries() {} // those that the box does not offer
    void DeleteWhere(const std::function<bool(int index)>& unwanted);
};

class DirectoryBox : public BaseDirBox
{
public:
    DirectoryBox(TWindow* parent, uint32_t id, std::string_view root = {}, int limit = 0);

    void SetRootPath(std::string_view root); // an empty one changes nothing
    // Chooses `select`, else the first entry. False when the box is empty.
    bool SetDirectory(std::string_view root = {}, std::string_view select = {}, std::string_view mask = {});
    virtual void MakeList(std::string_view folder, std::string_view mask);
    virtual int FindEntryNoCase(std::string_view name, int start = 0) const;
    void SetupWindow() override;

protected:
    void DeleteNamed(std::initializer_list<std::string_view> names);
    std::string RootPath; // with its backslash
};

class UserBox : public DirectoryBox
{
public:
    using DirectoryBox::DirectoryBox;
    void SetSysFilter(bool on) { SysFilter = on; } // hides the model folders

protected:
    void DeleteEntries() override;
    bool SysFilter = true;
};

// Users without a password, and one who is kept all the same.
class UnrestrictedUserBox : public UserBox
{
public:
    UnrestrictedUserBox(TWindow* parent, uint32_t id, std::string_view kept, std::string_view root = {});
    void SetKept(std::string_view user) { Kept = user; }

protected:
    void DeleteEntries() override;

private:
    std::string Kept;
};

// Users who are not archived, with or without the named one.
class ExpandedUserBox : public UserBox
{
public:
    ExpandedUserBox(TWindow* parent, uint32_t id, std::string_view named, bool include, std::string_view root = {});

protected:
    void DeleteEntries() override;
    std::string Named;
    bool Include;
};

// Those of them who share their templates at least so far (1 to 4). The named one, when included, need not.
class AccessUserBox : public ExpandedUserBox
{
public:
    AccessUserBox(TWindow* parent, uint32_t id, int access, std::string_view named, bool include,
                  std::string_view root = {});
    void SetAccess(int access) { Access = access; }

protected:
    void DeleteEntries() override;

private:
    int Access;
};

// Meetings, or sub-meetings. BUDGET.CON is shown as "BUDGET (Master)"; names go in and out as the folder has them.
class MeetingBox : public UserBox
{
public:
    MeetingBox(TWindow* parent, uint32_t id, bool masterOnly = false, std::string_view root = {});

    void SetMasterOnly(bool on) { MasterOnly = on; }
    void SetNormalOnly(bool on) { NormalOnly = on; }
    bool IsMasterDir(int index) const;
    std::string GetEntry(int index) const;
    std::string GetText() const { return GetEntry(GetSelIndex()); }
    void CopyMasterStr(const MeetingBox& other);
    void MakeList(std::string_view folder, std::string_view mask) override;
    int FindEntryNoCase(std::string_view name, int start = 0) const override;

protected:
    void DeleteEntries() override;
    bool MasterOnly, NormalOnly = false;
};

// Meetings that are not archived, with or without the named one.
class ExpandedMtgBox : public MeetingBox
{
public:
    ExpandedMtgBox(TWindow* parent, uint32_t id, std::string_view named, bool include, bool masterOnly = false,
                   std::string_view root = {});
    void SetInclude(bool on) { Include = on; }

protected:
    void DeleteEntries() override;

private:
    std::string Named;
    bool Include;
};

// The same as a list, without the folders of templates and backups.
class DirList : public TListBox
{
public:
    DirList(TWindow* parent, uint32_t id, std::string_view root = {});

    void SetRootPath(std::string_view root);
    bool SetDirectory(std::string_view root = {}, std::string_view select = {}, std::string_view mask = {});
    void MakeList(std::string_view folder, std::string_view mask);
    int FindEntry(std::string_view name, int start = 0) const { return FindExactString(name, start - 1); }
    void SetupWindow() override;

protected:
    virtual void DeleteEntries();

private:
    std::string RootPath;
};
