/*
 * Keeps a list's items, criteria and votes in their files and opens the views and editors that
 * work on them. Items and criteria go through two caches, Stems and Criteria, votes and statistics
 * through Votes and Display. Calls that reach them test CheckSetManager first and answer zero,
 * empty or false when it fails. Saving or deleting a record hands its result to Told, along with
 * the notice meant for the views. ClearSetManager makes the caches forget what they hold.
 */
#include "app/list/data/lst_document.h"

#include "app/common/data/document_file.h"
#include "app/list/data/lst_export.h"
#include "app/list/views/lst_views.h"
#include "core/app/base_app.h"
#include "core/outline/node_view.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/compare_labels.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/tools/lists.h"
#include "info/datafiles/tools/stems.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/settings/subsets/label_list.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "platform/host/files/trees.h"

namespace text {
constexpr uint32_t ToolName = 18925, NoWayToPoll = 18958, NoListView = 18959, NoOtherList = 42003;
}

// Pairs keep both sides in one label field with _CompareSep between them, so the field is split,
// each side filled and the two joined again. Other kinds, and pairs without the separator, go
// through subVar whole. The prompt comes first, while the criterion is still as it was passed in.
void FillPlaceholders(tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt)
{
    prompt = ShownPrompt(prompt, criterion);
    if (criterion.Kind == pollkind::MaximumKey)
        subMaxKey(criterion);
    const std::string sides = criterion.KeyLabels.Str();
    const size_t between = criterion.Kind == pollkind::PairedComparison ? sides.find(_CompareSep) : sides.npos;
    if (between == sides.npos)
        return subVar(criterion);
    // Each side is a rich text of its own.
    auto filled = [](std::string_view side) {
        // A side may take half of what the field holds beside the separator, so that both fit when
        // joined: 204 bytes with a separator of 4 would give each side 100.
        return labels::Filled(side, (sizeof criterion.KeyLabels - _CompareSep.size()) / 2, labels::Variables());
    };
    criterion.KeyLabels =
        filled(sides.substr(0, between)).append(_CompareSep) + filled(sides.substr(between + _CompareSep.size()));
}

// The caches get the document and a path getter instead of a path, as the document can come to
// stand on other files, for instance after CreateCopy.
ListSetDocument::ListSetDocument(MtgDocManager& manager)
    : GraphedDoc(manager),
      BehaviorsOnDisk(*this, Behaviors,
                      {defaultListBehaviors0x02, loadLmdBehaviors, saveLmdBehaviors, transferListBehaviors}),
      Stems(CachedFileOf(*this, &ToolSetDoc::GetStemPath)), Criteria(CachedFileOf(*this, &ToolSetDoc::GetChoicePath))
{
    defaultListSet0x01(Header);
}

std::string ListSetDocument::GetApplicationTitle()
{
    return GetString(text::ToolName);
}

int ListSetDocument::GetToolTypeId()
{
    return tool::List;
}

// The files.

bool ListSetDocument::StartByItself()
{
    // Polling needs an item and a criterion; without either the list view opens, whatever the
    // action says. Series (0) polls at once unless OpenToList is set, PickCriterion (3) shows the
    // criteria, and FromItem (2) and FromList (4) begin in the list. Another number, such as 1,
    // ends in the message and false.
    const int action = Behaviors.OpenAction;
    if (GetStemCount() == 0 || GetCritCount() == 0 || action == lstopen::FromItem || action == lstopen::FromList ||
        (action == lstopen::Series && Behaviors.OpenToList))
        return ShowListView();
    if (action == lstopen::Series)
        return ActivatePoll(pollrequest::Series);
    if (action == lstopen::PickCriterion)
        return ActivatePick(viewid::Criteria);
    BaseApp->UserInfo(text::NoWayToPoll);
    return false;
}

// One that waits for conversion counts before any other fault. What is missing is made when it is first written.
int ListSetDocument::VerifyFiles()
{
    // A record of its own, so that checking the files leaves the document's Header alone.
    tWLMDSET0x01_tag header;
    return Verify({{GetDefPath(), [&](auto& path) { return loadLmdFile(path, header); }},
                   {GetStemPath(), [](auto& path) { return StemFile().Open(path); }},
                   {GetChoicePath(), [](auto& path) { return ChoiceFile().Open(path); }},
                   {GetBehPath(), BehaviorsOnDisk.Reader()}});
}

