#pragma once
// The machine's spelling dictionaries, and the user's own word list.

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class TSpeller
{
public:
    // Languages as "en_US"; those that this machine lacks are left out. `wordList` is a file with a word a line.
    TSpeller(const std::vector<std::string>& languages, std::string wordList);
    TSpeller(TSpeller&&) noexcept;
    ~TSpeller();

    static bool IsInstalled(const std::string& language);

    bool HasDictionary() const;
    bool Knows(std::string_view word) const; // one language that does is enough
    std::vector<std::string> Suggest(std::string_view word) const;
    bool Learn(std::string_view word);  // false when the word list cannot be written
    void Ignore(std::string_view word); // as long as this speller lives

private:
    struct Dictionary;
    std::vector<std::unique_ptr<Dictionary>> Dictionaries;
    std::string WordList;
};
