#pragma once
// Fills in the placeholders of a label and leaves its formatting as it is.

#include "core/richtext/rich_text.h"
#include "core/richtext/rtf/rtf_codec.h"

class RtfVariables
{
public:
    RtfError SetTextFormatted(std::string_view label);
    // In the form in which it came: with RTF or without. For a field of `size` bytes; what does not fit is cut.
    std::string GetTextFormatted(size_t size = std::string::npos) const;
    bool ReplaceAll(std::string_view find, std::string_view by, bool matchCase);

private:
    RichText Text;
    bool IsRtf = false;
};
