#include "info/meetings/merge/merging.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/archive/dir_managers.h"
#include "info/meetings/dialogs/left_out_dialog.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/meetings/dialogs/user_dialog_bases.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/folders/staged_folder.h"
#include "info/meetings/merge/incoming_sets.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/files/ini_files.h"
#include "info/workspace/files/path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <functional>
#include <map>

namespace dialog {
constexpr uint32_t Resolve = 1996, NewName = 1978;
}
namespace text {
constexpr uint32_t ReallyOverwrite = 17650, OntoItself = 41010;
}

namespace {

constexpr uint32_t SkipId = 3341, NewNameId = 3342, OverwriteId = 3343;

// Ends with the number of one of its three buttons.
class WizResolveDlg : public PathErrorDlg
{
public:
    WizResolveDlg(TWindow* parent, const CPathManager& target, std::string_view name)
        : PathErrorDlg(parent, dialog::Resolve, target, "")
    {
        FillInTitle(*Item(TextId), host::Upper(name));
    }

    void CmCancel() override {}
    void EvCommand(uint32_t id, int code) override
    {
        if (code == notice::Clicked && id >= SkipId && id <= OverwriteId)
            Destroy(int(id));
    }
};

// Finds a place for all files before the first one is copied, and asks where the other meeting has something of the
// same name.
class MergeMaster : public MasterDirMgr
{
public:
    MergeMaster(zt5xbaseApp& app, TWindow* parent, const TreeFolder& source, const TreeFolder& target,
                const std::string& staged, MergeOptions options)
        : MasterDirMgr(app, source.Path(), {true, options.WithSubMeetings, options.DataApart}, {.StopOnError = true}),
          Parent(parent), Target(target), Staged(staged),
          Sets(source.Path(), staged, target.Level() == FolderLevel::SubMeeting ? target.Parent().Path() : "")
    {
    }

    bool CanCopy(const std::string& path, std::string& other, bool&) override
    {
        other = Places.at(path);
        return !other.empty();
    }

    std::string DataFolder() const override
    {
        return Target.Level() == FolderLevel::SubMeeting ? "" : MasterDirMgr::DataFolder();
    }

    bool FollowNames() const
    {
        const bool followed = Sets.FollowNames();
        if (!followed)
            App.DoMessage(text::CannotUseFile, {Target.Path()});
        return followed;
    }

protected:
    bool MustAsk(const std::string&) const override { return true; }

    bool Arrange(Tree& tree) override
    {
        Sets.Collect(tree);
        for (IncomingSet& set : Sets.All())
            if (!Arrange(set))
                return false;
        Places = Sets.Places();
        for (const FolderFiles& folder : tree)
            for (const std::string& file : folder.Paths)
                if (!ArrangeLoose(file, folder.Name))
                    return false;
        return true;
    }

private:
    using IsFree = std::function<bool(const std::string& name)>;

    bool Arrange(IncomingSet& set)
    {
        set.SameThere = Sets.IsSameThere(set, set.Name);
        const std::vector<std::string> theirs = Sets.InTheWay(set, set.Name);
        set.NewName = set.Name;
        if (theirs.empty())
            return true;
        if (set.Tool == tool::Roster && set.Design.front().Folder.empty()) { // other people
            set.NewName = Sets.FreeNameFor(set);
            return true;
        }
        const std::string& folder = (set.Design.empty() ? set.Votes : set.Design).front().Folder;
        set.NewName = Resolve(folder, set.Name, std::string(ToolExtension(set.Tool, toolfile::Definition)),
                              std::ranges::any_of(theirs, IsPollData),
                              [&](const std::string& name) { return Sets.IsFree(set, name); });
        return set.NewName != set.Name || Remove(theirs);
    }

    // Sub-meetings may have passwords of their own.
    bool Remove(const std::vector<std::string>& theirs)
    {
        for (const std::string& path : theirs) {
            const std::string place = Target.Path() + path.substr(Staged.size());
            if (!MayUseFolder(Parent, place.substr(0, place.rfind('\\'))))
                return false;
            if (host::DeleteFile(path) != FileError::None) {
                App.DoMessage(text::CannotUseFile, {place});
                return false;
            }
        }
        return true;
    }

