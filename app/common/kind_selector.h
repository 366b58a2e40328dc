#pragma once
// Asks of what kind a new question, group or criterion shall be. Each tool has a template of its own.

#include <cstdint>
#include <span>

class TWindow;

struct KindButton
{
    int16_t Kind; // a `pollkind`
    uint32_t Control, Topic;
};

// `kind` goes in and out; one that no button has begins on the first. True for OK.
bool RunKindSelector(TWindow* parent, uint32_t dialog, uint32_t topic, std::span<const KindButton> buttons,
                     int16_t& kind);
