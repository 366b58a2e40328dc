/*
 * Finds the row of Lexicons for a dictionary file name, and keeps the chosen names in one
 * installation value, joined by commas.
 */
#include "core/richtext/spelling/lexicons.h"

#include "core/util/installation.h"
#include "platform/host/text.h"

#include <sstream>

constexpr std::string_view AssignedValue = "MainLexFiles";

const Lexicon* LexiconOfFile(std::string_view file)
{
    for (const Lexicon& lexicon : Lexicons) {
        // Either name finds the row: SSCEAM.TLX and ssceam2.clx both give US English.
        if (host::SameNoCase(file, lexicon.File) || host::SameNoCase(file, lexicon.WordList))
            return &lexicon;
    }
    return nullptr;
}

std::vector<std::string> AssignedLexicons()
{
    std::istringstream stored(InstallationValue(AssignedValue).value_or(std::string(Lexicons[0].File)));
    std::vector<std::string> files;
    // An empty stored value gives an empty list; only a missing one gives the first lexicon.
    for (std::string file; std::getline(stored, file, ',');)
        files.push_back(file);
    return files;
}

bool AssignLexicons(const std::vector<std::string>& files)
{
    std::string joined;
    for (const std::string& file : files)
        joined += (joined.empty() ? "" : ",") + file;
    return SetInstallationValue(AssignedValue, joined);
}
