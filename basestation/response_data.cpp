/*
 * Turns key codes into characters, choices, truth values and numbers, where all but the truth
 * values go through the one table of characters.
 */
#include "basestation/response_data.h"

#include "platform/host/clock.h"
#include "platform/host/number_text.h"

#include <string_view>

char KeyCodeToChar(int key)
{
    static constexpr std::string_view chars = "E!T5/^340?29.C18-F67";
    return key > 0 && key <= LastKey ? chars[key] : chars[0];
}

char KeyCodeToChoice(int key)
{
    const char digit = KeyCodeToChar(key);
    // Code 14 is the button '1' and gives 'A'; code 18 is '6' and gives 'F'.
    return digit >= '1' && digit <= '6' ? 'A' + (digit - '1') : 0;
}

char KeyCodeToTruth(int key, char yes, char no)
{
    switch (TF_VAL(key)) {
    case TF_VAL::True:
        return yes;
    case TF_VAL::False:
        return no;
    }
    return 0;
}

// The codes 14, 3, 4, 10 give the text "15/2" and the value 7.5.
KeyNumber ReadNumber(std::span<const uint8_t> keys)
{
    KeyNumber number;
    std::string numerator, denominator;
    std::string* part = &numerator;
    for (uint8_t key : keys) {
        const char c = KeyCodeToChar(key);
        if (c == '/')
            part = &denominator;
        else if ((c >= '0' && c <= '9') || c == '.' || c == '-')
            *part += c;
        else
            continue;
        number.Text += c;
    }
    number.Value = host::NumberAt<double>(numerator);
    if (const double divisor = host::NumberAt<double>(denominator); divisor != 0)
        number.Value /= divisor;
    return number;
}

uint32_t ResponseTime()
{
    // Starts again from 0 after about 24.8 days, so a later answer can have a smaller time.
    return host::Milliseconds() & 0x7FFFFFFF;
}
