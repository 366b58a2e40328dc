#pragma once
// What was voted on reads differently: collects the texts, and asks whether its votes shall count for the new words.

#include <string>
#include <string_view>

// The beginning of a text that can fill a page, to be named in a message.
std::string InOneLine(std::string_view text);

class NewWords
{
public:
    void Add(std::string_view before, std::string_view now); // plain texts
    std::string Text() const;                      // a line for each, with a line end before it; of many the first
    bool AreMeant(const std::string& whose) const; // the same for each item with votes

private:
    std::string Lines;
};
