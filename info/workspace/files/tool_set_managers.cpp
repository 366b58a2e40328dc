/*
 * Makes the default files of the five kinds of tool sets, keeps their untitled mark, and picks the
 * manager for a tool number or path. A CreateDefaultSet lets CreateMainFile make the main file if
 * it is missing, then on request has CreateBehFile add the behaviors file. CreateBehFile calls
 * back into the class, whose method passes its own defaults and save function to CreateBeh. An
 * empty file counts as missing throughout, so a creation that broke off can be repeated.
 */
#include "info/workspace/files/tool_set_managers.h"

#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/choices.h"
#include "info/datafiles/tools/lists.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/tools/stems.h"
#include "info/workspace/files/missing_file.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace {

// Both records are always filled, and the answer is always true. A file that is already there is
// neither read nor changed, so the caller gets the defaults even beside it and must load its
// content separately.
template <class Behaviors>
bool CreateBeh(const std::string& path, tWMTGLOOKFEEL0x05_tag& lookFeel, Behaviors& behaviors,
               void (*defaults)(Behaviors&),
               int (*save)(std::string_view, const Behaviors&, const tWMTGLOOKFEEL0x05_tag&))
{
    // A new set starts with the look and feel of the open meeting, with the four marks for
    // settings of its own cleared.
    lookFeel = _MtgLookFeel;
    lookFeel.LocalTimer = lookFeel.LocalSounds = lookFeel.LocalColours = lookFeel.LocalFonts = 0;
    defaults(behaviors);
    // Where it cannot be written, as on a disc, the tool runs on the defaults all the same.
    if (IsMissingOrEmpty(path))
        save(path, behaviors, lookFeel);
    return true;
}

// Since `create` also succeeds when nothing could be written, the file itself is looked for
// afterwards. So a set on a write-protected disc fails here, though its tool could run on the
// defaults.
template <class Manager, class Behaviors>
bool CreateBehFile(const Manager& manager, bool (Manager::*create)(tWMTGLOOKFEEL0x05_tag&, Behaviors&) const)
{
    tWMTGLOOKFEEL0x05_tag lookFeel;
    Behaviors behaviors;
    return (manager.*create)(lookFeel, behaviors) && !IsMissingOrEmpty(manager.GetBehPath());
}

// A missing, empty or unreadable file counts as not marked.
bool IsMarked(int (*get)(std::string_view, int&), const std::string& path)
{
    int flag = 0;
    return !IsMissingOrEmpty(path) && get(path, flag) == filecode::Done && flag != 0;
}

// The main file is made last, and gets the mark only when it is new.
template <class Make>
bool CreateMainFile(FileSetManager& set, bool untitled, Make make)
{
    // An existing main file ends the matter with success, and its mark stays as it is, whatever
    // `untitled` says.
    if (!IsMissingOrEmpty(set.GetDefPath()))
        return true;
    // The mark is set in the main file itself, so the file must exist first. The code of `make` is
    // not enough, because Nothing passes too; hence the second look at the disk.
    return make() >= filecode::Nothing && !IsMissingOrEmpty(set.GetDefPath()) && set.SetUntitled(untitled);
}

bool CreateQuestionFiles(FileSetManager& set, bool untitled)
{
    return CreateMainFile(set, untitled, [&] {
        // Without a stem file the whole set is made in one call. With one, that file is kept, and
        // only the choices and the main file are made.
        if (IsMissingOrEmpty(set.GetStemPath()))
            return defaultQuestionFile(set.GetDefPath(), set.GetStemExt(), set.GetChoiceExt());
        // An earlier attempt was cut short.
        const int choices = defaultChoiceFile(set.GetChoicePath(), "");
        // A failure with the choices must keep the main file from being made: once it exists,
        // CreateMainFile takes the set as finished and never gets here again.
        return choices < filecode::Nothing ? choices : defaultQmdFile(set.GetDefPath());
    });
}

} // namespace

QstSetManager::QstSetManager(std::string_view folder, std::string_view name, const FileSetOptions& options)
    : FileSetManager(tool::Question, folder, name, options)
{
}

bool QstSetManager::IsUntitled() const
{
    return IsMarked(getQmdUntitledFlag, GetDefPath());
}

