/*
 * Judges an edit's text as a whole: Valid asks IsValid and, on a refusal, calls Error.
 */
#include "platform/window/controls/validator.h"

#include "platform/host/number_text.h"
#include "platform/window/dialogs/dialog.h"

bool TValidator::Valid(std::string_view text, TEdit& edit)
{
    bool valid = IsValid(text);
    if (!valid)
        Error(edit);
    return valid;
}

bool TRangeValidator::IsValid(std::string_view text)
{
    const std::optional<int> number = host::WholeNumber(text);
    // Both ends belong to the range: from 1 to 10, "10" passes and "11" does not.
    return number && *number >= Low && *number <= High;
}

void TRangeValidator::Error(TEdit& edit)
{
    MessageBox(edit.Parent(),
               "Please enter a whole number from " + std::to_string(Low) + " to " + std::to_string(High) + ".",
               edit.Parent() ? edit.Parent()->Title() : "", BoxButtons::Ok, BoxIcon::Information);
}
