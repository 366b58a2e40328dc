#pragma once
// One template for every file that holds a header and then records of one size. It keeps two promises:
// - A record is saved in place, and only then the header that counts it; a header that counts more records than the
//   file holds is not believed. So a save that fails harms no record but its own.
// - What takes records away writes a new file and swaps it in: whatever happens, the old file or the new one is there.
//
// A kind of file says what it is:
//
//   struct StemFile : RecordFile<tWSTEMSET0x01_tag, tWSTEM0x01_tag>
//   {
//       StemFile() : RecordFile({.Check = "5.00-STEMS", .Version = 1, .RecordVersion = 1, .Mend = CloseTexts}) {}
//   };
//
// Operations that take a path do a whole job and answer a filecode; the others work on the file that `Open` opened:
//
//   int code = StemFile().SaveRecord(path, set, stem, Change::Save, KeepPlace::No);
//
//   StemFile file;
//   if (int code = file.Open(path); code != filecode::Done)
//       return code;
//   file.Walk([&](int index, const tWSTEM0x01_tag& stem, const char* tail) { ...; return true; });
//
// Records may have something behind them, as a vote record's header has its votes. Then the kind gives `TailSize`, and
// what is called `tail` below points to that many bytes; a file whose header makes it 0 cannot be read. A file whose
// header counts nothing holds what its length says.

#include "core/util/binary_file.h"
#include "core/util/files.h"
#include "info/datafiles/file_codes.h"
#include "platform/host/files.h"

#include <algorithm>
#include <cstring>
#include <limits>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

enum class Change
{
    Save, // update the record, or add it
    Delete
};

// Where a record that is saved again stands among the others.
enum class KeepPlace
{
    No, // where its order field says
    Yes // where the stored one stands
};

// Loaders of one record take a selector: `ById` asks for the record with the id that the caller's record holds, 0 or a
// negative number for the one at that place from the front: 0, -1, -2 and so on.
inline constexpr int ById = 1;

template <typename Header, typename Record>
class RecordFile : public BinaryFile
{
public:
    struct Kind
    {
        std::string_view Check;
        int64_t HeaderAt = 25;
        int Version = 1; // what the current release writes into the header
        int RecordVersion = 1;
        void (*Mend)(Record&) = nullptr; // puts right what a record may not hold, whenever one is read or written
        size_t (*TailSize)(const Header&) = nullptr; // asked before anyone could test the header
    };

    explicit RecordFile(const Kind& kind) : What(kind) { SetCheckString(kind.Check); }

    // Opens for the records, or for the header alone: which version is tested differs. See filecode.
    int Open(std::string_view path)
    {
        if (!OpenAny(path))
            return filecode::CannotRead;
        if constexpr (HasVersion)
            return filecode::OfVersion(Head.RecordVersion, What.RecordVersion);
        return filecode::Done;
    }
    int OpenHeader(std::string_view path)
    {
        return OpenAny(path) ? filecode::OfVersion(Head.Version, What.Version) : filecode::CannotRead;
    }

    const Header& GetHeader() const { return Head; }
    int Count() const { return Stored; }
    size_t TailSize() const { return What.TailSize ? What.TailSize(Head) : 0; }

    // The header of an open file. What it counts stays as it is.
    bool SetHeader(const Header& header)
    {
        Header changed = header;
        if constexpr (HasCount)
            changed.Count = static_cast<int16_t>(Stored);
        if constexpr (HasHighestId)
            changed.HighestId = std::max(changed.HighestId, Head.HighestId);
        if (!Seek(What.HeaderAt) || Write(&changed, sizeof changed) != sizeof changed)
            return false;
        Head = changed;
        return true;
    }

    bool ReadRecord(int index, Record& record, char* tail = nullptr)
    {
        if (index < 0 || index >= Stored || !Seek(PlaceOf(index)) || Read(&record, sizeof record) != sizeof record)
            return false;
        if (What.Mend)
            What.Mend(record);
        return !tail || Read(tail, TailSize()) == TailSize();
    }

    int SelectRecord(Record& record, int selector)
    {
        const int index = selector > 0 ? Find([&](const Record& stored) { return stored.Id == record.Id; }) : -selector;
        return ReadRecord(index, record) ? filecode::Done : filecode::Nothing;
    }

