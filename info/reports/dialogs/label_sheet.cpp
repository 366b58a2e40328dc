/*
 * Turns a table of fields into the pages of a sheet, and moves texts between their controls and
 * the working copy that a derived sheet holds. A page fills its controls when it becomes active
 * and stores them when it is left; Apply has the sheet commit the copy. A template is loaded into
 * that copy or saved from it, so the controls are stored beforehand and refilled after loading.
 * The mark of a change is set and cleared on all pages together.
 */
#include "info/reports/dialogs/label_sheet.h"

#include "core/app/base_app.h"

namespace text {
constexpr uint32_t FileFailed = 17148, LabelTemplates = 19662;
}
namespace topic {
constexpr uint32_t LabelTemplates = 8991020;
}

class LabelEdtPage : public ZTPropertyPage
{
public:
    LabelEdtPage(LabelEdtSheet& sheet, const LabelPageDesc& page)
        : ZTPropertyPage(sheet, page.Template), Owner(sheet), Fields(page.Fields)
    {
        Rows = {{.Topic = page.Topic, .Control = page.Template},
                {.Topic = topic::LabelTemplates, .Control = TemplatesButton}};
        for (const LabelField& field : Fields)
            Rows.push_back({.Topic = field.Topic, .Control = field.Control});
    }

    std::span<const THelpContext> HelpRows() const override { return Rows; }

    bool SetActive(TNotify&) override
    {
        LoadLabels();
        return true;
    }

    bool KillActive(TNotify&) override
    {
        SaveLabels();
        return true;
    }

    bool Apply(TNotify&) override
    {
        if (!ChangesMade)
            return true;
        // The first changed page to get here commits for the whole sheet and clears the mark on
        // all pages, so the others have nothing left to do. After a failure the marks stay, and
        // another try is possible.
        if (!Owner.Commit())
            return false;
        Owner.SetChanged(false);
        Owner.ZTCancelToClose();
        return true;
    }

    bool QueryCancel(TNotify& notify) override { return Owner.AsksOnCancel() && ZTPropertyPage::QueryCancel(notify); }

    void EvCommand(uint32_t id, int code) override
    {
        if (id == TemplatesButton && code == notice::Clicked)
            return CmTemplates();
        const auto field = std::ranges::find(Fields, id, &LabelField::Control);
        if (field == Fields.end())
            return ZTPropertyPage::EvCommand(id, code);
        // Filling the controls can give notices too, and these must not count as changes. Loading
        // starts as true for the same reason, until the first LoadLabels is over.
        if (!Loading && code == (field->Replaces ? notice::Clicked : notice::Changed)) {
            EnableReplaced(*field);
            Owner.SetChanged(true);
        }
    }

private:
    static constexpr uint32_t TemplatesButton = 3021;

    void EnableReplaced(const LabelField& field)
    {
        // Plain edits have 0 for both ids, so nothing happens for them.
        for (uint32_t id : {field.Replaces, field.ReplacedLabel})
            if (id)
                EnableItem(id, !ZTIsChecked(field.Control));
    }

    void LoadLabels()
    {
        Loading = true;
        for (const LabelField& field : Fields) {
            const std::string text = Owner.GetText(field.Key);
            if (auto* edit = dynamic_cast<TEdit*>(Item(field.Control))) {
                edit->SetLimit(Owner.LimitOf(field.Key));
                edit->SetText(text);
                edit->SetSelection(0, 0);
            } else
                ZTCheck(field.Control, !text.empty());
            EnableReplaced(field);
        }
        Loading = false;
    }

    void SaveLabels()
    {
        for (const LabelField& field : Fields)
            Owner.SetText(field.Key, !field.Replaces              ? GetItemText(field.Control)
                                     : ZTIsChecked(field.Control) ? "1"
                                                                  : "");
    }

    void CmTemplates()
    {
        using Request = tWBEHTEMPLATE_tag;
        Request request{.Kind = Owner.Templates, .Caption = text::LabelTemplates};
        std::string path;
        if (!RunTemplates(this, path, request, nullptr) || request.Action == Request::Actions::Managed)
            return;
        // What was typed on this page is still in the controls alone; without this a saved
        // template would lack it.
        SaveLabels();
        const bool load = request.Action == Request::Actions::Load;
        const LabelEdtSheet::Fields only = request.Option ? LabelEdtSheet::Fields() : Fields;
        if (!(load ? Owner.LoadTemplate(path, only) : Owner.SaveTemplate(path, only)))
            return TellFileFailed(path);
        if (load) {
            // Other pages read the copy when they are next shown. The mark is set by hand, as
            // notices are ignored during loading.
            LoadLabels();
            Owner.SetChanged(true);
        }
    }

    LabelEdtSheet& Owner;
    // A copy, as the table may be a temporary that ends with the sheet's constructor.
    std::vector<LabelField> Fields;
    std::vector<THelpContext> Rows;
    bool Loading = true;
};

LabelEdtSheet::LabelEdtSheet(TWindow* parent, uint32_t caption, tWBEHTEMPLATE_tag::Kinds templates,
                             const std::vector<LabelPageDesc>& pages)
    : ZTPropertySheet(parent, caption, {.HelpButton = true}), Templates(templates)
{
    for (const LabelPageDesc& page : pages)
        new LabelEdtPage(*this, page);
}

// All pages know of a change, so that Cancel asks whichever is in front.
void LabelEdtSheet::SetChanged(bool changed)
{
    for (TPropertyPage* page : Pages()) {
        // The cast holds as long as the sheet is given no pages of another class.
        static_cast<LabelEdtPage*>(page)->ChangesMade = changed;
        page->Changed(changed);
    }
}

void TellFileFailed(const std::string& path)
{
    DoMessage(text::FileFailed, {path});
}
