#pragma once

#include "core/richtext/rtf_codec.h"

#include <span>
#include <string>

// Turns a label into its bare characters; '\n' stands between its paragraphs.
class Rtf2Plain : private RtfCodec
{
public:
    [[nodiscard]] std::string Convert(std::string_view label);
    // Into a field of fixed size, cut to what fits before its closing zero. The label may lie in the same field.
    void Convert(std::span<char> field, std::string_view label);
    void ConvertField(std::span<char> field) { Convert(field, {field.data(), field.size()}); }

private:
    void PrintChar(char c) override { Result += c; }

    std::string Result;
};
