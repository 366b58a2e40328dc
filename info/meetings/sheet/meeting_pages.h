#pragma once

#include "core/util/child_process.h"
#include "info/meetings/boxes/directory_boxes.h"
#include "info/meetings/sheet/folder_page.h"

// Shows the figures of a meeting or sub-meeting, and the log of a consolidation.
class BaseMtgPage : public FolderPage
{
protected:
    BaseMtgPage(UserDlg& sheet, uint32_t templateId, FolderLevel level, uint32_t boxId, const ActionIds& ids,
                std::initializer_list<uint32_t> ownActions);

    UserBox& Box() override { return Names; }
    std::string ShownName() const override { return Names.GetText(); }
    void ShowFolder(const TreeFolder& folder) override;
    void RunOwn(uint32_t action, const TreeFolder& folder) override;

private:
    MeetingBox Names;
    ChildProcess LogViewer;
};

class MtgPage : public BaseMtgPage
{
public:
    explicit MtgPage(UserDlg& sheet);

private:
    void ShowFolder(const TreeFolder& meeting) override;
    void RunOwn(uint32_t action, const TreeFolder& meeting) override;
    bool Delete(const TreeFolder& meeting) override;
    bool Rename(const TreeFolder& meeting) override;
    void SaveAs(const TreeFolder& meeting) override;
    void DoConsolidate(const TreeFolder& master);
};

class SubMtgPage : public BaseMtgPage
{
public:
    explicit SubMtgPage(UserDlg& sheet);

private:
    void ShowFolder(const TreeFolder& sub) override;
    bool Delete(const TreeFolder& sub) override;
    bool Rename(const TreeFolder& sub) override;
    void SaveAs(const TreeFolder& sub) override;
};
