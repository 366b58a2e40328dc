#pragma once
// One template for every file that holds a header and then records of one size. Its promises:
// - One record is saved in place and flushed, and only then the header that counts it; a header that counts more
//   records than the file holds is not believed. So a save that fails harms no record but its own.
// - What changes more, or takes records away, writes a new file and swaps it in: the old file or the new one is there.
// - Done means on the disk. A file is locked before it is read or found missing, and once a call to the disk has failed
//   nothing more is written to it.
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

#include "core/util/files/binary_file.h"
#include "core/util/files/files.h"
#include "info/datafiles/base/file_codes.h"
#include "platform/host/files/files.h"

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

    // A record to be stored at an index. Those from `Count()` on are added, and must follow one another.
    struct Edit
    {
        int Index;
        Record Content;
        std::string Tail = {};
    };

    // Opens for the records, or for the header alone: which version is tested differs. See filecode.
    int Open(std::string_view path) { return OpenAny(path) == Presence::There ? RecordsCode() : filecode::CannotRead; }
    int OpenHeader(std::string_view path)
    {
        return OpenAny(path) == Presence::There ? filecode::OfVersion(Head.Version, What.Version)
                                                : filecode::CannotRead;
    }

    // A missing file opens as one with `fresh` as header and no records, and is made by the first that is stored.
    int OpenOrBegin(std::string_view path, const Header& fresh)
    {
        const Presence found = OpenAny(path);
        if (found != Presence::NotThere)
            return found == Presence::There ? RecordsCode() : filecode::CannotWrite;
        Head = fresh;
        New = true;
        return filecode::Done;
    }
    bool IsNew() const { return New; }

    // Ends a save: some disks tell of a failure only when the file is closed.
    int Finish(int code) { return Close() == FileError::None || code < 0 ? code : filecode::CannotWrite; }
    int Finish(bool stored) { return Finish(stored ? filecode::Done : filecode::CannotWrite); }

    const Header& GetHeader() const { return Head; }
    int Count() const { return Stored; }
    size_t TailSize() const { return What.TailSize ? What.TailSize(Head) : 0; }

    // The header of an open file. What it counts stays as it is.
    bool SetHeader(const Header& header) { return Store({}, header); }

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
        Record found;
        if (Error() != FileError::None || !ReadRecord(index, found))
            return NothingFound();
        record = found;
        return filecode::Done;
    }

    // In file order. For kinds whose records have nothing behind them.
    template <typename Records>
    int ReadAll(Records& records)
    {
        records.resize(Stored);
        const size_t size = records.size() * sizeof(Record);
        if (!Seek(PlaceOf(0)) || Read(records.data(), size) != size) {
            records.clear();
            return filecode::CannotRead;
        }
        if (What.Mend)
            std::ranges::for_each(records, What.Mend);
        return filecode::Done;
    }

    // Calls `visit(index, record, tail)` for each record until it answers false. False when the file cannot be read.
    template <typename Visit>
    bool Walk(Visit visit)
    {
        const size_t size = RecordSize();
        const int atOnce = static_cast<int>(std::max<size_t>(1, BlockSize / size));
        std::vector<char> block(size * std::min(atOnce, Stored));
        if (!Seek(PlaceOf(0)))
            return false;
        for (int index = 0; index < Stored; ++index) {
            if (index % atOnce == 0) {
                const size_t wanted = size * std::min(atOnce, Stored - index);
                if (Read(block.data(), wanted) != wanted)
                    return false;
            }
            char* stored = block.data() + index % atOnce * size;
            static_assert(alignof(Record) == 1, "a record is used where it was read");
            Record& record = *reinterpret_cast<Record*>(stored);
            if (What.Mend)
                What.Mend(record);
            if (!visit(index, std::as_const(record), stored + sizeof record))
                return true;
        }
        return true;
    }

    // Collects the records that `alter(record)` changes. Nothing when it answered true for none.
    template <typename Alter>
    int CollectEdits(std::vector<Edit>& edits, Alter alter)
    {
        int code = filecode::Nothing;
        const bool read = Walk([&](int index, const Record& stored, const char* tail) {
            Record record = stored;
            if (!alter(record))
                return true;
            code = filecode::Done;
            if (std::memcmp(&record, &stored, sizeof record) != 0)
                edits.push_back({index, record, std::string(tail, TailSize())});
            return true;
        });
        return read ? code : filecode::CannotRead;
    }

    // All of it or nothing, but for a single record, which is written in place. `edits` are sorted by their index.
    bool Store(std::span<const Edit> edits, const Header& header)
    {
        if (!CanWrite() || Error() != FileError::None)
            return false;
        int count = Stored;
        Header counted = header;
        for (const Edit& edit : edits) {
            if (edit.Index < 0 || edit.Index > count || edit.Index == MostRecords)
                return false;
            count = std::max(count, edit.Index + 1);
            if constexpr (HasHighestId)
                counted.HighestId =
                    edit.Index < Stored ? counted.HighestId : std::max(counted.HighestId, edit.Content.Id);
        }
        if constexpr (HasCount)
            counted.Count = static_cast<int16_t>(count);
        if constexpr (HasHighestId)
            counted.HighestId = std::max(counted.HighestId, Head.HighestId);

        const bool inPlace = !New && edits.size() + !SaysTheSame(header) <= 1;
        if (!(inPlace ? StoreInPlace(edits, counted)
                      : Replace([&](TFile& to) { return CopyEdited(to, edits, counted); })))
            return false;
        Head = counted;
        Stored = count;
        New = false;
        return true;
    }
    bool Store(std::span<const Edit> edits) { return Store(edits, Head); }

    // At the index `Count()` a new record.
    bool WriteRecord(int index, Record& record, const char* tail = nullptr)
    {
        if (What.Mend)
            What.Mend(record);
        const Edit edit = {index, record, tail ? std::string(tail, TailSize()) : std::string()};
        return Store({&edit, 1});
    }

    bool AppendRecords(std::span<const Record> records, const Header& header)
    {
        std::vector<Edit> edits;
        for (const Record& record : records)
            edits.push_back({Stored + static_cast<int>(edits.size()), record});
        return Store(edits, header);
    }

    // Gives a record the id above `highest`. False when there is none.
    static bool TakeNextId(Record& record, int highest)
    {
        if (highest >= std::numeric_limits<int16_t>::max())
            return false;
        record.Id = static_cast<int16_t>(highest + 1);
        if (record.Order == -1)
            record.Order = record.Id;
        return true;
    }

    // Saves or deletes one record by its id. A record that the file does not know, or without an id (-1), is added; it
    // gets the next id when it has none or one that was never given. A missing file is made, with `fresh` as header.
    int SaveRecord(std::string_view path, const Header& fresh, Record& record, Change change, KeepPlace keepPlace)
    {
        if (record.Id < -1)
            return filecode::Nothing;
        if (change == Change::Delete && record.Id == -1)
            return filecode::Done;
        if (const int code = OpenOrBegin(path, fresh); code != filecode::Done)
            return code;
        if (change == Change::Delete)
            return Finish(Retain([&](const Record& stored, const char*) { return stored.Id != record.Id; }));
        Record saved = record;
        const int code = Finish(Update(saved, keepPlace));
        if (code == filecode::Done)
            record = saved;
        return code;
    }

    // The index of the first record that `matches(record)` accepts, or -1; `NothingFound` tells why.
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

    int NothingFound() const { return Error() == FileError::None ? filecode::Nothing : filecode::CannotRead; }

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
        std::vector<Edit> edits;
        int code = Open(path);
        if (code == filecode::Done)
            code = CollectEdits(edits, alter);
        return code == filecode::Done ? Finish(Store(edits)) : code;
    }

    // Overwrites the stored records that have the id of a given one; a missing file is made with all of them. Nothing
    // when no record was written. With `header` that is saved too.
    int ReplaceRecords(std::string_view path, const Header& fresh, std::span<const Record> records,
                       const Header* header = nullptr)
    {
        if (const int code = OpenOrBegin(path, fresh); code != filecode::Done)
            return code;
        if (New) {
            const int code = Finish(AppendRecords(records, fresh));
            return code == filecode::Done && records.empty() ? filecode::Nothing : code;
        }
        std::vector<Edit> edits;
        const int found = CollectEdits(edits, [&](Record& stored) {
            const auto given =
                std::ranges::find_if(records, [&](const Record& record) { return record.Id == stored.Id; });
            if (given != records.end())
                stored = *given;
            return given != records.end();
        });
        if (found < 0 || (found == filecode::Nothing && !header))
            return found;
        return Finish(Store(edits, header ? *header : Head) ? found : filecode::CannotWrite);
    }

    template <typename Records>
    int LoadAll(std::string_view path, Records& records)
    {
        records.clear();
        const int code = Open(path);
        return code == filecode::Done ? ReadAll(records) : code;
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
        return Finish(SetHeader(header));
    }

    // Leaves in the open file only the records for which `keep(record, tail)` is true. `Count()` then tells how many.
    template <typename Keep>
    bool Retain(Keep keep)
    {
        int kept = 0;
        if (!Replace([&](TFile& to) { return CopyKept(to, keep, kept); }))
            return false;
        SetCount(kept);
        New = false;
        return true;
    }

    // The open file gets a header by which more lies behind each record: so many times `filler`.
    bool LengthenTails(const Header& header, std::string_view filler)
    {
        std::string content = Front(header);
        const bool read = Walk([&](int, const Record& record, const char* tail) {
            const size_t end = content.size() + sizeof record + What.TailSize(header);
            content.append(reinterpret_cast<const char*>(&record), sizeof record).append(tail, TailSize());
            while (content.size() < end)
                content += filler;
            return true;
        });
        if (!read || !Replace(content))
            return false;
        Head = header;
        return true;
    }

    // Writes the header alone, also into a new file. The records of another release keep theirs, or nobody could tell
    // any more what they are.
    int SaveHeader(std::string_view path, const Header& header)
    {
        const int code = OpenOrBegin(path, header);
        return code == filecode::Done ? Finish(SetHeader(header)) : code;
    }

    // A file of this kind, where there is none yet.
    int CreateMissing(std::string_view path, const Header& header, std::span<const Record> records = {})
    {
        if (FilePresence(path, false) == Presence::There)
            return filecode::Nothing;
        const int code = OpenOrBegin(path, header);
        if (!New)
            return code == filecode::CannotWrite ? code : filecode::Nothing;
        return Finish(AppendRecords(records, header));
    }

    // Makes the file anew, also over one that is there, with these records; `tails` has what is behind them, one after
    // the other.
    int Create(std::string_view path, const Header& header, std::span<const Record> records = {},
               const char* tails = nullptr)
    {
        if (records.size() > size_t(MostRecords))
            return filecode::CannotWrite;
        Head = header;
        SetCount(static_cast<int>(records.size()));
        if constexpr (HasHighestId)
            for (const Record& record : records)
                Head.HighestId = std::max(Head.HighestId, record.Id);
        std::string content = Front(Head);
        content.reserve(PlaceOf(Stored));
        for (size_t i = 0; i < records.size(); ++i)
            Append(content, records[i], tails ? std::string_view(tails + i * TailSize(), TailSize()) : "");
        return host::ReplaceFile(path, content) == FileError::None ? filecode::Done : filecode::CannotWrite;
    }

