#pragma once
// Messages that show which drive, user, meeting and sub-meeting they are about.

#include "core/app/format_text.h"
#include "core/dialogs/bases/dialog_base.h"

#include <string>
#include <string_view>

class CPathManager;

// `text` and `caption` are numbers of texts; `argument` goes into the text's "%s". Without a parent nothing is shown,
// and the answer is that of Cancel.
void DoPathError(TWindow* parent, uint32_t text, const CPathManager& path, std::string_view argument = {},
                 uint32_t caption = 0, OpensAt place = OpensAt::Owner);
// control::Yes, No or Cancel
uint32_t DoPathConfirm(TWindow* parent, uint32_t text, const CPathManager& path, const TextArguments& arguments = {},
                       uint32_t caption = 0, OpensAt place = OpensAt::Owner);
enum class PathNotice
{
    Warning,
    Information
};
bool DoPathOk(TWindow* parent, uint32_t text, const CPathManager& path, std::string_view argument = {},
              uint32_t caption = 0, PathNotice notice = PathNotice::Warning, OpensAt place = OpensAt::Owner);

class PathErrorDlg : public ZTDialog
{
public:
    static constexpr uint32_t TextId = 6596;

    // An empty text or caption leaves that of the template.
    PathErrorDlg(TWindow* parent, const CPathManager& path, std::string_view text, std::string_view caption = {},
                 OpensAt place = OpensAt::Owner);
    // On another template that has these controls.
    PathErrorDlg(TWindow* parent, uint32_t templateId, const CPathManager& path, std::string_view text,
                 std::string_view caption = {}, OpensAt place = OpensAt::Owner);

    void SetupWindow() override;
    std::span<const THelpContext> HelpRows() const override;

private:
    const CPathManager& Path;
    std::string Text;
};

class PathConfirmDlg : public PathErrorDlg
{
public:
    PathConfirmDlg(TWindow* parent, const CPathManager& path, std::string_view text, std::string_view caption = {},
                   OpensAt place = OpensAt::Owner);
};

class PathOkDlg : public PathErrorDlg
{
public:
    PathOkDlg(TWindow* parent, const CPathManager& path, std::string_view text, std::string_view caption = {},
              PathNotice notice = PathNotice::Warning, OpensAt place = OpensAt::Owner);
};
