#pragma once
// What was voted on reads differently: collects the texts, and asks whether its votes shall count for the new words.

#include <string>
#include <string_view>

class TouchedVotes;

// The beginning of a text that can fill a page, to be named in a message.
std::string InOneLine(std::string_view text);

class NewWords
{
public:
    void Add(std::string_view before, std::string_view now); // plain texts
    std::string Text() const; // a line for each, with a line end before it; of many the first
    // The same for each item with votes. Asks the passwords of those, too.
    bool AreMeant(const TouchedVotes& votes, const std::string& whose) const;

private:
    std::string Lines;
};
