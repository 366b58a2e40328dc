#pragma once
// The colours and fonts of a look and feel as people know them: by their names, and by the screen that shows them.

#include <cstdint>
#include <string>
#include <vector>

enum class ElementKind
{
    Colour,
    Font
};

struct LookScreen
{
    uint32_t Caption; // a text
    std::vector<uint8_t> Elements;
};

// What a tool shows; with tool::None all of the meeting.
std::vector<LookScreen> ScreensOf(ElementKind kind, int tool);

int CountOf(ElementKind kind);
std::string NameOf(ElementKind kind, int element); // empty for one that no screen uses
bool MayJoinCluster(ElementKind kind, int element);
