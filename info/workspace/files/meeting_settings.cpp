/*
 * Loads and saves the settings files of a meeting through one table of functions, indexed by
 * MeetingSettings::File. The keypads go into the member Keypads, the other rows into global
 * records such as _ScreenColors, which all objects share. Load fixes the folder and notes in Codes
 * how each file was found there; Save, IsOutdated and Unusable go by these codes. SavedLook is a
 * snapshot by which SaveChangedLook sees whether anything has to be written.
 */
#include "info/workspace/files/meeting_settings.h"

#include "core/util/files/names.h"
#include "core/util/meeting/open_meeting.h"
#include "core/util/meeting/screen_colors.h"
#include "info/conversion/outdated_files.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/settings/look_feel.h"
#include "info/datafiles/settings/palettes.h"
#include "info/datafiles/settings/settings.h"
#include "info/workspace/files/missing_file.h"
#include "info/workspace/files/path_manager.h"

#include <optional>

namespace {

using Path = std::string_view;
using Table = tWPADDEFS0x01_tag;

// The functions share one signature so that they fit one table. Rows for global records ignore the
// Table they are given.
struct Kind
{
    // OtherExtension is tried only in reading, and empty means none. A palette found under _PalExt
    // is thus saved under _DefExt.
    std::string_view Name, Extension, OtherExtension;
    void (*Defaults)(Table&);
    int (*Load)(Path, Table&);
    int (*Save)(Path, const Table&);
};

// By MeetingSettings::File.
constexpr Kind kinds[] = {
    {_MtgPalfile, _DefExt, _PalExt, [](Table&) { loadDefaultPalette(_ScreenColors, DefaultPalette::Colour); },
     [](Path path, Table&) { return loadPalette(path, _ScreenColors); },
     [](Path path, const Table&) { return savePalette(path, _ScreenColors); }},
    {_AutoFile,
     _MtgBehExt,
     {},
     [](Table&) { defaultMtgBehaviors0x05(_MtgLookFeel = {}); },
     [](Path path, Table&) { return loadMtgBehaviors(path, _MtgLookFeel); },
     [](Path path, const Table&) { return saveMtgBehaviors(path, _MtgLookFeel); }},
    {_MtgVarfile,
     _DefExt,
     {},
     [](Table&) { defaultVariables0x01(_MtgVariables); },
     [](Path path, Table&) { return loadVariables(path, _MtgVariables); },
     [](Path path, const Table&) { return saveVariables(path, _MtgVariables); }},
    {_MtgLabelfile,
     _DefExt,
     {},
     [](Table&) { defaultDspLabels0x02(_MtgLabels), defaultDspTitles0x01(_MtgTitles); },
     [](Path path, Table&) { return loadGraphLabels(path, _MtgLabels, _MtgTitles); },
     [](Path path, const Table&) { return saveGraphLabels(path, _MtgLabels, _MtgTitles); }},
    {_MtgShwfile,
     _DefExt,
     {},
     [](Table&) { defaultShowModes0x01(_AppMode); },
     [](Path path, Table&) { return loadShowModes(path, _AppMode); },
     [](Path path, const Table&) { return saveShowModes(path, _AppMode); }},
    {_MtgKeyfile, _DefExt, {}, defaultKeypadSettings0x01, loadKeypadSettings, saveKeypadSettings},
};
// This catches a missing row but not a wrong order: the rows must follow the enumerators, because
// KindOf uses the value as the index.
static_assert(std::size(kinds) == size_t(MeetingSettings::File::Count));

const Kind& KindOf(MeetingSettings::File file)
{
    return kinds[size_t(file)];
}

// Nothing is put between folder and name, so the folder must end in a backslash.
std::string PathIn(const std::string& folder, const Kind& kind, std::string_view extension)
{
    return folder + std::string(kind.Name) + std::string(extension);
}

// The nearest folder comes first, since Load takes the first one with a readable file: for a
// sub-meeting its meeting, that meeting's template, then the user.
std::vector<std::string> FoldersAbove(const CPathManager& meeting)
{
    std::vector<std::string> folders;
    if (meeting.InSubMeeting())
        folders = {meeting.GetMasterPath(true), meeting.MasterTemplatePath(true)};
    folders.push_back(meeting.GetUserPath(true));
    return folders;
}

} // namespace

