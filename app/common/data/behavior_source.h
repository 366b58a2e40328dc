#pragma once
// What a behaviour sheet needs of a tool, whichever record that has.

#include "records/look_feel.h"

#include <cstddef>
#include <functional>
#include <span>

class ToolSetDoc;
class TWindow;

struct BehaviorSource
{
    ToolSetDoc& Document;
    std::span<std::byte> Record; // the document's own
    std::function<bool()> Save;  // that, with the document's look and feel; tells a failure
    // Loads the sheet's copies of both records from a template, or keeps them as one.
    std::function<bool(TWindow& parent, std::span<std::byte> copy, tWMTGLOOKFEEL0x05_tag& look)> Template;
};
