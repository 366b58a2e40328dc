/*
 * These dialogs ask for the code of an access level, let a level be chosen, and edit the codes of
 * levels 2 to 4. The chosen level and the edited codes go back to the caller through references
 * that are written only in CmOk, so Cancel leaves them as they were. OK ends a dialog only by
 * reaching CmOk of ZTUserDlg; a wrong code or a failed hash returns before that and keeps the
 * dialog open.
 */
#include "info/meetings/access/access_dialogs.h"

#include "core/app/base_app.h"
#include "info/meetings/access/secrets.h"

#include <algorithm>

namespace dialog {
constexpr uint32_t AccessLevel = 1888, Access = 1889, AccessCodes = 1890;
}
namespace text {
constexpr uint32_t WrongSecret = 16147, NoCodeYet = 41005, NoHash = 41006, LevelStays = 41059;
constexpr uint32_t Level2Name = 19836, Level3Name = 19837, Level4Name = 19838;
constexpr uint32_t Level1Entry = 19839, Level2Entry = 19840, Level3Entry = 19841, Level4Entry = 19842;
} // namespace text

namespace {

constexpr uint32_t FirstCodeId = 7317, PromptId = 7320, CodeId = 7321, LevelsId = 7322;

// Fills the entry of a code that is set, which nobody knows any more. It cannot be typed.
constexpr char StandIn = '\x7f';
const std::string Untouched(MaxSecretLength, StandIn);

} // namespace

AccessDlg::AccessDlg(TWindow* parent, eAccessLevel level, std::string_view code)
    : ZTUserDlg(parent, dialog::Access), Level(level), Code(code)
{
}

void AccessDlg::SetupWindow()
{
    const uint32_t name = Level == eAccessLevel::Administrator ? text::Level4Name
                          : Level == eAccessLevel::Facilitator ? text::Level3Name
                                                               : text::Level2Name;
    // The prompt's own text is the pattern for the level's name, so it must be read before it is
    // overwritten.
    SetItemText(PromptId,
                FormatText(Code.empty() ? GetString(text::NoCodeYet) : GetItemText(PromptId), {GetString(name)}) +
                    (Level == eAccessLevel::Administrator ? GetString(text::LevelStays) : ""));
    ZTUserDlg::SetupWindow();
    EnableItem(CodeId, !Code.empty());
}

void AccessDlg::CmOk()
{
    if (Code.empty() || SecretMatches(Code, GetItemText(CodeId)))
        return ZTUserDlg::CmOk();
    DoMessage(text::WrongSecret);
    SetItemText(CodeId, "");
    Item(CodeId)->SetFocus();
}

AccessLevelDlg::AccessLevelDlg(TWindow* parent, eAccessLevel& level)
    : ZTUserDlg(parent, dialog::AccessLevel), Level(level), Levels(this, LevelsId)
{
}

void AccessLevelDlg::SetupWindow()
{
    for (uint32_t entry : {text::Level1Entry, text::Level2Entry, text::Level3Entry, text::Level4Entry})
        Levels.AddString(GetString(entry));
    // The entries were added in the order of the levels, so the index is the level less one:
    // Facilitator, 3, selects index 2.
    Levels.SetSelIndex(int(Level) - 1);
    ZTUserDlg::SetupWindow();
}

void AccessLevelDlg::CmOk()
{
    if (Levels.GetSelIndex() >= 0)
        Level = eAccessLevel(Levels.GetSelIndex() + 1);
    ZTUserDlg::CmOk();
}

AccessCodeDlg::AccessCodeDlg(TWindow* parent, Codes& codes) : ZTUserDlg(parent, dialog::AccessCodes), Stored(codes) {}

void AccessCodeDlg::SetupWindow()
{
    ZTUserDlg::SetupWindow();
    for (uint32_t i = 0; i < Stored.size(); ++i)
        SetItemText(FirstCodeId + i, Stored[i].empty() ? "" : Untouched);
}

// The first change takes the whole stand-in away, so that no part of it gets into the new code.
void AccessCodeDlg::EvCommand(uint32_t id, int code)
{
    std::string typed = code == notice::Changed ? GetItemText(id) : "";
    if (typed != Untouched && std::erase(typed, StandIn) > 0)
        SetItemText(id, typed);
    ZTUserDlg::EvCommand(id, code);
}

void AccessCodeDlg::CmOk()
{
    // The work is done on a copy, so that a hash that fails at the third code leaves the first two
    // unchanged as well.
    Codes codes = Stored;
    for (uint32_t i = 0; i < codes.size(); ++i) {
        const std::string typed = GetItemText(FirstCodeId + i);
        // A code still stored as typed is hashed even when its entry was left alone. An emptied
        // entry gives an empty code, which is no failure.
        if (typed == Untouched && !IsClearSecret(codes[i]))
            continue;
        codes[i] = StoredSecret(typed == Untouched ? Stored[i] : typed);
        if (codes[i].empty() && !typed.empty()) {
            BaseApp->SysError(text::NoHash);
            return;
        }
    }
    Stored = codes;
    ZTUserDlg::CmOk();
}
