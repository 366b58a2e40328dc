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
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/ini_files.h"
#include "info/workspace/files/path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <functional>
#include <map>
#include <optional>

namespace dialog {
constexpr uint32_t Resolve = 1996, NewName = 1978;
}
namespace text {
constexpr uint32_t ReallyOverwrite = 17650, OntoItself = 41010;
constexpr uint32_t GroupSet = 19843, List = 19844, QuestionSet = 19845, Roster = 19846, Agenda = 41024;
constexpr uint32_t File = 41030, AnotherSet = 41025, AnotherPolledSet = 41026, AnotherRoster = 41027,
                   RosterStays = 41028;
constexpr uint32_t ReallyOverwriteVotes = 41029, PolledThere = 41031, ReallyReplaceVotes = 41032;
} // namespace text

namespace {

constexpr uint32_t SkipId = 3341, NewNameId = 3342, OverwriteId = 3343;

std::string NameOfTool(int tool)
{
    constexpr uint32_t names[] = {text::Agenda, text::GroupSet, text::QuestionSet, text::List, text::Roster};
    return GetString(names[tool - tool::Agenda]);
}

// Ends with the number of one of its four buttons.
class WizResolveDlg : public PathErrorDlg
{
public:
    WizResolveDlg(TWindow* parent, const CPathManager& target, const std::string& text, bool mayOverwrite)
        : PathErrorDlg(parent, dialog::Resolve, target, text), MayOverwrite(mayOverwrite)
    {
    }

    void SetupWindow() override
    {
        PathErrorDlg::SetupWindow();
        EnableItem(OverwriteId, MayOverwrite);
    }

    void EvCommand(uint32_t id, int code) override
    {
        if (code == notice::Clicked && id >= SkipId && id <= OverwriteId)
            Destroy(int(id));
    }

private:
    const bool MayOverwrite;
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

    std::string SetsKeptApart() const { return Sets.KeptApart(); }

    bool FollowNames() const
    {
        const bool followed = Sets.FollowNames();
        if (!followed)
            App.DoMessage(text::CannotUseFile, {Target.Path()});
        return followed;
    }

protected:
    bool MustAsk(const std::string&) const override { return true; }
    std::string DataFolder() const override
    {
        return Target.Level() == FolderLevel::SubMeeting ? "" : MasterDirMgr::DataFolder();
    }

    bool Arrange(Tree& tree) override
    {
        if (!Sets.Collect(tree)) {
            App.DoMessage(text::CannotUseFile, {Target.Path()});
            return false;
        }
        for (IncomingSet& set : Sets.All())
            if (!Arrange(set))
                return false;
        while (IncomingSet* agenda = Sets.FindAgendaToPart()) {
            agenda->SameThere = false;
            if (!Arrange(*agenda))
                return false;
        }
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
        if (Sets.Fits(set))
            set.NewName = set.Name;
        else if (set.Tool == tool::Roster && (IsNumberedAs(set.Name, _AutoPar) || IsNumberedAs(set.Name, _ConsPar)))
            set.NewName = NextName(set); // nobody has chosen that name, and most meetings have it
        else
            return Resolve(set);
        return true;
    }

    std::string NextName(const IncomingSet& roster) const
    {
        const std::string name = roster.Name.substr(0, roster.Name.find('_') + 1);
        int number = 1;
        while (!Sets.IsFree(roster, name + std::to_string(number)))
            ++number;
        return name + std::to_string(number);
    }

    bool Resolve(IncomingSet& set)
    {
        const bool roster = set.Tool == tool::Roster, polled = Sets.BringsVotes(set);
        const bool stays = roster && Sets.HaveTheirPeopleVoted(set);
        const std::string& folder = set.SameThere ? set.Votes.front().Folder : set.Home();
        const std::string name = NameShown(folder, host::Upper(set.Name));
        std::string text = FormatText(GetString(set.SameThere      ? text::PolledThere
                                                : roster && polled ? text::AnotherRoster
                                                : polled           ? text::AnotherPolledSet
                                                                   : text::AnotherSet),
                                      {NameOfTool(set.Tool), name});
        if (stays)
            text += GetString(text::RosterStays);
        const TouchedVotes theirs = VotesInTheWayOf(set);
        const uint32_t really = !theirs.Any()   ? text::ReallyOverwrite
                                : set.SameThere ? text::ReallyReplaceVotes
                                                : text::ReallyOverwriteVotes;
        const Clash clash = {PlaceShown(folder), text, name, really, !stays, theirs.Where()};
        const std::optional<std::string> chosen =
            Choose(clash, set.Name, [&](const std::string& wanted) { return Sets.IsFree(set, wanted); });
        if (!chosen)
            return false;
        set.NewName = *chosen;
        if (set.NewName != set.Name)
            return true;
        if (!theirs.MayGo(Parent))
            return false;
        const bool removed = Sets.RemoveTheirs(set);
        if (!removed)
            App.DoMessage(text::CannotUseFile, {Target.Path()});
        return removed;
    }