bool ListSetDocument::LoadHeader(std::string_view path)
{
    return CheckError(loadLmdFile(path, Header), path);
}

// The set manager keeps the mark of an untitled list in the same record.
bool ListSetDocument::SaveHeader(std::string_view path)
{
    Header.Untitled = Untitled;
    return saveLmdFile(path, Header) == filecode::Done;
}

// Items and criteria cached from the old files would otherwise pass for those of the next set.
void ListSetDocument::ClearSetManager()
{
    GraphedDoc::ClearSetManager();
    Stems.Forget();
    Criteria.Forget();
}

void ListSetDocument::PurgeItems()
{
    if (!Behaviors.ClearItemsOnReset || GetStemCount() == 0)
        return;
    // The file stays, for it knows which numbers items have had: other sub-meetings may have votes on them.
    const std::string path = GetStemPath();
    StemFile file;
    // Without a copy in the trash nothing is removed: the file isn't opened, and the code becomes
    // CannotWrite.
    int code = host::KeepInTrash(path) == FileError::None ? file.Open(path) : filecode::CannotWrite;
    if (code == filecode::Done)
        code = file.Finish(file.Retain([](const auto&, const char*) { return false; }));
    // From here on a failure runs the same course as success, so that cache and views start again
    // from what the file holds.
    CheckError(code, path);
    Stems.Forget();
    NotifyViews(vn::Revert);
}

// Items.

int ListSetDocument::GetStemCount()
{
    return CheckSetManager() ? Stems.GetCount() : 0;
}

// An unreadable file and an empty list look the same to the caller. SetSubsetLabels therefore
// writes nothing when it gets no items.
ListSetDocument::Items ListSetDocument::GetStems()
{
    return CheckSetManager() ? Stems.Load().value_or(Items()) : Items();
}

bool ListSetDocument::LoadStemRecord(int id, tWSTEM0x01_tag& item)
{
    return CheckSetManager() && Stems.LoadItem(id, item);
}

bool ListSetDocument::LoadListOrder(std::vector<tWSTEMPREFIX_tag>& order)
{
    order.clear();
    return CheckSetManager() && Stems.LoadOrder(order);
}

// The id is read from the record after the save, so the views hear the one that stands there then,
// not necessarily the -1 of a new item.
bool ListSetDocument::SaveStemRecord(tWSTEM0x01_tag& item, Side side, KeepPlace keep, Tell tell)
{
    const bool saved = CheckSetManager() && Stems.SaveItem(item, side, keep);
    return Told(saved, tell, vn::ItemSaved, item.Id);
}

bool ListSetDocument::DeleteStemRecord(int id)
{
    return Told(CheckSetManager() && Stems.DeleteItem(id), Tell::Views, vn::ItemDeleted, id);
}

bool ListSetDocument::SaveStemPlaces(std::span<const tWSTEM0x01_tag> items)
{
    return CheckSetManager() && Stems.SavePlaces(items);
}

bool ListSetDocument::SaveStemArrayPlaces(std::span<const tWSTEM0x01_tag> items)
{
    const bool saved = SaveStemPlaces(items);
    NotifyViews(vn::ItemsWritten); // after a failure too: they show what the file holds
    return saved;
}

bool ListSetDocument::SaveStemCategories(std::span<const tWSTEM0x01_tag> items)
{
    return CheckSetManager() && Stems.SaveSubsets(items);
}

bool ListSetDocument::SaveStemArray(std::span<const tWSTEM0x01_tag> items, Which which)
{
    return Told(CheckSetManager() && Stems.AddItems(items, which), Tell::Views, vn::ItemsWritten);
}

bool ListSetDocument::AddFromOtherList(Items items, Which which)
{
    for (tWSTEM0x01_tag& item : items)
        item.Subsets = 0; // it has subsets of its own
    return SaveStemArray(items, which);
}

// Adds through the other list's own document, so that its cache and views take part. The loan has
// to last until the items are saved. Whatever path yields no list document ends in the message.
bool ListSetDocument::SaveStemsToList(const std::string& path, std::span<const tWSTEM0x01_tag> items, Which which)
{
    const DocLoan other = Manager.Lend(path);
    if (auto* list = other.As<ListSetDocument>())
        return list->AddFromOtherList({items.begin(), items.end()}, which);
    BaseApp->DoMessage(text::NoOtherList, MsgType::Error, {path});
    return false;
}

