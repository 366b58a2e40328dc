#pragma once
// The items of a long list go by letters: A to Z, then 2A to 2Z, up to the tenth family. Those behind it have numbers.

#include <span>
#include <string>

struct tWSTEMPREFIX_tag;

char getLetterPrefix(int item);              // "A" to "Z"; a blank for an item without a letter
char getFamilyPrefix(int item);              // "2" to "9", then ":"; a blank in the first family
char getPlotLetter(int item);                // capitals and small letters in turn, "*" from the fifth family on
std::string createFamilyLetterBar(int item); // "A", "2A", "261"
std::string createFamilyLetterStr(int item); // "A-", "2A-"
std::string createNumberStr(int item);       // "1-"

int getGraphNumber(char family, char letter); // back from the two prefixes to the item

// The family counts from 1, the letter from 0. False for an item without a letter.
bool getFamilyLetter(int item, int& family, int& letter);
int getGraphNumber(int family, int letter);

int locateStemId(std::span<const tWSTEMPREFIX_tag> items, int id); // the first with this id, or -1
