/*
 * Counts what is open on the desk and holds it against the show modes that allow only one of a
 * kind. DeskOf walks the manager's documents, and IsAllowed compares the counts and tells the
 * person about a breach. One caller checks the desk as it stands, the other as it would be with
 * one more document.
 */
#include "info/workspace/manager/single_modes.h"

#include "core/app/base_app.h"
#include "core/util/meeting/open_meeting.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/views/base_view.h"

#include <set>

namespace text {
constexpr uint32_t OnlyOne = 17169, Window = 40041, Tool = 40042, DesignFile = 40043, Editor = 40044;
}

namespace {

struct Desk
{
    int Windows = 0, Files = 0, Edited = 0; // the last: files with an editor open
    std::set<int> Tools;
};

Desk DeskOf(const MtgDocManager& manager)
{
    Desk desk;
    for (TDocument* document : manager.Documents()) {
        // A document opened without a view does not count. One whose frames are all hidden still
        // counts as a file and a tool, but not as a window.
        if (document->Views().empty())
            continue;
        ++desk.Files;
        if (document->Template())
            desk.Tools.insert(MtgDocManager::ToolOf(*document->Template()));
        // Several editors on one file count once.
        bool edited = false;
        for (TView* view : document->Views())
            if (auto* shown = dynamic_cast<ztbseview*>(view); shown && !shown->IsFrameHidden()) {
                ++desk.Windows;
                edited |= shown->UsesEditBar();
            }
        desk.Edited += edited;
    }
    return desk;
}

bool IsAllowed(const Desk& desk)
{
    // The first broken mode gives the message: with two windows and two tools under both limits,
    // only the window is named.
    const uint32_t word = _AppMode.SingleWindow && desk.Windows > 1      ? text::Window
                          : _AppMode.SingleTool && desk.Tools.size() > 1 ? text::Tool
                          : _AppMode.SingleDesignFile && desk.Files > 1  ? text::DesignFile
                          : _AppMode.SingleEditor && desk.Edited > 1     ? text::Editor
                                                                         : 0;
    if (word)
        BaseApp->DoMessage(text::OnlyOne, MsgType::Information, {GetString(word)});
    return word == 0;
}

} // namespace

void TellBrokenSingleMode(const MtgDocManager& manager)
{
    IsAllowed(DeskOf(manager));
}

bool MtgDocManager::SingleModeOk(const TDocTemplate& made, std::string_view path)
{
    // Showing again what is already open adds nothing, so no limit applies.
    if (const TDocument* open = path.empty() ? nullptr : FindDocument(path); open && !open->Views().empty())
        return true;
    Desk desk = DeskOf(*this);
    ++desk.Windows;
    ++desk.Files;
    ++desk.Edited; // a new document begins in one, and any other leads to one
    // Tools are a set: a second file of the same tool raises Files to 2 but leaves one tool.
    desk.Tools.insert(ToolOf(made));
    return IsAllowed(desk);
}
