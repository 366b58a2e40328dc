/*
 * Reads and writes the roster file and keeps the meeting's port table in step with it. Questions
 * about people go back to the file: LoadRoster reads header and people together, a caller changes
 * its copy, and SaveRoster writes both and notifies the views. Just the count and size from the
 * last load are kept. The port table lives in a settings file of the meeting; the roster header
 * carries a copy, renewed at each save. SetKeypadsFromRoster goes the other way and fits the
 * meeting's table to the people.
 */
#include "app/roster/data/par_document.h"

#include "app/common/behaviors/behavior_fields.h"
#include "app/polling/participant_name.h"
#include "app/roster/data/keypad_holders.h"
#include "app/roster/data/keypad_table.h"
#include "app/roster/dialogs/replace_keypad_dialog.h"
#include "app/roster/views/par_names_view.h"
#include "app/roster/views/par_polling_view.h"
#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/item_statistics.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/settings/keypads.h"
#include "info/meetings/consolidation_request.h"
#include "info/reports/building/table_builder.h"
#include "info/reports/rotation_desc.h"
#include "info/settings/look_feel/look_feel_sheet.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/missing_file.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t RosterTool = 19399, RosterLook = 19417, RosterLookTemplates = 19418, EmptyRoster = 19434;
constexpr uint32_t BadPortOf = 19444, BadAddressOf = 19445, CorrectTheRoster = 19446, UsesWeights = 20072;
} // namespace text

// Behaviors is declared before BehaviorsOnDisk, so it exists by the time it is handed over here.
// Keep that order.
ParSetDocument::ParSetDocument(MtgDocManager& manager)
    : PollingDoc(manager),
      BehaviorsOnDisk(*this, Behaviors, {defaultParBehaviors0x02, loadParBehaviors, saveParBehaviors})
{
}

// Its files.

bool ParSetDocument::Open(OpenMode mode, std::string_view path)
{
    if (!PollingDoc::Open(mode, path))
        return false;
    // A roster that goes on by itself starts its poll as part of opening. Opening then fails if
    // the data does not come from keypads or if nobody is on the roster, although the files
    // themselves have been opened.
    if (!GoesOnByItself())
        return true;
    if (!Manager.DataFromKeypads(true))
        return false;
    if (GetParticipantCount() > 0)
        return ActivatePoll(pollrequest::Series);
    BaseApp->UserInfo(text::EmptyRoster);
    return false;
}

std::string ParSetDocument::GetApplicationTitle()
{
    return GetString(text::RosterTool);
}

int ParSetDocument::GetToolTypeId()
{
    return tool::Roster;
}

bool ParSetDocument::CreateDefaultSet()
{
    tWPADDEFS0x01_tag table;
    // CheckSetManager has to come first, as Set is used at the end of the chain.
    return CheckSetManager() && ReadKeypadSettings(table) &&
           static_cast<ParSetManager&>(*Set).CreateDefaultParSet(table, false, true);
}

int ParSetDocument::VerifyFiles()
{
    tWPARSET0x02_tag header;
    Participants people;
    // Header and people are read just to learn whether the file loads, and are then dropped.
    return Verify({{GetDefPath(), [&](auto& path) { return loadParFile(path, header, people); }},
                   {GetBehPath(), BehaviorsOnDisk.Reader()}});
}

bool ParSetDocument::LoadHeader(std::string_view path)
{
    tWPARSET0x02_tag header;
    if (!CheckSetManager() || !CheckError(loadParSet(path, header), path))
        return false;
    // Kept for GetRosterCount and GetRosterSize, which come through here to refresh them.
    RosterCount = header.Count;
    RosterSize = header.Universe;
    return true;
}

// People are stored whenever they change. What can be out of date is the copy of the port table.
bool ParSetDocument::SaveHeader(std::string_view path)
{
    tWPARSET0x02_tag header;
    Participants people;
    if (!LoadRoster(header, people))
        return false;
    tWPADDEFS0x01_tag table;
    // A byte comparison of the two tables. If the settings cannot be read, the table counts as
    // unchanged and the header keeps the one it has.
    const bool tableChanged = ReadKeypadSettings(table) && std::memcmp(&table, &header.Keypads, sizeof table) != 0;
    if (tableChanged)
        header.Keypads = table;
    // Another path gets a complete file with the people in it. At the roster's own path the people
    // are already stored, so at most the header is written, and nothing when the table is
    // unchanged.
    if (!host::SameNoCase(path, GetDefPath()))
        return CheckError(saveParFile(path, header, people), path);
    return !tableChanged || CheckError(saveParSet(path, header), path);
}

ztbseview* ParSetDocument::OpenViewById(uint32_t viewId, int)
{
    if (viewId == viewid::Polling)
        return CreateView([this] { return new ParPollingView(*this); });
    return viewId == viewid::RosterGrid ? CreateView([this] { return new ParNamesVw(*this); }) : nullptr;
}

