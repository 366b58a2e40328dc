#pragma once
// Controls that the dialogs about tool files share.

#include "core/dialogs/controls/data_lists.h"

class MtgDocManager;

// Takes what can be the name of a set, a template or a backup.
class FileNameEdit : public TEdit
{
public:
    FileNameEdit(TWindow* parent, uint32_t id);

    std::string Name() const { return GetStrippedText(); }
    bool CheckName(); // says so when no file can have it
};

// The tools that the program has.
class ToolKindBox : public ZTDataCombo
{
public:
    ToolKindBox(TWindow* parent, uint32_t id, const MtgDocManager& manager, int tool); // else the first is chosen

    int Tool() const { return std::max(int(GetSelData()), 0); }
};

enum class FileAction
{
    None,
    Copy,
    Rename,
    Delete
};

// What may be done with the files of a user, by the access that this user grants: 1 to 4.
class FileActionBox : public ZTDataCombo
{
public:
    static constexpr int FullAccess = 4;

    using ZTDataCombo::ZTDataCombo;

    void Offer(int access,
               std::initializer_list<FileAction> actions = {FileAction::Copy, FileAction::Rename, FileAction::Delete});
    FileAction Action() const { return FileAction(std::max<intptr_t>(GetSelData(), 0)); }
    static uint32_t TextOf(FileAction action);
};

// Everything for the open user's own folder; else what that folder's user grants.
int AccessToUser(const MtgDocManager& manager, std::string_view userFolder);
