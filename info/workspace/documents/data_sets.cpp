// The 16 data sets of a polling document.

#include "core/app/base_app.h"
#include "core/dialogs/controls/data_lists.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t AllDataSetsTaken = 29116, NewDataSet = 40002, Exists = 17139;
}

namespace {

ChangedItem VotedOn(PollingDoc& document, int id)
{
    using Kind = ChangedItem::Kind;
    return {.Id = id, .Is = document.GetToolTypeId() == tool::List ? Kind::Criterion : Kind::Item};
}

} // namespace

int PollingDoc::GetDataSet()
{
    return Set ? Set->GetDataSet() : dataset::None;
}

bool PollingDoc::HasPollData()
{
    return HasDataSets();
}

bool PollingDoc::DataExists()
{
    return FoundDataSet();
}

bool PollingDoc::HasDataSets()
{
    return CheckSetManager() && !Set->DataSets().empty();
}

bool PollingDoc::HasDataSet(int number)
{
    return CheckSetManager() && Set->HasDataSet(number);
}

bool PollingDoc::HasMultipleDataSets(bool countEmptyCurrent)
{
    return CheckSetManager() && Set->DataSets().size() + (countEmptyCurrent && !FoundDataSet()) > 1;
}

// Which one is the current one.

int PollingDoc::NextFreeDataSet() const
{
    const std::vector<int> taken = Set->DataSets();
    if (taken.empty() || taken.back() + 1 < dataset::Count)
        return taken.empty() ? 0 : taken.back() + 1;
    for (int number = 0; number < dataset::Count; ++number)
        if (std::ranges::find(taken, number) == taken.end())
            return number;
    return dataset::None;
}

int PollingDoc::DataSetToOpen()
{
    const std::vector<int> taken = Set->DataSets();
    if (taken.empty())
        return 0;
    tWFILEINFO_tag info;
    int entry = dataset::None;
    const bool known = IsRecorded() && Manager.Paths().GetFileInfo(GetFileName(), info, entry);
    if (const std::string votes = Set->GetDataPath(entry); !votes.empty() && _fileExists(votes, false))
        return entry;
    if (known && entry == dataset::None)
        return EmptyDataSet();
    const int own = DataSetOfActiveRoster();
    return known || Set->HasDataSet(own) ? own : taken.back();
}

int PollingDoc::EmptyDataSet() const
{
    const int empty = NextFreeDataSet();
    return empty == dataset::None ? dataset::Count - 1 : empty;
}

int PollingDoc::DataSetOfActiveRoster() const
{
    const int own = Set->HighestDataSetOf(Manager.Paths().GetActiveRoster());
    return own == dataset::None ? EmptyDataSet() : own;
}

void PollingDoc::TakeDataSet(int number)
{
    Set->SetDataSet(number);
    ClearParCount();
    DataSetChanged();
}

bool PollingDoc::LoadDataSet(int number, bool withRoster)
{
    if (!CheckSetManager() || number < 0 || number >= dataset::Count)
        return false;
    const int old = Set->GetDataSet();
    OwnDataSet.reset();
    TakeDataSet(number);
    if (withRoster && !AlignRosterToDataSet()) {
        TakeDataSet(old);
        return false;
    }
    SaveDataSetNumber();
    return true;
}

bool PollingDoc::NewDataSet(std::string_view roster)
{
    if (!CheckSetManager())
        return false;
    const int number = NextFreeDataSet();
    if (number == dataset::None)
        Manager.App.UserInfo(text::AllDataSetsTaken);
    if (!LoadDataSet(number, false))
        return false;
    if (roster.empty())
        return true;
    tWQMDDATAFILEHEADER0x01_tag header;
    defaultVoteSet0x01(header, getParUniverse(Manager.PathOf(tool::Roster, roster)));
    header.Roster = roster;
    header.Grouping = GetCurGrpName();
    return CheckVotesSaved(saveRsltHeader(GetDataPath(), header), GetDataPath());
}

void PollingDoc::TurnToActiveRoster()
{
    if (CheckSetManager() && !TemplateFlag)
        LoadDataSet(DataSetOfActiveRoster(), false);
}

int PollingDoc::FillDataSets(ZTDataCombo& combo, bool withNew)
{
    combo.ClearList();
    if (!CheckSetManager())
        return -1;
    const int current = Set->GetDataSet();
    int placeOfNew = -1;
    const auto add = [&](int number, bool isNew) {
        const int place = combo.SetItemTextData(
            -1, isNew ? FormatText(GetString(text::NewDataSet), {number + 1}) : NameOfDataSet(number), number);
        placeOfNew = isNew ? place : placeOfNew;
    };
    for (int number = 0; number < dataset::Count; ++number)
        if (const bool holds = Set->HasDataSet(number); holds || number == current)
            add(number, !holds);
    if (const int next = NextFreeDataSet(); withNew && placeOfNew < 0)
        add(next == dataset::None ? dataset::Count : next, true); // who chooses one too many learns what to do
    combo.SetSelData(current);
    combo.Enable(combo.GetCount() > 0);
    return placeOfNew;
}

// Their records.

bool PollingDoc::HasDataRecord(int id)
{
    const bool ofList = GetToolTypeId() == tool::List;
    const auto matches = [&](const tWQMDDATARECORDHEADER0x01_tag& header) {
        return (ofList ? header.CriterionId : header.ItemId) == id;
    };
    return FoundDataSet() && CountRecords<VoteDataFile>(GetDataPath(), matches) > 0;
}

TouchedVotes PollingDoc::VotesOn(int id)
{
    TouchedVotes votes;
    if (CheckSetManager())
        votes.Add(*Set, VotedOn(*this, id));
    return votes;
}

TouchedVotes PollingDoc::VotesHere(int id)
{
    if (Manager.Paths().IsConsolidated())
        return VotesOn(id);
    TouchedVotes votes;
    if (CheckSetManager())
        votes.AddCurrent(*Set, VotedOn(*this, id));
    return votes;
}

bool PollingDoc::RemoveSubDataRecords(int id)
{
    return ChangeWithout(VotesOn(id), [] { return true; });
}

bool PollingDoc::ChangeWithout(const TouchedVotes& votes, const std::function<bool()>& change)
{
    if (!votes.Any())
        return change();
    if (!Manager.AllowAccess(eAccessLevel::Facilitator) || !votes.MayGo(Manager.MainWindow()))
        return false;
    std::string failed;
    const bool erased = votes.Erase(failed) || CheckError(filecode::CannotWrite, failed);
    DataSetChanged();
    return erased && change();
}

bool PollingDoc::CreateCopy(bool withData)
{
    const std::optional<DocChoice> choice = CheckSetManager() ? Manager.SelectDocPath(this) : std::nullopt;
    if (!choice)
        return false;
    // In a sub-meeting, its votes on a set of the master meeting lie under that name.
    if (const std::string name = host::SplitPath(choice->Path).Name; host::SameNoCase(name, Set->GetName())) {
        Manager.App.DoMessage(text::Exists, MsgType::Information, {name});
        return false;
    }
    SetUntitled(false); // the original stays, with its votes
    SetDocPath(choice->Path);
    if (!MoveSet(withData))
        return false;
    TakeDataSet(Set->GetDataSet());
    return true;
}
