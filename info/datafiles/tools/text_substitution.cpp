/*
 * Builds lists of placeholders with their replacements and puts them into labels, which may be
 * formatted as RTF. Variables and Keys make the lists, Filled applies one to a label, and Plain
 * and FromPlain convert between RTF and plain text. The templates of the header run these over the
 * labels of a record.
 */
#include "info/datafiles/tools/text_substitution.h"

#include "core/richtext/rtf/label_writer.h"
#include "core/richtext/rtf/rtf2plain.h"
#include "core/richtext/rtf/rtf_variables.h"
#include "core/util/meeting/compare_labels.h"
#include "core/util/meeting/open_meeting.h"

namespace labels {

std::vector<Placeholder> Variables()
{
    std::vector<Placeholder> all;
    // The size before the addition gives the number, so the first variable is "@v1@".
    for (const tWVARIABLE_tag& variable : _MtgVariables.Variables)
        all.push_back({"@v" + std::to_string(all.size() + 1) + "@", variable.Value.Str()});
    return all;
}

std::vector<Placeholder> Keys(const tWCHOICE0x04_tag& choice)
{
    // The lowest key is 0 when ZeroKey is 1, and 1 when it is 0.
    std::vector<Placeholder> all = {{"@l@", std::to_string(1 - choice.ZeroKey)},
                                    {"@h@", std::to_string(choice.HighestKey)}};
    for (int key = 0; key <= 10; ++key) {
        std::string number = std::to_string(key);
        all.push_back({"@" + number + "@", number});
        all.push_back({"@hide" + number + "@", ""});
    }
    return all;
}

std::string Filled(std::string_view label, size_t fieldSize, const std::vector<Placeholder>& placeholders)
{
    if (label.find('@') == std::string_view::npos)
        return std::string(label);
    if (size_t side = label.find(_CompareSep); side != std::string_view::npos) { // each side is a label of its own
        std::string_view first = label.substr(0, side), second = label.substr(side + _CompareSep.size());
        // The first side has no separator left; the second may have more, which the recursion
        // splits in turn.
        return Filled(first, fieldSize, placeholders).append(_CompareSep) + Filled(second, fieldSize, placeholders);
    }
    RtfVariables text;
    text.SetTextFormatted(label);
    bool changed = false;
    for (const Placeholder& placeholder : placeholders)
        changed |= text.ReplaceAll(placeholder.Find, placeholder.By, false);
    return changed ? text.GetTextFormatted(fieldSize) : std::string(label);
}

std::string Plain(std::string_view label)
{
    return Rtf2Plain().Convert(label);
}

std::string FromPlain(std::string_view plain, size_t fieldSize)
{
    return FitPlainText(plain, fieldSize).Text;
}

} // namespace labels
