/*
 * Runs the three dialogs that pick a target list for saving, a target for trimming, or items to
 * load from another list. Saving and trimming share ListTargetDlg, which handles the folder choice
 * and composes the path, while the derived classes decide in Refill what is enabled. Loading keeps
 * the file's items in memory and moves rows between two list boxes until OK copies the taken ones.
 * The Run functions read the results from the dialog object after Execute returns.
 */
#include "app/list/dialogs/other_list_dialogs.h"

#include "app/list/data/lst_document.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/item_letters.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/meetings/boxes/file_boxes.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/text.h"

namespace dialog {
constexpr uint32_t LoadList = 1657, SaveList = 1659, TrimList = 1663;
}

namespace {

// Target lists are searched by their definition files; the items themselves are read from the
// stems file of the same list.
std::string_view ListExtension(int file = toolfile::Definition)
{
    return ToolExtension(tool::List, file);
}

// Chooses a list of the open meeting or, in a sub-meeting, of its master meeting.
class ListTargetDlg : public ZTDialog
{
public:
    std::string Path;

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        ShowItem(OfMaster, InSubMeeting());
        // The box must be set before Refill, because Folder() reads it. A sub-meeting thus starts
        // with the master's lists; elsewhere the box is hidden and unchecked, so the own data
        // folder is used.
        ZTCheck(OfMaster, InSubMeeting());
        Refill();
    }
    void EvCommand(uint32_t id, int code) override
    {
        if (id == OfMaster)
            Refill();
        else
            ZTDialog::EvCommand(id, code);
    }
    void CmOk() override
    {
        // The path is put together while the controls can still be read, before the base handles
        // OK. Without a selection it stays empty.
        if (Files.GetSelIndex() >= 0)
            Path = Folder() + Files.GetEntry(Files.GetSelIndex());
        ZTDialog::CmOk();
    }

protected:
    static constexpr uint32_t FilesId = 4524;

    // The derived class passes the id of its own master check box. Refill is virtual and therefore
    // waits for SetupWindow; it must not be called from here.
    ListTargetDlg(TWindow* parent, uint32_t dialog, uint32_t ofMaster, ListSetDocument& document)
        : ZTDialog(parent, dialog), Doc(document), OfMaster(ofMaster)
    {
    }

    std::string MasterFolder() const { return Doc.Manager.Paths().GetMasterPath(true); }
    // There is no flag for this: a meeting counts as a sub-meeting when its data folder differs
    // from the master folder, ignoring case.
    bool InSubMeeting() const { return !host::SameNoCase(MasterFolder(), Doc.Manager.DataFolder()); }
    std::string Folder() const { return ZTIsChecked(OfMaster) ? MasterFolder() : Doc.Manager.DataFolder(); }
    virtual void Refill() = 0;

    ListSetDocument& Doc;
    const uint32_t OfMaster;
    ToolFileBox Files{this, FilesId};
};

class SaveListDlg : public ListTargetDlg
{
public:
    SaveListDlg(TWindow* parent, ListSetDocument& document)
        : ListTargetDlg(parent, dialog::SaveList, MasterCheck, document)
    {
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{.Topic = 1192000, .Control = dialog::SaveList},
                                                {.Topic = 1192011, .Control = FilesId},
                                                {.Topic = 1192014, .Control = MasterCheck}};
        return rows;
    }

private:
    static constexpr uint32_t MasterCheck = 4527;

    void Refill() override
    {
        Files.ClearList();
        // Without any file to choose there is nothing to save to, so both the list and OK are
        // disabled until the other folder is tried.
        const bool any = Files.SetDirectory(Folder(), Doc.DocPath(), "", ListExtension());
        for (uint32_t id : {FilesId, control::Ok})
            EnableItem(id, any);
    }
};

class TrimListDlg : public ListTargetDlg
{
public:
    TrimListDlg(TWindow* parent, ListSetDocument& document)
        : ListTargetDlg(parent, dialog::TrimList, MasterCheck, document)
    {
    }

    bool InPlace = true;

    void SetupWindow() override
    {
        // Must precede the base call, which runs Refill and through it FollowChoice, and that
        // reads these buttons.
        ZTCheck(Here, true);
        ListTargetDlg::SetupWindow();
    }
    void EvCommand(uint32_t id, int code) override
    {
        if (id == Here || id == Elsewhere)
            FollowChoice();
        else
            ListTargetDlg::EvCommand(id, code);
    }
    void CmOk() override
    {
        InPlace = !ZTIsChecked(Elsewhere);
        ListTargetDlg::CmOk();
    }
    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{.Topic = 1193000, .Control = dialog::TrimList},
                                                {.Topic = 1193011, .Control = FilesId},
                                                {.Topic = 1193021, .Control = Here},
                                                {.Topic = 1193022, .Control = Elsewhere},
                                                {.Topic = 1192014, .Control = MasterCheck}};
        return rows;
    }

private:
    static constexpr uint32_t Here = 4521, Elsewhere = 4522, FilesLabel = 4523, MasterCheck = 4528;

    void Refill() override
    {
        Files.ClearList();
        const bool any = Files.SetDirectory(Folder(), Doc.DocPath(), "", ListExtension());
        // In a sub-meeting the choice stays open even when the folder shown has no lists, since
        // the other folder, reached with the master box, may have some.
        EnableItem(Elsewhere, any || InSubMeeting());
        FollowChoice();
    }
    // Brings the controls into line with the two buttons. With Elsewhere checked and 0 files, the
    // list, its label and OK are off but the master box is on, so the user can try the other
    // folder. With Here checked, OK is on whatever the files.
    void FollowChoice()
    {
        const bool elsewhere = ZTIsChecked(Elsewhere), any = Files.GetCount() > 0;
        for (uint32_t id : {FilesId, FilesLabel})
            EnableItem(id, elsewhere && any);
        EnableItem(MasterCheck, elsewhere);
        EnableItem(control::Ok, !elsewhere || any);
    }
};

