/*
 * Reads and changes the look and feel stored in the files of the meeting and its tools. All three
 * public functions go through VisitIn, which picks the load and save for the tool, hands the
 * loaded record to a callback, and saves only if the callback says so. The result is the code of
 * the save if there was one, and otherwise that of the load. LetToolsFollow uses this to carry
 * changed defaults into each tool's file.
 */
#include "info/settings/look_feel/look_feel_files.h"

#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/settings/look_feel.h"
#include "platform/host/files/files.h"

namespace {

using LookFeel = tWMTGLOOKFEEL0x05_tag;
// Gets what the load has answered; true when the record shall be saved.
using Visit = std::function<bool(int code, LookFeel&)>;

// A tool's file holds its behaviours beside the look and feel, so both are loaded and the
// behaviours are handed back to the save untouched. Load and save must agree on the type
// Behaviors, or the call does not compile.
template <class Behaviors>
int VisitIn(std::string_view path, const Visit& visit, int (*load)(std::string_view, Behaviors&, LookFeel&),
            int (*save)(std::string_view, const Behaviors&, const LookFeel&))
{
    Behaviors behaviors;
    LookFeel lookFeel;
    defaultMtgBehaviors0x05(lookFeel);
    const int code = load(path, behaviors, lookFeel);
    return visit(code, lookFeel) ? save(path, behaviors, lookFeel) : code;
}

int VisitIn(int tool, std::string_view path, const Visit& visit)
{
    switch (tool) {
    case tool::Agenda:
        return VisitIn(path, visit, loadAgnBehaviors, saveAgnBehaviors);
    case tool::Group:
        return VisitIn(path, visit, loadGrpBehaviors, saveGrpBehaviors);
    case tool::Question:
        return VisitIn(path, visit, loadQstBehaviors, saveQstBehaviors);
    case tool::List:
        return VisitIn(path, visit, loadLmdBehaviors, saveLmdBehaviors);
    case tool::Roster:
        return VisitIn(path, visit, loadParBehaviors, saveParBehaviors);
    }
    // A tool that the switch does not name, such as tool::None, means the meeting's own file.
    LookFeel lookFeel;
    const int code = loadMtgBehaviors(path, lookFeel);
    return visit(code, lookFeel) ? saveMtgBehaviors(path, lookFeel) : code;
}

bool Follow(LookFeel& own, const LookFeel& before, const LookFeel& now)
{
    const LookFeel was = own;
    // A value follows only if it is not local and still equals the old default. If the default
    // goes from 30 to 45, a tool with 30 gets 45, but one with 20 keeps 20.
    if (!own.LocalTimer && own.CountDownSeconds == before.CountDownSeconds)
        own.CountDownSeconds = now.CountDownSeconds;
    // Only sizes follow, each font by itself; faces and styles are left alone.
    for (size_t i = 0; !own.LocalFonts && i < std::size(own.Fonts); ++i) {
        if (own.Fonts[i].Size == before.Fonts[i].Size)
            own.Fonts[i].Size = now.Fonts[i].Size;
    }
    // Comparing with the copy made at the start spares a save when nothing has changed.
    return std::memcmp(&was, &own, sizeof own) != 0;
}

} // namespace

int LoadLookFeel(int tool, std::string_view path, LookFeel& lookFeel)
{
    return VisitIn(tool, path, [&](int code, LookFeel& stored) {
        // The caller's record is written only after a successful load, so defaults set beforehand
        // survive a failure.
        if (code == filecode::Done)
            lookFeel = stored;
        return false;
    });
}

int ChangeLookFeel(int tool, std::string_view path, const std::function<void(LookFeel&)>& change)
{
    return VisitIn(tool, path, [&](int code, LookFeel& stored) {
        change(stored);
        // A file that exists but could not be loaded is not overwritten, although the change has
        // run on the record in memory. The caller then gets the code of the load.
        return code == filecode::Done || !_fileExists(path, false);
    });
}

std::string LetToolsFollow(std::string_view folder, const LookFeel& before, const LookFeel& now)
{
    std::string failed;
    // The loop relies on the tools being numbered in a row from Agenda to Roster.
    for (int tool = tool::Agenda; tool <= tool::Roster; ++tool) {
        for (const std::string& name : FileList(folder, ToolMask(tool, toolfile::Behaviours), false)) {
            const std::string path = host::JoinPath(folder, name);
            bool changed = false;
            const int code = VisitIn(tool, path, [&](int loaded, LookFeel& own) {
                return changed = loaded == filecode::Done && Follow(own, before, now);
            });
            // With changed set, the code comes from the save. A file that did not load is passed
            // over, and the first path that could not be saved is returned while the remaining
            // files are still dealt with.
            if (changed && code != filecode::Done && failed.empty())
                failed = path;
        }
    }
    return failed;
}
