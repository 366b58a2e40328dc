#pragma once
// Behaviour sheets edit one part of a record at a time; these copy just that part.

#include <cstddef>
#include <cstring>
#include <span>

// The numbers are those of the sheets. Which fields a kind covers differs from record to record.
enum class eBEHEDITTYPE
{
    All,
    Polling,
    Graphs,
    LookAndFeel,
    Items,
    Choices,
    ItemEditor
};

struct FieldRange
{
    size_t Offset;
    size_t Size;
};

template <typename Record>
void CopyFields(Record& to, const Record& from, std::span<const FieldRange> fields)
{
    for (const FieldRange& field : fields)
        std::memmove(reinterpret_cast<char*>(&to) + field.Offset, reinterpret_cast<const char*>(&from) + field.Offset,
                     field.Size);
}

// The fields that one kind of sheet edits.
struct EditPart
{
    eBEHEDITTYPE Kind;
    FieldRange Fields[6] = {};
};

// A kind without a part of its own takes the whole record.
template <typename Record>
Record& TransferPart(Record& to, const Record& from, eBEHEDITTYPE kind, std::span<const EditPart> parts)
{
    for (const EditPart& part : parts)
        if (part.Kind == kind) {
            CopyFields<Record>(to, from, part.Fields);
            return to;
        }
    return to = from;
}
