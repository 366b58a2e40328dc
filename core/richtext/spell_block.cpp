/*
 * Scans a text for words that the dictionaries do not know, and opens the speller with the
 * installed languages. CheckBlock moves Position to the next such word and leaves its size in
 * Length; ReplaceBlockWord needs both as they were left. CheckBlock does not pass a word it has
 * reported, so calling it again at once finds the same one.
 */
#include "core/richtext/spell_block.h"

#include "platform/host/settings.h"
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

// The engine's lexicons by the names under which the installation stores them.
struct
{
    std::string_view File, Language;
} constexpr Lexicons[] = {
    {"ssceam", "en_US"}, {"sscebr", "en_GB"}, {"sscefr", "fr_FR"}, {"sscege", "de_DE"},
    {"sscesp", "es_ES"}, {"sscedu", "nl_NL"}, {"ssceda", "da_DK"}, {"sscefi", "fi_FI"},
    {"ssceit", "it_IT"}, {"sscenb", "nb_NO"}, {"sscepb", "pt_BR"}, {"sscesw", "sv_SE"},
};

} // namespace

std::optional<SpellBlock::Word> SpellBlock::CheckBlock()
{
    auto at = [&](size_t i) { return i < Text.size() ? Text[i] : '\0'; };
    // Length is what to skip: a whole word or placeholder, or 0, which max turns into one byte so
    // that the scan goes on.
    for (Length = 0; Position < Text.size(); Position += std::max<size_t>(Length, 1), Length = 0) {
        if (at(Position) == '@') {
            size_t end = Position + 1;
            while (IsInWord(at(end)))
                ++end;
            if (at(end) == '@')
                Length = end + 1 - Position;
            continue;
        }
        if (!host::IsLetter(at(Position)) && !IsDigit(at(Position)))
            continue;

        while (IsInWord(at(Position + Length)))
            ++Length;
        std::string word = Text.substr(Position, Length);
        // The word begins with a letter or digit, so this loop cannot empty it.
        while (word.back() == '\'' || word.back() == Quote)
            word.pop_back();
        if (std::ranges::any_of(word, IsDigit))
            continue;
        std::string plain = word;
        std::ranges::replace(plain, Quote, '\'');
        if (Speller.Knows(plain))
            continue;
        // The trailing quotes are left out, so that replacing the word in dogs' keeps the quote in
        // the text.
        Length = word.size();
        return Word{int(Position), word};
    }
    return std::nullopt;
}

void SpellBlock::ReplaceBlockWord(std::string_view by)
{
    Text.replace(Position, Length, by);
    Length = by.size();
}

TSpeller OpenSpeller()
{
    std::string files =
        host::ReadRegistry(host::RegistryRoot::LocalMachine, "SOFTWARE\\Corvane\\Zentara\\5.0", "MainLexFiles")
            .value_or("ssceam2.clx");
    std::vector<std::string> languages;
    // Names are sought as parts of the lowered string, so SSCEAM2.CLX matches ssceam and gives
    // en_US. The languages come in the order of the table.
    for (auto& lexicon : Lexicons)
        if (host::Lower(files).find(lexicon.File) != std::string::npos)
            languages.emplace_back(lexicon.Language);
    return TSpeller(languages, "C:\\ZT5XWIN\\SYSTEM\\USERDIC.TXT");
}
