#include "core/util/item_letters.h"

constexpr int Letters = 26, Families = 10;

static bool HasLetter(int item)
{
    return item >= 0 && item < Letters * Families;
}

char getLetterPrefix(int item)
{
    return HasLetter(item) ? char('A' + item % Letters) : ' ';
}

char getFamilyPrefix(int item)
{
    return HasLetter(item) && item >= Letters ? char('1' + item / Letters) : ' ';
}

std::string createFamilyLetterStr(int item)
{
    std::string text = {getLetterPrefix(item), '-'};
    char family = getFamilyPrefix(item);
    return family == ' ' ? text : family + text;
}

std::string createNumberStr(int item)
{
    return std::to_string(item + 1) + "-";
}
