#include "core/util/meeting/choice_keys.h"

int getAbstainKey(int mode)
{
    return mode == 1 ? 10 : mode == 2 ? 0 : -1;
}

KeySet getMinMaxKeyset(const tWCHOICE0x04_tag& choice, int abstainMode)
{
    const KeyRange range = getMinMaxKey(choice);
    const int abstain = getAbstainKey(abstainMode);
    KeySet keys;
    for (int key = 0; key < int(keys.size()); ++key)
        keys[size_t(key)] = (key >= range.Low && key <= range.High) || key == abstain;
    return keys;
}

int getNumberBars(const tWCHOICE0x04_tag& choice)
{
    return choice.Kind == pollkind::LabelChoices ? getScaleLength(choice) : choice.LabelCount;
}

int getScaleLength(const tWCHOICE0x04_tag& choice)
{
    return choice.ZeroKey + choice.HighestKey;
}

double getMaxSDVAR(int keys, bool deviation)
{
    const double largest = keys == 100 ? 50 : keys >= 2 && keys <= 11 ? (keys - 1) / 2.0 : 1;
    return deviation ? largest : largest * largest;
}
