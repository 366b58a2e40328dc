#pragma once
// Help topics of the main window's commands.

#include "platform/window/help.h"

inline constexpr uint32_t helpOnHelp = 8910900;

inline constexpr THelpContext frameHelp[] = {
    {.Topic = 8910000, .Menu = 24330},                                      // new
    {.Topic = 8910002, .Menu = 24332},                                      // close
    {.Topic = 8910010, .Menu = 24310},                                      // exit
    {.Topic = 8920000, .Menu = 32041},                                      // tool bar
    {.Topic = 8920001, .Menu = 32040},                                      // status line
    {.Topic = 8920010, .Menu = 783},                                        // blank the screen
    {.Topic = 8920011, .Menu = 943},                                        // show time
    {.Topic = 8920011, .Menu = 945},     {.Topic = 8930000, .Menu = 24361}, // the windows
    {.Topic = 8930000, .Menu = 24362},   {.Topic = 8930000, .Menu = 24363},
    {.Topic = 8930000, .Menu = 24365},   {.Topic = helpOnHelp, .Menu = 1063}, // help
    {.Topic = helpOnHelp, .Menu = 1064}, {.Topic = helpOnHelp, .Menu = 1066},
};
