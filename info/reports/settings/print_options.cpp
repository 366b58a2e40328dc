/*
 * Converts print options to and from a packed binary record and reads and writes that record as a
 * file, optionally followed by the selected elements of the table list and the graph list. Reading
 * lays the stored bytes over a record of defaults, so that a shorter, older version is completed
 * by them, and then brings numbers, margins and fonts into usable ranges. The caller's options are
 * replaced only when everything asked for was read. Writing always produces the newest version.
 */
#include "info/reports/settings/print_options.h"

#include "platform/host/files/files.h"

#include <cstring>

namespace {

constexpr char Magic[4] = {'Z', 'T', 'P', 'S'};
constexpr int32_t WithPageLayout = 0x10000, WithPlotCriteria = 0x10001, WithFigureNumbers = 0x10002;
constexpr int DefaultFontHeight = -10, LargestFontHeight = 200, LargestMargin = 10'000;

// Each version added to the end. Three fields repeat bytes of earlier ones, and the repetition counts.
struct [[gnu::packed]] StoredOptions
{
    char Mark[4];
    int32_t Version;
    uint32_t PrintWhat;
    int32_t FiguresPerPage, TableType, GraphType;
    uint8_t BlackWhite;
    int32_t FirstPageNumber;
    uint8_t UseVoteDate, DualAxis;
    int32_t FirstFigureNumber, Reserved1, Reserved2;
    uint8_t Reserved3;
    int32_t OutputKind;
    uint32_t TableWord, GraphWord;

    int32_t Left, Top, Right, Bottom;
    LOGFONT TableFont, FigureFont;
    uint8_t PrintHeader, PrintFooter;
    int32_t Lines;

    int16_t HorzCritId, VertCritId, VertCritIdAgain;
    uint8_t TableWordAgain[2];

    uint8_t NumberFigures;
    uint8_t LinesAgain[3];
};
// These offsets are the lengths of the older versions, so a new field may only go at the end and
// needs a version of its own.
static_assert(offsetof(StoredOptions, Left) == 56 && offsetof(StoredOptions, HorzCritId) == 198 &&
              offsetof(StoredOptions, NumberFigures) == 206 && sizeof(StoredOptions) == 210);

// Gives the length of the record by version: 56 bytes before WithPageLayout, then 198, 206 and
// 210. A version above the newest is read as the newest.
size_t SizeOfVersion(int32_t version)
{
    return version < WithPageLayout      ? offsetof(StoredOptions, Left)
           : version < WithPlotCriteria  ? offsetof(StoredOptions, HorzCritId)
           : version < WithFigureNumbers ? offsetof(StoredOptions, NumberFigures)
                                         : sizeof(StoredOptions);
}

LOGFONT ReportFont(std::string_view face, bool italic)
{
    LOGFONT font{.Height = DefaultFontHeight, .Weight = 400, .Italic = italic};
    // At most one byte less than the array is copied; the rest is zero from the initialization and
    // ends the name.
    face.copy(font.FaceName, sizeof font.FaceName - 1);
    return font;
}

StoredOptions ToStored(const PrintOptions& o)
{
    // The values go in by position, so their order must match StoredOptions exactly. The literal 0
    // fills OutputKind, which FromStored does not take back.
    StoredOptions s{{},
                    WithFigureNumbers,
                    o.PrintWhat,
                    o.FiguresPerPage,
                    int32_t(o.TableType),
                    int32_t(o.GraphType),
                    o.BlackWhite,
                    o.FirstPageNumber,
                    o.UseVoteDate,
                    o.DualAxis,
                    o.FirstFigureNumber,
                    o.Reserved1,
                    o.Reserved2,
                    o.Reserved3,
                    0,
                    o.TableList.RotationWord,
                    o.GraphList.RotationWord,
                    o.Margins.left,
                    o.Margins.top,
                    o.Margins.right,
                    o.Margins.bottom,
                    o.TableFont,
                    o.FigureFont,
                    o.PrintHeader,
                    o.PrintFooter,
                    int32_t(o.Lines),
                    o.HorzCritId,
                    o.VertCritId,
                    o.VertCritId,
                    {},
                    o.NumberFigures,
                    {}};
    std::memcpy(s.Mark, Magic, sizeof Magic);
    std::memcpy(s.TableWordAgain, &o.TableList.RotationWord, sizeof s.TableWordAgain);
    std::memcpy(s.LinesAgain, &o.Lines, sizeof s.LinesAgain);
    return s;
}

int UsableFiguresPerPage(int figures)
{
    // Allowed are 1 to 4, 6 and 8; 5, 7 or 0 become 1.
    return (figures >= 1 && figures <= 4) || figures == 6 || figures == 8 ? figures : 1;
}

LOGFONT UsableFont(LOGFONT font)
{
    // A name from a file may fill the whole array, so the end is forced before anyone reads it as
    // a string.
    font.FaceName[sizeof font.FaceName - 1] = 0;
    if (font.Height == 0 || font.Height < -LargestFontHeight || font.Height > LargestFontHeight)
        font.Height = DefaultFontHeight;
    return font;
}

void FromStored(const StoredOptions& s, PrintOptions& o)
{
    // Page and figure numbers are held between 1 and 32000, so 0 becomes 1 and 40000 becomes
    // 32000. Margins are held between 0 and 10000.
    const auto number = [](int first) { return std::clamp(first, 1, PrintOptions::HighestFirstNumber); };
    const auto margin = [](int width) { return std::clamp(width, 0, LargestMargin); };
    o.PrintWhat = s.PrintWhat;
    o.FiguresPerPage = UsableFiguresPerPage(s.FiguresPerPage);
    o.TableType = RptReportTable(s.TableType);
    o.GraphType = RptGraphTable(s.GraphType);
    o.BlackWhite = s.BlackWhite;
    o.FirstPageNumber = number(s.FirstPageNumber);
    o.UseVoteDate = s.UseVoteDate;
    o.DualAxis = s.DualAxis;
    o.FirstFigureNumber = number(s.FirstFigureNumber);
    o.Reserved1 = s.Reserved1;
    o.Reserved2 = s.Reserved2;
    o.Reserved3 = s.Reserved3;
    o.TableList.RotationWord = s.TableWord;
    o.GraphList.RotationWord = s.GraphWord;
    o.Margins = {margin(s.Left), margin(s.Top), margin(s.Right), margin(s.Bottom)};
    o.TableFont = UsableFont(s.TableFont);
    o.FigureFont = UsableFont(s.FigureFont);
    o.PrintHeader = s.PrintHeader;
    o.PrintFooter = s.PrintFooter;
    o.Lines = TableLines(s.Lines);
    o.HorzCritId = s.HorzCritId;
    // The second copy decides. In a version that has neither, both come from the defaults as
    // NoCriterion.
    o.VertCritId = s.VertCritIdAgain;
    o.NumberFigures = s.NumberFigures;
    // The repeated bytes count only if the file has them. In an older version they hold defaults
    // and would wipe the tier order or the lines read just above. Two bytes are enough for the
    // order, as five tiers of three bits fill bits 0 to 14.
    if (s.Version >= WithPlotCriteria)
        std::memcpy(&o.TableList.RotationWord, s.TableWordAgain, sizeof s.TableWordAgain);
    if (s.Version >= WithFigureNumbers)
        std::memcpy(&o.Lines, s.LinesAgain, sizeof s.LinesAgain);
}

// Copies from the front and moves the view past what it took; when too little is left, neither the
// view nor the target changes.
bool Take(std::string_view& bytes, void* to, size_t size)
{
    if (bytes.size() < size)
        return false;
    bytes.remove_prefix(bytes.copy(static_cast<char*>(to), size));
    return true;
}

bool TakeList(std::string_view& bytes, RotationList& list)
{
    if (!Take(bytes, list.Counts.data(), sizeof list.Counts))
        return false;
    for (int tier = 0; tier < RotationList::Tiers; ++tier) {
        const int count = list.Counts[tier];
        // The count comes from the file and is checked against the bytes left before anything is
        // allocated. With 620 bytes left and 62 per element, 10 pass and 11 fail. This is also why
        // the Take calls below need no check.
        if (count < 0 || size_t(count) > bytes.size() / sizeof(RotationDesc))
            return false;
        list.Rotations[tier].resize(size_t(count));
        for (RotationDesc& element : list.Rotations[tier])
            Take(bytes, &element, sizeof element);
    }
    return true;
}

template <class Record>
void Append(std::string& bytes, const Record& record)
{
    bytes.append(reinterpret_cast<const char*>(&record), sizeof record);
}

// Must mirror TakeList: five counts first, then the elements tier by tier. The counts come from
// the vectors and not from list.Counts.
void AppendList(std::string& bytes, const RotationList& list)
{
    for (const auto& tier : list.Rotations)
        Append(bytes, int32_t(tier.size()));
    for (const auto& tier : list.Rotations)
        for (const RotationDesc& element : tier)
            Append(bytes, element);
}

} // namespace

