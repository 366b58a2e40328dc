#pragma once
// Which keys and bars a choice scale has.

#include "records/choice.h"

#include <bitset>

struct KeyRange
{
    int Low, High;
    friend bool operator==(const KeyRange&, const KeyRange&) = default;
};

inline KeyRange getMinMaxKey(const tWCHOICE0x04_tag& choice)
{
    return {1 - choice.ZeroKey, choice.HighestKey};
}
// Of a paired comparison: the keys of a vote, and the bars of a graph of one pair or of both sides.
inline KeyRange getMinMaxKeyCompareVote(const tWCHOICE0x04_tag& choice)
{
    return getMinMaxKey(choice);
}
constexpr KeyRange getMinMaxKeyCompareSingleGraph()
{
    return {0, 11};
}
constexpr KeyRange getMinMaxKeyCompareDualGraph()
{
    return {0, 100};
}

int getAbstainKey(int mode); // -1 when nobody can abstain
// An abstain key that is an answer too counts as that.
inline bool IsAbstention(int key, int abstainMode, KeyRange answers)
{
    return key >= 0 && key == getAbstainKey(abstainMode) && (key < answers.Low || key > answers.High);
}

// The keys of a keypad, 0 to 10, that count as an answer.
using KeySet = std::bitset<11>;
KeySet getMinMaxKeyset(const tWCHOICE0x04_tag& choice, int abstainMode);

int getNumberBars(const tWCHOICE0x04_tag& choice);
int getScaleLength(const tWCHOICE0x04_tag& choice);

// How far votes on a scale of so many keys can spread: the largest standard deviation, or variance.
double getMaxSDVAR(int keys, bool deviation);
