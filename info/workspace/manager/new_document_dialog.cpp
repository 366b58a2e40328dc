#include "info/workspace/manager/new_document_dialog.h"

#include "core/dialogs/bases/dialog_base.h"
#include "platform/window/frames/docview.h"

namespace dialog {
constexpr uint32_t NewDocument = 40020;
}

namespace {

constexpr uint32_t kindList = 4100;

class NewDocumentDlg : public ZTDialog
{
public:
    NewDocumentDlg(TWindow* parent, std::span<const TDocTemplate* const> templates)
        : ZTDialog(parent, dialog::NewDocument), Kinds(this, kindList)
    {
        for (const TDocTemplate* made : templates)
            Kinds.AddString(made->Description);
        Kinds.SetSelIndex(0);
    }

    int Chosen() const { return Kinds.GetSelIndex(); }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{.Topic = 8910000, .Control = dialog::NewDocument}};
        return rows;
    }

    bool Find(TMessage& message) override
    {
        using Self = NewDocumentDlg;
        static constexpr TResponse<Self> table[] = {OnNotice<Self, &Self::CmOk>(kindList, notice::DoubleClicked)};
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

private:
    TListBox Kinds;
};

} // namespace

const TDocTemplate* ChooseNewDocument(TWindow* parent, std::span<const TDocTemplate* const> templates)
{
    NewDocumentDlg dialog(parent, templates);
    return dialog.Execute() == control::Ok && dialog.Chosen() >= 0 ? templates[size_t(dialog.Chosen())] : nullptr;
}
