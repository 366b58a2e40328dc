#pragma once
// Works out who belongs to the choices of logical groups.

#include "app/group/data/logic/equation.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

class LogicEvaluator
{
public:
    explicit LogicEvaluator(size_t participants) : Count(participants) {}

    // Makes a group known by its membership words. Nobody is in a group that is not known.
    void SetGroup(int groupId, std::span<const int16_t> words);

    // Sets the bit of `choice` in the words of those for whom the equation holds, and clears it in the others. A faulty
    // equation holds for nobody.
    EquationFault EvaluateChoice(std::string_view equation, int choice, std::span<int16_t> words) const;

private:
    using People = std::vector<uint64_t>; // a bit each
    People MembersOf(const PrecedenceParser::Term& term) const;

    size_t Count;
    std::array<std::array<People, EquationOperand::HighestChoice + 1>, EquationOperand::HighestGroup + 1> Members;
};
