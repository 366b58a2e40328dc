#pragma once

// All tools of a meeting share one roster and one group set. Whoever needs one borrows it for the length of a call:
//
//     if (DocLoan roster = GetCurParDoc())
//         roster->GetAllParticipants(participants);
//
// While it is lent the document refuses to close. With the last loan a document that has no view goes.

#include <memory>

class PollingDoc;

class DocLoan
{
public:
    DocLoan() = default;
    explicit DocLoan(PollingDoc& document);
    DocLoan(DocLoan&& other) noexcept;
    DocLoan& operator=(DocLoan&& other) noexcept;
    ~DocLoan() { GiveBack(); }

    PollingDoc* get() const { return Loans.expired() ? nullptr : Lent; }
    explicit operator bool() const { return get() != nullptr; }
    PollingDoc* operator->() const { return get(); }
    PollingDoc& operator*() const { return *get(); }
    template <class Document>
    Document* As() const
    {
        return dynamic_cast<Document*>(get());
    }

    void GiveBack(); // before its time

private:
    PollingDoc* Lent = nullptr;
    std::weak_ptr<int> Loans;
};
