/*
 * Edits the names and values of 16 variables on two pages of eight, which share one working copy.
 * A page stores its fields in the copy when it is left. Apply then works out which names differ
 * from the defaults and refuses a set in which two names are the same. The caller's variables are
 * replaced only after OK.
 */
#include "info/settings/variables_sheet.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/property_sheet.h"
#include "core/dialogs/controls/validators.h"
#include "core/util/files/names.h"
#include "records/settings.h"

namespace {

namespace dialog {
constexpr uint32_t FirstVariables = 1892, MoreVariables = 1893;
}
namespace text {
constexpr uint32_t Caption = 19684, SameName = 16172;
}
constexpr uint32_t FirstName = 7035, FirstValue = 7043, ForUser = 7051;
constexpr int OnPage = 8, All = 2 * OnPage;
constexpr int NameLength = sizeof(tWVARIABLE_tag::Name) - 1, ValueLength = sizeof(tWVARIABLE_tag::Value) - 1;

// Shared by both pages, so that each sees what the other has stored.
struct Edited
{
    tWVARIABLESET0x01_tag Set;
    bool ForUser = false;
};

// Tells of the first two that share a name.
bool NamesDiffer(const tWVARIABLESET0x01_tag& set)
{
    // Compares each pair once. The message counts from 1, so a clash of indexes 2 and 5 is told as
    // 3 and 6.
    for (int one = 0; one < All; ++one) {
        for (int other = one + 1; other < All; ++other) {
            if (set.Variables[one].Name == set.Variables[other].Name) {
                DoMessage(text::SameName, {one + 1, set.Variables[one].Name.View(), other + 1});
                return false;
            }
        }
    }
    return true;
}

class MtgVariables : public ZTPropertyPage
{
public:
    MtgVariables(TPropertySheet& sheet, uint32_t templateId, Edited& edited, int first)
        : ZTPropertyPage(sheet, templateId), State(edited), First(first)
    {
        // Both templates use the same control ids, and First tells the pages apart: field 2 of the
        // second page has id 7037 and belongs to index 10, the variable V11. A name must not be
        // empty, but a value may be.
        for (uint32_t i = 0; i < OnPage; ++i) {
            Names[i] = NewEdit(FirstName + i, _NameChars, NameLength, Empty::Refused);
            Values[i] = NewEdit(FirstValue + i, _VarstrChars, ValueLength, Empty::Allowed);
        }
    }

    void SetupWindow() override
    {
        ZTPropertyPage::SetupWindow();
        for (int i = 0; i < OnPage; ++i) {
            Names[i]->SetText(State.Set.Variables[First + i].Name);
            Values[i]->SetText(State.Set.Variables[First + i].Value);
        }
    }

    bool SetActive(TNotify&) override
    {
        // The box stands on both pages, so it is set on each activation rather than once in
        // SetupWindow; a change made on one page then shows on the other.
        ZTCheck(ForUser, State.ForUser);
        return true;
    }

    // Also called before OK, so each page has stored its edits when the first is asked to apply.
    bool KillActive(TNotify& notify) override
    {
        // If the base refuses to let go of the page, nothing is stored.
        if (!ZTPropertyPage::KillActive(notify))
            return false;
        for (int i = 0; i < OnPage; ++i) {
            State.Set.Variables[First + i].Name = Names[i]->GetText();
            State.Set.Variables[First + i].Value = Values[i]->GetStrippedText();
        }
        State.ForUser = ZTIsChecked(ForUser);
        return true;
    }

    bool Apply(TNotify&) override
    {
        for (int i = 0; i < All; ++i)
            State.Set.Variables[i].NameChanged = State.Set.Variables[i].Name.Str() != "V" + std::to_string(i + 1);
        // Only the page in front checks the names, so that a clash is told once and not by both
        // pages.
        return Sheet().CurrentPage() != this || NamesDiffer(State.Set);
    }

    std::span<const THelpContext> HelpRows() const override
    {
        // Built on the first call and kept, because the returned span refers to it after the
        // function ends.
        static const auto rows = [] {
            std::vector<THelpContext> all = {
                {8216880, 0, dialog::FirstVariables}, {8216880, 0, dialog::MoreVariables}, {8216889, 0, ForUser}};
            for (uint32_t i = 0; i < OnPage; ++i)
                all.insert(all.end(), {{8216886, 0, FirstName + i}, {8216887, 0, FirstValue + i}});
            return all;
        }();
        return rows;
    }

private:
    TEdit* NewEdit(uint32_t id, std::string_view refused, int length, Empty empty)
    {
        auto* edit = new TEdit(this, id, length);
        edit->SetValidator(std::make_unique<EditValidator>(refused, length, empty));
        return edit;
    }

    Edited& State;
    const int First;
    TEdit* Names[OnPage];
    TEdit* Values[OnPage];
};

} // namespace

bool RunMtgvar(tWVARIABLESET0x01_tag& variables, TWindow* parent, bool& forUser)
{
    // The box for the user starts unchecked whatever the caller passes; forUser only carries the
    // answer out and is left alone on cancel.
    Edited edited{variables};
    ZTPropertySheet sheet(parent, text::Caption, {.HelpButton = true, .ApplyButton = false});
    MtgVariables first(sheet, dialog::FirstVariables, edited, 0), more(sheet, dialog::MoreVariables, edited, OnPage);
    if (sheet.Execute() != control::Ok)
        return false;
    variables = edited.Set;
    forUser = edited.ForUser;
    return true;
}
