/*
 * Fits the shared clipboard code for questions to groups. Two constant tables say which kinds
 * count as groups, which texts to show and which controls the copy dialog has; PasteGroups then
 * uses the format to read the clipboard and stores each group through the document.
 */
#include "app/group/data/grp_clipboard.h"

#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_document.h"

namespace dialog {
constexpr uint32_t CopyGroups = 1616;
}
namespace text {
constexpr uint32_t FormatName = 18815, NotMarked = 18816, NotPasted = 18817;
}

namespace {

constexpr int16_t kinds[] = {pollkind::ExclusiveGroups, pollkind::OverlappingGroups, pollkind::LogicalExclusiveGroups,
                             pollkind::LogicalOverlappingGroups};

constexpr uint32_t selectedButton = 4172, activeButton = 4173, allButton = 4176, marksCheck = 4174;
constexpr THelpContext help[] = {{.Topic = 3107000, .Control = dialog::CopyGroups},
                                 {.Topic = 3107011, .Control = selectedButton},
                                 {.Topic = 3107013, .Control = activeButton},
                                 {.Topic = 3107015, .Control = allButton},
                                 {.Topic = 3107021, .Control = marksCheck}};

} // namespace

const QuestionFormat GrpClipboardFormat{text::FormatName, kinds, LabelGoesOn::WhenLowerCase, text::NotPasted,
                                        text::NotMarked};

const CopyDialogText GrpCopyDialog{.Dialog = dialog::CopyGroups,
                                   .Selected = selectedButton,
                                   .Active = activeButton,
                                   .All = allButton,
                                   .Marks = marksCheck,
                                   .CutText = "Cut only &selected group",
                                   .Help = help};

bool PasteGroups(GrpSetDocument& groupSet)
{
    // Gives PasteQuestions a group record to start from: an exclusive group with the question text
    // that the set's behaviours hold for that kind.
    tWQUESTION0x01_tag blank;
    groupSet.NewGroupRecord(blank, pollkind::ExclusiveGroups);
    // The result of SaveQuestion goes back to PasteQuestions for each group. As no view is told,
    // the caller has to refresh them once after the whole paste.
    return PasteQuestions(GrpClipboardFormat, blank, MostSubgroups, [&](tWQUESTION0x01_tag& group) {
        return groupSet.SaveQuestion(group, Side::After, KeepPlace::No, GrpSetDocument::Tell::Nobody);
    });
}
