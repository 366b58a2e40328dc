#pragma once
// An equation while a person puts it together, element by element. Only what may follow can be added.

#include "app/group/data/logic/equation.h"

class EquationDraft
{
public:
    struct Element
    {
        EquationToken Token;
        EquationOperand Operand = {};
    };

    EquationDraft() = default;
    explicit EquationDraft(std::string_view stored); // a faulty one gives an empty draft, and `Fault`

    bool Takes(EquationToken token) const;
    bool Add(const Element& element);         // false also when the text would be too long to be stored
    bool CanUndo() const { return Undoable; } // the last element, once
    void Undo();

    const std::vector<Element>& Elements() const { return Parts; }
    std::string Text() const;
    bool HasOpenBracket() const;
    bool EndsInOperator() const { return !Parts.empty() && !EndsInValue(); }

    EquationFault Fault = EquationFault::None;

private:
    EquationToken Last() const { return Parts.empty() ? EquationToken::End : Parts.back().Token; }
    bool EndsInValue() const { return Last() == EquationToken::Operand || Last() == EquationToken::Close; }

    std::vector<Element> Parts;
    bool Undoable = false;
};
