#include "core/dialogs/controls/validators.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/strings.h"
#include "platform/host/text.h"

#include <algorithm>

namespace text {
constexpr uint32_t NotFound = 14916, ReservedName = 14923, WrongCharacter = 14925, Needed = 16406, TooLong = 16407;
}

namespace {

std::string WithoutEscapes(std::string_view set)
{
    std::string characters;
    for (size_t i = 0; i < set.size(); ++i) {
        if (set[i] == '\\' && i + 1 < set.size())
            ++i;
        characters += set[i];
    }
    return characters;
}

// Blanks around a text don't count: dialogs take it without them.
std::string WithoutBlanksAround(std::string_view text)
{
    return _strclip(_strpreclip(text));
}

bool IsReserved(std::string_view text)
{
    return std::any_of(_reserved_names.begin(), _reserved_names.end(),
                       [name = WithoutBlanksAround(text)](auto reserved) { return host::SameNoCase(reserved, name); });
}

} // namespace

CRVFilterValidator::CRVFilterValidator(std::string_view forbidden) : Forbidden(WithoutEscapes(forbidden)) {}

bool CRVFilterValidator::IsValid(std::string_view text)
{
    return text.find_first_of(Forbidden) == text.npos;
}

bool CRVFilterValidator::IsValidInput(std::string& text, bool)
{
    return CRVFilterValidator::IsValid(text);
}

void CRVFilterValidator::Error(TEdit&)
{
    BaseApp->DoMessage(text::WrongCharacter, MsgType::Error, {Forbidden});
}

bool CRVNameValidator::IsValid(std::string_view text)
{
    return CRVFilterValidator::IsValid(text) && !IsReserved(text);
}

void CRVNameValidator::Error(TEdit& edit)
{
    if (IsReserved(edit.GetText()))
        DoMessage(text::ReservedName, {edit.GetStrippedText()});
    else
        CRVFilterValidator::Error(edit);
}

EditValidator::EditValidator(std::string_view forbidden, int maxLength, Empty empty)
    : CRVFilterValidator(forbidden), MaxLength(maxLength > 0 ? size_t(maxLength) : std::string::npos), WhenEmpty(empty)
{
}

bool EditValidator::IsMissing(std::string_view text) const
{
    return WhenEmpty == Empty::Refused && WithoutBlanksAround(text).empty();
}

bool EditValidator::IsValid(std::string_view text)
{
    return !IsMissing(text) && text.size() <= MaxLength && CRVFilterValidator::IsValid(text);
}

void EditValidator::Error(TEdit& edit)
{
    std::string text = edit.GetText();
    if (IsMissing(text))
        DoMessage(text::Needed);
    else if (text.size() > MaxLength)
        DoMessage(text::TooLong, {MaxLength});
    else
        CRVFilterValidator::Error(edit);
}

bool CRVDirValidator::IsValid(std::string_view path)
{
    return (WhenEmpty == Empty::Allowed && path.empty()) || Exists(path);
}

void CRVDirValidator::Error(TEdit& edit)
{
    DoMessage(text::NotFound, {edit.GetText()});
}

bool CRVDirValidator::Exists(std::string_view path) const
{
    return _dirExists(path);
}

bool CRVFileValidator::Exists(std::string_view path) const
{
    return _fileExists(path, false);
}