// People.

tWPARSET0x02_tag ParSetDocument::ReadHeader()
{
    tWPARSET0x02_tag header;
    if (!CheckSetManager() || !CheckError(loadParSet(GetDefPath(), header), GetDefPath()))
        defaultParset0x02(header);
    return header;
}

bool ParSetDocument::LoadRoster(tWPARSET0x02_tag& header, Participants& people)
{
    if (!CheckSetManager())
        return false;
    // Codes from Nothing upwards count as read, so Nothing is no failure here, whereas SaveRoster
    // takes the same code for a failed write.
    if (const int code = loadParFile(GetDefPath(), header, people); code < filecode::Nothing)
        return CheckError(code, GetDefPath());
    RosterCount = int(people.size());
    RosterSize = header.Universe;
    return true;
}

bool ParSetDocument::SaveRoster(tWPARSET0x02_tag header, std::span<const tWPARTICIPANT0x02_tag> people)
{
    if (!CheckSetManager())
        return false;
    // If the settings cannot be read, the roster is still stored, with the table that came in the
    // header.
    if (tWPADDEFS0x01_tag table; ReadKeypadSettings(table))
        header.Keypads = table;
    // Worked out from the people being stored, so that it cannot lag behind them. One active
    // person with address 0 sets it in a named roster; with another method it stays off.
    header.Unassigned = header.Method == RosterMethod::Named && std::ranges::any_of(people, NeedsKeypad);
    const int code = saveParFile(GetDefPath(), header, people);
    if (!CheckError(code == filecode::Nothing ? filecode::CannotWrite : code, GetDefPath()))
        return false;
    // Comes after the write, since whoever asks for the roster in answer to this reads the file.
    BaseApp->AllViewsAgree(vn::PeopleStored);
    return true;
}

Participants ParSetDocument::GetParticipants()
{
    Participants people;
    // On failure the answer is an empty list, whatever the load may have left in this one.
    return LoadParticipants(people) ? people : Participants();
}

bool ParSetDocument::LoadParticipants(Participants& people)
{
    tWPARSET0x02_tag header;
    return LoadRoster(header, people);
}

bool ParSetDocument::StoreParticipants(const Participants& people)
{
    tWPARSET0x02_tag header;
    Participants stored;
    if (!LoadRoster(header, stored))
        return false;
    if (people.size() <= stored.size())
        return SaveRoster(header, people);

    // The file gives the newcomers their ids.
    const size_t known = stored.size();
    // With 10 people stored in a universe of 30 and 12 people given, the file is extended to a
    // universe of 32. The reload below must then find 12, or nothing more is saved.
    if (!appendNamedParFile(GetDefPath(), header.Universe + int(people.size() - known), header.Keypads))
        return CheckError(filecode::CannotWrite, GetDefPath());
    Manager.EvClearParCount();
    if (!LoadRoster(header, stored) || stored.size() != people.size())
        return false;
    Participants all = people;
    // Newcomers have to stand behind the known people, because ids are matched by position: in the
    // example, places 10 and 11 take the ids of the two new rows, and the first ten keep what they
    // came with.
    for (size_t i = known; i < all.size(); ++i)
        all[i].Id = stored[i].Id;
    return SaveRoster(header, all);
}

int ParSetDocument::GetRosterCount()
{
    if (!LoadHeader(GetDefPath()))
        return 0;
    return RosterCount;
}

int ParSetDocument::GetRosterSize()
{
    // The call on the left also refreshes RosterSize, so the order of the two matters.
    return GetRosterCount() > 0 ? RosterSize : 0;
}

int ParSetDocument::CountActiveParticipants()
{
    return int(std::ranges::count_if(GetParticipants(), [](const auto& person) { return person.Active != 0; }));
}

bool ParSetDocument::IsActiveRoster()
{
    return CheckSetManager() && host::SameNoCase(Manager.Paths().GetActiveRoster(), Set->GetName());
}

int ParSetDocument::FilterSelection(std::span<tCONSPARSRVY_tag> selection, const tCONSFILTER_tag& filter)
{
    const bool filters = filter.SkipNoWeight || filter.SkipInactive || filter.SkipNoExport;
    // Without a filter the roster is not read, the loop has nothing to do, and the marks are
    // merely counted.
    const Participants people = filters ? GetParticipants() : Participants();
    // Marks and people are matched by position. With five marks and three people, the last two
    // marks stay as they are.
    for (size_t i = 0; i < std::min(selection.size(), people.size()); ++i) {
        const tWPARTICIPANT0x02_tag& person = people[i];
        if ((filter.SkipNoWeight && person.Weight == 0) || (filter.SkipInactive && !person.Active) ||
            (filter.SkipNoExport && !person.Selected))
            selection[i].Voted = 0;
    }
    return int(std::ranges::count_if(selection, [](const tCONSPARSRVY_tag& mark) { return mark.Voted != 0; }));
}