// This also resets the global records, whatever another object has loaded into them.
MeetingSettings::MeetingSettings()
{
    for (const Kind& kind : kinds)
        kind.Defaults(Keypads);
}

void MeetingSettings::SetDefaults(File file)
{
    KindOf(file).Defaults(Keypads);
}

// Nothing: there is no such file.
int MeetingSettings::Read(File file, const std::string& folder)
{
    const Kind& kind = KindOf(file);
    // The first file with content decides. When it cannot be read, its code is returned and the
    // other extension is not tried.
    for (std::string_view extension : {kind.Extension, kind.OtherExtension})
        if (const std::string path = PathIn(folder, kind, extension); !extension.empty() && !IsMissingOrEmpty(path)) {
            const int code = kind.Load(path, Keypads);
            // A version that no release has written is damage.
            return code == filecode::OlderVersion && !IsOutdatedFile(path) ? filecode::CannotRead : code;
        }
    return filecode::Nothing;
}

void MeetingSettings::Load(const CPathManager& meeting, const std::function<bool()>& convert)
{
    Folder = meeting.GetPath(true);
    // Stays empty until a file turns out to be of an earlier release, then keeps the answer. A
    // refusal is therefore not asked for again at the next file, and after a success the later
    // files are read in their converted form.
    std::optional<bool> converted;
    for (size_t index = 0; index < Codes.size(); ++index) {
        const File file = File(index);
        int& code = Codes[index] = Read(file, Folder);
        if (code == filecode::OlderVersion && !converted && *(converted = convert()))
            code = Read(file, Folder);
        bool found = code == filecode::Done;
        // Only a file that is not there is looked for above; a damaged or newer one gets the
        // defaults in memory. What is found above is saved into the meeting's folder at once, so
        // later changes above no longer reach this meeting.
        if (code == filecode::Nothing)
            for (const std::string& above : FoldersAbove(meeting))
                if (!found && (found = Read(file, above) == filecode::Done))
                    Save(file);
        if (!found)
            SetDefaults(file);
    }
    // Taken after all files are read, so that defaults and inherited settings do not count as
    // changes.
    SavedLook = Look();
    _MtgPurge = {.PollData = true, .ConfirmPurge = true, .FixedOption = true, .ConfirmEach = true};
}

std::string MeetingSettings::PathOf(File file) const
{
    return PathIn(Folder, KindOf(file), KindOf(file).Extension);
}

bool MeetingSettings::IsOutdated(File file) const
{
    return Codes[size_t(file)] == filecode::OlderVersion;
}

std::vector<std::string> MeetingSettings::Unusable() const
{
    std::vector<std::string> paths;
    for (size_t index = 0; index < Codes.size(); ++index)
        if (Codes[index] < filecode::Nothing && !IsOutdated(File(index)))
            paths.push_back(PathOf(File(index)));
    return paths;
}

// After Forget the folder is empty and nothing is written. Codes keeps the state found by Load; a
// save does not change it.
bool MeetingSettings::Save(File file)
{
    return !Folder.empty() && !IsOutdated(file) && Codes[size_t(file)] != filecode::NewerVersion &&
           SaveIn(file, Folder);
}

// Neither Folder nor Codes is asked here: a file in the given folder is written over, whatever
// release it is of.
bool MeetingSettings::SaveIn(File file, const std::string& folder) const
{
    return KindOf(file).Save(PathIn(folder, KindOf(file), KindOf(file).Extension), Keypads) == filecode::Done;
}

// The raw bytes of both records. The length is passed along, because the bytes may contain zeros
// that would end a plain C string.
std::string MeetingSettings::Look() const
{
    return std::string(reinterpret_cast<const char*>(&_MtgLookFeel), sizeof _MtgLookFeel) +
           std::string(reinterpret_cast<const char*>(&_ScreenColors), sizeof _ScreenColors);
}

bool MeetingSettings::SaveChangedLook()
{
    if (Folder.empty() || Look() == SavedLook)
        return true;
    // The look and feel is tried even when the palette failed. The snapshot moves on only when
    // both are written, so after a failure the next call tries both again.
    const bool palette = Save(File::Palette);
    if (!Save(File::LookFeel) || !palette)
        return false;
    SavedLook = Look();
    return true;
}
