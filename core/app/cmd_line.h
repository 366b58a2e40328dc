#pragma once
// What a program is started with: switches after "-" or "/", their values after "=", double quotes around blanks.

#include <string>
#include <string_view>
#include <vector>

class ZTCmdLine
{
public:
    enum class Kind
    {
        Begin = 0,
        Word = 1,
        Switch = 2,
        Value = 3,
        End = 4
    };

    // `quotes`: the line may hold some; blanks between them belong to a word.
    explicit ZTCmdLine(std::string_view line, bool quotes = true);

    Kind NextToken();
    const std::string& Token() const { return Text; }
    void Reset();

private:
    std::string Line; // tabs part the words
    size_t Next = 0;
    Kind Current = Kind::Begin;
    std::string Text;
};

// The line as one person would type it, from arguments that the shell has already taken apart.
std::string JoinArguments(const std::vector<std::string>& arguments);