void ListSetDocument::GetSubsetLabels(LabelList& entries)
{
    entries.clear();
    for (const tWSTEM0x01_tag& item : GetStems())
        entries.push_back({item.Subsets, labels::Plain(item.Text), "Item " + std::to_string(item.Id)});
}

// Entries are matched by position, not by id, so they must keep the order that GetSubsetLabels
// gave them. With five items and three entries, the first three items take new masks and the last
// two keep theirs; surplus entries are ignored.
void ListSetDocument::SetSubsetLabels(const LabelList& entries)
{
    Items items = GetStems();
    for (size_t i = 0; i < std::min(items.size(), entries.size()); ++i)
        items[i].Subsets = entries[i].Mask;
    if (!items.empty())
        SaveStemCategories(items);
}

// Criteria.

int ListSetDocument::GetCritCount()
{
    return CheckSetManager() ? Criteria.GetCount() : 0;
}

ListSetDocument::Names ListSetDocument::GetCritNames()
{
    return CheckSetManager() ? Criteria.Load().value_or(Names()) : Names();
}

bool ListSetDocument::LoadCritRecord(int id, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt)
{
    return CheckSetManager() && Criteria.LoadChoice(id, criterion, prompt);
}

void ListSetDocument::InitCritDefaults(tWCHOICE0x04_tag& criterion, int method) const
{
    criterion.Kind = int16_t(method);
    criterion.AbstainMode = Behaviors.NewCritDisplay;
    criterion.ZeroKey = Behaviors.NewCritFlags[LstFlagOfZeroKey];
    // The table gives each switch its flag: switch 0 takes flag 4, switch 1 flag 2. Its length
    // sets how many are filled, so DisplaySwitches needs at least that many places.
    for (size_t i = 0; i < std::size(LstFlagOfSwitch); ++i)
        criterion.DisplaySwitches[i] = Behaviors.NewCritFlags[LstFlagOfSwitch[i]];
    if (method == pollkind::LabelChoices) {
        criterion.UseColour = Behaviors.NewCritLabels[0];
        if (criterion.UseColour)
            criterion.Colour = Behaviors.NewCritLabels[1];
    }
    // Pairs take the ready-made labels for their two sides and get no scale here, even when
    // NewCritUseScale is set.
    if (method == pollkind::PairedComparison) {
        criterion.KeyLabels = _CompareLabels;
        criterion.BarLabels = _CompareBarLabels;
    } else if (Behaviors.NewCritUseScale) {
        criterion.BandCount = Behaviors.NewCritScale;
        for (size_t band = 0; band < 3; ++band)
            criterion.BandLimits[band] = Behaviors.NewCritScaleLimits[band];
    }
}

bool ListSetDocument::SaveCritRecord(tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt, Side side, KeepPlace keep,
                                     Tell tell)
{
    const bool saved = CheckSetManager() && Criteria.SaveChoice(criterion, prompt, side, keep);
    return Told(saved, tell, vn::CriterionSaved, criterion.Id);
}

// Copying has to come first: the save then lands in the copy, and when copying fails the original
// is not written.
bool ListSetDocument::CopyAndSaveCritRecord(tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt, bool withData)
{
    return CreateCopy(withData) &&
           SaveCritRecord(criterion, prompt, EditInfo.InsertBefore ? Side::Before : Side::After);
}

bool ListSetDocument::DeleteCritRecord(int id)
{
    return Told(CheckSetManager() && Criteria.DeleteChoice(id), Tell::Views, vn::RecordDeleted, id);
}

bool ListSetDocument::SaveCritPlaces(std::span<const tWPICKEMNAME_tag> names)
{
    return CheckSetManager() && Criteria.SavePlaces(names);
}

bool ListSetDocument::LoadPickemName(tWPICKEMNAME_tag& name)
{
    return CheckSetManager() && Criteria.LoadName(name);
}

bool ListSetDocument::SavePickemName(const tWPICKEMNAME_tag& name)
{
    return CheckSetManager() && Criteria.SaveName(name);
}

bool ListSetDocument::LoadCriteriaOrder(std::vector<tWCRITERIAPREFIX_tag>& order)
{
    return CheckSetManager() && Criteria.LoadOrder(order);
}

bool ListSetDocument::LoadChoiceRecords(ChoiceRecordContainer& criteria)
{
    return CheckSetManager() && Criteria.LoadAllChoices(criteria);
}

// Votes.

