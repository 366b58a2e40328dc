#include "app/group/data/logic/equation.h"

namespace {

// Each bracket may double a text: the longest one that can be stored would grow to half a million characters.
constexpr size_t LongestWithoutBrackets = 16384;

bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}

bool HasNestedBrackets(std::string_view text)
{
    int depth = 0;
    for (char c : text) {
        depth += (c == '[') - (c == ']');
        if (depth > 1)
            return true;
    }
    return false;
}

// The term with which a text ends, whole brackets in it included.
std::string_view LastTerm(std::string_view text)
{
    bool inBracket = false;
    for (size_t i = text.size(); i-- > 0;) {
        if (text[i] == ']' || text[i] == '[')
            inBracket = text[i] == ']';
        else if (text[i] == '|' && !inBracket)
            return text.substr(i + 1);
    }
    return text;
}

} // namespace

EquationToken EquationParser::NextToken(EquationOperand& operand)
{
    if (Found != EquationFault::None)
        return EquationToken::Error;
    if (Position < Equation.size())
        return Last = Read(operand);
    if (Depth != 0)
        return Refuse(EquationFault::Brackets);
    if (Last != EquationToken::Operand && Last != EquationToken::Close)
        return Refuse(Equation.empty() ? EquationFault::Empty : EquationFault::OpenEnd);
    return EquationToken::End;
}

EquationToken EquationParser::Read(EquationOperand& operand)
{
    using enum EquationToken;
    const bool afterValue = Last == Operand || Last == Close;
    const char c = Equation[Position++];
    switch (c) {
    case '&':
        return afterValue ? And : Refuse(EquationFault::MisplacedOperator);
    case '|':
        return afterValue ? Or : Refuse(EquationFault::MisplacedOperator);
    case '~':
        return afterValue ? Refuse(EquationFault::MisplacedOperator) : Not;
    case '[':
        ++Depth;
        return afterValue ? Refuse(EquationFault::Brackets) : Open;
    case ']':
        return Last == Operand && --Depth >= 0 ? Close : Refuse(EquationFault::Brackets);
    }
    if (!IsDigit(c) || c == '0')
        return Refuse(EquationFault::BadCharacter);
    if (afterValue)
        return Refuse(EquationFault::MissingOperator);
    if (Position + 1 >= Equation.size() || Equation[Position] != ':' || !IsDigit(Equation[Position + 1]))
        return Refuse(EquationFault::CutOperand);
    operand = {c - '0', Equation[Position + 1] - '0'};
    Position += 2;
    return Operand;
}

EquationToken EquationParser::Refuse(EquationFault fault)
{
    Found = fault;
    return EquationToken::Error;
}

void EquationParser::Reset()
{
    Position = 0;
    Last = EquationToken::End;
    Depth = 0;
}

PrecedenceParser::PrecedenceParser(std::string_view text) : EquationParser(text)
{
    if (HasNestedBrackets(text))
        Refuse(EquationFault::NestedBrackets);
    EquationOperand operand;
    while (NextToken(operand) > EquationToken::End) {
    }
    if (Fault() == EquationFault::None)
        TurnNegatedBracketsRound();
    for (size_t open; Fault() == EquationFault::None && (open = Equation.rfind('[')) != Equation.npos;) {
        RemoveBracket(open);
        if (Equation.size() > LongestWithoutBrackets)
            Refuse(EquationFault::TooLarge);
    }
    Reset();
}

// ~[a&b|c] becomes [~a|~b]&[~c], and ~~a becomes a.
void PrecedenceParser::TurnNegatedBracketsRound()
{
    for (;;) {
        for (size_t twice; (twice = Equation.find("~~")) != Equation.npos;)
            Equation.erase(twice, 2);
        const size_t negation = Equation.find("~[");
        if (negation == Equation.npos)
            return;
        std::string turned = "[~";
        size_t i = negation + 2;
        for (; Equation[i] != ']'; ++i) {
            if (Equation[i] == '|')
                turned += "]&[~";
            else if (Equation[i] == '&')
                turned += "|~";
            else
                turned += Equation[i];
        }
        Equation.replace(negation, i - negation, turned);
    }
}

// Each term in the bracket gets what is joined to the bracket by AND, in front and behind.
void PrecedenceParser::RemoveBracket(size_t open)
{
    const size_t close = Equation.find(']', open);
    const std::string before = Equation.substr(0, open);
    const std::string content = Equation.substr(open + 1, close - open - 1);
    const std::string after = Equation.substr(close + 1);

    std::string between = after.substr(0, after.find('|')) + '|';
    if (before.ends_with('&'))
        between += LastTerm(before);

    Equation = before;
    for (char c : content)
        Equation += c == '|' ? std::string_view(between) : std::string_view(&c, 1);
    Equation += after;
}

std::vector<PrecedenceParser::Term> PrecedenceParser::Terms()
{
    std::vector<Term> terms(1);
    bool negated = false;
    EquationOperand operand;
    Reset();
    for (EquationToken token; (token = NextToken(operand)) != EquationToken::End;) {
        if (token == EquationToken::Error)
            return {};
        if (token == EquationToken::Operand)
            terms.back().push_back({operand, negated});
        else if (token == EquationToken::Or)
            terms.emplace_back();
        negated = token == EquationToken::Not;
    }
    return terms;
}
