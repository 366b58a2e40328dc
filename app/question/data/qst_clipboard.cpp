/*
 * Sets up question copying and pasting for this tool: the kinds it accepts, its texts and its
 * dialog controls are constants for the common clipboard code, and pasting adds a way to store
 * each question in a set.
 */
#include "app/question/data/qst_clipboard.h"

#include "app/question/data/qst_document.h"
#include "records/poll_kind.h"

namespace dialog {
constexpr uint32_t Copy = 1743;
}
namespace text {
constexpr uint32_t FormatName = 19356, NotPasted = 19357, NotMarked = 19358;
}

namespace {

constexpr int16_t kinds[] = {pollkind::LabelChoices, pollkind::MaximumKey, pollkind::CorrectAnswer};

constexpr uint32_t selectedButton = 5223, activeButton = 5224, allButton = 5227, marksCheck = 5225;
constexpr THelpContext help[] = {{.Topic = 2107000, .Control = dialog::Copy},
                                 {.Topic = 2107011, .Control = selectedButton},
                                 {.Topic = 2107013, .Control = activeButton},
                                 {.Topic = 2107015, .Control = allButton},
                                 {.Topic = 2107021, .Control = marksCheck}};

} // namespace

const QuestionFormat QstClipboardFormat{text::FormatName, kinds, LabelGoesOn::WhenIndented, text::NotPasted,
                                        text::NotMarked};

const CopyDialogText QstCopyDialog{.Dialog = dialog::Copy,
                                   .Selected = selectedButton,
                                   .Active = activeButton,
                                   .All = allButton,
                                   .Marks = marksCheck,
                                   .CutText = "Cut only &selected question",
                                   .Help = help};

// Returns what the common routine reports, which calls back with one question at a time.
bool PasteQuestions(QstSetDocument& document)
{
    // The pattern for pasted questions carries the set's own defaults for new ones, so the
    // behaviours must be loaded before. Its scale also sets how many labels are allowed.
    tWQUESTION0x01_tag blank;
    document.InitQuestionDefaults(blank, pollkind::LabelChoices);
    // Saving with `Tell::Nobody` leaves the views as they were; the caller must refresh them after
    // the paste.
    return PasteQuestions(QstClipboardFormat, blank, MostLabelsOf(blank.Choice), [&](tWQUESTION0x01_tag& question) {
        return document.SaveQuestion(question, Side::After, KeepPlace::No, QstSetDocument::Tell::Nobody);
    });
}
