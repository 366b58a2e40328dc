/*
 * Holds an equation as a list of elements and lets it grow only by what may follow the last one. A
 * stored text is read with the plain parser, so its brackets stay as they were written. Each
 * addition is checked for order and for the length of the resulting text, and the latest one can
 * be taken back once.
 */
#include "app/group/data/logic/equation_draft.h"

#include "info/datafiles/tools/groups.h"

#include <algorithm>

using enum EquationToken;

namespace {

std::string TextOf(const EquationDraft::Element& element)
{
    switch (element.Token) {
    case And:
        return "&";
    case Or:
        return "|";
    case Not:
        return "~";
    case Open:
        return "[";
    case Close:
        return "]";
    default:
        return element.Operand.Text();
    }
}

} // namespace

EquationDraft::EquationDraft(std::string_view stored)
{
    EquationParser parser(stored);
    for (Element element; (element.Token = parser.NextToken(element.Operand)) > End;)
        Parts.push_back(element);
    Fault = parser.Fault();
    // The elements in front of the fault were already collected; none of them is kept.
    if (Fault != EquationFault::None)
        Parts.clear();
}

bool EquationDraft::Takes(EquationToken token) const
{
    switch (token) {
    case And:
    case Or:
        return EndsInValue();
    case Not:
        // Stricter than the parser, which lets a second NOT pass.
        return !EndsInValue() && Last() != Not;
    case Open:
        return !EndsInValue() && !HasOpenBracket();
    case Close:
        // The bracket must end in an operand, so it can be neither empty nor cut off behind an
        // operator.
        return Last() == Operand && HasOpenBracket();
    default:
        return token == Operand && !EndsInValue();
    }
}

bool EquationDraft::Add(const Element& element)
{
    if (!Takes(element.Token) || Text().size() + TextOf(element).size() > LongestEquation)
        return false;
    Parts.push_back(element);
    return Undoable = true;
}

void EquationDraft::Undo()
{
    // Clearing the flag makes a second call do nothing. Elements read from a stored text cannot be
    // undone, since only `Add` sets it.
    if (std::exchange(Undoable, false))
        Parts.pop_back();
}

std::string EquationDraft::Text() const
{
    std::string text;
    for (const Element& element : Parts)
        text += TextOf(element);
    return text;
}

bool EquationDraft::HasOpenBracket() const
{
    return std::ranges::count(Parts, Open, &Element::Token) > std::ranges::count(Parts, Close, &Element::Token);
}
