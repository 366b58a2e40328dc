#include "app/common/clipboard/record_clipboard.h"

#include "core/app/base_app.h"
#include "platform/window/clipboard.h"
#include "records/poll_kind.h"

#include <algorithm>
#include <cmath>

namespace text {
constexpr uint32_t NotTaken = 44001, Damaged = 44002;
}

namespace {

constexpr int highestKey = 10, mostLabels = 12, keyColours = 8;
constexpr int lowestAbstainMode = -1, highestAbstainMode = 2; // old sets have the lowest: nobody can abstain

bool Within(int value, int low, int high)
{
    return value >= low && value <= high;
}

bool HasSoundKeys(const tWCHOICE0x04_tag& choice)
{
    return Within(choice.ZeroKey, 0, 1) && Within(choice.HighestKey, 1 - choice.ZeroKey, highestKey) &&
           Within(choice.LabelCount, 0, mostLabels) &&
           Within(choice.AbstainMode, lowestAbstainMode, highestAbstainMode);
}

} // namespace

int BlockReader::Count()
{
    std::vector<int32_t> count;
    return Read(1, count) ? count[0] : -1;
}

bool PutOnClipboard(std::string_view format, const BlockWriter& block, std::string_view text)
{
    clipboard::Put(text, {{std::string(format), block.Bytes}});
    if (clipboard::HasData(format) && (text.empty() || clipboard::HasText()))
        return true;
    BaseApp->SysError(text::NotTaken);
    return false;
}

void TellDamagedClipboard()
{
    BaseApp->SysError(text::Damaged);
}

void TellNotStored(uint32_t message)
{
    BaseApp->SysError(message);
}

bool CanPaste(std::string_view format)
{
    return clipboard::HasData(format) || clipboard::HasText();
}

void AcceptPasted(tWSTEM0x01_tag& stem)
{
    stem.Id = stem.Order = -1;
    stem.Name.Close();
    stem.Text.Close();
}

bool AcceptPasted(tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt, std::span<const int16_t> kinds)
{
    choice.Id = choice.Order = -1;
    choice.Name.Close();
    choice.KeyLabels.Close();
    choice.BarLabels.Close();
    prompt.Text.Close();
    if (!Within(choice.Colour, 0, keyColours - 1))
        choice.Colour = 0;
    for (size_t band = 0; band < sizeof choice.BandLimits / sizeof(float); ++band)
        if (!std::isfinite(float(choice.BandLimits[band])))
            choice.BandLimits[band] = 0;
    return std::ranges::count(kinds, int16_t(choice.Kind)) > 0 && HasSoundKeys(choice);
}

bool AcceptPasted(tWQUESTION0x01_tag& question, std::span<const int16_t> kinds)
{
    question.Id = question.Order = -1;
    question.Name.Close();
    question.Kind = question.Choice.Kind;
    AcceptPasted(question.Stem);
    return AcceptPasted(question.Choice, question.Prompt, kinds);
}
