#pragma once
// The dictionaries by which spelling is checked. The installation stores them under the file names that it has always
// used; each such name stands for a language of the machine's dictionaries.

#include <string>
#include <string_view>
#include <vector>

struct Lexicon
{
    std::string_view File, WordList, Name, Language;
};
inline constexpr Lexicon Lexicons[] = {
    {"ssceam2.clx", "ssceam.tlx", "English (US)", "en_US"}, {"sscebr2.clx", "sscebr.tlx", "English (UK)", "en_GB"},
    {"sscefr2.clx", "sscefr.tlx", "French", "fr_FR"},       {"sscege2.clx", "sscege.tlx", "German", "de_DE"},
    {"sscesp2.clx", "sscesp.tlx", "Spanish", "es_ES"},      {"ssceme2.clx", "ssceme.tlx", "Medical", "en_med_glut"},
    {"sscedu2.clx", "sscedu.tlx", "Dutch", "nl_NL"},        {"ssceda2.clx", "ssceda.tlx", "Danish", "da_DK"},
    {"sscefi2.clx", "sscefi.tlx", "Finnish", "fi_FI"},      {"ssceit2.clx", "ssceit.tlx", "Italian", "it_IT"},
    {"sscenb2.clx", "sscenb.tlx", "Norwegian", "nb_NO"},    {"sscepb2.clx", "sscepb.tlx", "Portuguese", "pt_BR"},
    {"sscesw2.clx", "sscesw.tlx", "Swedish", "sv_SE"},
};

const Lexicon* LexiconOfFile(std::string_view file); // null for a name that is not known

std::vector<std::string> AssignedLexicons(); // their file names; the first of the table until somebody chooses
bool AssignLexicons(const std::vector<std::string>& files);
