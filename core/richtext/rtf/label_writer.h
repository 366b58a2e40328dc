#pragma once
// Writes a text, or a part of it, as it is stored and put on the clipboard.

#include "core/richtext/edit_locks.h"
#include "core/richtext/rich_text.h"

std::string WriteLabel(const RichText& text, TextRange range, const EdtExportLocks& locks = {});

// Without any formatting, as labels are stored that never had any.
std::string WritePlainLabel(const RichText& text);

// For a field of a record. A label that is too long for it loses first what readers do not need, then its end.
struct FittedLabel
{
    std::string Text;
    int Characters = 0; // of the text; fewer than it has when its end is missing
};
FittedLabel FitLabel(const RichText& text, size_t fieldSize);
// Plain text as a label that reads the same, braces and backslashes too. Line feeds part its paragraphs.
FittedLabel FitPlainText(std::string_view plain, size_t fieldSize);