bool QstSetManager::SetUntitled(bool untitled)
{
    return setQmdUntitledFlag(GetDefPath(), untitled) == filecode::Done;
}

bool QstSetManager::CreateDefaultSet(bool withBehaviors)
{
    // The behaviors file comes last, and is not tried when the question files failed.
    return CreateQuestionFiles(*this, Options.Untitled) &&
           (!withBehaviors || CreateBehFile(*this, &QstSetManager::CreateQstBeh));
}

// The name alone decides, without regard to letter case; the files are not looked at.
bool QstSetManager::IsTurbo() const
{
    return host::SameNoCase(GetName(), TurboSetName);
}

bool QstSetManager::CreateQstBeh(tWMTGLOOKFEEL0x05_tag& lookFeel, tWQMDBEHAVIORS0x01_tag& behaviors) const
{
    return CreateBeh(GetBehPath(), lookFeel, behaviors, defaultQstBehaviors0x01, saveQstBehaviors);
}

GrpSetManager::GrpSetManager(std::string_view folder, std::string_view name, const FileSetOptions& options)
    : FileSetManager(tool::Group, folder, name, options)
{
}

bool GrpSetManager::IsUntitled() const
{
    return IsMarked(getQmdUntitledFlag, GetDefPath());
}

bool GrpSetManager::SetUntitled(bool untitled)
{
    return setQmdUntitledFlag(GetDefPath(), untitled) == filecode::Done;
}

// A group set has the same kinds of files as a question set, so it shares CreateQuestionFiles and
// the mark of the main file. Only the behaviors have a record of their own.
bool GrpSetManager::CreateDefaultSet(bool withBehaviors)
{
    return CreateQuestionFiles(*this, Options.Untitled) &&
           (!withBehaviors || CreateBehFile(*this, &GrpSetManager::CreateGrpBeh));
}

bool GrpSetManager::CreateGrpBeh(tWMTGLOOKFEEL0x05_tag& lookFeel, tWGMDBEHAVIORS0x02_tag& behaviors) const
{
    return CreateBeh(GetBehPath(), lookFeel, behaviors, defaultGrpBehaviors0x02, saveGrpBehaviors);
}

LstSetManager::LstSetManager(std::string_view folder, std::string_view name, const FileSetOptions& options)
    : FileSetManager(tool::List, folder, name, options)
{
}

bool LstSetManager::IsUntitled() const
{
    return IsMarked(getLmdUntitledFlag, GetDefPath());
}

bool LstSetManager::SetUntitled(bool untitled)
{
    return setLmdUntitledFlag(GetDefPath(), untitled) == filecode::Done;
}

bool LstSetManager::CreateDefaultSet(bool withBehaviors)
{
    // Items and criteria are checked before the main file, and each is made only when it is
    // missing. So, unlike in question sets, a lost item file is made again even when the main file
    // exists. The main file still comes last, as the sign of a finished set.
    return (!IsMissingOrEmpty(GetStemPath()) || defaultStemFile(GetStemPath(), GetName()) == filecode::Done) &&
           (!IsMissingOrEmpty(GetChoicePath()) || defaultChoiceFile(GetChoicePath(), GetName()) == filecode::Done) &&
           CreateMainFile(*this, Options.Untitled, [&] { return defaultLmdFile(GetDefPath(), GetName()); }) &&
           (!withBehaviors || CreateBehFile(*this, &LstSetManager::CreateLstBeh));
}

bool LstSetManager::CreateLstBeh(tWMTGLOOKFEEL0x05_tag& lookFeel, tWLMDBEHAVIORS0x02_tag& behaviors) const
{
    return CreateBeh(GetBehPath(), lookFeel, behaviors, defaultListBehaviors0x02, saveLmdBehaviors);
}

ParSetManager::ParSetManager(std::string_view folder, std::string_view name, const FileSetOptions& options)
    : FileSetManager(tool::Roster, folder, name, options)
{
}

bool ParSetManager::IsUntitled() const
{
    return IsMarked(getParUntitledFlag, GetDefPath());
}

bool ParSetManager::SetUntitled(bool untitled)
{
    return setParUntitledFlag(GetDefPath(), untitled) == filecode::Done;
}

