/*
 * EncodeArchive turns folders and their members into one block of bytes, and DecodeArchive turns
 * such a block back and checks it on the way. Decoding runs through a Reader whose failure lasts,
 * so several fields can be taken in a row and tested once afterwards. Names are checked before
 * they are accepted, because callers may build paths from them. Both directions must keep the same
 * order of fields, or old archives become unreadable.
 */
#include "info/meetings/archive/archive_format.h"

#include "platform/host/implode.h"

#include <algorithm>
#include <limits>

namespace {

// The length is given because the zero at the end belongs to the signature; without it the view
// would stop before that zero.
constexpr std::string_view Signature("ZT5X_CMP\0", 9);
constexpr uint16_t WithoutTimes = 1, CurrentVersion = 2;

// Times are stored in steps of 100 ns since 1601.
constexpr int64_t StepsPerSecond = 10'000'000, SecondsBefore1970 = 11'644'473'600;

template <class Number>
void Put(std::string& bytes, Number number)
{
    // The lowest byte goes first: 0x0102 is written as 02 01.
    for (size_t i = 0; i < sizeof(Number); ++i)
        bytes += char(number >> 8 * i);
}

uint16_t StoredLength(const std::string& name)
{
    // The final zero is counted, so "A.INI" has length 6. An empty name has length 0 and takes no
    // bytes at all.
    return name.empty() ? 0 : uint16_t(name.size() + 1);
}

void PutName(std::string& bytes, const std::string& name)
{
    bytes.append(name.c_str(), StoredLength(name));
}

bool PutMember(std::string& bytes, const ArchiveMember& member)
{
    const std::string packed = host::Implode(member.Content);
    // Both sizes are stored in four bytes, so neither may exceed what these can hold.
    if (std::max(packed.size(), member.Content.size()) > std::numeric_limits<uint32_t>::max())
        return false;
    Put(bytes, StoredLength(member.Name));
    Put(bytes, uint32_t(0));
    Put(bytes, uint32_t(packed.size()));
    Put(bytes, uint32_t(member.Content.size()));
    Put(bytes, host::Crc32(packed));
    // A time of 0 seconds, the start of 1970, is stored as 116444736000000000. Decoding divides by
    // the steps and subtracts the same seconds, which gives 0 again.
    Put(bytes, uint64_t(member.Time.value_or(FileTime()).Seconds + SecondsBefore1970) * StepsPerSecond);
    PutName(bytes, member.Name);
    bytes += packed;
    return true;
}

// Once something is missing it stays failed, and all that is taken is empty.
class Reader
{
public:
    explicit Reader(std::string_view bytes) : Rest(bytes) {}

    std::string_view Bytes(size_t count)
    {
        // Asking for more than is left takes nothing, not a part. Take then yields 0, so a count
        // that is missing starts no loop.
        Failed |= count > Rest.size();
        const std::string_view taken = Rest.substr(0, Failed ? 0 : count);
        Rest.remove_prefix(taken.size());
        return taken;
    }

    template <class Number>
    Number Take()
    {
        const std::string_view bytes = Bytes(sizeof(Number));
        uint64_t number = 0;
        for (size_t i = 0; i < bytes.size(); ++i)
            number |= uint64_t(uint8_t(bytes[i])) << 8 * i;
        return Number(number);
    }

    std::string Name(size_t length)
    {
        const std::string_view stored = Bytes(length);
        // The last byte must be the zero that the length counts: six bytes "A.INI" and zero give
        // five characters.
        Failed |= length > 0 && !stored.ends_with('\0');
        return std::string(Failed || length == 0 ? "" : stored.substr(0, length - 1));
    }