PrintOptions::PrintOptions() : TableFont(ReportFont("Arial", false)), FigureFont(ReportFont("Times New Roman", true)) {}

bool ReadPrintOptions(std::string_view path, PrintOptions& options, WithLists lists)
{
    std::string content;
    if (host::ReadWholeFile(path, content) != FileError::None ||
        !content.starts_with(std::string_view(Magic, sizeof Magic)))
        return false;
    StoredOptions stored = ToStored({}); // what an older version lacks
    // Two views of the same content: head gives the mark and the version, which tell how long the
    // record is; bytes then takes the whole record from the start and is left at the first list.
    std::string_view head = content, bytes = content;
    if (!Take(head, &stored, offsetof(StoredOptions, PrintWhat)) ||
        !Take(bytes, &stored, SizeOfVersion(stored.Version)))
        return false;

    // Work goes on in a copy, so a failure in the lists leaves the options untouched. Without
    // lists, the copy also keeps the elements selected so far, while the rotation words come from
    // the file.
    PrintOptions read = options;
    FromStored(stored, read);
    // A file written without lists fails here, because even an empty list needs its 20 bytes of
    // counts.
    if (lists == WithLists::Yes && !(TakeList(bytes, read.TableList) && TakeList(bytes, read.GraphList)))
        return false;
    options = std::move(read);
    return true;
}

bool WritePrintOptions(std::string_view path, const PrintOptions& options, WithLists lists)
{
    std::string bytes;
    // The record takes 210 bytes; two empty lists bring the file to 250, and each element adds 62.
    Append(bytes, ToStored(options));
    if (lists == WithLists::Yes) {
        AppendList(bytes, options.TableList);
        AppendList(bytes, options.GraphList);
    }
    return host::ReplaceFile(path, bytes) == FileError::None;
}
