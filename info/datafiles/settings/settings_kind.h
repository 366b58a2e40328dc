#pragma once
// Files that hold one or two records at fixed places behind their identifier: the settings of a meeting and the
// behaviours of its tools. A kind is a line in a table:
//
//   constexpr SettingsKind Subsets("5.00-SUBSET", SettingsPart{25, 2, Without::AsItWas, defaultSubset0x02});
//
//   int code = Subsets.Load(path, subsets); // see filecode

#include "core/util/files/binary_file.h"
#include "core/util/files/files.h"
#include "info/datafiles/base/file_codes.h"

#include <algorithm>
#include <cstring>
#include <string>
#include <string_view>
#include <tuple>
#include <utility>

// What a record holds where the file does not give it.
enum class Without
{
    AsItWas,     // what the caller had
    Defaults,    // defaults, with as much of the record as the file holds
    OnlyDefaults // defaults alone, unless the file holds the whole record
};

template <typename Record>
struct SettingsPart
{
    size_t Offset;
    int Version; // the current one; 0: the record has none
    Without When;
    void (*Default)(Record&);

    size_t End() const { return Offset + sizeof(Record); }

    int Take(std::string_view content, Record& record) const
    {
        const std::string_view stored = content.substr(std::min(Offset, content.size()), sizeof record);
        const bool whole = stored.size() == sizeof record;
        if (When != Without::AsItWas)
            Default(record);
        if (When == Without::Defaults || whole)
            stored.copy(reinterpret_cast<char*>(&record), stored.size());

        int16_t version = 0;
        if (Version != 0 && stored.size() >= sizeof version) {
            std::memcpy(&version, stored.data(), sizeof version);
            if (const int code = filecode::OfVersion(version, Version); code != filecode::Done)
                return code;
        }
        return whole ? filecode::Done : filecode::CannotRead;
    }

    void Put(std::string& content, const Record& record) const
    {
        content.resize(std::max(content.size(), End()));
        std::memcpy(content.data() + Offset, &record, sizeof record);
    }
};

template <typename... Records>
class SettingsKind
{
public:
    constexpr SettingsKind(std::string_view check, SettingsPart<Records>... parts) : Check(check), Parts(parts...) {}

    // Tells a version that differs before it tells missing bytes, since older records may have been shorter. The
    // program does not run on what a newer release wrote, but on defaults, or on what it had.
    int Load(std::string_view path, Records&... records) const
    {
        BinaryFile file(Check);
        return Take(ReadContent(file, file.OpenToSave(path)), records...);
    }

    // The old file stays whole when anything fails.
    int Save(std::string_view path, const Records&... records) const
    {
        return host::ReplaceFile(path, ContentOf(records...)) == FileError::None ? filecode::Done
                                                                                 : filecode::CannotWrite;
    }

    // Writes the defaults where there is no file yet. Any other file is left alone, and its load code answered.
    int SaveMissing(std::string_view path) const
    {
        std::tuple<Records...> records;
        ForEach(records, [](const auto& part, auto& record) { part.Default(record); });
        BinaryFile file(Check);
        const Presence found = file.OpenToSave(path);
        if (!file.IsOpen())
            return filecode::CannotWrite;
        return std::apply(
            [&](auto&... record) {
                return found == Presence::NotThere ? Store(file, record...) : Take(ReadContent(file, found), record...);
            },
            records);
    }

    // Loads, lets `change(records...)` do its work, and saves, with nobody else in between.
    template <typename Change>
    int Alter(std::string_view path, Change change) const
    {
        BinaryFile file(Check);
        const std::string content = ReadContent(file, file.OpenToSave(path));
        return std::apply(
            [&](Records... records) {
                if (const int code = Take(content, records...); code != filecode::Done)
                    return filecode::ToWrite(code);
                change(records...);
                return Store(file, records...);
            },
            std::tuple<Records...>());
    }

private:
    int Take(const std::string& content, Records&... records) const
    {
        std::tuple<Records...> loaded(records...);
        int code = filecode::Done;
        ForEach(loaded, [&](const auto& part, auto& record) { code = std::min(code, part.Take(content, record)); });
        if (code == filecode::NewerVersion) {
            loaded = {records...};
            ForEach(loaded, [](const auto& part, auto& record) {
                if (part.When != Without::AsItWas)
                    part.Default(record);
            });
        }
        std::tie(records...) = loaded;
        return code;
    }

    std::string ContentOf(const Records&... records) const
    {
        std::string content(Check);
        ForEach(std::tie(records...), [&](const auto& part, const auto& record) { part.Put(content, record); });
        return content;
    }

    int Store(BinaryFile& file, const Records&... records) const
    {
        const bool stored = file.Replace(ContentOf(records...)) && file.Close() == FileError::None;
        return stored ? filecode::Done : filecode::CannotWrite;
    }

    template <typename Tuple, typename Visit>
    void ForEach(Tuple&& records, Visit visit) const
    {
        std::apply(
            [&](const auto&... part) {
                std::apply([&](auto&... record) { (visit(part, record), ...); }, std::forward<Tuple>(records));
            },
            Parts);
    }

    std::string ReadContent(BinaryFile& file, Presence found) const
    {
        std::string content;
        if (found == Presence::There && file.Seek(0)) {
            size_t end = 0;
            std::apply([&](const auto&... part) { ((end = std::max(end, part.End())), ...); }, Parts);
            content.resize(end);
            content.resize(file.Read(content.data(), end));
        }
        return content;
    }

    std::string_view Check;
    std::tuple<SettingsPart<Records>...> Parts;
};
