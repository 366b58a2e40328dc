#include "core/util/meeting/item_letters.h"

#include "records/stem.h"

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

char getPlotLetter(int item)
{
    if (!HasLetter(item))
        return ' ';
    int family = item / Letters;
    return family > 3 ? '*' : char((family % 2 ? 'a' : 'A') + item % Letters);
}

std::string createFamilyLetterBar(int item)
{
    if (item >= Letters * Families)
        return std::to_string(item + 1);
    std::string letter(1, getLetterPrefix(item));
    char family = getFamilyPrefix(item);
    return family == ' ' ? letter : family + letter;
}

std::string createFamilyLetterStr(int item)
{
    return createFamilyLetterBar(item) + '-';
}

std::string createNumberStr(int item)
{
    return std::to_string(item + 1) + "-";
}

int getGraphNumber(char family, char letter)
{
    return (family == ' ' ? 0 : family - '1') * Letters + letter - 'A';
}

bool getFamilyLetter(int item, int& family, int& letter)
{
    if (!HasLetter(item))
        return false;
    family = item / Letters + 1;
    letter = item % Letters;
    return true;
}

int getGraphNumber(int family, int letter)
{
    return (family - 1) * Letters + letter;
}

int locateStemId(std::span<const tWSTEMPREFIX_tag> items, int id)
{
    for (size_t i = 0; i < items.size(); ++i)
        if (items[i].Id == id)
            return static_cast<int>(i);
    return -1;
}
