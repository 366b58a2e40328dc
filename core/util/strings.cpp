#include "core/util/strings.h"

#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>
#include <cstdint>

namespace {

constexpr size_t None = std::string_view::npos;

bool IsWordCharacter(char c)
{
    return host::IsLetter(c) || (c >= '0' && c <= '9');
}

size_t SkipWord(std::string_view text, size_t position)
{
    while (position < text.size() && IsWordCharacter(text[position]))
        ++position;
    return position;
}

} // namespace

std::string _strclip(std::string_view text)
{
    return std::string(text.substr(0, text.find_last_not_of(' ') + 1));
}

std::string _strpreclip(std::string_view text)
{
    return std::string(text.substr(std::min(text.find_first_not_of(' '), text.size())));
}

std::string _strcompact(std::string_view text)
{
    std::string compact(text);
    std::erase_if(compact, [](char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\r'; });
    return compact;
}

bool _isBlank(std::string_view text)
{
    return text.find_first_not_of(" \t\r\n\xA0") == None;
}

void removeLeading(std::string& text, char c)
{
    text.erase(0, text.find_first_not_of(c));
}

void removeTrailing(std::string& text, char c)
{
    while (text.size() > 1 && text.back() == c)
        text.pop_back();
}

void removeCntrlChars(std::string& text)
{
    std::erase_if(text, [](char c) { return (c >= 0 && c < ' ') || c == 127; });
}

bool checkLastChar(std::string_view text, char c)
{
    return text.ends_with(c);
}

std::string _strpad(std::string_view text, size_t length)
{
    std::string padded(text);
    padded.resize(length, ' ');
    return padded;
}

std::string _strleft(std::string_view text, size_t length)
{
    return _strpad(_strpreclip(text), length);
}

std::string _strright(std::string_view text, size_t length)
{
    const std::string word = _strclip(text);
    return std::string(length - std::min(length, word.size()), ' ') + word;
}

std::string _strcenter(std::string_view text, size_t length)
{
    const std::string word = _strpreclip(_strclip(text));
    return word.size() >= length ? word : _strpad(std::string((length - word.size()) / 2, ' ') + word, length);
}

std::string _strfill(char c, size_t length)
{
    return std::string(length, c);
}

bool _compareSubText(std::string_view text, std::string_view find, bool caseSensitive)
{
    const std::string_view front = text.substr(0, find.size());
    return caseSensitive ? front == find : host::SameNoCase(front, find);
}

size_t _strstrfd(std::string_view text, std::string_view find, bool caseSensitive)
{
    for (size_t at = 0; at + find.size() <= text.size(); ++at)
        if (_compareSubText(text.substr(at), find, caseSensitive))
            return at;
    return None;
}

size_t _strstrbk(std::string_view text, size_t length, std::string_view find, bool caseSensitive)
{
    text = text.substr(0, length);
    for (size_t end = text.size() + 1; end > find.size(); --end)
        if (_compareSubText(text.substr(end - 1 - find.size()), find, caseSensitive))
            return end - 1 - find.size();
    return None;
}

bool _strmask(std::string_view text, std::string_view mask)
{
    return host::MatchMask(text, mask, {.AnyCase = false, .TrailingMarkMayBeEmpty = false});
}

std::optional<WordBounds> _getWordBounds(std::string_view text, size_t position)
{
    if (position >= text.size() || !IsWordCharacter(text[position]))
        return std::nullopt;
    size_t start = position;
    while (start > 0 && IsWordCharacter(text[start - 1]))
        --start;
    return WordBounds{start, SkipWord(text, position) - 1};
}

std::optional<WordBounds> _findWord(std::string_view text, size_t position, WordSearch search)
{
    if (search == WordSearch::Backward) {
        position = std::min(position + 1, text.size());
        while (position > 0 && !IsWordCharacter(text[position - 1]))
            --position;
        return position > 0 ? _getWordBounds(text, position - 1) : std::nullopt;
    }
    if (search == WordSearch::Next)
        position = SkipWord(text, position);
    while (position < text.size() && !IsWordCharacter(text[position]))
        ++position;
    return _getWordBounds(text, position);
}

char _getHexidecimal(int number)
{
    return number < 0 || number > 15 ? ' ' : "0123456789ABCDEF"[number];
}

int _getDecimal(char digit)
{
    const size_t value = std::string_view("0123456789ABCDEF").find(digit);
    return value == None ? -1 : static_cast<int>(value);
}

char _invert_char(char c)
{
    const auto byte = static_cast<uint8_t>(c);
    return static_cast<char>(byte << 4 | byte >> 4);
}

bool _isValidText(std::string_view text, size_t count, bool allowBlock)
{
    text = text.substr(0, std::min(count, text.find('\0')));
    return std::all_of(text.begin(), text.end(), [&](char c) {
        const auto code = static_cast<uint8_t>(c);
        return (code >= 32 && code < 128) || (code == 219 && allowBlock);
    });
}