    // In file order. For kinds whose records have nothing behind them.
    std::vector<Record> ReadAll()
    {
        std::vector<Record> records(Stored);
        const size_t size = records.size() * sizeof(Record);
        if (!Seek(PlaceOf(0)) || Read(records.data(), size) != size)
            return {};
        if (What.Mend)
            std::ranges::for_each(records, What.Mend);
        return records;
    }

    // Calls `visit(index, record, tail)` for each record until it answers false. False when the file cannot be read.
    template <typename Visit>
    bool Walk(Visit visit)
    {
        const size_t size = RecordSize();
        const int atOnce = static_cast<int>(std::max<size_t>(1, BlockSize / size));
        std::vector<char> block(size * std::min(atOnce, Stored));
        for (int index = 0; index < Stored; ++index) {
            if (index % atOnce == 0) {
                const size_t wanted = size * std::min(atOnce, Stored - index);
                if (!Seek(PlaceOf(index)) || Read(block.data(), wanted) != wanted)
                    return false;
            }
            const char* stored = block.data() + index % atOnce * size;
            Record record;
            std::memcpy(&record, stored, sizeof record);
            if (What.Mend)
                What.Mend(record);
            if (!visit(index, std::as_const(record), stored + sizeof record))
                return true;
        }
        return true;
    }

    template <typename Alter>
    int AlterRecords(Alter alter)
    {
        int code = filecode::Nothing;
        const bool read = Walk([&](int index, const Record& stored, const char*) {
            Record record = stored;
            if (alter(record))
                code = WriteRecord(index, record) ? filecode::Done : filecode::CannotWrite;
            return code != filecode::CannotWrite;
        });
        return read ? code : filecode::CannotRead;
    }

    // Writes in place; at the index `Count()` a new record, which the header counts once it is there.
    bool WriteRecord(int index, Record& record, const char* tail = nullptr)
    {
        if (What.Mend)
            What.Mend(record);
        if (index > Stored || index == MostRecords || !Seek(PlaceOf(index)) || !WriteTo(*this, record, tail))
            return false;
        if (index < Stored)
            return true;
        ++Stored;
        Header counted = Head;
        if constexpr (HasHighestId)
            counted.HighestId = std::max(counted.HighestId, record.Id);
        return !HasCount || SetHeader(counted);
    }

    // Appends all records, then writes the header, with as many more.
    bool AppendRecords(std::span<const Record> records, const Header& header)
    {
        if (Stored + records.size() > size_t(MostRecords) || !Seek(PlaceOf(Stored)) ||
            Write(records.data(), records.size_bytes()) != records.size_bytes())
            return false;
        Stored += static_cast<int>(records.size());
        return SetHeader(header);
    }

    // Appends a record with a new id, the one above `highest`.
    int AddRecord(Record& record, int highest)
    {
        if (highest >= std::numeric_limits<int16_t>::max())
            return filecode::CannotWrite;
        TakeId(record, highest + 1);
        return WriteRecord(Stored, record) ? filecode::Done : filecode::CannotWrite;
    }

    // Saves or deletes one record by its id. A record that the file does not know, or without an id (-1), is added; it
    // gets the next id when it has none or one that was never given. A missing file is made, with `fresh` as header.
    int SaveRecord(std::string_view path, const Header& fresh, Record& record, Change change, KeepPlace keepPlace)
    {
        if (record.Id < -1)
            return filecode::Nothing;
        if (change == Change::Delete)
            return Delete(path, fresh, record.Id);
        Record saved = record;
        const int code = _fileExists(path, false) ? Update(path, saved, keepPlace) : CreateWith(path, fresh, saved);
        if (code == filecode::Done)
            record = saved;
        return code;
    }

    // The index of the first record that `matches(record)` accepts, or -1.
    template <typename Matches>
    int Find(Matches matches)
    {
        int found = -1;
        const bool read = Walk([&](int index, const Record& record, const char*) {
            if (matches(record))
                found = index;
            return found < 0;
        });
        return read ? found : -1;
    }

    // What no record may get again. Some files name a lower one in their header than their records have.
    int HighestId()
    {
        int highest = std::max<int>(0, Head.HighestId);
        Walk([&](int, const Record& record, const char*) {
            highest = std::max<int>(highest, record.Id);
            return true;
        });
        return highest;
    }

