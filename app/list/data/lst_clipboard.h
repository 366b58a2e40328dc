#pragma once
// Items and criteria on the clipboard.

#include "app/common/clipboard/copy_dialog.h"
#include "records/choice.h"
#include "records/stem.h"

#include <string>

class ListSetDocument;

extern const CopyDialogText LstItemsCopyDialog, LstCriteriaCopyDialog;

std::string ItemsAsText(std::span<const tWSTEM0x01_tag> items, std::string_view title, const CopyChoice& choice);
std::string CriteriaAsText(std::span<const ChoicePrompt> criteria, const CopyChoice& choice);

// False, after a message, when the clipboard did not take them.
bool CopyItems(std::span<const tWSTEM0x01_tag> items, std::string_view title, const CopyChoice& choice);
bool CopyCriteria(std::span<const ChoicePrompt> criteria, const CopyChoice& choice);

// These add what the clipboard holds to the end of the list, and tell what went wrong. Text may bring a title, too.
bool PasteItems(ListSetDocument& document);
bool PasteCriteria(ListSetDocument& document);
