/*
 * Edits a text whose characters each have a format of their own. Text and Looks run in parallel,
 * and Insert() and DeleteSelection() both go through Replace(), which keeps them equally long.
 * Positions lie between characters, and a range leaves out its end. The selection runs between
 * Anchor and At in either direction, and Typing is the format for what is inserted next.
 */
#include "core/richtext/rich_text.h"

#include "core/util/strings.h"
#include "platform/host/text.h"

#include <algorithm>

void RichText::SetSizeRestriction(int characters)
{
    Limit = std::clamp(characters, 0, MostCharacters);
}

// A position at the end gives the last character's format, so writing on there continues its look.
const CharFormat& RichText::Format(int position) const
{
    if (Looks.empty())
        return Default;
    return Looks[size_t(std::clamp(position, 0, Length() - 1))];
}

std::string RichText::GetSubText(TextRange range) const
{
    int from = std::clamp(range.From, 0, Length());
    return Text.substr(size_t(from), size_t(std::clamp(range.To, from, Length()) - from));
}

void RichText::Clear()
{
    Text.clear();
    Looks.clear();
    At = Anchor = 0;
    Typing = Default;
}

// The range must lie within the text, and there must be a format for each character that is put
// in. One place of Limit stays unused: with a limit of 10, 8 characters and a range of 2, the room
// is 10 - 1 - 6 = 3, and the rest is cut off.
void RichText::Replace(TextRange range, std::string_view characters, std::span<const CharFormat> formats)
{
    int room = std::max(0, Limit - 1 - (Length() - range.Length()));
    size_t count = std::min(characters.size(), size_t(room));
    Text.replace(size_t(range.From), size_t(range.Length()), characters.substr(0, count));
    auto at = Looks.erase(Looks.begin() + range.From, Looks.begin() + range.To);
    Looks.insert(at, formats.begin(), formats.begin() + ptrdiff_t(count));
    SetCaret(range.From + int(count));
}

int RichText::GetItemCount() const
{
    return 1 + int(std::ranges::count(Text, ItemEnd));
}

int RichText::ItemAt(int position) const
{
    return int(std::count(Text.begin(), Text.begin() + std::clamp(position, 0, Length()), ItemEnd));
}

// An index beyond the last item gives an empty range at the end. In "ab", ItemEnd, "cd", item 1 is
// {3, 5}; the last item has no ItemEnd, and the minimum turns npos into the text's size.
TextRange RichText::Item(int index) const
{
    size_t from = 0;
    for (; index > 0; --index) {
        size_t end = Text.find(ItemEnd, from);
        if (end == std::string::npos)
            return {Length(), Length()};
        from = end + 1;
    }
    return {int(from), int(std::min(Text.find(ItemEnd, from), Text.size()))};
}

// Both ends may be anywhere from 0 to the length. A refused selection does not leave the old one:
// it shrinks to the caret. Typing follows the first selected character either way.
bool RichText::SetSelection(int anchor, int caret)
{
    bool inside = anchor >= 0 && caret >= 0 && anchor <= Length() && caret <= Length();
    if (inside) {
        At = caret;
        Anchor = anchor;
    } else {
        Anchor = At;
    }
    Typing = Format(GetSelection().From);
    return inside;
}

bool RichText::HasRoomFor(std::string_view characters) const
{
    // The selection will be replaced, so its length counts as free. With a limit of 10, 9
    // characters and 2 of them selected, 2 more fit and 3 do not.
    return Length() - GetSelection().Length() + int(characters.size()) < Limit;
}

bool RichText::Insert(std::string_view characters)
{
    if (!HasRoomFor(characters))
        return false;
    // Replace() moves the caret, so the typing format is put back afterwards and the next
    // character looks like those just inserted.
    CharFormat format = Typing;
    Replace(GetSelection(), characters, std::vector(characters.size(), format));
    Typing = format;
    return true;
}

bool RichText::DeleteSelection()
{
    if (!IsSelected())
        return false;
    CharFormat format = Typing;
    Replace(GetSelection(), {}, {});
    Typing = format;
    return true;
}

TextRange RichText::WordAt(int position) const
{
    std::optional<WordBounds> word = _getWordBounds(Text, size_t(position));
    // End is the word's last character, hence the + 1. An empty range means that there is no word
    // here.
    return word ? TextRange{int(word->Start), int(word->End) + 1} : TextRange{position, position};
}

int RichText::NextWord(int position) const
{
    std::optional<WordBounds> word = _findWord(Text, size_t(position), WordSearch::Next);
    return word ? int(word->Start) : Length();
}

int RichText::PreviousWord(int position) const
{
    std::optional<WordBounds> word;
    // Looking from one character before lets a caret at the start of a word reach the word before
    // it. At 0 the subtraction would wrap around.
    if (position > 0)
        word = _findWord(Text, size_t(position) - 1, WordSearch::Backward);
    return word ? int(word->Start) : 0;
}

// "Abc" becomes "ABC", then "abc". The formats are not touched, so the converted text must be as
// long as the old one.
void RichText::ToggleCase()
{
    TextRange selected = GetSelection();
    std::string text = GetSubText(selected);
    std::string upper = host::Upper(text);
    Text.replace(size_t(selected.From), text.size(), text == upper ? host::Lower(text) : upper);
}

bool RichText::Matches(const TextPattern& what, TextRange range) const
{
    std::string_view text = std::string_view(Text).substr(size_t(range.From), size_t(range.Length()));
    bool same = what.MatchCase ? text == what.Text : host::SameNoCase(text, what.Text);
    // For a whole word, neither the character before the range nor the one behind it may belong to
    // a word: "cat" does not match in "cats".
    return same && !(what.WholeWord && (!WordAt(range.From - 1).IsEmpty() || !WordAt(range.To).IsEmpty()));
}

int RichText::SearchDown(const TextPattern& what, int position) const
{
    int size = int(what.Text.size());
    if (size == 0)
        return -1;
    for (int at = std::max(0, position); at + size <= Length(); ++at)
        if (Matches(what, {at, at + size}))
            return at;
    return -1;
}

int RichText::SearchUp(const TextPattern& what, int position) const
{
    int size = int(what.Text.size());
    if (size == 0)
        return -1;
    // The match must end at or before the position: from 5, a pattern of two characters is first
    // tried at 3.
    for (int at = std::min(position, Length()) - size; at >= 0; --at)
        if (Matches(what, {at, at + size}))
            return at;
    return -1;
}

// Each search goes on from the caret behind the inserted text, so replacing "a" by "aa" comes to
// an end. When room runs out, earlier replacements stay and the answer is still true.
bool RichText::ReplaceAll(const TextPattern& what, std::string_view by)
{
    bool replaced = false;
    for (int at = SearchDown(what, 0); at >= 0; at = SearchDown(what, Caret())) {
        SetSelection(at, at + int(what.Text.size()));
        if (!Insert(by))
            break;
        replaced = true;
    }
    return replaced;
}
