/*
 * Reads and writes single fields of a packed record by byte offset, and puts them into words for
 * printed summaries. The pages of the sheet move values between controls and record with the
 * getters and setters, while ListBehaviors finds fields in the same tables by offset and prints
 * them through Describe. No state is kept between calls.
 */
#include "app/common/behaviors/behavior_fields.h"

#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "info/datafiles/tools/text_substitution.h"

#include <algorithm>
#include <cstring>

namespace text {
constexpr uint32_t OwnColours = 20068, OwnFonts = 20069, OwnTimer = 20070, OwnSounds = 20071;
}

namespace {

std::string YesOrNo(int value)
{
    return std::string(value ? _Yes : _No);
}

// Pages are searched in order and the first match wins. On null, ListBehaviors leaves the line
// out.
const BehaviorField* FindField(std::span<const BehaviorPageText> pages, size_t offset)
{
    for (const BehaviorPageText& page : pages)
        for (const BehaviorField& field : page.Fields)
            if (field.Offset == offset)
                return &field;
    return nullptr;
}

} // namespace

int16_t BehaviorField::Get(std::span<const std::byte> record) const
{
    int16_t value;
    // Copied as bytes because a field of a packed record may lie at an odd address, where reading
    // an int16_t directly is undefined.
    std::memcpy(&value, &record[Offset], sizeof value);
    return value;
}

void BehaviorField::Set(std::span<std::byte> record, int value) const
{
    const auto stored = int16_t(value);
    std::memcpy(&record[Offset], &stored, sizeof stored);
}

std::string BehaviorField::GetText(std::span<const std::byte> record) const
{
    const char* stored = reinterpret_cast<const char*>(&record[Offset]);
    // The limit keeps the read inside a field that is full and has no terminator.
    const std::string_view text(stored, strnlen(stored, size_t(High)));
    return What == Kind::Label ? labels::Plain(text) : std::string(text);
}

void BehaviorField::SetText(std::span<std::byte> record, std::string_view text) const
{
    if (text == GetText(record))
        return; // a label from elsewhere keeps its formatting
    const std::string stored = What == Kind::Label ? labels::FromPlain(text, size_t(High)) : std::string(text);
    // Zeros go in first, so no tail of a longer text stays behind. A field of 16 then takes at
    // most 15 characters and keeps its terminator.
    std::memset(&record[Offset], 0, size_t(High));
    stored.copy(reinterpret_cast<char*>(&record[Offset]), size_t(High) - 1);
}

std::string BehaviorField::Describe(std::span<const std::byte> record) const
{
    if (IsText())
        return GetText(record);
    const int16_t value = Get(record);
    if (What == Kind::Check)
        return YesOrNo(value);
    // Radio choices hold control numbers instead of texts, so these fields print the raw value. So
    // does a value that Choices lacks, such as a subset of the document.
    const auto choice = std::ranges::find(Choices, value, &BehaviorChoice::Value);
    return What != Kind::Radios && choice != Choices.end() ? GetString(choice->Text) : std::to_string(value);
}

void ListBehaviors(std::vector<std::string>& lines, std::string_view heading, std::span<const SummaryLine> listed,
                   std::span<const BehaviorPageText> pages, std::span<const std::byte> record)
{
    lines.emplace_back(heading);
    for (const SummaryLine& line : listed)
        if (const BehaviorField* field = FindField(pages, line.Offset))
            lines.push_back(GetString(line.Label) + '\t' + field->Describe(record));
}

void ListLookFeel(std::vector<std::string>& lines, const tWMTGLOOKFEEL0x05_tag& look)
{
    lines.emplace_back("- Look & Feel Behaviors -");
    const auto list = [&](uint32_t label, int own) { lines.push_back(GetString(label) + '\t' + YesOrNo(own)); };
    list(text::OwnColours, look.LocalColours);
    list(text::OwnFonts, look.LocalFonts);
    list(text::OwnTimer, look.LocalTimer);
    list(text::OwnSounds, look.LocalSounds);
}
