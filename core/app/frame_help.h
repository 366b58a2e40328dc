#pragma once
// Help topics of the main window and its commands.

#include "platform/window/help.h"

namespace topic {
inline constexpr uint32_t MainWindow = 8905000, UsingHelp = 8940002;
}

inline constexpr THelpContext frameHelp[] = {
    {.Topic = 8910000, .Menu = 24330},                                            // new
    {.Topic = 8910002, .Menu = 24332},                                            // close
    {.Topic = 8910010, .Menu = 24310},                                            // exit
    {.Topic = 8920001, .Menu = 32041},                                            // tool bar
    {.Topic = 8920002, .Menu = 32040},                                            // status line
    {.Topic = 8920010, .Menu = 783},                                              // blank the screen
    {.Topic = 8920011, .Menu = 943},                                              // show time
    {.Topic = 8930000, .Menu = 24361},                                            // cascade
    {.Topic = 8930001, .Menu = 24362},                                            // tile
    {.Topic = 8930002, .Menu = 24363},         {.Topic = 8930003, .Menu = 24365}, // close all
    {.Topic = 8940000, .Menu = 1063},                                             // contents
    {.Topic = 8940001, .Menu = 1064},                                             // on this window
    {.Topic = topic::UsingHelp, .Menu = 1066}, {.Topic = 8940010, .Menu = 1069},  // technical support
    {.Topic = 8940011, .Menu = 1072},                                             // release notes
    {.Topic = 8940012, .Menu = 1070},                                             // licence
};
