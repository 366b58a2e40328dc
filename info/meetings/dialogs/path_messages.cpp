#include "info/meetings/dialogs/path_messages.h"

#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "info/workspace/files/path_manager.h"

namespace dialog {
constexpr uint32_t PathError = 1980, PathConfirm = 1981, PathWarning = 1982, PathInformation = 1998;
}

namespace {

constexpr uint32_t DriveId = 6583, UserLabelId = 6584, UserId = 6585, MeetingLabelId = 6586, MeetingId = 6587,
                   SubLabelId = 6588, SubId = 6589, PictureId = 3591;

BoxIcon IconOf(uint32_t templateId)
{
    return templateId == dialog::PathError         ? BoxIcon::Error
           : templateId == dialog::PathWarning     ? BoxIcon::Warning
           : templateId == dialog::PathInformation ? BoxIcon::Information
                                                   : BoxIcon::Question;
}

template <class Dialog, class... More>
int Run(TWindow* parent, uint32_t text, const CPathManager& path, const TextArguments& arguments, uint32_t caption,
        More... more)
{
    if (!parent)
        return control::Cancel;
    if (BaseApp->Sounds)
        screen::Beep();
    return Dialog(parent, path, FormatText(GetString(text), arguments), caption ? GetString(caption) : "", more...)
        .Execute();
}

} // namespace

void DoPathError(TWindow* parent, uint32_t text, const CPathManager& path, std::string_view argument, uint32_t caption,
                 OpensAt place)
{
    Run<PathErrorDlg>(parent, text, path, {argument}, caption, place);
}

uint32_t DoPathConfirm(TWindow* parent, uint32_t text, const CPathManager& path, const TextArguments& arguments,
                       uint32_t caption, OpensAt place)
{
    const int answer = Run<PathConfirmDlg>(parent, text, path, arguments, caption, place);
    return answer == control::Yes || answer == control::No ? uint32_t(answer) : control::Cancel;
}

bool DoPathOk(TWindow* parent, uint32_t text, const CPathManager& path, std::string_view argument, uint32_t caption,
              PathNotice notice, OpensAt place)
{
    return Run<PathOkDlg>(parent, text, path, {argument}, caption, notice, place) == control::Ok;
}

PathErrorDlg::PathErrorDlg(TWindow* parent, const CPathManager& path, std::string_view text, std::string_view caption,
                           OpensAt place)
    : PathErrorDlg(parent, dialog::PathError, path, text, caption, place)
{
    SetClosingButton(control::Ok);
}

PathErrorDlg::PathErrorDlg(TWindow* parent, uint32_t templateId, const CPathManager& path, std::string_view text,
                           std::string_view caption, OpensAt place)
    : ZTDialog(parent, templateId), Path(path), Text(text)
{
    Place = place;
    if (!caption.empty())
        SetTitle(caption);
}

void PathErrorDlg::SetupWindow()
{
    if (auto* picture = dynamic_cast<TStatic*>(Item(PictureId)))
        picture->SetPicture(PictureOfBox(IconOf(TemplateId())));
    if (!Text.empty())
        SetItemText(TextId, Text);
    SetItemText(DriveId, Path.GetDrive());
    SetItemText(UserId, Path.GetUserName());
    SetItemText(MeetingId, Path.GetShortMtgName() + std::string(Path.IsConsolidated() ? _MstAppend : ""));
    SetItemText(SubId, Path.InSubMeeting() ? Path.GetSubMeetingName() : "");
    ZTDialog::SetupWindow();
    EnableItem(UserLabelId, !Path.GetUserName().empty());
    EnableItem(MeetingLabelId, !Path.GetMasterName().empty());
    ShowItem(SubLabelId, Path.InSubMeeting());
    if (TWindow* no = Item(control::No)) // a hasty Enter destroys nothing
        no->SetFocus();
}

std::span<const THelpContext> PathErrorDlg::HelpRows() const
{
    static constexpr THelpContext rows[] = {
        {.Topic = 6910000, .Control = dialog::PathError},
        {.Topic = 6920000, .Control = dialog::PathWarning},
        {.Topic = 6920000, .Control = dialog::PathInformation},
        {.Topic = 6930000, .Control = dialog::PathConfirm},
    };
    return rows;
}

PathConfirmDlg::PathConfirmDlg(TWindow* parent, const CPathManager& path, std::string_view text,
                               std::string_view caption, OpensAt place)
    : PathErrorDlg(parent, dialog::PathConfirm, path, text, caption, place)
{
}

PathOkDlg::PathOkDlg(TWindow* parent, const CPathManager& path, std::string_view text, std::string_view caption,
                     PathNotice notice, OpensAt place)
    : PathErrorDlg(parent, notice == PathNotice::Warning ? dialog::PathWarning : dialog::PathInformation, path, text,
                   caption, place)
{
}
