#include "platform/window/controls/validator.h"

#include "platform/window/dialogs/dialog.h"

#include <charconv>

bool TValidator::Valid(std::string_view text, TEdit& edit)
{
    bool valid = IsValid(text);
    if (!valid)
        Error(edit);
    return valid;
}

bool TRangeValidator::IsValid(std::string_view text)
{
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && number >= Low && number <= High;
}

bool TRangeValidator::IsValidInput(std::string& text, bool)
{
    size_t digits = Low < 0 && text.starts_with('-') ? 1 : 0;
    return text.find_first_not_of("0123456789", digits) == text.npos;
}

void TRangeValidator::Error(TEdit& edit)
{
    MessageBox(edit.Parent(), "Please enter a number from " + std::to_string(Low) + " to " + std::to_string(High) + ".",
               edit.Parent() ? edit.Parent()->Title() : "", BoxButtons::Ok, BoxIcon::Information);
}
