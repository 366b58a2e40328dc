#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

// One answer of one remote. Its keys stay as they came; the functions below read them as what was asked for.
struct RESP_DATA
{
    std::vector<uint8_t> Keys; // the codes, in the order pressed
    uint32_t Time = 0;         // when it was queued, by ResponseTime

    uint8_t FirstKey() const { return Keys.empty() ? 0 : Keys.front(); }
};

// The 19 buttons of a remote have the codes 1 to 19; 0 is no key.
constexpr int LastKey = 19;
constexpr int FirstButton = 1; // !
constexpr int ChangeKey = 5;   // ^
constexpr int HelpKey = 9;     // ?
constexpr int ClearKey = 13;   // C

enum class TF_VAL
{
    True = 2,
    False = 17
};

// What stands on a button; 'E' for no key.
char KeyCodeToChar(int key);
// The choice that a button stands for: 'A' to 'F', 0 for every other button.
char KeyCodeToChoice(int key);
// `yes` for the true key, `no` for the false key, 0 for every other.
char KeyCodeToTruth(int key, char yes, char no);

struct KeyNumber
{
    std::string Text;
    double Value = 0;
};
// Reads digits, point, minus sign and fraction bar, and passes over every other key. A denominator of 0 does not count.
KeyNumber ReadNumber(std::span<const uint8_t> keys);

// The clock of the answers: milliseconds in 31 bits.
uint32_t ResponseTime();