    // Shows every record to `visit(record)`, in file order.
    template <typename Visit>
    int VisitRecords(std::string_view path, Visit visit)
    {
        if (const int code = Open(path); code != filecode::Done)
            return code;
        const bool read = Walk([&](int, const Record& record, const char*) {
            visit(record);
            return true;
        });
        return read ? filecode::Done : filecode::CannotRead;
    }

    // Lists what `make(record)` makes of every record, in file order.
    template <typename Entry, typename Make>
    int ListRecords(std::string_view path, std::vector<Entry>& entries, Make make)
    {
        entries.clear();
        if (const int code = Open(path); code != filecode::Done)
            return code;
        entries.reserve(Stored);
        const bool read = Walk([&](int, const Record& record, const char*) {
            entries.push_back(make(record));
            return true;
        });
        return read ? filecode::Done : filecode::CannotRead;
    }

    // Writes back each record that `alter(record)` changed and answered true for. Nothing when there was none.
    template <typename Alter>
    int AlterRecords(std::string_view path, Alter alter)
    {
        const int code = Open(path);
        return code == filecode::Done ? AlterRecords(alter) : code;
    }

    // Overwrites the stored records that have the id of a given one.
    int ReplaceRecords(std::string_view path, std::span<const Record> records)
    {
        return AlterRecords(path, [&](Record& stored) {
            const auto given =
                std::ranges::find_if(records, [&](const Record& record) { return record.Id == stored.Id; });
            if (given != records.end())
                stored = *given;
            return given != records.end();
        });
    }

    int LoadRecord(std::string_view path, Record& record, int selector)
    {
        const int code = Open(path);
        return code == filecode::Done ? SelectRecord(record, selector) : code;
    }

    int CountRecords(std::string_view path)
    {
        const int code = OpenHeader(path);
        return code == filecode::Done ? Stored : code;
    }

    int LoadHeader(std::string_view path, Header& header)
    {
        const int code = OpenHeader(path);
        if (code != filecode::CannotRead)
            header = Head;
        return code;
    }

    // Whether a person has named the set yet.
    int GetUntitled(std::string_view path, int& flag)
    {
        const int code = _fileExists(path, false) ? OpenHeader(path) : filecode::CannotRead;
        if (code == filecode::Done)
            flag = Head.Untitled;
        return code;
    }
    int SetUntitled(std::string_view path, int flag)
    {
        const int code = _fileExists(path, false) ? OpenHeader(path) : filecode::CannotRead;
        if (code != filecode::Done)
            return filecode::ToWrite(code);
        Header header = Head;
        header.Untitled = static_cast<int16_t>(flag);
        return SetHeader(header) ? filecode::Done : filecode::CannotWrite;
    }

    // Leaves only the records for which `keep(record, tail)` is true. `Count()` then tells how many.
    template <typename Keep>
    int Retain(std::string_view path, Keep keep)
    {
        int code = filecode::CannotWrite;
        const FileError error = host::ReplaceFile(path, [&](TFile& to) {
            code = Open(path);
            if (code != filecode::Done)
                return false;
            code = filecode::CannotWrite;
            return CopyKept(to, keep);
        });
        Close();
        return error == FileError::None ? filecode::Done : code;
    }

    // Writes the header alone, also into a new file. The records of another release keep theirs, or nobody could tell
    // any more what they are.
    int SaveHeader(std::string_view path, const Header& header)
    {
        if (!_fileExists(path, false))
            return Create(path, header);
        if (const int code = Open(path); code != filecode::Done)
            return filecode::ToWrite(code);
        return SetHeader(header) ? filecode::Done : filecode::CannotWrite;
    }

    // An empty file of this kind, where there is none yet.
    int CreateMissing(std::string_view path, const Header& header)
    {
        return _fileExists(path, false) ? filecode::Nothing : Create(path, header);
    }

