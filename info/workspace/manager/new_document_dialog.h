#pragma once

#include <span>

class TWindow;
struct TDocTemplate;

// Asks of which kind a new document shall be; null when it is cancelled.
const TDocTemplate* ChooseNewDocument(TWindow* parent, std::span<const TDocTemplate* const> templates);
