#include "info/meetings/merge/merge_wizard.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/property_sheet.h"
#include "core/dialogs/boxes/wait.h"
#include "core/dialogs/controls/validators.h"
#include "core/util/files/names.h"
#include "info/meetings/boxes/directory_boxes.h"
#include "info/meetings/user_manager.h"

namespace dialog {
constexpr uint32_t MergeWhere = 1991, MergeMeeting = 1992, MergeUser = 1993, MergeSub = 1994, MergeWhat = 1995;
}
namespace text {
constexpr uint32_t NoOtherUser = 19620, NoSuchMeeting = 19621, MergeTitle = 41023;
}

namespace {

constexpr uint32_t IntoMasterId = 6539, IntoPlainId = 6576, IntoNewSubId = 6579, OtherUserId = 6704;
constexpr uint32_t UsersId = 6509, UserHintId = 6638, MeetingsId = 6510, MeetingHintId = 6639, NameId = 6723;
constexpr uint32_t DesignsId = 6559, SubMeetingsId = 6560, DataId = 6561, ApartId = 6562;
constexpr uint32_t WhereFrameId = 6577, WhatFrameId = 6565;

constexpr THelpContext SheetHelp[] = {
    {6321100, 0, dialog::MergeWhere}, {6321200, 0, dialog::MergeMeeting}, {6321300, 0, dialog::MergeUser},
    {6321400, 0, dialog::MergeSub},   {6321500, 0, dialog::MergeWhat},
};
constexpr THelpContext PageHelp[] = {
    {6321111, 0, IntoMasterId}, {6321112, 0, IntoPlainId},   {6321113, 0, IntoNewSubId}, {8900000, 0, WhereFrameId},
    {6321121, 0, OtherUserId},  {6321311, 0, UsersId},       {6321211, 0, MeetingsId},   {6321411, 0, NameId},
    {6310010, 0, DesignsId},    {6310013, 0, SubMeetingsId}, {6310011, 0, DataId},       {6310014, 0, ApartId},
    {8900000, 0, WhatFrameId},
};

// What the pages have found out so far.
class MtgMergeSheet : public ZTPropertySheet
{
public:
    MtgMergeSheet(TWindow* parent, const TreeFolder& source)
        : ZTPropertySheet(parent, 0, {.Kind = Kind::Wizard, .HelpButton = true}), Source(source), Target(source)
    {
        SetTitle(FormatText(GetString(text::MergeTitle), {source.ShortName()}));
    }
    std::span<const THelpContext> HelpRows() const override { return SheetHelp; }

    const TreeFolder Source;
    TreeFolder Target;
    FolderLevel Into = FolderLevel::Master;
    bool OtherUser = false;
    MergeOptions Options;
};

class MergePage : public ZTPropertyPage
{
public:
    MergePage(MtgMergeSheet& sheet, uint32_t templateId) : ZTPropertyPage(sheet, templateId), Wizard(sheet) {}
    std::span<const THelpContext> HelpRows() const override { return PageHelp; }

protected:
    // Next needs something to choose from; else the hint says why there is nothing.
    void OfferList(TWindow& box, bool any, uint32_t hintId, uint32_t hint)
    {
        box.Enable(any);
        SetItemText(hintId, any ? "" : GetString(hint));
        Wizard.SetWizardButtons(true, any, false);
    }

    MtgMergeSheet& Wizard;
};

class WherePage : public MergePage
{
public:
    explicit WherePage(MtgMergeSheet& sheet) : MergePage(sheet, dialog::MergeWhere) { ZTCheck(IntoMasterId, true); }

    bool SetActive(TNotify&) override
    {
        Wizard.SetWizardButtons(false, true, false);
        return true;
    }

    bool WizNext(TNotify& notify) override
    {
        Wizard.Into = ZTIsChecked(IntoMasterId)  ? FolderLevel::Master
                      : ZTIsChecked(IntoPlainId) ? FolderLevel::Meeting
                                                 : FolderLevel::SubMeeting;
        Wizard.OtherUser = ZTIsChecked(OtherUserId);
        Wizard.Target = Wizard.Source.Parent();
        notify.GoToPage = Wizard.OtherUser ? dialog::MergeUser : dialog::MergeMeeting;
        return true;
    }
};

class OtherUserPage : public MergePage
{
public:
    explicit OtherUserPage(MtgMergeSheet& sheet)
        : MergePage(sheet, dialog::MergeUser), Users(this, UsersId, sheet.Source.NameAt(FolderLevel::User), false)
    {
    }

    bool SetActive(TNotify&) override
    {
        OfferList(Users, Users.SetDirectory(Root().Path(), Users.GetText()), UserHintId, text::NoOtherUser);
        return true;
    }