bool ParSetManager::CreateDefaultSet(bool withBehaviors)
{
    // The keypad settings of the same folder shape the new roster. The folder is joined without a
    // separator, so it must end in a backslash.
    const std::string table = GetFolder() + std::string(_MtgKeyfile) + std::string(_DefExt);
    tWPADDEFS0x01_tag keypads;
    // The defaults go in first, so that there are settings to work with when the folder has no
    // table.
    defaultKeypadSettings0x01(keypads);
    if (!IsMissingOrEmpty(table))
        loadKeypadSettings(table, keypads);
    return CreateDefaultParSet(keypads, true, withBehaviors);
}

bool ParSetManager::CreateDefaultParSet(const tWPADDEFS0x01_tag& keypads, bool anonymous, bool withBehaviors)
{
    // Runs only when the roster is missing; with an existing one, `keypads` and `anonymous` have
    // no effect. The set and the participants that the call fills are dropped, as only the file is
    // wanted here.
    const auto make = [&] {
        tWPARSET0x02_tag set;
        Participants participants;
        return (anonymous ? createDefaultParFile : createNamedParFile)(GetDefPath(), keypads, set, participants);
    };
    return CreateMainFile(*this, Options.Untitled, make) &&
           (!withBehaviors || CreateBehFile(*this, &ParSetManager::CreateParBeh));
}

bool ParSetManager::CreateParBeh(tWMTGLOOKFEEL0x05_tag& lookFeel, tWPARBEHAVIORS0x02_tag& behaviors) const
{
    return CreateBeh(GetBehPath(), lookFeel, behaviors, defaultParBehaviors0x02, saveParBehaviors);
}

AgnSetManager::AgnSetManager(std::string_view folder, std::string_view name, const FileSetOptions& options)
    : FileSetManager(tool::Agenda, folder, name, options)
{
}

bool AgnSetManager::IsUntitled() const
{
    return IsMarked(getAgnUntitledFlag, GetDefPath());
}

bool AgnSetManager::SetUntitled(bool untitled)
{
    return setAgnUntitledFlag(GetDefPath(), untitled) == filecode::Done;
}

bool AgnSetManager::CreateDefaultSet(bool withBehaviors)
{
    // An agenda is a single file beside its behaviors, so there are no items or choices to make
    // first.
    return CreateMainFile(*this, Options.Untitled, [&] { return defaultAgendaFile(GetDefPath()); }) &&
           (!withBehaviors || CreateBehFile(*this, &AgnSetManager::CreateAgnBeh));
}

bool AgnSetManager::CreateAgnBeh(tWMTGLOOKFEEL0x05_tag& lookFeel, tWAGNBEHAVIORS0x01_tag& behaviors) const
{
    return CreateBeh(GetBehPath(), lookFeel, behaviors, defaultAgnBehaviors0x01, saveAgnBehaviors);
}

// The caller owns the manager. A number that is none of these five gives null, so the result must
// be tested before use. Making a manager here does not create the set; that takes a call of
// CreateDefaultSet.
std::unique_ptr<FileSetManager> MakeSetManager(int tool, std::string_view folder, std::string_view name,
                                               const FileSetOptions& options)
{
    switch (tool) {
    case tool::Agenda:
        return std::make_unique<AgnSetManager>(folder, name, options);
    case tool::Group:
        return std::make_unique<GrpSetManager>(folder, name, options);
    case tool::Question:
        return std::make_unique<QstSetManager>(folder, name, options);
    case tool::List:
        return std::make_unique<LstSetManager>(folder, name, options);
    case tool::Roster:
        return std::make_unique<ParSetManager>(folder, name, options);
    default:
        return nullptr;
    }
}

std::unique_ptr<FileSetManager> MakeSetManager(std::string_view path, const FileSetOptions& options)
{
    // The extension picks the tool, drive and directory together are the folder, and the name goes
    // on without its extension. Null comes back when GetToolId gives none of the five numbers.
    const host::PathParts parts = host::SplitPath(path);
    return MakeSetManager(GetToolId(parts.Ext), parts.Drive + parts.Dir, parts.Name, options);
}
