#pragma once
// Where key presses come from. Called in the window's thread only.

#include "core/util/meeting/choice_keys.h"

#include <cstdint>
#include <vector>

struct KeypadId
{
    int16_t Port = 0;    // 1 to 9
    int16_t Address = 0; // from 1
    auto operator<=>(const KeypadId&) const = default;
};

struct KeyPress
{
    int16_t Port = 0, Address = 0;
    int16_t Key = 0; // 0 to 10
    KeypadId Keypad() const { return {Port, Address}; }
};

// Whose presses are taken. The others get the red light.
enum class Listening
{
    Answers,    // who presses a key of the scale
    EveryKey,   // everybody's, as in a test
    FirstKeypad // of those whose keys count, the first that presses any
};

class KeypadDriver
{
public:
    virtual ~KeypadDriver() = default;
    virtual void SetKeypads(std::vector<KeypadId> keypads) = 0; // whose keys count, also of those heard already
    virtual void PassOn(KeypadId) {}                            // but not this one's, until it is pressed again
    virtual void Open(const KeySet& keys, Listening to) = 0;    // forgets old answers
    virtual void Close() = 0;                                   // drops what comes later
    virtual bool IsConnected() const = 0;
    virtual std::vector<KeyPress> Take() = 0;

    // Before a screen closes: what was pressed until now is still to come. It has when `HasAll`, unless the station
    // does not answer: then `IsConnected` is false until it has.
    virtual void CallLast() {}
    virtual bool HasAll() const { return true; }
};