    // Makes the file anew with these records; `tails` has what is behind them, one after the other.
    int Create(std::string_view path, const Header& header, std::span<const Record> records = {},
               const char* tails = nullptr)
    {
        Head = header;
        const FileError error = host::ReplaceFile(path, [&](TFile& to) {
            if constexpr (HasHighestId)
                for (const Record& record : records)
                    Head.HighestId = std::max(Head.HighestId, record.Id);
            if (!WriteFront(to, records.size()))
                return false;
            for (Record record : records) {
                if (What.Mend)
                    What.Mend(record);
                if (!WriteTo(to, record, tails))
                    return false;
                tails += tails ? TailSize() : 0;
            }
            return true;
        });
        return error == FileError::None ? filecode::Done : filecode::CannotWrite;
    }

private:
    static constexpr bool HasVersion = requires(Header header) { header.RecordVersion; };
    static constexpr bool HasCount = requires(Header header) { header.Count; };
    static constexpr bool HasHighestId = requires(Header header) { header.HighestId; };
    static constexpr int MostRecords = HasCount ? std::numeric_limits<int16_t>::max() : std::numeric_limits<int>::max();
    static constexpr size_t BlockSize = 256 * 1024;

    size_t RecordSize() const { return sizeof(Record) + TailSize(); }
    int64_t PlaceOf(int index) const { return What.HeaderAt + int64_t(sizeof(Header)) + int64_t(RecordSize()) * index; }

    bool OpenAny(std::string_view path)
    {
        if (!OpenAndCheck(path) || !Seek(What.HeaderAt) || Read(&Head, sizeof Head) != sizeof Head)
            return false;
        if (What.TailSize && TailSize() == 0)
            return false;
        const int64_t whole = (Length() - PlaceOf(0)) / int64_t(RecordSize());
        if constexpr (HasCount) {
            Stored = static_cast<int>(std::clamp<int64_t>(Head.Count, 0, whole));
            Head.Count = static_cast<int16_t>(Stored);
        } else
            Stored = static_cast<int>(std::min<int64_t>(whole, MostRecords));
        return true;
    }

    bool WriteTo(TFile& to, const Record& record, const char* tail) const
    {
        return to.Write(&record, sizeof record) == sizeof record &&
               (!What.TailSize || to.Write(tail, TailSize()) == TailSize());
    }

    // Identifier and header; what lies between them stays empty.
    bool WriteFront(TFile& to, size_t count)
    {
        std::string front(What.HeaderAt, '\0');
        What.Check.copy(front.data(), What.Check.size());
        Stored = static_cast<int>(count);
        if constexpr (HasCount)
            Head.Count = static_cast<int16_t>(count);
        front.append(reinterpret_cast<const char*>(&Head), sizeof Head);
        return count <= size_t(MostRecords) && to.Seek(0) && to.Write(front.data(), front.size()) == front.size();
    }

    template <typename Keep>
    bool CopyKept(TFile& to, Keep keep)
    {
        size_t kept = 0;
        bool written = to.Seek(PlaceOf(0));
        const bool read = Walk([&](int, const Record& record, const char* tail) {
            if (!keep(record, tail))
                return true;
            ++kept;
            written = written && WriteTo(to, record, tail);
            return written;
        });
        return read && written && WriteFront(to, kept);
    }

    int Delete(std::string_view path, const Header& fresh, int id)
    {
        if (id == -1)
            return filecode::Done;
        if (!_fileExists(path, false))
            return Create(path, fresh);
        return Retain(path, [id](const Record& record, const char*) { return record.Id != id; });
    }

    int CreateWith(std::string_view path, const Header& fresh, Record& record)
    {
        TakeId(record, 1);
        return Create(path, fresh, std::span(&record, 1));
    }

    int Update(std::string_view path, Record& record, KeepPlace keepPlace)
    {
        if (const int code = Open(path); code != filecode::Done)
            return filecode::ToWrite(code);
        if (record.Id == -1 || record.Id > Head.HighestId) {
            const int highest = HighestId();
            if (record.Id == -1 || record.Id > highest)
                return AddRecord(record, highest);
        }
        int index = Stored; // where a record goes that the file has lost
        const bool read = Walk([&](int at, const Record& stored, const char*) {
            if (stored.Id != record.Id)
                return true;
            index = at;
            if (keepPlace == KeepPlace::Yes)
                record.Order = stored.Order;
            return false;
        });
        return read && WriteRecord(index, record) ? filecode::Done : filecode::CannotWrite;
    }

    static void TakeId(Record& record, int id)
    {
        record.Id = static_cast<int16_t>(id);
        if (record.Order == -1)
            record.Order = record.Id;
    }

    Kind What;
    Header Head;
    int Stored = 0;
};
