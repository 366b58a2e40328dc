#pragma once
// The plain text of a module, in statements: one a line, and what is indented further belongs to the line above.
//
//     dialog 1512 "Votes already exist"
//       combo 3579 "What shall happen to &them?" chars 40   # a comment
//       buttons ok cancel help
//
// A line that begins with a quote goes on with the text that ended the line before. In a text, \n begins a new line,
// \t is a tab, \" a quote and \\ a backslash.

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace resource {

struct Word
{
    enum class Kind
    {
        Name,
        Number,
        Text
    };
    Kind What = Kind::Name;
    std::string Text; // a name as written; a text in the system's characters
    uint32_t Number = 0;
};

struct Statement
{
    int Line = 0;
    std::vector<Word> Words;
    std::vector<Statement> Below;
};

// Takes what is wrong with a resource and the line where.
using Faults = std::function<void(int line, const std::string& what)>;

// Reads the lines of one block, the first of which stands at the margin. What is wrong is reported and left out.
Statement ReadBlock(std::string_view text, int firstLine, const Faults& faults);

// Takes the words of a statement one after the other.
class WordReader
{
public:
    WordReader(const Statement& statement, const Faults& faults) : From(statement), Report(faults) {}

    bool AtEnd() const { return Next >= From.Words.size(); }
    std::optional<std::string> Name(); // none when the next word is of another kind
    std::optional<uint32_t> Number();
    std::optional<std::string> Text();
    uint32_t NeedNumber(std::string_view whatFor); // reports when there is none, and answers 0
    std::string NeedText(std::string_view whatFor);
    void Fault(const std::string& what) const { Report(From.Line, what); }
    void NeedEnd();

private:
    const Word* Take(Word::Kind kind);
    const Statement& From;
    const Faults& Report;
    size_t Next = 0;
};

} // namespace resource
