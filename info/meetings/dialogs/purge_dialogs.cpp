#include "info/meetings/dialogs/purge_dialogs.h"

#include "core/dialogs/bases/property_sheet.h"
#include "records/settings.h"

#include <algorithm>

namespace dialog {
constexpr uint32_t PurgeBatch = 1945, SafetyBatch = 1946, Restore = 1947, RestoreOptions = 1948, PurgeFile = 1949,
                   SafetyFile = 1950;
}
namespace text {
constexpr uint32_t PurgeAgenda = 19637, PurgeMeeting = 19676, RestoreData = 19678, PurgeFile = 19680;
}

namespace {

constexpr uint32_t PollDataId = 7271, AnonymousId = 7272, BlankListsId = 7273, NamedId = 7274;
constexpr uint32_t ConfirmBatchId = 7275, FixedBatchId = 7276, ConfirmEachId = 7277, FileNameId = 7279;
constexpr uint32_t Restore1Id = 7280, Restore2Id = 7281, Restore3Id = 7282, Option1Id = 7283, Option2Id = 7287;
constexpr uint32_t ConfirmFileId = 7285, FixedFileId = 7286;
constexpr uint32_t AgendaHelpId = 1951;
constexpr size_t LongestFileName = 511;

constexpr THelpContext SheetHelp[] = {
    {8216100, 0, dialog::PurgeBatch}, {8216150, 0, AgendaHelpId},           {8216200, 0, dialog::SafetyBatch},
    {8216300, 0, dialog::Restore},    {8216400, 0, dialog::RestoreOptions}, {8216500, 0, dialog::PurgeFile},
    {8216600, 0, dialog::SafetyFile},
};
constexpr THelpContext PageHelp[] = {
    {8900000, 0, 7266},       {8900000, 0, 7267},           {8900000, 0, 7268},         {8900000, 0, 7269},
    {8900000, 0, 7270},       {8216111, 0, PollDataId},     {8216112, 0, AnonymousId},  {8216113, 0, BlankListsId},
    {8216114, 0, NamedId},    {8216211, 0, ConfirmBatchId}, {8216212, 0, FixedBatchId}, {8216213, 0, ConfirmEachId},
    {8216311, 0, Restore1Id}, {8216312, 0, Restore2Id},     {8216313, 0, Restore3Id},   {8216411, 0, Option1Id},
    {8216412, 0, Option2Id},  {8216611, 0, ConfirmFileId},  {8216612, 0, FixedFileId},
};

class PurgePropDlg : public ZTPropertySheet
{
public:
    PurgePropDlg(TWindow* parent, uint32_t caption)
        : ZTPropertySheet(parent, caption, {.HelpButton = true, .ApplyButton = false})
    {
    }
    std::span<const THelpContext> HelpRows() const override { return SheetHelp; }
};

// A page of check boxes, each of which stands for one choice.
class PurgePage : public ZTPropertyPage
{
public:
    enum class Role
    {
        Option,
        Subject, // OK needs one of these
        Fixed    // shows what its template says
    };
    struct Box
    {
        uint32_t Id;
        bool& Choice;
        Role Is = Role::Option;
    };

    PurgePage(PurgePropDlg& sheet, uint32_t templateId, std::vector<Box> boxes)
        : ZTPropertyPage(sheet, templateId), Boxes(std::move(boxes))
    {
    }

    void SetupWindow() override
    {
        ZTPropertyPage::SetupWindow();
        for (const Box& box : Boxes) {
            if (box.Is != Role::Fixed)
                ZTCheck(box.Id, box.Choice);
        }
        EnableChoices();
    }

    void EvCommand(uint32_t id, int code) override
    {
        if (code == notice::Clicked)
            EnableChoices();
    }

    bool Apply(TNotify&) override
    {
        for (const Box& box : Boxes)
            box.Choice = ZTIsChecked(box.Id);
        return true;
    }

    std::span<const THelpContext> HelpRows() const override { return PageHelp; }

private:
    void EnableChoices()
    {
        // Lists are emptied only together with their votes.
        EnableItem(BlankListsId, ZTIsChecked(PollDataId));
        if (!ZTIsChecked(PollDataId))
            ZTCheck(BlankListsId, false);
        const auto subject = [](const Box& box) { return box.Is == Role::Subject; };
        if (std::ranges::any_of(Boxes, subject))
            Sheet().EnableItem(control::Ok, std::ranges::any_of(Boxes, [&](const Box& box) {
                                   return subject(box) && ZTIsChecked(box.Id);
                               }));
    }

    std::vector<Box> Boxes;
};

using Role = PurgePage::Role;

template <class Record>
bool RunAndKeep(PurgePropDlg& sheet, const Record& edited, Record& record)
{
    if (sheet.Execute() != control::Ok)
        return false;
    record = edited;
    return true;
}

} // namespace

bool RunPurge_Batch(tWPURGEDATA_tag& purge, TWindow* parent, bool ofAgenda)
{
    tWPURGEDATA_tag copy = purge;
    PurgePropDlg sheet(parent, ofAgenda ? text::PurgeAgenda : text::PurgeMeeting);
    PurgePage destroy(sheet, dialog::PurgeBatch,
                      {{PollDataId, copy.PollData, Role::Subject},
                       {AnonymousId, copy.AnonParticipants, Role::Subject},
                       {BlankListsId, copy.BlankLists},
                       {NamedId, copy.NamedParticipants, Role::Subject}});
    PurgePage safety(sheet, dialog::SafetyBatch,
                     {{ConfirmBatchId, copy.ConfirmPurge},
                      {FixedBatchId, copy.FixedOption, Role::Fixed},
                      {ConfirmEachId, copy.ConfirmEach}});
    if (ofAgenda)
        destroy.HelpId = AgendaHelpId;
    return RunAndKeep(sheet, copy, purge);
}

bool RunPurge_File(tWPURGEDATA_tag& purge, std::string_view path, TWindow* parent, bool notAList)
{
    tWPURGEDATA_tag copy = purge;
    copy.BlankLists &= !notAList;
    PurgePropDlg sheet(parent, text::PurgeFile);
    PurgePage destroy(sheet, dialog::PurgeFile,
                      {{PollDataId, copy.PollData, Role::Subject}, {BlankListsId, copy.BlankLists}});
    PurgePage safety(sheet, dialog::SafetyFile,
                     {{ConfirmFileId, copy.ConfirmPurge}, {FixedFileId, copy.FixedOption, Role::Fixed}});
    destroy.SetItemText(FileNameId, path.substr(0, LongestFileName));
    destroy.ShowItem(BlankListsId, !notAList);
    return RunAndKeep(sheet, copy, purge);
}

bool RunPurge_Restore(tWRESTOREDATA_tag& restore, TWindow* parent)
{
    tWRESTOREDATA_tag copy = restore;
    PurgePropDlg sheet(parent, text::RestoreData);
    PurgePage what(sheet, dialog::Restore,
                   {{Restore1Id, copy.Choice1, Role::Subject},
                    {Restore2Id, copy.Choice2, Role::Subject},
                    {Restore3Id, copy.Choice3, Role::Subject}});
    PurgePage options(sheet, dialog::RestoreOptions, {{Option1Id, copy.Option1}, {Option2Id, copy.Option2}});
    return RunAndKeep(sheet, copy, restore);
}
