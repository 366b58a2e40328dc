#include "info/meetings/dialogs/save_as_dialog.h"

#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "info/workspace/files/ini_files.h"
#include "platform/host/text.h"

namespace dialog {
constexpr uint32_t SaveUser = 1964, SaveMeeting = 1966, SaveSubMeeting = 1968;
}
namespace text {
constexpr uint32_t MergeButton = 19651;
}

namespace {

constexpr uint32_t DrivesId = 6508, UsersId = 6509, MastersId = 6510, UserLabelId = 6638, MasterLabelId = 6639;
constexpr uint32_t NameLabelId = 6545, KindsFrameId = 6577, PartsFrameId = 6565, MergeId = 6573, TemplateKindId = 6575;
constexpr uint32_t DesignId = 6559, SubMeetingsId = 6560, PollDataId = 6561, ApartId = 6562, TemplatesId = 6563;
constexpr uint32_t MasterHelpId = 2003;

constexpr struct
{
    uint32_t Id;
    SaveKind Kind;
} KindRadios[] = {{6576, SaveKind::CopyAsNew}, {6718, SaveKind::CopyAsNew},    {TemplateKindId, SaveKind::Template},
                  {6574, SaveKind::Backup},    {6709, SaveKind::CopyAsMaster}, {6579, SaveKind::CopyAsSub},
                  {6578, SaveKind::SubModel}};

constexpr struct
{
    uint32_t Id;
    bool SaveOptions::*Option;
} PartBoxes[] = {{DesignId, &SaveOptions::Design},
                 {SubMeetingsId, &SaveOptions::SubMeetings},
                 {PollDataId, &SaveOptions::PollData},
                 {ApartId, &SaveOptions::KeepDataApart},
                 {TemplatesId, &SaveOptions::Templates}};

using Ids = FolderPicker::Ids;

} // namespace

SaveAsDlg::SaveAsDlg(TWindow* parent, const TreeFolder& source, SaveRequest& request, bool offerMerge)
    : ZTUserInputDlg(parent, source.Parent().ForChildren(dialog::SaveUser, dialog::SaveMeeting, dialog::SaveSubMeeting),
                     request.Name),
      Source(source.Level()), Request(request), OfferMerge(offerMerge),
      Boxes(*this,
            source.Parent().ForChildren(Ids{DrivesId}, Ids{DrivesId, UsersId}, Ids{DrivesId, UsersId, MastersId}),
            request.Home),
      Kind(request.Kind == SaveKind::FloppyBackup ? SaveKind::Backup : request.Kind)
{
    FillInTitle(*this, host::Upper(source.ShortName()));
    if (Source == FolderLevel::Master)
        HelpId = MasterHelpId;
    if (Boxes.Meetings)
        Boxes.Meetings->SetMasterOnly(true);
}

void SaveAsDlg::SetupWindow()
{
    OkText = GetItemText(control::Ok);
    ShowItem(MergeId, OfferMerge);
    ZTUserInputDlg::SetupWindow();
    Boxes.Drives->IncludeFloppies(Kind == SaveKind::Backup);
    Boxes.Fill();
    for (const auto& radio : KindRadios)
        ZTCheck(radio.Id, radio.Kind == Kind);
    InitChecks();
    if (Request.Options.Design) // it comes back after a name that was refused
        Wanted = Request.Options;
    EnableChoices();
}

bool SaveAsDlg::Find(TMessage& message)
{
    using Self = SaveAsDlg;
    static constexpr TResponse<Self> table[] = {
        OnNotice<Self, &Self::EnableChoices>(NameId, notice::Changed),
    };
    return Answer(table, *this, message) || ZTUserInputDlg::Find(message);
}

void SaveAsDlg::EvCommand(uint32_t id, int code)
{
    if (code != notice::Clicked && !Boxes.Follow(id, code))
        return;
    for (const auto& radio : KindRadios) {
        if (radio.Id == id)
            SetKind(radio.Kind);
    }
    for (const auto& box : PartBoxes) {
        if (box.Id == id)
            Wanted.*box.Option = ZTIsChecked(id);
    }
    EnableChoices();
}

void SaveAsDlg::SetKind(SaveKind kind)
{
    Kind = kind;
    Boxes.OfferFloppies(kind == SaveKind::Backup);
    InitChecks();
}

