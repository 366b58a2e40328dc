#pragma once
// Asks as what, where and with which of its parts a user, meeting or sub-meeting is saved.

#include "info/meetings/boxes/folder_picker.h"
#include "info/meetings/dialogs/user_dialog_bases.h"
#include "info/meetings/folders/filling.h"

enum class SaveKind
{
    CopyAsNew, // a user, or a plain meeting
    Template,
    Backup,
    FloppyBackup,
    Merge,
    CopyAsMaster,
    CopyAsSub,
    SubModel
};

struct SaveRequest
{
    TreeFolder Home; // gets the copy, or keeps the archive
    std::string Name;
    SaveKind Kind;
    SaveOptions Options = {};
};

class SaveAsDlg : public ZTUserInputDlg
{
public:
    SaveAsDlg(TWindow* parent, const TreeFolder& source, SaveRequest& request, bool offerMerge);

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void EvCommand(uint32_t id, int code) override;
    void CmOk() override;

private:
    FolderLevel HomeLevel() const;
    bool TakesTemplates() const;
    void SetKind(SaveKind kind);
    void InitChecks();
    void EnableChoices();
    void Offer(uint32_t box, bool on, bool wanted);

    const FolderLevel Source;
    SaveRequest& Request;
    const bool OfferMerge;
    FolderPicker Boxes;
    SaveKind Kind;
    SaveOptions Wanted; // also of the boxes that cannot be ticked just now
    std::string OkText;
};
