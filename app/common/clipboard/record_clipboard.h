#pragma once
// Records travel through the clipboard in two forms at once: whole, in a block of the tool's own format, and as text
// for other programs (see marked_text.h). A block is a row of 32-bit counts and of records. Any program may have made
// it, so nothing in it is believed.

#include "records/question.h"

#include <cstring>
#include <optional>
#include <span>
#include <string>
#include <vector>

class BlockWriter
{
public:
    void Count(size_t count) { Add(int32_t(count)); }
    template <class Record>
    void Add(const Record& record)
    {
        Bytes.append(reinterpret_cast<const char*>(&record), sizeof record);
    }

    std::string Bytes;
};

class BlockReader
{
public:
    explicit BlockReader(std::string_view block) : Rest(block) {}

    int Count(); // -1 when the block has ended, which `Read` then refuses
    // False when the block does not hold that many.
    template <class Record>
    bool Read(int count, std::vector<Record>& records)
    {
        if (count < 0 || size_t(count) > Rest.size() / sizeof(Record))
            return false;
        records.resize(size_t(count));
        for (Record& record : records) {
            std::memcpy(static_cast<void*>(&record), Rest.data(), sizeof record);
            Rest.remove_prefix(sizeof record);
        }
        return true;
    }

private:
    std::string_view Rest;
};

// True when the clipboard holds both forms afterwards: only then may a cut delete. Otherwise the person is told.
bool PutOnClipboard(std::string_view format, const BlockWriter& block, std::string_view text);
bool CanPaste(std::string_view format); // that format, or any text

// These make a pasted record a new one that goes to the end, and close its texts. False: its kind is none of `kinds`,
// or its keys are none that a keypad has.
void AcceptPasted(tWSTEM0x01_tag& stem);
bool AcceptPasted(tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt, std::span<const int16_t> kinds);
bool AcceptPasted(tWQUESTION0x01_tag& question, std::span<const int16_t> kinds);

void TellDamagedClipboard();
void TellNotStored(uint32_t message);

// Hands each record to `store` until that fails, which `message` then tells. Answers whether any was stored.
template <class Record, class Store>
bool StorePasted(std::vector<Record>& records, uint32_t message, Store store)
{
    bool any = false;
    for (Record& record : records) {
        if (!store(record)) {
            TellNotStored(message);
            break;
        }
        any = true;
    }
    return any;
}
