#pragma once
// Moves the focus among the children of a window that the Tab key reaches, in their order, and round again.

#include "platform/window/window.h"

// Null when there is none.
TWindow* GetFirstTabStop(const TWindow& parent);
TWindow* GetLastTabStop(const TWindow& parent);
TWindow* GetNextTabStop(const TWindow& child);
TWindow* GetPreviousTabStop(const TWindow& child);

// False when there is no other to move to.
bool SetFocusToFirstTabStop(const TWindow& parent);
bool SetFocusToLastTabStop(const TWindow& parent);
bool SetFocusToNextTabStop(const TWindow& child);
bool SetFocusToPreviousTabStop(const TWindow& child);
