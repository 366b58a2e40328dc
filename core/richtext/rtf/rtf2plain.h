#pragma once

#include "core/richtext/rtf/rtf_codec.h"

#include <string>

// Turns a label into its bare characters; '\n' stands between its paragraphs.
class Rtf2Plain : private RtfCodec
{
public:
    [[nodiscard]] std::string Convert(std::string_view label)
    {
        Result.clear();
        Parse(label);
        return std::move(Result);
    }

private:
    void PrintChar(char c) override { Result += c; }

    std::string Result;
};