// Keypads.

bool ParSetDocument::HasUnassignedActive()
{
    return IsNamed() && std::ranges::any_of(GetParticipants(), NeedsKeypad);
}

// Typed and simulated votes need none: they go by the place in the roster.
bool ParSetDocument::AreKeypadsAssigned()
{
    // At least one active person is needed in either case; missing keypads matter just when the
    // votes come from keypads.
    return HasActiveParticipant() && !(Manager.DataFromKeypads(false) && HasUnassignedActive());
}

bool ParSetDocument::ChangeRoster(int method, const std::function<void(tWPARTICIPANT0x02_tag&)>& change)
{
    tWPARSET0x02_tag header;
    Participants people;
    // The method is checked against the header read together with the people, so a change meant
    // for named rosters cannot reach one of another kind.
    if (!LoadRoster(header, people) || header.Method != method || people.empty())
        return false;
    std::ranges::for_each(people, change);
    return SaveRoster(header, people);
}

void ParSetDocument::DeactivateUnassigned()
{
    // Asking first saves rewriting the file, and notifying the views, when nobody would change.
    if (HasUnassignedActive())
        ChangeRoster(RosterMethod::Named, [](auto& person) { person.Active = person.Active && person.Address != 0; });
}

bool ParSetDocument::PurgeKeypadAddresses()
{
    return ChangeRoster(RosterMethod::Named, [](auto& person) { person.Address = 0; });
}

bool ParSetDocument::ReplaceKeypad(TWindow* parent)
{
    Participants people = GetParticipants();
    tWPADDEFS0x01_tag table;
    // The dialog works on the local copy, which is stored only when it reports success; a
    // cancelled change leaves the file alone.
    return !people.empty() && ReadKeypadSettings(table) && RunReplaceKeypad(table, people, parent) &&
           StoreParticipants(people);
}

bool ParSetDocument::ReadKeypadSettings(tWPADDEFS0x01_tag& table)
{
    const std::string path = GetMeetingPath() + std::string(_MtgKeyfile) + std::string(_DefExt);
    const int code = loadKeypadSettings(path, table);
    if (code == filecode::Done)
        return true;
    // A file that is there with content but cannot be read is a failure. Nothing is turned into
    // CannotRead, so that the caller gets false with an error code behind it.
    if (!IsMissingOrEmpty(path))
        return CheckError(code == filecode::Nothing ? filecode::CannotRead : code, path);
    // A missing or empty file is created from the table as it now stands. A failed write is
    // reported, but the caller can still go on with the table.
    CheckError(saveKeypadSettings(path, table), path);
    return true;
}

bool ParSetDocument::SetKeypadsFromRoster()
{
    return SetKeypadsFromRoster(GetParticipants());
}

bool ParSetDocument::SetKeypadsFromRoster(std::span<const tWPARTICIPANT0x02_tag> people)
{
    tWPADDEFS0x01_tag table;
    if (people.empty() || !ReadKeypadSettings(table))
        return false;
    const std::optional<KeypadMisfit> misfit = FitKeypadTable(table, people);
    // The meeting takes over the table only if everybody fits. Otherwise the first misfit is named
    // to the user and the meeting's table stays as it is.
    if (!misfit)
        return Manager.SetKeypadTable(table);
    const uint32_t fault = misfit->What == KeypadMisfit::Of::Port ? text::BadPortOf : text::BadAddressOf;
    BaseApp->UserInfo(GetString(fault) + ParticipantName(people[misfit->Position], misfit->Position) +
                      GetString(text::CorrectTheRoster));
    return false;
}

// Behaviours.

bool ParSetDocument::EditLookAndFeel(TWindow* parent)
{
    return RunToolBehovr(parent, *this, text::RosterLook, text::RosterLookTemplates);
}

// Reports.

bool ParSetDocument::GetBehaviorListing(std::vector<std::string>& lines)
{
    lines.emplace_back("- Polling Behaviors -");
    lines.push_back(GetString(text::UsesWeights) + '\t' + std::string(UsesWeights() ? _Yes : _No));
    lines.emplace_back();
    ListLookFeel(lines, LookFeel);
    return true;
}

std::unique_ptr<Builder> ParSetDocument::CreateBuilder(int)
{
    return std::make_unique<TableBuilder>(*this);
}

bool ParSetDocument::FillParRotations(Rotations& rotations, bool)
{
    rotations.clear();
    // Empty rows are left out here, while GetAllParticipants copies the roster with them.
    for (const tWPARTICIPANT0x02_tag& person : GetParticipants())
        if (!IsEmptyRow(person))
            rotations.emplace_back().SetParticipant(person);
    return !rotations.empty();
}

bool ParSetDocument::GetAllParticipants(ParRecordContainer& participants)
{
    participants.RemoveAll();
    participants.Copy(GetParticipants());
    return !participants.Empty();
}
