#include "core/grid/cells/grid_vote_edit.h"

#include "core/app/base_app.h"
#include "core/dialogs/boxes/message_box.h"
#include "core/grid/grid_pane.h"
#include "platform/host/number_text.h"

namespace {

constexpr uint32_t NoAbstaining = 20097, OutOfRange = 20098;

bool Refuse(uint32_t why, const TextArguments& arguments = {})
{
    std::string text = FormatText(GetString(why), arguments);
    ZTMessageBox(nullptr).DoMessage(text, "Error", {BoxButtons::Ok, BoxIcon::Error});
    return false;
}

} // namespace

GridVoteEdit::GridVoteEdit(GridPane& pane, CellType type) : GridEdit(pane, type) {}

bool GridVoteEdit::Validate(const CellItem& item)
{
    std::string text = GetText();
    if (!Allowed || text.empty() || text == item.Text)
        return true;
    if (text == "a" || text == "A") {
        if (!Allowed->Abstain)
            return Refuse(NoAbstaining);
        SetText("A");
        return true;
    }
    const std::optional<int> vote = host::WholeNumber(text);
    return (vote && *vote >= Allowed->Min && *vote <= Allowed->Max) || Refuse(OutOfRange, {Allowed->Min, Allowed->Max});
}

GridVoteEditEx::GridVoteEditEx(GridPane& pane, CellType type) : GridVoteEdit(pane, type) {}

bool GridVoteEditEx::Validate(const CellItem& item)
{
    bool known = View && View->Send(msg::GridVoteRange, reinterpret_cast<uintptr_t>(&item),
                                    reinterpret_cast<intptr_t>(static_cast<GridVoteEdit*>(this)));
    return !known || GridVoteEdit::Validate(item);
}
