// The document manager: what a purge does to rosters and lists.

#include "core/app/base_app.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/choices.h"
#include "info/datafiles/tools/lists.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/tools/stems.h"
#include "info/toolfiles/set_transfer.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/missing_file.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"

namespace text {
constexpr uint32_t DestroyParticipants = 29122, FreeKeypads = 40038, RostersKept = 40024;
}

namespace {

// The paths are gathered before anything is done with them, so a caller may trash files while it
// walks the result.
std::vector<std::string> MainFilesIn(std::string_view folder, int tool)
{
    std::vector<std::string> paths;
    for (const FileInfo& file : host::ListFolder(folder, ToolMask(tool, toolfile::Definition), host::ListKind::Files))
        paths.push_back(host::JoinPath(folder, file.Name));
    return paths;
}

// A missing or empty file holds no record. One that is there but cannot be opened counts as
// holding some, so a list with an unreadable stem or choice file is not trashed.
template <class File>
bool HoldsNoRecord(const std::string& path)
{
    File file;
    return IsMissingOrEmpty(path) || (file.Open(path) == filecode::Done && file.Count() == 0);
}

// The answer tells whether the folder has a roster at all, not whether one was purged: it is false
// only without any, and stays true when none has the method or the person says no.
template <class Purge>
bool PurgeRosters(MtgDocManager& manager, std::string_view folder, int method, uint32_t question, Purge purge)
{
    std::vector<std::string> rosters = MainFilesIn(folder, tool::Roster);
    if (rosters.empty())
        return false;
    // A roster whose method cannot be read drops out here too, so `purge` gets only those known to
    // have the wanted one.
    std::erase_if(rosters, [&](const std::string& path) {
        int found = -1;
        return IsMissingOrEmpty(path) || getParMethodFlag(path, found) != filecode::Done || found != method;
    });
    // One question covers all rosters that are left.
    if (!rosters.empty() && manager.App.UserYesNo(question, zt5xbaseApp::Default::Second) == control::Yes)
        std::ranges::for_each(rosters, purge);
    manager.EvClearParCount();
    return true;
}

} // namespace

// Votes that stay keep their voters.
bool MtgDocManager::PurgeAnonPars(std::string_view folder)
{
    std::string kept, named;
    const bool found =
        PurgeRosters(*this, folder, RosterMethod::Anonymous, text::DestroyParticipants, [&](const std::string& path) {
            const host::PathParts roster = host::SplitPath(path);
            TouchedVotes votes;
            votes.AddOfRoster(roster.Drive + roster.Dir, roster.Name + roster.Ext);
            // Only a roster without votes goes to the trash; the return skips the bookkeeping for
            // those that stay.
            if (!votes.Any())
                return void(TrashSet(*this, *MakeSetManager(path)));
            kept += (kept.empty() ? "" : ", ") + roster.Name;
            named = votes.Sets();
        });
    if (!kept.empty())
        App.DoMessage(text::RostersKept, MsgType::Information, {kept, named});
    return found;
}

bool MtgDocManager::PurgeNamedPars(std::string_view folder)
{
    return PurgeRosters(*this, folder, RosterMethod::Named, text::FreeKeypads, [this](const std::string& path) {
        if (const DocLoan roster = Lend(path))
            roster->PurgeKeypadAddresses();
    });
}

bool PurgeBlankList(std::string_view path)
{
    MtgDocManager* manager = MtgDocManager::Current();
    const std::unique_ptr<FileSetManager> set = MakeSetManager(path);
    tWLMDSET0x01_tag list;
    // The tool is checked first, and the list must load as well: what cannot be read is not taken
    // for blank.
    if (!manager || !set || set->GetTool() != tool::List || IsMissingOrEmpty(path) ||
        loadLmdFile(path, list) != filecode::Done)
        return false;
    TouchedVotes votes; // of a sub-meeting; the next list of this name would inherit them
    votes.Add(*set);
    // TrashSet stands last in the chain, so it runs only when stems, choices and votes have all
    // proved empty.
    return HoldsNoRecord<StemFile>(set->GetStemPath()) && HoldsNoRecord<ChoiceFile>(set->GetChoicePath()) &&
           !votes.Any() && TrashSet(*manager, *set);
}

void PurgeBlankLists(std::string_view folder)
{
    for (const std::string& path : MainFilesIn(folder, tool::List))
        PurgeBlankList(path);
}
