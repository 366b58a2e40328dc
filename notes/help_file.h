#pragma once
// A file of help pages, in plain text:
//
//     page 8219000 "Choosing a colour"
//     Click the colour that you want, then OK.
//
//     - A line that begins with a dash is a point of a list.
//     See [Showing a meeting](8920011).
//
//     item 8120127 "Change"
//     Lets you mix the chosen colour anew.
//
// A blank line parts two paragraphs. An item explains one control or command of the page above it: help for that
// control shows the item alone, and the page shows all its items below its text. The first page of a file is its
// title page.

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

struct HelpText
{
    uint32_t Topic = 0;
    std::string Title;
    std::vector<HelpParagraph> Paragraphs;
};

struct HelpPage : HelpText
{
    std::vector<HelpText> Items;
    const HelpText* Find(uint32_t topic) const; // the page itself or one of its items
};
using HelpBook = std::vector<HelpPage>; // of one file

HelpBook ReadHelpBook(std::string_view text);
const HelpPage* FindPage(const HelpBook& book, uint32_t topic); // that tells about it; null when none does
