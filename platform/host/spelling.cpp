/*
 * Checks spelling with one Hunspell engine for each requested language that is installed. The
 * constructor loads the dictionaries and then feeds the user's word list to them; Learn and Ignore
 * add further words to the same engines. Words arrive as single bytes, so each one goes through
 * Coded on its way into an engine, and suggestions come back through Decoded.
 */
#include "platform/host/spelling.h"

#include "platform/host/files/files.h"
#include "platform/host/text.h"

#include <filesystem>
#include <hunspell/hunspell.hxx>
#include <sstream>

constexpr size_t LongestWord = 100; // the engine has limits of its own

struct TSpeller::Dictionary
{
    Dictionary(const std::string& path) : Engine((path + ".aff").c_str(), (path + ".dic").c_str())
    {
        // The engine knows its encoding only after it has loaded the files, so this stands in the
        // body.
        Utf8 = Engine.get_dict_encoding() == "UTF-8";
    }
    // The other dictionaries hold single bytes that are letters in the system's characters, too.
    std::string Coded(std::string_view word) const { return Utf8 ? host::ToUtf8(word) : std::string(word); }
    std::string Decoded(const std::string& word) const { return Utf8 ? host::FromUtf8(word) : word; }

    Hunspell Engine;
    bool Utf8;
};

namespace {

std::string FindDictionary(const std::string& language)
{
    // "en_US" is tried first, then "en". Both the .aff and the .dic file must exist.
    for (std::string name : {language, language.substr(0, 2)}) {
        std::string path = "/usr/share/hunspell/" + name;
        if (std::filesystem::exists(path + ".aff") && std::filesystem::exists(path + ".dic"))
            return path;
    }
    return "";
}

} // namespace

TSpeller::TSpeller(const std::vector<std::string>& languages, std::string wordList) : WordList(std::move(wordList))
{
    for (const std::string& language : languages)
        if (std::string path = FindDictionary(language); !path.empty())
            Dictionaries.push_back(std::make_unique<Dictionary>(path));

    // This has to follow the loading above, as Ignore reaches only the dictionaries already in the
    // list.
    std::string own;
    host::ReadWholeFile(WordList, own);
    std::istringstream lines(own);
    // Learn ends its lines with "\r\n" and getline takes off only the "\n".
    for (std::string word; std::getline(lines, word);)
        Ignore(word.substr(0, word.find('\r')));
}

// Defaulted here and not in the header, because destroying the unique_ptrs needs the complete
// Dictionary type.
TSpeller::TSpeller(TSpeller&&) noexcept = default;
TSpeller::~TSpeller() = default;

bool TSpeller::IsInstalled(const std::string& language)
{
    return !FindDictionary(language).empty();
}

bool TSpeller::HasDictionary() const
{
    return !Dictionaries.empty();
}

bool TSpeller::Knows(std::string_view word) const
{
    if (word.size() > LongestWord)
        return true;
    for (const auto& dictionary : Dictionaries)
        if (dictionary->Engine.spell(dictionary->Coded(word)))
            return true;
    // Without a dictionary no word can be judged, so all count as known.
    return Dictionaries.empty();
}

std::vector<std::string> TSpeller::Suggest(std::string_view word) const
{
    std::vector<std::string> words;
    // Suggestions stand in the order of the dictionaries, and a word that two of them offer
    // appears twice.
    for (const auto& dictionary : Dictionaries)
        for (const std::string& suggestion : dictionary->Engine.suggest(dictionary->Coded(word)))
            words.push_back(dictionary->Decoded(suggestion));
    return words;
}

bool TSpeller::Learn(std::string_view word)
{
    // The engines get the word first, so it counts as known here even when the file cannot be
    // written.
    Ignore(word);
    std::string own;
    host::ReadWholeFile(WordList, own);
    return host::ReplaceFile(WordList, own.append(word) + "\r\n") == FileError::None;
}

void TSpeller::Ignore(std::string_view word)
{
    for (const auto& dictionary : Dictionaries)
        dictionary->Engine.add(dictionary->Coded(word));
}
