#pragma once
// Files of poll results. Every record has a header that tells what it belongs to, and behind it a row of values: one
// for each participant position, or one for the whole item.

#include "info/datafiles/base/record_file.h"
#include "info/datafiles/results/item_matrix.h"

enum class SaveAs
{
    Replacement, // of the record that belongs to the same, if there is one
    Addition
};

// A row as it lies in the file.
template <typename Value>
class StoredRow
{
public:
    StoredRow(const char* bytes, int size) : Bytes(bytes), Size(size) {}

    Value operator[](int index) const
    {
        Value value;
        std::memcpy(&value, Bytes + index * sizeof(Value), sizeof value);
        return value;
    }

    template <typename Fits>
    bool Any(Fits fits) const
    {
        int i = 0;
        while (i < Size && !fits((*this)[i]))
            ++i;
        return i < Size;
    }

    // As much as both hold.
    void CopyTo(std::span<Value> to) const
    {
        for (int i = 0; i < std::min<int>(Size, static_cast<int>(to.size())); ++i)
            to[i] = (*this)[i];
    }

private:
    const char* Bytes;
    int Size;
};

// How many places `values` needs: callers may hand over a list for every keypad there could be.
template <typename Value>
size_t PlacesUsed(std::span<const Value> values)
{
    const auto isUsed = [](Value value) { return value != EmptyCell<Value>; };
    return std::find_if(values.rbegin(), values.rend(), isUsed).base() - values.begin();
}

// `WidthOf(header)` tells how many values a row has; without any the file cannot be read.
template <typename Header, typename RecordHeader, typename Value, int (*WidthOf)(const Header&)>
class ResultFile : public RecordFile<Header, RecordHeader>
{
    using Base = RecordFile<Header, RecordHeader>;

public:
    explicit ResultFile(std::string_view check)
        : Base({.Check = check,
                .TailSize = [](const Header& header) { return sizeof(Value) * std::max(WidthOf(header), 0); }})
    {
    }

    int Width() const { return WidthOf(Base::GetHeader()); }

    // Leaves no empty file where there was none.
    int OpenExisting(std::string_view path)
    {
        return _fileExists(path, false) ? Base::Open(path) : filecode::CannotRead;
    }

    // Calls `visit(index, header, row)` for every record, in file order.
    template <typename Visit>
    int ForEach(Visit visit)
    {
        const bool read = Base::Walk([&](int index, const RecordHeader& header, const char* tail) {
            visit(index, header, StoredRow<Value>(tail, Width()));
            return true;
        });
        return read ? filecode::Done : filecode::CannotRead;
    }

    template <typename Matches>
    int CountIf(Matches matches)
    {
        int count = 0;
        const int code = ForEach([&](int, const RecordHeader& header, auto) { count += matches(header); });
        return code == filecode::Done ? count : code;
    }

    // The index of the last record that matches, for a selector above 0; else the place that it names.
    template <typename Matches>
    int Select(int selector, Matches matches)
    {
        if (selector <= 0)
            return -selector;
        int found = -1;
        const int code =
            ForEach([&](int index, const RecordHeader& header, auto) { found = matches(header) ? index : found; });
        return code == filecode::Done ? found : -1;
    }

    // Takes as many values as both hold.
    int ReadRow(int index, RecordHeader& header, std::span<Value> values)
    {
        std::vector<char> tail(Base::TailSize());
        RecordHeader stored;
        if (!Base::ReadRecord(index, stored, tail.data()))
            return Base::NothingFound();
        header = stored;
        StoredRow<Value>(tail.data(), Width()).CopyTo(values);
        return filecode::Done;
    }

    // Where `values` ends, the rest of the row is empty.
    typename Base::Edit RowEdit(int index, const RecordHeader& header, std::span<const Value> values) const
    {
        std::vector<Value> row(Width(), EmptyCell<Value>);
        std::copy_n(values.begin(), std::min(values.size(), row.size()), row.begin());
        return {index, header, std::string(reinterpret_cast<const char*>(row.data()), row.size() * sizeof(Value))};
    }

    int WriteRow(int index, const RecordHeader& header, std::span<const Value> values)
    {
        const auto edit = RowEdit(index, header, values);
        return Base::Store({&edit, 1}) ? filecode::Done : filecode::CannotWrite;
    }

    // A missing file is begun, with `fresh` as header, if its rows have that many places and any at all.
    int OpenToWrite(std::string_view path, const Header& fresh, size_t places)
    {
        const int width = WidthOf(fresh);
        if (width > 0 && places <= size_t(width))
            return Base::OpenOrBegin(path, fresh);
        return _fileExists(path, false) ? filecode::ToWrite(Base::Open(path)) : filecode::Nothing;
    }

    // Saves a row, and `fileHeader` with it, and closes the file. `position` gets the record's place, -1 for an
    // addition behind others.
    template <typename Matches>
    int SaveRow(const Header& fileHeader, const RecordHeader& header, std::span<const Value> values, SaveAs as,
                Matches matches, int& position)
    {
        const int found = as == SaveAs::Addition ? -1 : Base::Find(matches);
        const auto edit = RowEdit(found < 0 ? Base::Count() : found, header, values);
        const int code = Base::Finish(Base::Store({&edit, 1}, fileHeader));
        const bool hasPlace = as == SaveAs::Replacement || edit.Index == 0;
        position = code == filecode::Done && hasPlace ? edit.Index : -1;
        return code;
    }

    // Removes the records for which `drop(header)` is true, and the file when none is left.
    template <typename Drop>
    int Erase(std::string_view path, Drop drop)
    {
        if (const int code = OpenExisting(path); code != filecode::Done)
            return Base::DiskFailed() ? filecode::CannotWrite : code;
        const bool erased = Base::Retain([&](const RecordHeader& header, const char*) { return !drop(header); });
        return Base::Finish(erased && (Base::Count() > 0 || host::DeleteFile(path) == FileError::None));
    }
};

// How many records a file has, or how many of them match.
template <typename File>
int CountRecords(std::string_view path)
{
    File file;
    const int code = file.OpenExisting(path);
    return code == filecode::Done ? file.Count() : code;
}

template <typename File, typename Matches>
int CountRecords(std::string_view path, Matches matches)
{
    File file;
    const int code = file.OpenExisting(path);
    return code == filecode::Done ? file.CountIf(matches) : code;
}