    TouchedVotes VotesInTheWayOf(const IncomingSet& set) const
    {
        TouchedVotes votes;
        const auto add = [&](const TreeFolder& folder, const std::string& below) {
            if (Sets.MeetsVotesIn(set, below))
                votes.AddOfOneMeeting(*MakeSetManager(set.Tool, folder.Path(), set.Name));
        };
        add(Target, "");
        for (const TreeFolder& sub : Target.Children())
            add(sub, sub.Name());
        return votes;
    }

    // Files that share a name, as a picture in two formats, stay together.
    bool ArrangeLoose(const std::string& file, const std::string& folder)
    {
        const std::string place =
            host::JoinPath(folder.empty() ? Staged : host::JoinPath(Staged, folder), file.substr(file.rfind('\\') + 1));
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
        if (isNew && theirs == Presence::There) {
            const std::optional<std::string> chosen = ResolveLoose(
                parts, folder, [&](const std::string& wanted) { return !_fileExists(groupOf(wanted), false); });
            if (!chosen)
                return false;
            name->second = *chosen;
        }
        newPlace = name->second.empty() ? "" : parts.Drive + parts.Dir + name->second + parts.Ext;
        return true;
    }

    std::optional<std::string> ResolveLoose(const host::PathParts& file, const std::string& folder,
                                            const IsFree& isFree)
    {
        const std::string name = NameShown(folder, file.Name + file.Ext);
        const std::string text = FormatText(GetString(text::AnotherSet), {GetString(text::File), name});
        return Choose({PlaceShown(folder), text, name, text::ReallyOverwrite, true}, file.Name, isFree);
    }

    struct Clash
    {
        CPathManager Place;
        std::string Text, Shown;
        uint32_t ReallyOverwrite;
        bool MayOverwrite;
        std::string Votes = {}; // "data set 1; NORTH: data set 2", that go when it is overwritten
    };

    // The name that it gets: its own overwrites theirs, and an empty one leaves it out. Nothing: the merge ends here.
    std::optional<std::string> Choose(const Clash& clash, const std::string& name, const IsFree& isFree)
    {
        for (;;) {
            const int answer = WizResolveDlg(Parent, clash.Place, clash.Text, clash.MayOverwrite).Execute();
            if (answer == SkipId)
                return "";
            if (answer == NewNameId) {
                if (std::string newName = AskName(name, isFree); !newName.empty())
                    return newName;
            } else if (answer == OverwriteId) {
                const uint32_t really = DoPathConfirm(Parent, clash.ReallyOverwrite, clash.Place,
                                                      {clash.Shown, clash.Votes}, text::ConfirmCaption);
                if (really != control::No)
                    return really == control::Yes ? std::optional(name) : std::nullopt;
            } else
                return std::nullopt;
        }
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

    // The place tells sub-meetings, but no folders of a person's own.
    std::string NameShown(const std::string& folder, const std::string& name) const
    {
        return folder.empty() || Target.Level() == FolderLevel::Master ? name : folder + '\\' + name;
    }

    CPathManager PlaceShown(const std::string& folder) const
    {
        CPathManager place(Target.Path());
        place.SetPath(Target.File(folder)); // unless it is a folder of a person's own
        return place;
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
    return std::ranges::all_of(source.Children(), [&](const TreeFolder& sub) {
        const std::string ini = host::JoinPath(sub.Name(), _MtgIni), to = staged.File(ini);
        return !host::FolderExists(staged.File(sub.Name())) || host::FileExists(to) || !sub.OpenIni()->Exists() ||
               staged.TakeFile(sub.IniPath(), ini);
    });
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
    if (!merge.CopyFiles(staged.Path(), except) || !BringInis(source, staged) || !unlock() || !merge.FollowNames())
        return false;
    const std::string apart = merge.SetsKeptApart();
    if (!staged.Commit(isNew ? StagedFolder::Old::None : StagedFolder::Old::Recycle))
        return false;
    if (!apart.empty())
        app.DoMessage(text::VotesKeptApart, MsgType::Information, {apart});
    TellLeftOut(merge.LeftOut());
    return true;
}
