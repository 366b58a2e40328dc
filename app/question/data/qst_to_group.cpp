// A question that has been polled becomes a group: who pressed the same key belongs together.

#include "app/group/group_tool.h"
#include "app/question/data/qst_document.h"
#include "core/app/base_app.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "records/poll_kind.h"

namespace text {
constexpr uint32_t CannotMakeGroupSet = 44031, NoGroupSet = 44032, CannotLoadQuestion = 44033, NoMaximumKeys = 44034;
}

namespace {

bool Refuse(uint32_t why)
{
    BaseApp->SysWarning(why);
    return false;
}

// The first group set of the folder, or a new one. It becomes the meeting's.
DocLoan FindOrMakeGroupSet(QstSetDocument& document)
{
    const std::string folder = document.Set->GetFolder();
    const std::vector<std::string> sets = FileList(folder, ToolMask(tool::Group, toolfile::Definition), false);
    std::string path = folder + (sets.empty() ? "Group Untitled " : sets.front());
    if (sets.empty()) {
        MakeUniquePath(path, tool::Group, 1);
        const std::unique_ptr<FileSetManager> made = path.empty() ? nullptr : MakeSetManager(path);
        if (!made || !made->CreateDefaultSet(true)) {
            Refuse(text::CannotMakeGroupSet);
            return {};
        }
    }
    DocLoan groups = document.Manager.Lend(path);
    if (groups)
        groups->SaveAsCurrent();
    else
        Refuse(text::NoGroupSet);
    return groups;
}

} // namespace

bool QstSetDocument::ConvertQuestionToGroup(int id, int run)
{
    tWQUESTION0x01_tag question;
    if (id < 1 || !LoadQuestion(id, question))
        return Refuse(text::CannotLoadQuestion);
    if (question.Kind == pollkind::MaximumKey)
        return Refuse(text::NoMaximumKeys);
    if (question.Name.Empty()) // of a turbo question
        question.Name = labels::Plain(question.Stem.Text);

    std::vector<int16_t> votes;
    std::string roster;
    std::vector<VoteStore::Header> runs = Votes.LoadHeaders();
    std::erase_if(runs, [&](const VoteStore::Header& header) { return header.ItemId != id; });
    if (!runs.empty()) {
        // By the stored header: the question may have had another kind when it was polled.
        const auto wanted = std::ranges::find_if(runs, [&](auto& header) { return header.Run == std::max(run, 1); });
        if (wanted == runs.end() || !AlignRosterToDataSet() || !Votes.LoadVotes(*wanted, votes))
            return false;
        roster = GetAlignedParName();
    }

    DocLoan groups = GetCurGrpDoc();
    if (!groups)
        groups = FindOrMakeGroupSet(*this);
    return groups && AddGroupFromQuestion(*groups, question, votes, roster);
}
