/*
 * Checks equations token by token and turns them into terms of AND that are joined by OR. The base
 * parser judges each token by the one before it and keeps the first fault for good, so a faulty
 * equation yields nothing but errors from then on. The derived parser walks through the whole text
 * once in its constructor, then rewrites it bracket by bracket and rewinds. `Terms` therefore
 * reads a text without brackets.
 */
#include "app/group/data/logic/equation.h"

namespace {

// Each bracket may double a text: the longest one that can be stored would grow to half a million characters.
constexpr size_t LongestWithoutBrackets = 16384;

bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}

// Needed besides the token check, which would accept "[[1:0]&2:1]": each bracket there follows a
// permitted token and the depth ends at 0.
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

// NOT before a bracket negates each operand and keeps AND and OR. That is not what logic teaches, but stored equations
// were written with it in mind.
std::string EachOperandNegated(std::string_view content)
{
    std::string negated;
    // A character before a colon is the group of an operand. A NOT that already stands there is
    // taken away instead of doubled: "1:0&~2:1" becomes "~1:0&2:1".
    for (size_t i = 0; i < content.size(); ++i) {
        const bool beginsOperand = i + 1 < content.size() && content[i + 1] == ':';
        if (beginsOperand && negated.ends_with('~'))
            negated.pop_back();
        else if (beginsOperand)
            negated += '~';
        negated += content[i];
    }
    return negated;
}

// The term with which a text ends, whole brackets in it included.
std::string_view LastTerm(std::string_view text)
{
    // Going backwards, a closing bracket is met first, and an OR inside it does not end the term:
    // "1:0|[2:1|2:2]&" gives "[2:1|2:2]&", with its operator.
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
    // The text is used up. An open bracket is reported before an unfinished end, so "[1:0&" counts
    // as a bracket fault.
    if (Depth != 0)
        return Refuse(EquationFault::Brackets);
    if (Last != EquationToken::Operand && Last != EquationToken::Close)
        return Refuse(Equation.empty() ? EquationFault::Empty : EquationFault::OpenEnd);
    return EquationToken::End;
}

EquationToken EquationParser::Read(EquationOperand& operand)
{
    using enum EquationToken;
    // A value is complete after an operand or a closing bracket: an operator must follow a value,
    // and an operand, a NOT or an opening bracket must not.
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
        // The depth is lowered only behind an operand, so "[]" and "[1:0&]" are refused, as is a
        // bracket that was never opened.
        return Last == Operand && --Depth >= 0 ? Close : Refuse(EquationFault::Brackets);
    }
    // Groups count from 1, so an operand cannot begin with 0. This also catches the second digit
    // of a choice: "1:10" is read as 1:1 and then fails at the 0.
    if (!IsDigit(c) || c == '0')
        return Refuse(EquationFault::BadCharacter);
    if (afterValue)
        return Refuse(EquationFault::MissingOperator);
    // `Position` is already behind the group digit; a colon and one digit must follow. A group of
    // two digits, as in "12:1", ends here too.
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

// The fault stays: a refused equation cannot be read again from the start.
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
    // `Error` and `End` are the lowest tokens, so the walk stops at either. It is made only to
    // find faults before the text is rewritten.
    while (NextToken(operand) > EquationToken::End) {
    }
    // The last bracket goes first, so the text behind it has none, and `RemoveBracket` can take
    // the next OR there as the end of the term.
    for (size_t open; Fault() == EquationFault::None && (open = Equation.rfind('[')) != Equation.npos;) {
        RemoveBracket(open);
        if (Equation.size() > LongestWithoutBrackets)
            Refuse(EquationFault::TooLarge);
    }
    Reset();
}

// Each term in the bracket gets what is joined to the bracket by AND, in front and behind.
void PrecedenceParser::RemoveBracket(size_t open)
{
    const size_t close = Equation.find(']', open);
    std::string before = Equation.substr(0, open);
    std::string content = Equation.substr(open + 1, close - open - 1);
    const std::string after = Equation.substr(close + 1);

    // What replaces each OR of the bracket: the rest of the term behind it, the OR, and the start
    // of the term again. "1:0&[2:1|2:2]&3:0" has "&3:0|1:0&" here and becomes
    // "1:0&2:1&3:0|1:0&2:2&3:0".
    std::string between = after.substr(0, after.find('|')) + '|';
    if (before.ends_with('~')) {
        before.pop_back();
        content = EachOperandNegated(content);
    } else if (before.ends_with('&')) {
        // The start of the term may hold earlier brackets, which are copied whole and removed in
        // later rounds: "[1:0|1:1]&[2:0|2:1]" first becomes "[1:0|1:1]&2:0|[1:0|1:1]&2:1".
        between += LastTerm(before);
    }

    Equation = before;
    for (char c : content)
        Equation += c == '|' ? std::string_view(between) : std::string_view(&c, 1);
    Equation += after;
}

std::vector<PrecedenceParser::Term> PrecedenceParser::Terms()
{
    std::vector<Term> terms;
    Term term;
    bool holdsNever = false;
    int negations = 0;
    EquationOperand operand;
    Reset();
    for (EquationToken token; (token = NextToken(operand)) != EquationToken::Error;) {
        if (token == EquationToken::Not) {
            ++negations;
        } else if (token == EquationToken::Operand) {
            // An operand behind two NOTs counts for nothing; a term that begins with one takes in nobody.
            if (negations <= 1)
                term.push_back({operand, negations == 1});
            // The term is still empty only if its first operand was skipped: "~~1:0&2:0" is
            // dropped as a whole, while "2:0&~~1:0" is left as "2:0".
            holdsNever = holdsNever || term.empty();
            negations = 0;
        } else if (token != EquationToken::And) {
            // An OR or the end closes the term.
            if (!holdsNever)
                terms.push_back(term);
            if (token == EquationToken::End)
                return terms;
            term.clear();
            holdsNever = false;
        }
    }
    return {};
}
