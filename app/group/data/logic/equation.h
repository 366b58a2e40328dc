#pragma once
// The equations that say who belongs to a choice of a logical group, as the logic file keeps them: "1:0&[2:1|~2:2]" is
// choice 0 of group 1 and, of group 2, choice 1 or not choice 2. Brackets have one level.

#include <string>
#include <string_view>
#include <vector>

enum class EquationToken
{
    Error,
    End, // also what stands before the first token
    And,
    Or,
    Not,
    Open,
    Close,
    Operand
};

enum class EquationFault
{
    None,
    Empty,      // nothing is defined yet
    CutOperand, // a group without its choice
    MisplacedOperator,
    Brackets,
    MissingOperator,
    BadCharacter,
    OpenEnd,
    NestedBrackets,
    TooLarge // once its brackets are multiplied out
};

// Group and choice have one digit each.
struct EquationOperand
{
    static constexpr int HighestGroup = 9, HighestChoice = 9;

    int Group = 0;  // its id, from 1
    int Choice = 0; // from 0

    std::string Text() const { return std::to_string(Group) + ':' + std::to_string(Choice); }
    bool operator==(const EquationOperand&) const = default;
};

class EquationParser
{
public:
    explicit EquationParser(std::string_view text) : Equation(text) {}

    // After a fault all tokens are `Error`.
    EquationToken NextToken(EquationOperand& operand);
    void Reset(); // to the first token

    const std::string& Text() const { return Equation; }
    EquationFault Fault() const { return Found; }

protected:
    EquationToken Refuse(EquationFault fault);

    std::string Equation;

private:
    EquationToken Read(EquationOperand& operand);

    size_t Position = 0;
    EquationToken Last = EquationToken::End;
    int Depth = 0;
    EquationFault Found = EquationFault::None;
};

// Checks an equation and multiplies its brackets out: what is left are terms with AND, joined by OR.
class PrecedenceParser : public EquationParser
{
public:
    explicit PrecedenceParser(std::string_view text);

    struct Factor
    {
        EquationOperand Operand;
        bool Negated = false;
    };
    using Term = std::vector<Factor>;
    std::vector<Term> Terms(); // none after a fault

private:
    void RemoveBracket(size_t open);
};