private:
    static constexpr bool HasVersion = requires(Header header) { header.RecordVersion; };
    static constexpr bool HasCount = requires(Header header) { header.Count; };
    static constexpr bool HasHighestId = requires(Header header) { header.HighestId; };
    static constexpr int MostRecords = HasCount ? std::numeric_limits<int16_t>::max() : std::numeric_limits<int>::max();
    static constexpr size_t BlockSize = 256 * 1024; // stays in the cache until its records are taken

    size_t RecordSize() const { return sizeof(Record) + TailSize(); }
    int64_t PlaceOf(int index) const { return What.HeaderAt + int64_t(sizeof(Header)) + int64_t(RecordSize()) * index; }

    int RecordsCode() const
    {
        if constexpr (HasVersion)
            return filecode::OfVersion(Head.RecordVersion, What.RecordVersion);
        return filecode::Done;
    }

    void SetCount(int count)
    {
        Stored = count;
        if constexpr (HasCount)
            Head.Count = static_cast<int16_t>(count);
    }

    Presence OpenAny(std::string_view path)
    {
        Stored = 0;
        New = false;
        if (const Presence found = OpenToSave(path); found != Presence::There)
            return found;
        if (!Seek(What.HeaderAt) || Read(&Head, sizeof Head) != sizeof Head || (What.TailSize && TailSize() == 0))
            return Presence::Unknown;
        const int64_t behindHeader = Length() - PlaceOf(0);
        if (behindHeader < 0)
            return Presence::Unknown;
        int64_t most = MostRecords;
        if constexpr (HasCount)
            most = std::max<int>(Head.Count, 0);
        SetCount(static_cast<int>(std::min(behindHeader / int64_t(RecordSize()), most)));
        return Presence::There;
    }

    // Whether a header differs from the stored one only in what is counted here.
    bool SaysTheSame(Header header) const
    {
        if constexpr (HasCount)
            header.Count = Head.Count;
        if constexpr (HasHighestId)
            header.HighestId = Head.HighestId;
        return std::memcmp(&header, &Head, sizeof header) == 0;
    }

    // Identifier and header; what lies between them stays empty.
    std::string Front(const Header& header) const
    {
        std::string front(What.Check);
        front.resize(What.HeaderAt);
        return front.append(reinterpret_cast<const char*>(&header), sizeof header);
    }

    void Append(std::string& content, Record record, std::string_view tail) const
    {
        if (What.Mend)
            What.Mend(record);
        const size_t end = content.size() + RecordSize();
        content.append(reinterpret_cast<const char*>(&record), sizeof record).append(tail).resize(end);
    }

    static bool WriteAt(TFile& to, int64_t place, std::string_view bytes)
    {
        return to.Seek(place) && to.Write(bytes.data(), bytes.size()) == bytes.size();
    }

    bool WriteEdits(TFile& to, std::span<const Edit> edits) const
    {
        std::string run; // neighbours are written at once
        for (size_t i = 0; i < edits.size(); ++i) {
            Append(run, edits[i].Content, edits[i].Tail);
            const int next = edits[i].Index + 1;
            if (i + 1 < edits.size() && edits[i + 1].Index == next)
                continue;
            if (!WriteAt(to, PlaceOf(next) - int64_t(run.size()), run))
                return false;
            run.clear();
        }
        return true;
    }

    bool StoreInPlace(std::span<const Edit> edit, const Header& header)
    {
        const bool adds = !edit.empty() && edit[0].Index == Stored;
        if (!edit.empty() && !(WriteEdits(*this, edit) && Flush())) {
            if (adds) // where the length counts the records, one that was refused must not be among them
                SetLength(PlaceOf(Stored));
            return false;
        }
        if (!edit.empty() && std::memcmp(&header, &Head, sizeof header) == 0)
            return true;
        return WriteAt(*this, What.HeaderAt, {reinterpret_cast<const char*>(&header), sizeof header}) && Flush();
    }

    bool CopyEdited(TFile& to, std::span<const Edit> edits, const Header& header)
    {
        if (!WriteAt(to, 0, Front(header)))
            return false;
        const bool copied =
            Stored == 0 || (Seek(PlaceOf(0)) && host::CopyContent(*this, to) && to.SetLength(PlaceOf(Stored)));
        return copied && WriteEdits(to, edits);
    }

    template <typename Keep>
    bool CopyKept(TFile& to, Keep keep, int& kept)
    {
        std::string records;
        const bool read = Walk([&](int, const Record& record, const char* tail) {
            if (keep(record, tail))
                Append(records, record, {tail, TailSize()});
            return true;
        });
        kept = static_cast<int>(records.size() / RecordSize());
        Header header = Head;
        if constexpr (HasCount)
            header.Count = static_cast<int16_t>(kept);
        return read && WriteAt(to, 0, Front(header)) && WriteAt(to, PlaceOf(0), records);
    }

    bool Update(Record& record, KeepPlace keepPlace)
    {
        if (New || record.Id == -1 || record.Id > Head.HighestId) {
            const int highest = New ? 0 : HighestId();
            if (New || record.Id == -1 || record.Id > highest)
                return TakeNextId(record, highest) && WriteRecord(Stored, record);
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
        return read && WriteRecord(index, record);
    }

    Kind What;
    Header Head;
    int Stored = 0;
    bool New = false; // locked, and not written yet
};
