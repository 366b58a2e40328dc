/*
 * Reads a label into characters and formats, replaces in the characters, and writes RTF back only
 * if RTF was read.
 */
#include "core/richtext/rtf/rtf_variables.h"

#include "core/richtext/rtf/label_reader.h"
#include "core/richtext/rtf/label_writer.h"

RtfError RtfVariables::SetTextFormatted(std::string_view label)
{
    Text.Default = {};
    LabelReader reader(Text, {.Style = false, .FirstFont = false, .FirstColor = false});
    RtfError error = reader.SetTextFormatted(label);
    IsRtf = reader.IsRtf();
    if (Text.Length() > 0)
        Text.Default = reader.FirstFormat();
    return error;
}

std::string RtfVariables::GetTextFormatted(size_t size) const
{
    // Cutting RTF by bytes could leave a group open. Plain text for a field of 80 bytes keeps 79,
    // one being left for the closing zero.
    return IsRtf ? FitLabel(Text, size).Text : WritePlainLabel(Text).substr(0, size - 1);
}

bool RtfVariables::ReplaceAll(std::string_view find, std::string_view by, bool matchCase)
{
    return Text.ReplaceAll({.Text = find, .MatchCase = matchCase}, by);
}
