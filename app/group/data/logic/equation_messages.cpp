/*
 * Tells the user what is wrong with an equation, as a common opening followed by the text for the
 * fault. The faults are looked up in a table, and one without an entry brings no message.
 */
#include "app/group/data/logic/equation_messages.h"

#include "core/app/base_app.h"

namespace text {
constexpr uint32_t MisplacedOperator = 18818, UnevenBrackets = 18819, FaultyEquation = 18820, MissingOperator = 18821;
constexpr uint32_t BadCharacter = 18822, OpenEnd = 18823, NestedBrackets = 18824, EquationTooLarge = 45010;
} // namespace text

void ReportEquationFault(EquationFault fault)
{
    // `CutOperand` is left out as well as `None` and `Empty`, so an operand without its choice is
    // not reported.
    static constexpr std::pair<EquationFault, uint32_t> texts[] = {
        {EquationFault::MisplacedOperator, text::MisplacedOperator},
        {EquationFault::Brackets, text::UnevenBrackets},
        {EquationFault::MissingOperator, text::MissingOperator},
        {EquationFault::BadCharacter, text::BadCharacter},
        {EquationFault::OpenEnd, text::OpenEnd},
        {EquationFault::NestedBrackets, text::NestedBrackets},
        {EquationFault::TooLarge, text::EquationTooLarge},
    };
    for (const auto& [one, why] : texts)
        if (one == fault)
            BaseApp->UserInfo(GetString(text::FaultyEquation) + GetString(why));
}
