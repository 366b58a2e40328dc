#pragma once

#include "basestation/bit_mask.h"
#include "basestation/response_data.h"

#include <array>
#include <deque>
#include <optional>

// The answers of a poll, in the order taken, until their reader takes them out. Answers given too early, during the
// penalty period, wait in a queue of their own, which is read when the first one is empty. Remotes are 1 to 256.
class CResponseLine
{
public:
    static constexpr int MaxEntries = 256; // in each queue

    // Queues an answer, or a remote without one. False when the queue is full, and nothing changes.
    bool QuePutNum(int remote, std::optional<RESP_DATA> answer = {}); // stamps its time
    bool PenaltyPut(int remote, std::optional<RESP_DATA> answer = {});
    bool HasRoom() const;

    // The front remote, -1 when both queues are empty.
    int QuePeekFront() const;
    int QueGetNum(); // takes it out
    bool HasData() const;
    RESP_DATA QuePeekFrontData() const;
    RESP_DATA QueGetData(); // the answer leaves, the remote stays

    bool QueRemoveNum(int remote); // looks in the first queue only
    bool GetData(int remote, RESP_DATA& answer) const;
    // The answers where they lie, until the queues change; null when there is none.
    const RESP_DATA* QueGetDataPtr() const; // the front one
    const RESP_DATA* GetDataPtr(int remote) const;
    void QueFlush();

    // Whether a remote has answered: since the last flush when each may respond once, else whether it is still queued.
    bool QueFind(int remote) const;
    bool QueFindInNewResponses(int remote) const { return New.isSet(remote - 1); }
    int NumResponses() const { return All.count(true); }
    int NumCurResponses() const { return Current.count(true); }
    int NumNewResponses() const { return New.count(true); }

    int NumTrueFalseValue(TF_VAL value) const;
    std::array<uint16_t, 6> GetNumMCAnswers() const; // A to F

    void SetRespondOnce(bool once) { Once = once; }
    bool RespondOnce() const { return Once; }
    void SetPenaltyTime(uint16_t seconds) { PenaltySeconds = seconds; }
    void StartPenalty();

    // For who shows the line: what has changed since the last Update, and the remotes as a text of up to 80 characters.
    bool NeedsUpdate() const { return Changed; }
    bool NewResponses() const { return AnyNew; }
    void Update();
    std::string GetNumbers();
    void Show() { SetHidden(false); }
    void Hide() { SetHidden(true); }
    void SetHidden(bool hidden) { IsHidden = hidden; }
    bool Hidden() const { return IsHidden; }
    void SetDisplayName(bool show) { ShowName = show; }
    bool DisplayName() const { return ShowName; }

private:
    struct Entry
    {
        int Remote;
        std::optional<RESP_DATA> Answer;
    };
    using Queue = std::deque<Entry>;

    bool Put(Queue& queue, int remote, std::optional<RESP_DATA> answer);
    void Leave(int remote);
    const Entry* Front() const;
    bool InPenalty() const;
    template <class Visit>
    void ForEachAnswer(Visit visit) const;

    Queue Responses, Early;
    BitMask All{MaxEntries}, Current{MaxEntries}, New{MaxEntries}; // bit r - 1 for remote r
    bool Once = true;
    uint16_t PenaltySeconds = 0;
    int64_t PenaltyEnd = 0;
    bool Changed = false, AnyNew = false;
    bool IsHidden = true, ShowName = false;
};