    bool AtEnd() const { return Rest.empty(); }
    bool Failed = false;

private:
    std::string_view Rest;
};

// A name that begins with a dot is hidden or leads upwards; so may one of blanks and dots, which a path drops.
bool IsPlainName(std::string_view name)
{
    const auto forbidden = [](char c) {
        return uint8_t(c) < ' ' || std::string_view("\\/:*?").find(c) != std::string_view::npos;
    };
    // The first test also refuses an empty name, so name[0] is read only when there is one.
    return name.find_first_not_of(". ") != name.npos && name[0] != '.' && std::ranges::none_of(name, forbidden);
}

bool IsPathBelow(std::string_view path)
{
    const size_t end = path.find('\\');
    // Every piece between backslashes must be a plain name. "A\..\B" fails at its second piece,
    // and "A\" at the empty one behind the backslash.
    return IsPlainName(path.substr(0, end)) && (end == path.npos || IsPathBelow(path.substr(end + 1)));
}

bool TakeMember(Reader& in, uint16_t version, ArchiveMember& member)
{
    const auto nameLength = in.Take<uint16_t>();
    in.Take<uint32_t>();
    const auto packedSize = in.Take<uint32_t>(), size = in.Take<uint32_t>(), crc = in.Take<uint32_t>();
    // Every version but 1 is read as having times; fractions of a second are dropped.
    if (version != WithoutTimes)
        member.Time = FileTime{int64_t(in.Take<uint64_t>() / StepsPerSecond) - SecondsBefore1970};
    member.Name = in.Name(nameLength);
    const std::string_view packed = in.Bytes(packedSize);
    // The checksum covers the packed bytes, so damage is found before they are unpacked.
    if (in.Failed || !IsPlainName(member.Name) || host::Crc32(packed) != crc)
        return false;
    std::optional<std::string> content = host::Explode(packed, size);
    if (content)
        member.Content = std::move(*content);
    return content.has_value();
}

bool TakeFolder(Reader& in, uint16_t version, ArchiveFolder& folder)
{
    constexpr size_t LongestPath = 259;
    const auto members = in.Take<uint32_t>();
    const auto nameLength = in.Take<uint16_t>();
    in.Take<uint32_t>();
    folder.Name = in.Name(nameLength);
    // The length is tested before IsPathBelow, which calls itself for each piece; this keeps its
    // depth small.
    if (in.Failed || folder.Name.size() > LongestPath || (!folder.Name.empty() && !IsPathBelow(folder.Name)))
        return false;
    for (uint32_t i = 0; i < members; ++i) {
        // The count comes from the archive and is not relied on to reserve memory. Members are
        // added one by one, and the first that fails ends the loop.
        if (!TakeMember(in, version, folder.Members.emplace_back()))
            return false;
    }
    return true;
}

} // namespace

std::optional<std::string> EncodeArchive(const std::vector<ArchiveFolder>& folders)
{
    std::string bytes;
    Put(bytes, CurrentVersion);
    bytes += Signature;
    Put(bytes, uint32_t(folders.size()));
    for (const ArchiveFolder& folder : folders) {
        Put(bytes, uint32_t(folder.Members.size()));
        Put(bytes, StoredLength(folder.Name));
        Put(bytes, uint32_t(0));
        PutName(bytes, folder.Name);
        for (const ArchiveMember& member : folder.Members) {
            if (!PutMember(bytes, member))
                return std::nullopt;
        }
    }
    return bytes;
}

ArchiveFault DecodeArchive(std::string_view bytes, std::vector<ArchiveFolder>& folders)
{
    folders.clear();
    Reader in(bytes);
    const auto version = in.Take<uint16_t>();
    if (in.Bytes(Signature.size()) != Signature)
        return ArchiveFault::NoArchive;
    const auto count = in.Take<uint32_t>();
    for (uint32_t i = 0; i < count; ++i) {
        // After a fault the list still holds what was read so far, including the incomplete last
        // folder, so the result has to be looked at first.
        if (!TakeFolder(in, version, folders.emplace_back()))
            return ArchiveFault::Damaged;
    }
    // Bytes left over count as damage too. Failed is needed beside AtEnd, since an archive cut off
    // exactly before the number of folders has nothing left either.
    return !in.Failed && in.AtEnd() ? ArchiveFault::None : ArchiveFault::Damaged;
}
