#pragma once
// Small helpers for texts of single bytes.

#include <optional>
#include <string>
#include <string_view>

std::string _strclip(std::string_view text);    // without the blanks at its end
std::string _strpreclip(std::string_view text); // without the blanks at its front
std::string _strcompact(std::string_view text); // without any blank, tab or line end
bool _isBlank(std::string_view text);           // nothing else in it

void removeLeading(std::string& text, char c);
void removeTrailing(std::string& text, char c); // the first character always stays
void removeCntrlChars(std::string& text);
bool checkLastChar(std::string_view text, char c); // does it end so?

// These fill with blanks up to a length. Only _strpad and _strleft cut a longer text.
std::string _strpad(std::string_view text, size_t length);
std::string _strleft(std::string_view text, size_t length);
std::string _strright(std::string_view text, size_t length);
std::string _strcenter(std::string_view text, size_t length);
std::string _strfill(char c, size_t length);

// Where `find` stands first, or last within the first `length` characters; std::string_view::npos when it does not.
size_t _strstrfd(std::string_view text, std::string_view find, bool caseSensitive);
size_t _strstrbk(std::string_view text, size_t length, std::string_view find, bool caseSensitive);
bool _compareSubText(std::string_view text, std::string_view find, bool caseSensitive); // at the front of the text

// Does the whole text match a mask of `*` and `?`? Letter case counts.
bool _strmask(std::string_view text, std::string_view mask);

struct WordBounds
{
    size_t Start, End; // of its first and its last character
    friend bool operator==(const WordBounds&, const WordBounds&) = default;
};
std::optional<WordBounds> _getWordBounds(std::string_view text, size_t position);
enum class WordSearch
{
    Next,     // behind the word at the position
    FromHere, // the word at the position, or the next one
    Backward  // the word at the position, or the one before
};
std::optional<WordBounds> _findWord(std::string_view text, size_t position, WordSearch search);

char _getHexidecimal(int number); // "0" to "F"; a blank for other numbers
int _getDecimal(char digit);      // of "0" to "F"; -1 for other characters
char _invert_char(char c);        // its two halves exchanged

// Plain characters up to code 127 alone, within the first `count`. The solid block, 219, is a matter of choice.
bool _isValidText(std::string_view text, size_t count, bool allowBlock);