bool ListSetDocument::EraseCritVotes(int id)
{
    return CheckSetManager() && Votes.EraseCritVotes(id) && Display.EraseCritDisplay(id);
}

bool ListSetDocument::EraseCritData(int id)
{
    return ChangeWithout(VotesHere(id), [&] { return EraseCritVotes(id); });
}

bool ListSetDocument::EraseStemData(int id)
{
    if (!CheckSetManager())
        return false;
    // Gathered before anything is erased, since ChangeWithout needs to know which votes the change
    // concerns. The check above must stay ahead of this, as the set is dereferenced here.
    TouchedVotes votes;
    votes.AddCurrent(*Set, {.Id = id});
    return ChangeWithout(votes, [&] { return Votes.EraseVotes(id) && Display.EraseDisplay(id); });
}

TouchedVotes ListSetDocument::VotesOnItem(int id)
{
    TouchedVotes votes;
    if (CheckSetManager())
        votes.Add(*Set, {.Id = id});
    return votes;
}

// Takes over only columns whose item and criterion both exist here: one for item 7 on criterion 2
// is left out if this list lacks either. Both lists are loaded once, before the columns are
// tested. Without items the result is false and nothing is merged.
bool ListSetDocument::MergeVotes(const VoteMatrix& matrix, int subMeeting, std::span<const tCONSPARMAP_tag> map)
{
    const Items items = GetStems();
    const Names criteria = GetCritNames();
    auto holds = [](const auto& records, int id) {
        return std::ranges::any_of(records, [id](auto& one) { return one.Id == id; });
    };
    return !items.empty() && Votes.MergeColumns(matrix, subMeeting, map, [&](const LdcVote::Header& header) {
        return holds(items, header.ItemId) && holds(criteria, header.CriterionId);
    });
}

bool ListSetDocument::ExportData(TWindow* parent, std::string_view name, ExportFormat format)
{
    tWEXPSETTINGS_tag settings;
    return CheckSetManager() &&
           GetExpSettings(parent, settings, format, ExportTool::List, NameOfDataSet(GetDataSet())) &&
           ExportList(*this, name, settings);
}

// Behaviours. Their numbers come from a file.

IdString ListSetDocument::GetOutlineViewProps() const
{
    // Clamping keeps the cast within the enumeration: -3 becomes 0, and a number above Numbers
    // becomes Numbers. A value added after Numbers would need this limit raised.
    return IdString(std::clamp<int>(Behaviors.ItemViewMode, 0, int(IdString::Numbers)));
}

SpreadMeasure ListSetDocument::GetSpreadMeasure() const
{
    return SpreadMeasure(std::clamp<int>(Behaviors.DataDisplayMode, 0, int(SpreadMeasure::Variance)));
}

// Views.

bool ListSetDocument::ShowListView()
{
    SeqInfo.PrevViewMode = viewmode::Polling;
    SeqInfo.ViewMode = viewmode::List;
    SeqInfo.ReturnMode = viewmode::None;
    if (OpenViewById(viewid::List, 0))
        return true;
    BaseApp->SysError(text::NoListView);
    return false;
}

// The criterion and label editors need the record's kind and place, so it is loaded first, and
// null comes back if that fails. For views other than the editors the id is not used.
ztbseview* ListSetDocument::OpenViewById(uint32_t viewId, int id)
{
    if (viewId == viewid::ItemEditor)
        return OpenStemEditor(id, -1);
    if (viewId != viewid::CriterionEditor && viewId != viewid::GraphLabelEditor)
        return OpenView(viewId);
    ChoicePrompt criterion;
    if (!LoadCritRecord(id, criterion, criterion.Prompt))
        return nullptr;
    return OpenEditor(viewId, id, criterion.Kind, criterion.Order);
}

TView* ListSetDocument::MakeView(uint32_t viewId)
{
    return MakeLstView(*this, viewId);
}

ztbseview* ListSetDocument::OpenStemEditor(int id, int place, Side side)
{
    return OpenEditor(viewid::ItemEditor, id, -1, place, side);
}

ztbseview* ListSetDocument::OpenCritEditor(int id, int method, int place, Side side)
{
    return OpenEditor(viewid::CriterionEditor, id, method, place, side);
}

ztbseview* ListSetDocument::OpenLabelEditor(int id, int method, int place, Side side)
{
    return OpenEditor(viewid::GraphLabelEditor, id, method, place, side);
}
