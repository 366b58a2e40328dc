#pragma once
// The one window of the program: old data on the left, meetings on the right.

#include "convert4/engine/convert_dos.h"
#include "core/dialogs/bases/dialog_base.h"
#include "info/meetings/boxes/file_boxes.h"
#include "info/meetings/user_manager.h"
#include "info/toolfiles/folder_tree.h"

class TZt4to5DlgClient : public ZTDialog
{
public:
    explicit TZt4to5DlgClient(TWindow* parent = nullptr);

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void CmCancel() override;
    bool CanClose() override { return !Converting; }
    std::span<const THelpContext> HelpRows() const override;

private:
    int ChosenTool() const;
    bool EvKeyLeft(TKeyEvent& event);
    void EvViewFldr();
    void SetDirectories();
    void CmSrcBrowse() { Browse(SourceEdit); }
    void CmDstBrowse() { Browse(TargetEdit); }
    void Browse(TEdit& edit);

    void CmConvert();
    void ConvertFolder();
    void ConvertExercises();
    bool ChangeDstName(tConvertSettings& settings, const std::string& folder, std::string name);
    void Run(const tConvertSettings& settings);
    void TellReport();

    CUserManager Users; // asks the passwords of the folders that data go to
    ConvertDos Engine;
    TEdit SourceEdit, TargetEdit;
    ToolList SourceList, TargetList;
    TComboBox Tools;
    FolderTree SourceTree, TargetTree;
    bool Converting = false;
};
