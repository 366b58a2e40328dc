#include "basestation/BrixRemVB.h"

#include <algorithm>
#include <limits>

Base19Button BrixBase;

namespace {

enum SpontaneousQuestion
{
    MultipleChoiceQuestion = 0,
    TrueFalseQuestion = 1,
    NumberQuestion = 2
};

CResponseLine& Line()
{
    return BrixBase.Responses();
}

RESP_DATA Front()
{
    return Line().QuePeekFrontData();
}

RESP_DATA Of(int remote)
{
    RESP_DATA answer;
    Line().GetData(remote, answer);
    return answer;
}

int TimeOf(int remote)
{
    const RESP_DATA answer = Of(remote);
    return answer.Keys.empty() ? -1 : answer.Time;
}

bool GetKeys(int remote, int size, char* keys, int* count)
{
    std::vector<uint8_t> codes;
    const bool answered = BrixBase.GetArray(remote, codes);
    *count = std::clamp<int>(codes.size(), 0, std::max(size, 0));
    std::transform(codes.begin(), codes.begin() + *count, keys, KeyCodeToChar);
    return answered;
}

// As much as fits before the terminating zero.
void CopyText(const std::string& text, int size, char* to)
{
    if (size > 0)
        to[text.copy(to, size - 1)] = 0;
}

bool CopyNumber(const RESP_DATA& answer, int size, char* to)
{
    if (answer.Keys.empty())
        return false;
    CopyText(ReadNumber(answer.Keys).Text, size, to);
    return true;
}

RESP_DATA WithoutFirstKey(RESP_DATA answer)
{
    if (!answer.Keys.empty())
        answer.Keys.erase(answer.Keys.begin());
    return answer;
}

int ChangeNumber(const RESP_DATA& answer)
{
    using Limits = std::numeric_limits<int>;
    if (answer.Keys.empty())
        return -1;
    return std::clamp<double>(ReadNumber(WithoutFirstKey(answer).Keys).Value, Limits::min(), Limits::max());
}

void CopyCounts(int size, int* counts)
{
    const auto found = Line().GetNumMCAnswers();
    std::copy_n(found.begin(), std::clamp<int>(size, 0, found.size()), counts);
}

const RESP_DATA& Teacher()
{
    return BrixBase.GetTeacherResponse();
}

char TeacherButton()
{
    return Teacher().Keys.size() == 1 ? KeyCodeToChar(Teacher().FirstKey()) : 0;
}

RESP_DATA Spontaneous()
{
    return WithoutFirstKey(Teacher());
}

bool IsSpontaneousQuestion()
{
    const std::vector<uint8_t> keys = Spontaneous().Keys;
    const auto isNoAnswer = [](uint8_t key) {
        return key == FirstButton || key == ChangeKey || key == HelpKey || key == ClearKey;
    };
    return Teacher().FirstKey() == HelpKey && !keys.empty() && std::ranges::none_of(keys, isNoAnswer);
}

int SpontaneousType()
{
    const std::vector<uint8_t> keys = Spontaneous().Keys;
    if (keys.size() != 1)
        return NumberQuestion;
    if (KeyCodeToTruth(keys[0], 'T', 'F'))
        return TrueFalseQuestion;
    return KeyCodeToChoice(keys[0]) ? MultipleChoiceQuestion : NumberQuestion;
}

bool SpontaneousIsTrue()
{
    return TF_VAL(Spontaneous().FirstKey()) == TF_VAL::True;
}

} // namespace

#define BX_FUNCTION(result, name, parameters, ...)                                                                     \
    result name parameters                                                                                             \
    {                                                                                                                  \
        return __VA_ARGS__;                                                                                            \
    }
#include "basestation/functions.inc"
#undef BX_FUNCTION
