#include "core/app/cmd_line.h"

ZTCmdLine::ZTCmdLine(std::string_view line, bool quotes) : Line(line)
{
    if (!quotes)
        return;
    Line.clear();
    bool inside = false;
    for (char c : line) {
        if (c == '"')
            inside = !inside;
        else
            Line += c == ' ' && !inside ? '\t' : c;
    }
}

void ZTCmdLine::Reset()
{
    Next = 0;
    Current = Kind::Begin;
    Text.clear();
}

ZTCmdLine::Kind ZTCmdLine::NextToken()
{
    auto skipBlanks = [this] { Next = std::min(Line.find_first_not_of(" \t", Next), Line.size()); };
    Text.clear();
    skipBlanks();
    if (Current == Kind::End || Next == Line.size())
        return Current = Kind::End;

    char first = Line[Next];
    Current = first == '-' || first == '/' ? Kind::Switch : first == '=' ? Kind::Value : Kind::Word;
    if (Current != Kind::Word)
        ++Next;
    skipBlanks();
    size_t end = std::min(Line.find_first_of("=/\t", Next), Line.size());
    Text = Line.substr(Next, end - Next);
    Next = end;
    return Current;
}

std::string JoinArguments(const std::vector<std::string>& arguments)
{
    std::string line;
    for (const std::string& argument : arguments) {
        if (!line.empty())
            line += ' ';
        line += argument.find(' ') == std::string::npos ? argument : '"' + argument + '"';
    }
    return line;
}
