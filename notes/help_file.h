#pragma once
// A file of help pages, in plain text:
//
//     page 8910000 "New document"
//     Opens an empty document in a window of its own.
//
//     - A line that begins with a dash is a point of a list.
//     See [Closing a document](8910002).
//
// A blank line parts two paragraphs. Help opens with the first page.

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct HelpPart
{
    std::string Text;
    uint32_t Topic = 0; // what a click opens; 0 for plain text
};

struct HelpParagraph
{
    bool Point = false; // of a list
    std::vector<HelpPart> Parts;
};

struct HelpPage
{
    uint32_t Topic = 0;
    std::string Title;
    std::vector<HelpParagraph> Paragraphs;
};

std::vector<HelpPage> ReadHelpPages(std::string_view text);
const HelpPage* FindPage(const std::vector<HelpPage>& pages, uint32_t topic);
