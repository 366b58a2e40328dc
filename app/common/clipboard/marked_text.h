#pragma once
// Records as text for other programs, and back. A mark stands on a line of its own and says what follows:
//
//     #S  a question    #C  its labels, one a line    #P  its prompt
//     #T  a title       #I  items, #A topics, one a line          #E  the end
//
// Only text with marks can be pasted.

#include "core/richtext/rtf/label_writer.h"
#include "records/choice.h"
#include "records/stem.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace mark {
inline constexpr char Stem = 'S', Choices = 'C', Prompt = 'P', Title = 'T', Items = 'I', Topics = 'A', End = 'E';
}

class MarkedText
{
public:
    explicit MarkedText(bool withMarks) : Marks(withMarks) {}

    void Mark(char what);
    void Line(std::string_view plain = {}); // its own line breaks become blanks
    void Label(std::string_view label);     // a stored one: variables are filled in, formatting is dropped
    void Title(std::string_view label);     // with its mark, and an empty line behind it
    void Scale(const tWCHOICE0x04_tag& choice, const tWPROMPT0x01_tag& prompt); // labels and prompt with their marks
    void End();                                                                 // the mark alone

    void EndList(bool ofOne); // of items, criteria or topics: behind the copy of one the line ends

    std::string Text;

private:
    bool Marks;
};

struct MarkedSection
{
    char Mark;
    std::vector<std::string> Lines;
};

// The sections before the last end mark. Nothing when there is no end mark, or none of `marks`.
std::optional<std::vector<MarkedSection>> ReadMarkedText(std::string_view text, std::string_view marks);

// Stores a plain text as a label; false when there is no room for all of it.
template <size_t Size>
bool SetPlainLabel(TextField<Size>& field, std::string_view plain)
{
    const FittedLabel label = FitPlainText(plain, Size);
    field = label.Text;
    return label.Characters == int(plain.size());
}

// The labels of a list: its title, and the lines of all sections with that mark, but blank ones. Nothing when one of
// them is too long.
struct ListText
{
    std::optional<TextField<1024>> Title;
    std::vector<TextField<1024>> Lines;
};
std::optional<ListText> ReadList(std::span<const MarkedSection> sections, char what);

// What one vote screen says, in plain text.
struct ScreenText
{
    std::string Stem, Prompt;
    std::vector<std::string> Labels;

    // Stores labels and prompt, and gives the scale a key for each label, from the lowest key that it has. Labels that
    // are too many are left out. False when there is no room for all texts.
    bool PutInto(tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt, size_t mostLabels) const;
};

// Which lines go on with the label before them.
enum class LabelGoesOn
{
    WhenIndented,
    WhenLowerCase
};

// As many labels as a keypad has keys for this scale.
inline size_t MostLabelsOf(const tWCHOICE0x04_tag& choice)
{
    constexpr size_t keysFromOne = 10;
    return keysFromOne + (choice.ZeroKey != 0);
}

// A new screen begins wherever stem, labels and prompt do not follow each other in this order.
std::vector<ScreenText> ReadScreens(std::span<const MarkedSection> sections, LabelGoesOn rule);

void AddLine(std::string& text, std::string_view line); // unless that is empty
