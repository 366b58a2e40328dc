/*
 * Walks Position through a text and stops at each word that the dictionaries do not know. The
 * caller goes on with NextBlockWord, which adds Length, after ReplaceBlockWord if the word is to
 * change. OpenSpeller turns the assigned file names into languages by way of LexiconOfFile.
 */
#include "core/richtext/spelling/spell_block.h"

#include "core/richtext/spelling/lexicons.h"
#include "platform/host/text.h"

#include <algorithm>

namespace {

constexpr char Quote = '\x92'; // as it is typeset

bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}
bool IsInWord(char c)
{
    return host::IsLetter(c) || IsDigit(c) || c == '\'' || c == Quote;
}

} // namespace

std::optional<SpellBlock::Word> SpellBlock::CheckBlock()
{
    auto at = [&](size_t i) { return i < Text.size() ? Text[i] : '\0'; };
    for (Length = 0; Position < Text.size(); Position += std::max<size_t>(Length, 1), Length = 0) {
        if (at(Position) == '@') {
            size_t end = Position + 1;
            while (IsInWord(at(end)))
                ++end;
            // For "@v1@" Length becomes 4 and the whole is skipped; a lone @ leaves it 0 and is
            // passed as one byte.
            if (at(end) == '@')
                Length = end + 1 - Position;
            continue;
        }
        if (!host::IsLetter(at(Position)) && !IsDigit(at(Position)))
            continue;

        while (IsInWord(at(Position + Length)))
            ++Length;
        std::string word = Text.substr(Position, Length);
        while (word.back() == '\'' || word.back() == Quote)
            word.pop_back();
        if (std::ranges::any_of(word, IsDigit))
            continue;
        std::string plain = word;
        // The dictionaries are asked with the plain apostrophe; the word returned keeps the one in
        // the text.
        std::ranges::replace(plain, Quote, '\'');
        if (Speller.Knows(plain))
            continue;
        Length = word.size();
        return Word{int(Position), word};
    }
    return std::nullopt;
}

void SpellBlock::ReplaceBlockWord(std::string_view by)
{
    Text.replace(Position, Length, by);
    // Length now covers the replacement, so NextBlockWord passes over it and it is not checked
    // itself.
    Length = by.size();
}

TSpeller OpenSpeller()
{
    std::vector<std::string> languages;
    for (const std::string& file : AssignedLexicons()) {
        const Lexicon* lexicon = LexiconOfFile(file);
        // Both file names of one lexicon give the same language, which is added once; unknown
        // names are passed over.
        if (lexicon && std::ranges::count(languages, lexicon->Language) == 0)
            languages.emplace_back(lexicon->Language);
    }
    return TSpeller(languages, "C:\\ZT5XWIN\\SYSTEM\\USERDIC.TXT");
}
