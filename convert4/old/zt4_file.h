#pragma once
// One reader for every kind of file of version 4: an identifier, mostly a header, and records of one size. A header
// with a `Count` tells how many; else they run to the end of the file. One with a `Width` has that many values behind
// each record. Of a file that was cut, the records that are whole are kept.

#include "convert4/old/records.h"
#include "info/conversion/old_file.h"
#include "platform/host/files/files.h"

#include <algorithm>
#include <span>
#include <type_traits>
#include <vector>

struct NoHeader
{
};

template <size_t Size>
struct CheckString
{
    consteval CheckString(const char (&text)[Size]) { std::string_view(text).copy(Text, Size); }
    char Text[Size] = {};
};

template <CheckString Check, typename Header, typename RecordType>
struct ZT4BinaryFile
{
    using Record = RecordType;

    Header Head;
    std::vector<Record> Records;
    std::vector<int16_t> Values; // a row for each record
    bool Whole = true;           // false: it was cut
    bool DiskFailed = false;

    // False for a file that cannot be read, is of another kind, or has no whole header.
    bool Load(std::string_view path)
    {
        *this = {};
        OldFile file;
        const bool read = file.Read(path, Check.Text);
        DiskFailed = file.DiskFailed();
        if (!read || (HasHeader && !file.Take(Head)) || (HasRows && Width() == 0))
            return false;
        const size_t rowSize = Width() * sizeof(int16_t), size = sizeof(Record) + rowSize;
        size_t count = file.Left() / size;
        if constexpr (requires { Head.Count; }) {
            Whole = Head.Count >= 0 && size_t(Head.Count) <= count;
            count = std::min<size_t>(count, std::max<int>(Head.Count, 0));
        } else {
            Whole = file.Left() % size == 0;
        }
        Records.resize(count);
        Values.resize(count * Width());
        for (size_t i = 0; i < count; ++i) {
            file.Take(Records[i]);
            file.TakeBytes(Values.data() + i * Width(), rowSize);
        }
        return true;
    }

    // Values that are missing at the end are written as no vote.
    bool Save(std::string_view path) const
    {
        std::string content(Check.Text);
        content.resize(content.empty() ? 0 : sizeof(DosName), ' ');
        content.append(reinterpret_cast<const char*>(&Head), HasHeader ? sizeof Head : 0);
        std::vector<int16_t> values = Values;
        values.resize(Records.size() * Width(), -1);
        for (size_t i = 0; i < Records.size(); ++i) {
            content.append(reinterpret_cast<const char*>(&Records[i]), sizeof(Record));
            content.append(reinterpret_cast<const char*>(values.data() + i * Width()), Width() * sizeof(int16_t));
        }
        return host::ReplaceFile(path, content) == FileError::None;
    }

    size_t Width() const
    {
        if constexpr (HasRows)
            return std::max<int>(Head.Width, 0);
        return 0;
    }
    std::span<const int16_t> Row(size_t index) const { return std::span(Values).subspan(index * Width(), Width()); }

    // With a mode above 0 the first record that `matches`, or the last one; else the one at place -mode. -1: none.
    enum class Among
    {
        First,
        Last
    };
    template <typename Matches>
    int Select(int mode, Among among, Matches matches) const
    {
        const int count = static_cast<int>(Records.size());
        if (mode <= 0)
            return mode > -count ? -mode : -1;
        for (int i = 0; i < count; ++i)
            if (const int index = among == Among::First ? i : count - 1 - i; matches(Records[index]))
                return index;
        return -1;
    }

private:
    static constexpr bool HasHeader = !std::is_empty_v<Header>;
    static constexpr bool HasRows = requires(Header header) { header.Width; };
};

template <typename P, typename G>
struct [[gnu::packed]] DosStyle
{
    P Polling;
    G Graphs;
};
using DosQuestionStyle = DosStyle<tDQMDPSTYLE_tag, tDQMDGSTYLE_tag>;
using DosListStyle = DosStyle<tDLMDPSTYLE_tag, tDLMDGSTYLE_tag>;
using DosGroupStyle = DosStyle<tDGMDPSTYLE_tag, tDGMDGSTYLE_tag>;

using ZT4StemFile = ZT4BinaryFile<"4.00-STEMS", tDSTEMSET_tag, tDSTEM_tag>;
using ZT4ChoiceFile = ZT4BinaryFile<"4.00-CHOICES", tDCHOICESET_tag, DosChoicePrompt>;
using ZT4QmdFile = ZT4BinaryFile<"4.00-METHODS", tDQMDSET_tag, tDQMDREC_tag>;
using ZT4QmdBehFile = ZT4BinaryFile<"4.00-QUESTSTYLE", NoHeader, DosQuestionStyle>;
using ZT4ListFile = ZT4BinaryFile<"4.00-LIST", NoHeader, tDLMDSET_tag>;
using ZT4ListBehFile = ZT4BinaryFile<"4.00-LISTSTYLE", NoHeader, DosListStyle>;
using ZT4GmdFile = ZT4BinaryFile<"4.00-GROUP", tDGMDSET_tag, tDGROUP_tag>;
using ZT4GmdBehFile = ZT4BinaryFile<"4.00-GROUPSTYLE", NoHeader, DosGroupStyle>;
using ZT4GmdWgtFile = ZT4BinaryFile<"4.00-WEIGHTS", NoHeader, tDWEIGHTDEF_tag>;
using ZT4ParticipantNameFile = ZT4BinaryFile<"4.00-PARTICIPANT", tDPARSET_tag, tDPARNAME_tag>;
using ZT4ParticipantStyleFile = ZT4BinaryFile<"4.00-PARSTYLE", NoHeader, tDPARSTYLES_tag>;
using ZT4ParticipantDataFile = ZT4BinaryFile<"", tDPARSETDATAHEADER_tag, tDPARDATA_tag>;
using ZT4AgnFile = ZT4BinaryFile<"4.00-AGENDA", tDAGNSET_tag, tDAGNS_tag>;
using ZT4AgnBehFile = ZT4BinaryFile<"4.00-AGENDASTYLE", NoHeader, tDAGNGSTYLE_tag>;
using ZT4VoteDataFile = ZT4BinaryFile<"4.00-QUESTIONDATA", tDQMDDATAFILEHEADER_tag, tDQMDDATARECORDHEADER_tag>;
using ZT4DisplayDataFile = ZT4BinaryFile<"4.00-DISPLAYDATA", tDQMDDISPLAYFILEHEADER_tag, DosDisplayRecord>;
using ZT4GroupDataFile = ZT4BinaryFile<"4.00-GROUPDATA", tDGMDDATAFILEHEADER_tag, tDGMDDATARECORDHEADER_tag>;