void SaveAsDlg::InitChecks()
{
    const bool asMaster = Kind == SaveKind::CopyAsMaster, ofSub = Source == FolderLevel::SubMeeting;
    Wanted = {.Design = true,
              .SubMeetings = asMaster || Kind == SaveKind::Backup,
              .PollData = Kind != SaveKind::Template && !(ofSub && asMaster),
              .KeepDataApart = Source == FolderLevel::Meeting,
              .Templates = true};
}

FolderLevel SaveAsDlg::HomeLevel() const
{
    const bool asMeeting = Kind == SaveKind::CopyAsNew || Kind == SaveKind::CopyAsMaster;
    return Source == FolderLevel::User                       ? FolderLevel::Root
           : Source == FolderLevel::SubMeeting && !asMeeting ? FolderLevel::Master
                                                             : FolderLevel::User;
}

bool SaveAsDlg::TakesTemplates() const
{
    if (TemplateId() != dialog::SaveMeeting)
        return true;
    const TreeFolder user = Boxes.Chosen(FolderLevel::User);
    return user.IsValid() && CUsrIni(user.IniPath()).GetTemplateAccess() >= share::Add;
}

void SaveAsDlg::Offer(uint32_t box, bool on, bool wanted)
{
    EnableItem(box, on);
    ZTCheck(box, on && wanted);
}

void SaveAsDlg::EnableChoices()
{
    const bool merge = ZTIsChecked(MergeId), floppy = Boxes.OnFloppy(), asMaster = Kind == SaveKind::CopyAsMaster;
    const bool named = !merge && Kind != SaveKind::SubModel, templates = TakesTemplates();
    for (const auto& radio : KindRadios)
        EnableItem(radio.Id, !merge && (radio.Id != TemplateKindId || templates));
    for (uint32_t id : {KindsFrameId, PartsFrameId})
        EnableItem(id, !merge);
    for (uint32_t id : {NameId, NameLabelId})
        EnableItem(id, named);
    for (uint32_t id : {UsersId, UserLabelId})
        EnableItem(id, !merge && !floppy && Boxes.Users && Boxes.Users->GetCount() > 0);
    for (uint32_t id : {MastersId, MasterLabelId})
        EnableItem(id, !floppy && HomeLevel() == FolderLevel::Master && Boxes.Meetings->GetCount() > 0);

    Offer(DesignId, !merge, Wanted.Design);
    Offer(TemplatesId, !merge, Wanted.Templates);
    Offer(PollDataId, named && Wanted.Design, Wanted.PollData);
    Offer(ApartId, asMaster && ZTIsChecked(PollDataId), Wanted.KeepDataApart);
    const bool hasSubs = Source == FolderLevel::Master && Kind != SaveKind::CopyAsNew;
    Offer(SubMeetingsId, !merge && (hasSubs || (Source == FolderLevel::SubMeeting && asMaster)), Wanted.SubMeetings);

    const bool placed = (floppy || Boxes.Chosen(HomeLevel()).IsValid()) && (Kind != SaveKind::Template || templates);
    EnableItem(control::Ok, merge || (placed && (!named || !Edit.GetStrippedText().empty())));
    SetItemText(control::Ok, merge ? GetString(text::MergeButton) : OkText);
}

void SaveAsDlg::CmOk()
{
    if (ZTIsChecked(MergeId)) {
        Request.Kind = SaveKind::Merge;
        return Destroy(control::Ok);
    }
    if (!Boxes.HasDisk())
        return;
    Request.Kind = Boxes.OnFloppy() ? SaveKind::FloppyBackup : Kind;
    Request.Home = Boxes.Chosen(Boxes.OnFloppy() ? FolderLevel::Root : HomeLevel());
    // A floppy disk has no users and meetings of its own.
    if (Boxes.OnFloppy() && HomeLevel() >= FolderLevel::User)
        Request.Home = Request.Home.Child(_DummyTxt);
    if (Boxes.OnFloppy() && HomeLevel() == FolderLevel::Master)
        Request.Home = Request.Home.Child(_DummyTxt, FolderLevel::Master);
    for (const auto& box : PartBoxes)
        Request.Options.*box.Option = ZTIsChecked(box.Id);
    if (Source == FolderLevel::User || (Source == FolderLevel::SubMeeting && Kind != SaveKind::CopyAsMaster))
        Request.Options.SubMeetings = Request.Options.Design;
    if (Kind == SaveKind::SubModel) // the name does not count
        return Destroy(control::Ok);
    ZTUserInputDlg::CmOk();
}
