/*
 * Sorts incoming answers into one of two queues by whether the penalty period is still running,
 * and hands them out from the front, the early ones once the other queue is empty. Three bit masks
 * go along with the queues: putting an entry sets the bit of its remote in each, taking out its
 * last entry clears the one in Current, Update clears New, and a flush clears them all. A reader
 * takes the answer before the remote, since QueGetNum drops the entry with whatever it still
 * holds.
 */
#include "basestation/response_line.h"

#include "platform/host/clock.h"

#include <algorithm>

static constexpr size_t TextLength = 80;

bool CResponseLine::InPenalty() const
{
    return host::Milliseconds() < PenaltyEnd;
}

bool CResponseLine::HasRoom() const
{
    // Asks about the queue that QuePutNum would choose at this moment.
    return (InPenalty() ? Early : Responses).size() < MaxEntries;
}

bool CResponseLine::Put(Queue& queue, int remote, std::optional<RESP_DATA> answer)
{
    // Comes before any change, so that a refused answer leaves no trace in the masks or flags.
    if (queue.size() >= MaxEntries)
        return false;
    queue.push_back({remote, std::move(answer)});
    for (BitMask* mask : {&All, &Current, &New})
        mask->Set(remote - 1);
    Changed = AnyNew = true;
    return true;
}

bool CResponseLine::QuePutNum(int remote, std::optional<RESP_DATA> answer)
{
    if (answer)
        answer->Time = ResponseTime();
    if (InPenalty())
        return PenaltyPut(remote, std::move(answer));
    // The first answer in an empty queue brings the name up; early answers leave that setting
    // alone.
    if (Responses.empty())
        ShowName = true;
    return Put(Responses, remote, std::move(answer));
}

bool CResponseLine::PenaltyPut(int remote, std::optional<RESP_DATA> answer)
{
    return Put(Early, remote, std::move(answer));
}

const CResponseLine::Entry* CResponseLine::Front() const
{
    const Queue& queue = Responses.empty() ? Early : Responses;
    return queue.empty() ? nullptr : &queue.front();
}

int CResponseLine::QuePeekFront() const
{
    const Entry* front = Front();
    return front ? front->Remote : -1;
}

int CResponseLine::QueGetNum()
{
    const int remote = QuePeekFront();
    if (remote < 0)
        return remote;
    (Responses.empty() ? Early : Responses).pop_front();
    Changed = true;
    // Must follow the removal, or Leave would still find this very entry and keep the bit.
    Leave(remote);
    return remote;
}

bool CResponseLine::HasData() const
{
    const Entry* front = Front();
    return front && front->Answer;
}

RESP_DATA CResponseLine::QuePeekFrontData() const
{
    return HasData() ? *Front()->Answer : RESP_DATA{};
}

// Copies the answer before dropping it from its entry. A second call gives an answer without keys,
// while QuePeekFront still names the remote.
RESP_DATA CResponseLine::QueGetData()
{
    RESP_DATA answer = QuePeekFrontData();
    if (HasData())
        (Responses.empty() ? Early : Responses).front().Answer.reset();
    return answer;
}

bool CResponseLine::QueRemoveNum(int remote)
{
    const auto entry = std::ranges::find(Responses, remote, &Entry::Remote);
    if (entry == Responses.end())
        return false;
    Responses.erase(entry);
    Leave(remote);
    return true;
}

// A remote may have answered again before its first answer was taken out.
void CResponseLine::Leave(int remote)
{
    const auto queued = [&](const Queue& queue) {
        return std::ranges::find(queue, remote, &Entry::Remote) != queue.end();
    };
    if (!queued(Responses) && !queued(Early))
        Current.Clear(remote - 1);
}

const RESP_DATA* CResponseLine::QueGetDataPtr() const
{
    return HasData() ? &*Front()->Answer : nullptr;
}

const RESP_DATA* CResponseLine::GetDataPtr(int remote) const
{
    // When each may respond once, the bit outlives the entry, so the search below can still end
    // with nothing.
    if (!QueFind(remote))
        return nullptr;
    for (const Queue* queue : {&Responses, &Early}) {
        const auto entry = std::ranges::find(*queue, remote, &Entry::Remote);
        if (entry != queue->end())
            return entry->Answer ? &*entry->Answer : nullptr;
    }
    return nullptr;
}

bool CResponseLine::GetData(int remote, RESP_DATA& answer) const
{
    const RESP_DATA* stored = GetDataPtr(remote);
    if (stored)
        answer = *stored;
    return stored != nullptr;
}

bool CResponseLine::QueFind(int remote) const
{
    return (Once ? All : Current).isSet(remote - 1);
}

void CResponseLine::QueFlush()
{
    Responses.clear();
    Early.clear();
    for (BitMask* mask : {&All, &Current, &New})
        mask->ClearAll();
    AnyNew = false;
}

// Passes over remotes without an answer and those whose answer QueGetData has taken, so the
// tallies built on it shrink as the queues are read.
template <class Visit>
void CResponseLine::ForEachAnswer(Visit visit) const
{
    for (const Queue* queue : {&Responses, &Early})
        for (const Entry& entry : *queue)
            if (entry.Answer)
                visit(*entry.Answer);
}

int CResponseLine::NumTrueFalseValue(TF_VAL value) const
{
    int count = 0;
    ForEachAnswer([&](const RESP_DATA& answer) { count += TF_VAL(answer.FirstKey()) == value; });
    return count;
}

std::array<uint16_t, 6> CResponseLine::GetNumMCAnswers() const
{
    std::array<uint16_t, 6> counts = {};
    ForEachAnswer([&](const RESP_DATA& answer) {
        if (const char choice = KeyCodeToChoice(answer.FirstKey()))
            ++counts[choice - 'A'];
    });
    return counts;
}

void CResponseLine::StartPenalty()
{
    // With 3 seconds, a start at 10,000 lasts until 13,000, and an answer at exactly 13,000 is no
    // longer early. A new penalty time takes effect at the next start.
    PenaltyEnd = host::Milliseconds() + PenaltySeconds * 1000;
}

void CResponseLine::Update()
{
    Changed = AnyNew = false;
    New.ClearAll();
}

// Also marks everything as seen, so ask NeedsUpdate and NewResponses before calling it.
std::string CResponseLine::GetNumbers()
{
    Update();
    if (!Front())
        return " ";

    // Whole numbers only, as many as fit.
    const auto append = [](std::string text, const Queue& queue, size_t length) {
        for (const Entry& entry : queue) {
            const std::string number = std::to_string(entry.Remote) + ' ';
            if (text.size() + number.size() > length)
                break;
            text += number;
        }
        return text;
    };
    const std::string text = append("", Responses, TextLength);
    // The 8 characters of the heading and 4 for a number such as "256 " must fit, or the heading
    // could stand alone.
    if (Early.empty() || text.size() + 12 > TextLength)
        return text;
    const std::string early = append("EARLY > ", Early, TextLength - text.size());
    // Pushes the early part to the right edge: "1 2 " and "EARLY > 7 " get 66 spaces between them,
    // 80 characters in all.
    return text + std::string(TextLength - text.size() - early.size(), ' ') + early;
}
