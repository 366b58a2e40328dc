#pragma once
// What all data files begin with: an identifier of 25 bytes that names their kind, like "5.00-CHOICES", closed by zero
// bytes. Most kinds have their header right behind it; some leave 52 bytes free first.

#include "platform/host/files/files.h"

#include <string>
#include <string_view>

// The version block. No release has given it a meaning.
struct tZTFixedFileInfo_tag
{
    uint8_t Bytes[52] = {};
};
inline void defaultFixedFileInfo(tZTFixedFileInfo_tag& block)
{
    block = {};
}

class BinaryFile : public TFile
{
public:
    static constexpr int64_t IdentifierSize = 25;
    static constexpr int64_t BehindVersionBlock = 77;

    BinaryFile() = default;
    explicit BinaryFile(std::string_view check) { SetCheckString(check); }

    // Opens for reading and writing, alone, and tells whether the file is of this kind. A missing file is left behind
    // empty, so callers who must not make one ask first. A read-only file opens too: writing to it then fails.
    // The position is behind the identifier.
    bool OpenAndCheck(std::string_view path);

    // The same for a save: the file is locked before anybody looks at it. NotThere: it is open and empty, and the
    // caller alone may fill it. Unknown: it cannot be read, or is of another kind.
    Presence OpenToSave(std::string_view path);
    // Puts a new file in the place of the open one, and has that open afterwards.
    bool Replace(const std::function<bool(TFile&)>& write);
    bool Replace(std::string_view content);
    // What could not be read may well be there.
    bool DiskFailed() const { return Error() != FileError::None && Error() != FileError::NotFound; }

    static std::string IdentifierOf(std::string_view front); // without what pads it
    bool ReadFileIdentifier();
    bool WriteFileIdentifier();
    bool SkipFileString() { return Seek(IdentifierSize); }

    bool ReadVersion(tZTFixedFileInfo_tag& block);
    bool WriteVersion(const tZTFixedFileInfo_tag& block);
    bool SkipVersion() { return Seek(BehindVersionBlock); }
    bool CheckVersion(const tZTFixedFileInfo_tag&) const { return true; }

    bool EndOfFile() const { return Position() >= Length(); }
    bool AppendToFile() { return SeekToEnd() && Position() > 0; }
    int64_t SavePosition() { return Saved = Position(); }
    bool RestorePosition() { return Seek(Saved); }

    const std::string& GetCheckString() const { return Check; }
    void SetCheckString(std::string_view check) { Check = check.substr(0, IdentifierSize - 1); }
    const std::string& GetFileString() const { return Found; } // the identifier as last read

private:
    std::string Path;
    std::string Check;
    std::string Found;
    int64_t Saved = 0;
};
