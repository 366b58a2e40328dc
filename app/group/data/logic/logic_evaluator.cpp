/*
 * Evaluates equations for 64 people at a time, with a set of bits for the members of each choice.
 * Groups must be made known before an equation that names them is evaluated. The factors of a term
 * are intersected, the terms united, and the result is written back as one bit in each person's
 * word.
 */
#include "app/group/data/logic/logic_evaluator.h"

#include "info/datafiles/votes/group_slices.h"

#include <algorithm>
#include <bit>

namespace {

constexpr size_t Bits = 64;

size_t BlocksFor(size_t people)
{
    // Rounds up: 65 people need 2 blocks.
    return (people + Bits - 1) / Bits;
}

} // namespace

void LogicEvaluator::SetGroup(int groupId, std::span<const int16_t> words)
{
    // Operands have one digit, so a higher group could not be named, and the id is an index into
    // `Members`.
    if (groupId < 1 || groupId > EquationOperand::HighestGroup)
        return;
    auto& choices = Members[groupId];
    choices.fill(People(BlocksFor(Count)));
    // Clearing the lowest set bit each time visits just the choices a person has: bits 0101 give 0
    // and 2.
    for (size_t i = 0; i < std::min(words.size(), Count); ++i)
        for (unsigned bits = GroupsOfSlice(words[i]); bits; bits &= bits - 1)
            choices[std::countr_zero(bits)][i / Bits] |= uint64_t(1) << i % Bits;
}

LogicEvaluator::People LogicEvaluator::MembersOf(const PrecedenceParser::Term& term) const
{
    // Starts with everybody. Bits beyond the last person may stay set, but `EvaluateChoice` does
    // not read them.
    People all(BlocksFor(Count), ~uint64_t(0));
    for (const auto& [operand, negated] : term) {
        const People& members = Members[operand.Group][operand.Choice];
        for (size_t block = 0; block < all.size(); ++block) {
            // The sets of an unknown group are empty, so a negated operand of it holds for
            // everybody.
            const uint64_t inside = members.empty() ? 0 : members[block];
            all[block] &= negated ? ~inside : inside;
        }
    }
    return all;
}

EquationFault LogicEvaluator::EvaluateChoice(std::string_view equation, int choice, std::span<int16_t> words) const
{
    PrecedenceParser parser(equation);
    People any(BlocksFor(Count));
    for (const PrecedenceParser::Term& term : parser.Terms())
        std::ranges::transform(any, MembersOf(term), any.begin(), std::bit_or());

    for (size_t i = 0; i < std::min(words.size(), Count); ++i) {
        const unsigned holds = any[i / Bits] >> i % Bits & 1;
        // The other bits are kept, so the choices of a group can be evaluated one after another
        // into the same words.
        words[i] = int16_t((GroupsOfSlice(words[i]) & ~(1u << choice)) | holds << choice);
    }
    return parser.Fault();
}