// Each row in the two list boxes carries the index of its item in Items, so moving a row moves no
// item. Items may therefore change only when both boxes are emptied too, as LoadFile does.
class LoadListDlg : public ZTDialog
{
public:
    LoadListDlg(TWindow* parent, ListSetDocument& document) : ZTDialog(parent, dialog::LoadList), Doc(document) {}

    std::vector<tWSTEM0x01_tag> Chosen;

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        EnableItem(FilesId, Files.SetDirectory(Doc.Manager.DataFolder(), Doc.DocPath(), "", ListExtension()));
        LoadFile();
    }
    bool Find(TMessage& message) override
    {
        using Self = LoadListDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::LoadFile>(FilesId, notice::Selected),
            OnNotice<Self, &Self::Take>(TakeId, notice::Clicked),
            OnNotice<Self, &Self::Take>(OfferedId, notice::DoubleClicked),
            OnNotice<Self, &Self::Leave>(LeaveId, notice::Clicked),
            OnNotice<Self, &Self::Leave>(TakenId, notice::DoubleClicked),
        };
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }
    void CmOk() override
    {
        // The items come out in the order of the taken rows, found through their indexes. Id and
        // order are reset so that those of the source file are not carried over, and items
        // inactive there become active.
        for (int row = 0; row < Taken.GetCount(); ++row) {
            tWSTEM0x01_tag& item = Chosen.emplace_back(Items[size_t(Taken.GetItemData(row))]);
            item.Id = item.Order = -1;
            item.Active = 1;
        }
        ZTDialog::CmOk();
    }
    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 1192050, .Control = dialog::LoadList}, {.Topic = 1192061, .Control = FilesId},
            {.Topic = 1192071, .Control = OfferedId},        {.Topic = 1192075, .Control = TakenId},
            {.Topic = 1192080, .Control = TakeId},           {.Topic = 1192081, .Control = LeaveId}};
        return rows;
    }

private:
    static constexpr uint32_t FilesId = 4529, OfferedId = 4533, TakenId = 4534, TakeId = 4535, LeaveId = 4537;

    void LoadFile()
    {
        Offered.ClearList();
        Taken.ClearList();
        const std::string path =
            Doc.Manager.DataFolder() + Files.GetSelString() + std::string(ListExtension(toolfile::Stems));
        // The index is tested first, so with no file selected nothing is loaded. A failed load
        // clears the items as well, so that neither earlier nor partly read ones are offered.
        if (Files.GetSelIndex() < 0 || loadStemFile(path, Items) != filecode::Done)
            Items.clear();
        for (int place = 0; place < std::ssize(Items); ++place) {
            const std::string text = labels::Plain(Items[size_t(place)].Text);
            // Shows the first line alone: "Cost\r\nper year" gives "Cost", and a text without a
            // line break is kept whole.
            const std::string label = createFamilyLetterBar(place) + " - " + text.substr(0, text.find_first_of("\r\n"));
            // Active items start out as taken, inactive ones as merely offered.
            if (Items[size_t(place)].Active)
                Taken.SetSel(Taken.AddString(label, place), true);
            else
                Offered.AddString(label, place);
        }
        FollowLists();
    }

    void Move(TListBox& from, TListBox& to, uint32_t back)
    {
        std::vector<int> rows = from.GetSelIndexes();
        // Sorted rows keep their relative order when they are added to the other box.
        std::ranges::sort(rows);
        for (int row : rows)
            to.AddString(from.GetString(row), from.GetItemData(row));
        // Deletes from the highest row down, because each deletion shifts the rows after it. With
        // rows 1 and 3, removing 1 first would turn 3 into 2, and the wrong row would go next.
        for (auto row = rows.rbegin(); row != rows.rend(); ++row)
            from.DeleteString(*row);
        // Must come before the focus moves: it disables the button of an emptied box and enables
        // the opposite one, which then takes the focus.
        FollowLists();
        if (from.GetCount() == 0)
            Item(back)->SetFocus();
    }
    void Take() { Move(Offered, Taken, LeaveId); }
    void Leave() { Move(Taken, Offered, TakeId); }

    void FollowLists()
    {
        EnableItem(TakeId, Offered.GetCount() > 0);
        for (uint32_t id : {LeaveId, control::Ok})
            EnableItem(id, Taken.GetCount() > 0);
    }

    ListSetDocument& Doc;
    std::vector<tWSTEM0x01_tag> Items; // of the file that shows
    ToolFileBox Files{this, FilesId};
    TListBox Offered{this, OfferedId, {}, true}, Taken{this, TakenId, {}, true};
};

} // namespace

bool RunTrimListDlg(TWindow* parent, ListSetDocument& document, bool& inPlace, std::string& path)
{
    TrimListDlg dialog(parent, document);
    if (dialog.Execute() != int(control::Ok))
        return false;
    inPlace = dialog.InPlace;
    // The dialog may have noted a selected file even when the items stay in place, so that path is
    // dropped here.
    path = inPlace ? "" : dialog.Path;
    return true;
}

std::string RunSaveListDlg(TWindow* parent, ListSetDocument& document)
{
    SaveListDlg dialog(parent, document);
    return dialog.Execute() == int(control::Ok) ? dialog.Path : "";
}

std::vector<tWSTEM0x01_tag> RunLoadListDlg(TWindow* parent, ListSetDocument& document)
{
    LoadListDlg dialog(parent, document);
    return dialog.Execute() == int(control::Ok) ? dialog.Chosen : std::vector<tWSTEM0x01_tag>();
}