    bool WizNext(TNotify&) override
    {
        Wizard.Target = Root().Child(Users.GetText());
        return Wizard.Target.IsValid();
    }

private:
    TreeFolder Root() const { return Wizard.Source.UpTo(FolderLevel::Root); }
    ExpandedUserBox Users;
};

class MeetingPage : public MergePage
{
public:
    explicit MeetingPage(MtgMergeSheet& sheet)
        : MergePage(sheet, dialog::MergeMeeting), Meetings(this, MeetingsId, sheet.Source.Name(), false)
    {
    }

    bool SetActive(TNotify&) override
    {
        Meetings.SetInclude(Wizard.OtherUser);
        Meetings.SetNormalOnly(Wizard.Into == FolderLevel::Meeting);
        Meetings.SetMasterOnly(Wizard.Into != FolderLevel::Meeting);
        OfferList(Meetings, Meetings.SetDirectory(User().Path(), Meetings.GetText()), MeetingHintId,
                  text::NoSuchMeeting);
        return true;
    }

    bool WizNext(TNotify& notify) override
    {
        Wizard.Target = User().Child(Meetings.GetText());
        notify.GoToPage = Wizard.Into == FolderLevel::SubMeeting ? dialog::MergeSub : dialog::MergeWhat;
        return Wizard.Target.IsValid();
    }

    bool WizBack(TNotify& notify) override
    {
        notify.GoToPage = Wizard.OtherUser ? dialog::MergeUser : dialog::MergeWhere;
        return true;
    }

private:
    TreeFolder User() const { return Wizard.Target.UpTo(FolderLevel::User); }
    ExpandedMtgBox Meetings;
};

class NewSubPage : public MergePage
{
public:
    NewSubPage(MtgMergeSheet& sheet, CUserManager& users)
        : MergePage(sheet, dialog::MergeSub), Users(users), Name(this, NameId, MaxFolderName)
    {
        Name.SetValidator(std::make_unique<CRVNameValidator>(_NameChars));
    }

    bool SetActive(TNotify&) override
    {
        Wizard.SetWizardButtons(true, true, false);
        return true;
    }

    bool WizNext(TNotify&) override
    {
        Wizard.Target = Wizard.Target.UpTo(FolderLevel::Master).Child(Name.GetStrippedText());
        return Name.IsValid(true) && Users.IsNameFree(&Wizard, Wizard.Target);
    }

private:
    CUserManager& Users;
    TEdit Name;
};

class WhatPage : public MergePage
{
public:
    explicit WhatPage(MtgMergeSheet& sheet) : MergePage(sheet, dialog::MergeWhat) {}

    bool SetActive(TNotify&) override
    {
        const bool ofMaster = Wizard.Source.Level() == FolderLevel::Master;
        const bool intoPlain = Wizard.Into == FolderLevel::Meeting, intoSub = Wizard.Into == FolderLevel::SubMeeting;
        const bool withSubs = ofMaster && Wizard.Into == FolderLevel::Master;
        Offer(DesignsId, true, !intoSub);
        Offer(DataId, intoPlain || withSubs, true); // else they come apart, or not at all
        Offer(SubMeetingsId, withSubs, true);
        Offer(ApartId, ofMaster ? intoSub : !intoPlain, !ofMaster);
        Wizard.SetWizardButtons(true, false, true);
        return true;
    }

    bool WizBack(TNotify& notify) override
    {
        notify.GoToPage = Wizard.Into == FolderLevel::SubMeeting ? dialog::MergeSub : dialog::MergeMeeting;
        return true;
    }

    bool WizFinish(TNotify&) override
    {
        Wizard.Options = {ZTIsChecked(DesignsId), ZTIsChecked(SubMeetingsId), ZTIsChecked(DataId),
                          ZTIsChecked(ApartId)};
        return true;
    }

private:
    void Offer(uint32_t box, bool on, bool checked)
    {
        EnableItem(box, on);
        ZTCheck(box, on && checked);
    }
};

} // namespace

MtgMergeWiz::MtgMergeWiz(TWindow* parent, CUserManager& users, const TreeFolder& source)
    : Parent(parent), Users(users), Source(source)
{
}

bool MtgMergeWiz::Run()
{
    MtgMergeSheet sheet(Parent, Source);
    WherePage where(sheet);
    OtherUserPage user(sheet);
    MeetingPage meeting(sheet);
    NewSubPage sub(sheet, Users);
    WhatPage what(sheet);
    return sheet.Execute() == control::Ok && DoMtgMerge(sheet.Target, sheet.Options);
}

bool MtgMergeWiz::DoMtgMerge(const TreeFolder& target, MergeOptions options)
{
    if (!Users.MayUse(Parent, target))
        return false;
    if (!Users.CloseMeetingIn(target))
        return false;
    const ZTWaitMessage wait(Parent);
    return MergeFolders(Users.App, Parent, Source, target, options);
}
