#pragma once
// The colours that the desktop gives to windows and controls.

#include "platform/draw/geometry.h"

enum class SystemColor
{
    Window, // of lists, edits and documents
    WindowText,
    GrayText, // of what is disabled
    Highlight,
    HighlightText,
    Face, // of dialogs, bars and buttons
    FaceText,
    Light, // edges, from bright to dark
    Shadow,
    DarkShadow,
    Workspace // behind the document windows
};

TColor ColorOf(SystemColor which);
