#include "info/meetings/merge/merging.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/meetings/archive/dir_managers.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/meetings/dialogs/user_dialog_bases.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/folders/staged_folder.h"
#include "info/meetings/texts.h"
#include "info/workspace/files/path_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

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

// Decides once for each group of files: those of one name whose extensions begin with the same two letters.
class MergeMaster : public MasterDirMgr
{
public:
    MergeMaster(zt5xbaseApp& app, TWindow* parent, const TreeFolder& source, const TreeFolder& target,
                MergeOptions options)
        : MasterDirMgr(app, source.Path(), {true, options.WithSubMeetings, options.DataApart}, {.StopOnError = true}),
          Parent(parent), Target(target.Model())
    {
    }

    bool CanCopy(const std::string& path, std::string& other, bool& go) override
    {
        const host::PathParts file = host::SplitPath(path);
        const auto [group, isNew] = Names.try_emplace(host::Upper(GroupOf(file, file.Name)));
        if (isNew) {
            const Presence theirs = FilePresence(GroupOf(file, file.Name), false);
            if (go = theirs != Presence::Unknown; !go)
                App.DoMessage(text::CannotUseFile, {file.Name + file.Ext});
            else
                group->second = theirs == Presence::There ? Resolve(file) : file.Name;
        }
        other = file.Drive + file.Dir + group->second + file.Ext;
        return !group->second.empty();
    }

protected:
    // Also about a file that is not there itself: a set must not be mixed with one of the same name.
    bool MustAsk(const std::string&) const override { return true; }
    std::string DataFolder() const override { return Target.InSubMeeting() ? "" : MasterDirMgr::DataFolder(); }

private:
    static std::string GroupOf(const host::PathParts& file, const std::string& name)
    {
        constexpr size_t dotAndTwoLetters = 3;
        return file.Drive + file.Dir + name + file.Ext.substr(0, dotAndTwoLetters) + (file.Ext.empty() ? "" : "*");
    }

    // The name that the group gets; empty when it is left out.
    std::string Resolve(const host::PathParts& file)
    {
        const int answer = WizResolveDlg(Parent, Target, file.Name).Execute();
        if (answer == NewNameId)
            return AskName(file);
        const bool overwrite = answer == OverwriteId &&
                               DoPathOk(Parent, text::ReallyOverwrite, Target, file.Name, text::ConfirmCaption) &&
                               (!IsOfKind(file.Ext, _PollExtMask) ||
                                DoPathOk(Parent, text::DestroyData, Target, {}, text::ConfirmCaption));
        return overwrite ? file.Name : "";
    }

    std::string AskName(const host::PathParts& file)
    {
        std::string name = file.Name;
        while (ZTUserInputDlg(Parent, dialog::NewName, name).Execute() == control::Ok) {
            if (!_isValidName(name + file.Ext))
                App.DoMessage(text::NameRefused, MsgType::Error, {name});
            else if (_fileExists(GroupOf(file, name), false))
                App.DoMessage(text::FileNameTaken, {name});
            else
                return name;
        }
        return "";
    }

    TWindow* Parent;
    const CPathManager Target;
    std::map<std::string, std::string> Names; // by group
};

} // namespace

bool MergeFolders(zt5xbaseApp& app, TWindow* parent, const TreeFolder& source, const TreeFolder& target,
                  MergeOptions options)
{
    if (source == target) {
        app.UserError(text::OntoItself);
        return false;
    }
    const bool isNew = !target.Exists();
    StagedFolder staged(target);
    if (!staged.Begin())
        return false;
    if (!isNew && !(IsUnlocked(target.Path()) && MasterDirMgr(app, target.Path(), {}).CopyFiles(staged.Path(), "")))
        return false;
    const std::string except =
        JoinMasks(JoinMasks(options.CopyDesigns ? "" : _DesignMask, options.CopyData ? "" : _DataMask), "DOC|INI");
    // The files of a locked source do not bring their lock along.
    return MergeMaster(app, parent, source, target, options).CopyFiles(staged.Path(), except) &&
           (FindLockedFile(staged.Path()).empty() || SetFilesReadOnly(staged.Path(), false)) &&
           staged.Commit(isNew ? StagedFolder::Old::None : StagedFolder::Old::Drop);
}
