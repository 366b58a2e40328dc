#pragma once
// The text of a label in memory: characters that each carry a font, a height, a style and a colour, an insertion point
// and a selection. Knows no windows.

#include "core/richtext/font_info.h"
#include "core/richtext/font_sizes.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

struct CharFormat
{
    uint8_t Font = 0;               // in the text's font table
    uint8_t Style = 0;              // bits of style::
    uint8_t Color = 0;              // in the meeting's palette
    int Height = PointSizeToLf(24); // as in a LOGFONT

    bool operator==(const CharFormat&) const = default;
};

// From a position up to, not including, another.
struct TextRange
{
    int From = 0, To = 0;
    int Length() const { return To - From; }
    bool IsEmpty() const { return To <= From; }
    bool Contains(int position) const { return position >= From && position < To; }
    bool operator==(const TextRange&) const = default;
};

struct TextPattern
{
    std::string_view Text;
    bool MatchCase = false;
    bool WholeWord = false;
};

class RichText
{
public:
    static constexpr char ItemEnd = '\r'; // ends a paragraph: one item of a list of choices
    static constexpr char LineBreak = '\n';
    static constexpr int MostCharacters = 2048;

    // Typing, pasting and loading keep the text below this many characters.
    void SetSizeRestriction(int characters);
    int SizeRestriction() const { return Limit; }

    int Length() const { return int(Text.size()); }
    const std::string& Chars() const { return Text; }
    const std::vector<CharFormat>& Formats() const { return Looks; }
    const CharFormat& Format(int position) const; // behind the end that of the last character, or the default
    std::string GetSubText(TextRange range) const;
    TextRange All() const { return {0, Length()}; }
    void Clear();
    // Replaces a part of the text by characters with their formats, as many as there is room for.
    void Replace(TextRange range, std::string_view characters, std::span<const CharFormat> formats);

    // Items end with an item end, the last one with the text.
    int GetItemCount() const;
    int ItemAt(int position) const;
    TextRange Item(int index) const; // without its end

    int Caret() const { return At; }
    TextRange GetSelection() const { return {std::min(At, Anchor), std::max(At, Anchor)}; }
    bool IsSelected() const { return At != Anchor; }
    int SelectionAnchor() const { return Anchor; }
    // Positions behind the end select nothing and answer false. What is typed next looks like what is selected, or
    // like the character at the insertion point.
    bool SetSelection(int anchor, int caret);
    bool SetCaret(int position) { return SetSelection(position, position); }

    bool HasRoomFor(std::string_view characters) const; // in place of the selection
    // All or nothing: false when the text would reach its size restriction. Replaces the selection.
    bool Insert(std::string_view characters);
    bool DeleteSelection();

    // Words are letters and digits.
    TextRange WordAt(int position) const; // empty when there is none
    int NextWord(int position) const;     // where the word behind this one begins, or the end
    int PreviousWord(int position) const;

    // Changes the format of what is selected, and of what is typed next.
    template <class Change>
    void ChangeFormat(Change change)
    {
        TextRange selected = GetSelection();
        change(Typing);
        for (int i = selected.From; i < selected.To; ++i)
            change(Looks[size_t(i)]);
    }
    template <class Change>
    void ChangeEveryFormat(Change change)
    {
        change(Typing);
        for (CharFormat& format : Looks)
            change(format);
    }
    void ToggleCase(); // of the selection: to capitals when any of its letters is small

    // The first match at or behind a position, or the last one that ends before it; -1 when there is none.
    int SearchDown(const TextPattern& what, int position) const;
    int SearchUp(const TextPattern& what, int position) const;
    // Whether a part of the text is a match as a whole.
    bool Matches(const TextPattern& what, TextRange range) const;
    // Each copy takes the format of the first character that it replaces, and is not searched again.
    bool ReplaceAll(const TextPattern& what, std::string_view by);

    FontInfoArray Fonts; // number 0 is the default
    CharFormat Default;
    CharFormat Typing; // of what is typed next

private:
    std::string Text;
    std::vector<CharFormat> Looks;
    int Limit = MostCharacters + 1;
    int At = 0, Anchor = 0;
};
