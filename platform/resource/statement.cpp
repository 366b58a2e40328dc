/*
 * Parses indented plain text into a tree of statements and lets callers take a statement's words
 * by kind. ReadBlock has SplitLines cut the text into lines, where LineParser makes the words and
 * a line that begins with a text may join the one before; Nest then builds the tree from the
 * indents. WordReader walks the words of one finished statement. Faults go to the caller's
 * function with a line number, and reading carries on after them.
 */
#include "platform/resource/statement.h"

#include "platform/host/text.h"

#include <charconv>

namespace resource {

namespace {

constexpr std::string_view Blanks = " \t\r";

// The words of one line.
class LineParser
{
public:
    LineParser(std::string_view line, const std::function<void(const std::string&)>& fault) : Rest(line), Fault(fault)
    {
    }

    std::vector<Word> Words()
    {
        std::vector<Word> words;
        // Each turn uses up at least one character: SkipBlanks stops at something that is neither
        // blank nor #, and a quote goes to Quoted.
        while (SkipBlanks())
            words.push_back(Rest.front() == '"' ? Quoted() : Plain());
        return words;
    }

private:
    bool SkipBlanks()
    {
        // With blanks alone the search answers npos, which min cuts down to the length that
        // remove_prefix allows.
        Rest.remove_prefix(std::min(Rest.find_first_not_of(Blanks), Rest.size()));
        return !Rest.empty() && Rest.front() != '#';
    }

    Word Plain()
    {
        std::string_view word = Rest.substr(0, Rest.find_first_of(" \t\r\"#"));
        Rest.remove_prefix(word.size());

        uint32_t number = 0;
        auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
        // A number must fill the word and fit 32 bits: 40 is a Number, but 4x, -1 and 4294967296
        // are Names.
        bool whole = error == std::errc() && end == word.data() + word.size();
        return {whole ? Word::Kind::Number : Word::Kind::Name, std::string(word), number};
    }

    Word Quoted()
    {
        std::string utf8;
        Rest.remove_prefix(1);
        while (!Rest.empty() && Rest.front() != '"') {
            char c = Rest.front();
            Rest.remove_prefix(1);
            utf8 += c == '\\' ? Escaped() : c;
        }
        if (Rest.empty())
            Fault("the text has no closing quote");
        else
            Rest.remove_prefix(1);

        std::string text = host::FromUtf8(utf8);
        // A character that the system's set lacks does not come back the same from the round trip.
        if (host::ToUtf8(text) != utf8)
            Fault("the text holds a character that Windows-1252 lacks");
        return {Word::Kind::Text, text, 0};
    }

    char Escaped()
    {
        // A backslash that ends the line stands for itself; Quoted then reports the missing quote.
        if (Rest.empty())
            return '\\';
        char c = Rest.front();
        Rest.remove_prefix(1);
        switch (c) {
        case 'n':
            return '\n';
        case 't':
            return '\t';
        case '"':
        case '\\':
            return c;
        default:
            Fault(std::string("\\") + c + " means nothing in a text");
            return c;
        }
    }

    std::string_view Rest;
    const std::function<void(const std::string&)>& Fault;
};

struct Line
{
    int Number;
    size_t Indent;
    std::vector<Word> Words;
};

bool GoesOn(const Line& line, const std::vector<Line>& before)
{
    return line.Words.front().What == Word::Kind::Text && !before.empty() && !before.back().Words.empty() &&
           before.back().Words.back().What == Word::Kind::Text;
}

std::vector<Line> SplitLines(std::string_view text, int number, const Faults& faults)
{
    std::vector<Line> lines;
    for (; !text.empty(); number++) {
        std::string_view one = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(one.size() + 1, text.size()));

        std::function<void(const std::string&)> fault = [&](const std::string& what) { faults(number, what); };
        Line line{number, one.find_first_not_of(Blanks), LineParser(one, fault).Words()};
        if (line.Words.empty())
            continue;
        if (GoesOn(line, lines)) {
            // After item 5 "a", the line "b" key F5 gives the words item, 5, "ab", key, F5, under
            // the first line's number and indent.
            lines.back().Words.back().Text += line.Words.front().Text;
            lines.back().Words.insert(lines.back().Words.end(), line.Words.begin() + 1, line.Words.end());
        } else
            lines.push_back(std::move(line));
    }
    return lines;
}

// Takes the line at `next` and all that is indented further.
Statement Nest(std::vector<Line>& lines, size_t& next, const Faults& faults)
{
    // The reference stays good through the recursion, since lines does not grow here.
    Line& head = lines[next++];
    Statement statement{head.Number, std::move(head.Words), {}};
    size_t inner = next < lines.size() ? lines[next].Indent : 0;
    while (next < lines.size() && lines[next].Indent > head.Indent) {
        // The first line below sets the indent. With a head at 0 and lines at 4, 4 and 2, the
        // third is reported but still kept as a child.
        if (lines[next].Indent != inner)
            faults(lines[next].Number, "is indented unlike its neighbours");
        statement.Below.push_back(Nest(lines, next, faults));
    }
    return statement;
}

} // namespace

Statement ReadBlock(std::string_view text, int firstLine, const Faults& faults)
{
    std::vector<Line> lines = SplitLines(text, firstLine, faults);
    size_t next = 0;
    return lines.empty() ? Statement{firstLine, {}, {}} : Nest(lines, next, faults);
}

const Word* WordReader::Take(Word::Kind kind)
{
    // Steps on only when the kind fits, so a caller can try Name and then Number on the same word.
    return !AtEnd() && From.Words[Next].What == kind ? &From.Words[Next++] : nullptr;
}

std::optional<std::string> WordReader::Name()
{
    const Word* word = Take(Word::Kind::Name);
    return word ? std::optional(word->Text) : std::nullopt;
}

std::optional<uint32_t> WordReader::Number()
{
    const Word* word = Take(Word::Kind::Number);
    return word ? std::optional(word->Number) : std::nullopt;
}

std::optional<std::string> WordReader::Text()
{
    const Word* word = Take(Word::Kind::Text);
    return word ? std::optional(word->Text) : std::nullopt;
}

uint32_t WordReader::NeedNumber(std::string_view whatFor)
{
    std::optional<uint32_t> number = Number();
    // A word of another kind is not used up, so NeedEnd can report it too.
    if (!number)
        Fault(std::string(whatFor) + " needs a number");
    return number.value_or(0);
}

std::string WordReader::NeedText(std::string_view whatFor)
{
    std::optional<std::string> text = Text();
    if (!text)
        Fault(std::string(whatFor) + " needs a text");
    return text.value_or("");
}

void WordReader::NeedEnd()
{
    if (!AtEnd())
        Fault("\"" + From.Words[Next].Text + "\" has no meaning here");
}

} // namespace resource
