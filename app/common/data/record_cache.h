#pragma once
// What a tool keeps in memory of the records that people arrange: their names, or the records themselves, in their
// order. It is read again after every change, so it never says more than the file does.
//
// A tool derives its own, says how its file is read, and builds its saves on `Put` and `Reloaded`:
//
//     bool StemCache::Save(tWSTEM0x01_tag& stem, Side side, KeepPlace keep)
//     {
//         return Put(stem, side, keep, [&](KeepPlace how) { return saveStemRecord(Path(), "", stem, Change::Save, how);
//         });
//     }

#include "info/datafiles/base/insert_place.h"
#include "info/datafiles/base/record_file.h"

#include <functional>
#include <optional>
#include <vector>

// Where a cache finds its file, which moves when the document is saved under another name, and whom it tells of faults.
struct CachedFile
{
    std::function<std::string()> Path;
    std::function<void(int code, const std::string& path)> Report;
};

template <class Entry>
class RecordCache
{
public:
    explicit RecordCache(CachedFile file) : File(std::move(file)) {}
    virtual ~RecordCache() = default;

    int GetCount()
    {
        if (!Entries)
            Reload();
        return int(Entries->size());
    }

    // As the file has them now. The caller's copy stays good whatever happens to the file; none when it can't be read.
    std::optional<std::vector<Entry>> Load() { return Reload() ? Entries : std::nullopt; }

    // Writes places and marks back into the records with the same ids.
    bool SavePlaces(std::span<const Entry> entries) { return Reloaded(WritePlaces(Path(), entries)); }

    void Forget() { Entries.reset(); }

protected:
    virtual int Read(const std::string& path, std::vector<Entry>& entries) = 0; // sorted by place
    virtual int WritePlaces(const std::string& path, std::span<const Entry> entries) = 0;

    std::string Path() const { return File.Path(); }

    bool Checked(int code) const
    {
        if (code != filecode::Done)
            File.Report(code, Path());
        return code == filecode::Done;
    }

    // After a change of the file that answered `code`.
    bool Reloaded(int code)
    {
        if (!Checked(code))
            return false;
        Reload();
        return true;
    }

    // Saves a record by `write(KeepPlace)`. A new one (id -1) gets a place beside the one that its order names; with
    // order -1 it goes to the end. When this fails the record is as it was, and can be saved again.
    template <class Record, class Write>
    bool Put(Record& record, Side side, KeepPlace keep, Write write)
    {
        const Record before = record;
        const bool isNew = record.Id == -1;
        if (isNew && record.Order != -1) {
            std::optional<std::vector<Entry>> entries = Load();
            const int place = entries ? MakePlace(std::span(*entries), record.Order, side) : -1;
            if (place >= 0 && !entries->empty() && !Checked(WritePlaces(Path(), *entries)))
                return false;
            if (place >= 0)
                record.Order = int16_t(place);
        }
        if (!Reloaded(write(isNew ? KeepPlace::No : keep))) {
            record = before;
            return false;
        }
        return true;
    }

private:
    bool Reload()
    {
        std::vector<Entry> read;
        const int code = Read(Path(), read);
        const bool good = code >= filecode::Nothing;
        Entries = good ? std::move(read) : std::vector<Entry>();
        return good || Checked(code);
    }

    CachedFile File;
    std::optional<std::vector<Entry>> Entries;
};
