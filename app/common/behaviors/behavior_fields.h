#pragma once
// Behaviours as tables: which control of which page edits which field of the tool's record. The same tables give the
// summary that reports print.
//
//     constexpr BehaviorChoice pauseRules[] = {{text::AfterEach, 0}, {text::AtTheEnd, 4}};
//     constexpr BehaviorField sequence[] = {
//         field::Combo(5004, offsetof(Record, PauseRule), pauseRules).Help(topic::PauseRule),
//         field::Check(5017, offsetof(Record, PollStartMode)),
//     };
//     constexpr BehaviorPageText sequencePage{dialog::Sequence, topic::Sequence, sequence};

#include "platform/window/help.h"
#include "records/look_feel.h"

#include <cstddef>
#include <string>

struct BehaviorChoice
{
    uint32_t Text; // of radio buttons: the control
    int16_t Value;
};

// But for texts, every field is a number of 16 bits.
struct BehaviorField
{
    enum class Kind
    {
        Check,
        Combo,
        Subset, // a combo whose choices are followed by the document's subsets, from 1
        Radios,
        Number,
        Text,
        Label // shown and edited as plain text
    };
    Kind What;
    uint32_t Control;
    size_t Offset;
    std::span<const BehaviorChoice> Choices = {};
    uint32_t Spin = 0;
    int Low = 0, High = 0; // of a text: High is the size of its field
    uint32_t Topic = 0;
    uint32_t Switch = 0, Label = 0; // this control and its label are enabled while that check box is on

    constexpr BehaviorField Help(uint32_t topic) const
    {
        BehaviorField field = *this;
        field.Topic = topic;
        return field;
    }
    constexpr BehaviorField While(uint32_t check, uint32_t label = 0) const
    {
        BehaviorField field = *this;
        field.Switch = check;
        field.Label = label;
        return field;
    }

    int16_t Get(std::span<const std::byte> record) const;
    void Set(std::span<std::byte> record, int value) const;
    std::string GetText(std::span<const std::byte> record) const;
    void SetText(std::span<std::byte> record, std::string_view text) const;
    bool IsText() const { return What == Kind::Text || What == Kind::Label; }
    std::string Describe(std::span<const std::byte> record) const; // its value in words
};

namespace field {
constexpr BehaviorField Check(uint32_t control, size_t offset)
{
    return {BehaviorField::Kind::Check, control, offset};
}
constexpr BehaviorField Combo(uint32_t control, size_t offset, std::span<const BehaviorChoice> choices)
{
    return {BehaviorField::Kind::Combo, control, offset, choices};
}
constexpr BehaviorField Subset(uint32_t control, size_t offset, std::span<const BehaviorChoice> first)
{
    return {BehaviorField::Kind::Subset, control, offset, first};
}
constexpr BehaviorField Radios(size_t offset, std::span<const BehaviorChoice> buttons)
{
    return {BehaviorField::Kind::Radios, buttons[0].Text, offset, buttons};
}
constexpr BehaviorField Number(uint32_t edit, uint32_t spin, size_t offset, int low, int high)
{
    return {BehaviorField::Kind::Number, edit, offset, {}, spin, low, high};
}
constexpr BehaviorField Text(uint32_t edit, size_t offset, size_t size)
{
    return {BehaviorField::Kind::Text, edit, offset, {}, 0, 0, int(size)};
}
constexpr BehaviorField Label(uint32_t edit, size_t offset, size_t size)
{
    return {BehaviorField::Kind::Label, edit, offset, {}, 0, 0, int(size)};
}
} // namespace field

struct BehaviorPageText
{
    uint32_t Dialog;
    uint32_t Topic;
    std::span<const BehaviorField> Fields = {};
    std::span<const THelpContext> MoreHelp = {}; // of controls that no field names
};

struct SummaryLine
{
    uint32_t Label; // a text
    size_t Offset;  // of a field that one of the pages has
};

// Each appends a heading, then lines of label, tab and value.
void ListBehaviors(std::vector<std::string>& lines, std::string_view heading, std::span<const SummaryLine> listed,
                   std::span<const BehaviorPageText> pages, std::span<const std::byte> record);
void ListLookFeel(std::vector<std::string>& lines, const tWMTGLOOKFEEL0x05_tag& look); // which parts are its own