    // Files that share a name, as a picture in two formats, stay together.
    bool ArrangeLoose(const std::string& file, const std::string& folder)
    {
        const std::string place = host::JoinPath(host::JoinPath(Staged, folder), file.substr(file.rfind('\\') + 1));
        if (Places.contains(place))
            return true;
        const host::PathParts parts = host::SplitPath(place);
        const auto groupOf = [&](const std::string& name) {
            constexpr size_t dotAndTwoLetters = 3;
            return parts.Drive + parts.Dir + name + parts.Ext.substr(0, dotAndTwoLetters) +
                   (parts.Ext.empty() ? "" : "*");
        };
        const Presence theirs = FilePresence(groupOf(parts.Name), false);
        if (theirs == Presence::Unknown) {
            App.DoMessage(text::CannotUseFile, {parts.Name + parts.Ext});
            return false;
        }
        std::string& newPlace = Places[place];
        const bool isSetting = host::SameNoCase(parts.Ext, _DefExt) || host::SameNoCase(parts.Ext, _MtgBehExt);
        if (theirs == Presence::There && (isSetting || SameContent(file, place)))
            return true; // it keeps its own keypads, colours and variables
        const auto [name, isNew] = LooseNames.try_emplace(host::Upper(groupOf(parts.Name)), parts.Name);
        if (isNew && theirs == Presence::There)
            name->second = Resolve(folder, parts.Name, parts.Ext, false,
                                   [&](const std::string& wanted) { return !_fileExists(groupOf(wanted), false); });
        newPlace = name->second.empty() ? "" : parts.Drive + parts.Dir + name->second + parts.Ext;
        return true;
    }

    // The name that it gets: its own overwrites theirs, and an empty one leaves it out.
    std::string Resolve(const std::string& folder, const std::string& name, const std::string& extension, bool hasVotes,
                        const IsFree& isFree)
    {
        const std::string shown = name + extension;
        const CPathManager place = (folder.empty() ? Target : Target.Child(folder)).Model();
        const int answer = WizResolveDlg(Parent, place, shown).Execute();
        if (answer == NewNameId)
            return AskName(name, isFree);
        const bool overwrite = answer == OverwriteId &&
                               DoPathOk(Parent, text::ReallyOverwrite, place, shown, text::ConfirmCaption) &&
                               (!hasVotes || DoPathConfirm(Parent, text::DestroyData, place, {name},
                                                           text::ConfirmCaption) == control::Yes);
        return overwrite ? name : "";
    }

    std::string AskName(std::string name, const IsFree& isFree)
    {
        while (ZTUserInputDlg(Parent, dialog::NewName, name).Execute() == control::Ok) {
            if (!_isValidName(name))
                App.DoMessage(text::NameRefused, MsgType::Error, {name});
            else if (!isFree(name))
                App.DoMessage(text::FileNameTaken, {name});
            else
                return name;
        }
        return "";
    }

    TWindow* Parent;
    const TreeFolder Target;
    const std::string Staged;
    IncomingSets Sets;
    std::map<std::string, std::string> Places;     // where each file goes, by where it would go; empty: left out
    std::map<std::string, std::string> LooseNames; // of the files that belong to no set
};

// An archive beside the files of the other meeting would count as a stale copy of them.
bool UnpackSubMeetings(const TreeFolder& meeting)
{
    CUserManager* users = CUserManager::Current();
    return std::ranges::all_of(meeting.Children(), [&](const TreeFolder& sub) {
        return !sub.IsArchived() || (users && users->ExpandMtgPath(sub.Path()));
    });
}

// A sub-meeting that is new there stays as protected as it was.
bool BringInis(const TreeFolder& source, StagedFolder& staged)
{
    return std::ranges::all_of(source.Children(),
                               [&](const TreeFolder& sub) { return staged.TakeIni(sub, sub.Name()); });
}

} // namespace

bool MergeFolders(zt5xbaseApp& app, TWindow* parent, const TreeFolder& source, const TreeFolder& target,
                  MergeOptions options)
{
    if (source == target) {
        app.UserError(text::OntoItself);
        return false;
    }
    if (!UnpackSubMeetings(source) || !UnpackSubMeetings(target))
        return false;
    const bool isNew = !target.Exists();
    StagedFolder staged(target);
    // Neither the files of a locked source bring their lock along, nor do read-only ones in the target stop it.
    const auto unlock = [&] { return FindLockedFile(staged.Path()).empty() || SetFilesReadOnly(staged.Path(), false); };
    if (isNew ? !staged.Begin() : !IsUnlocked(target) || !staged.BeginAsItIs() || !unlock())
        return false;
    const std::string except =
        JoinMasks(JoinMasks(options.CopyDesigns ? "" : _DesignMask, options.CopyData ? "" : _DataMask), "DOC|INI");
    MergeMaster merge(app, parent, source, target, staged.Path(), options);
    if (!merge.CopyFiles(staged.Path(), except) || !BringInis(source, staged) ||
        ((isNew || options.DataApart) && !staged.TakeIni(source, merge.DataFolder())) || !unlock() ||
        !merge.FollowNames())
        return false;
    if (!staged.Commit(isNew ? StagedFolder::Old::None : StagedFolder::Old::Recycle))
        return false;
    TellLeftOut(merge.LeftOut());
    return true;
}
