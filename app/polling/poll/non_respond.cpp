#include "app/polling/poll/non_respond.h"

#include "app/polling/keypads/vote_manager.h"
#include "core/app/base_app.h"
#include "info/datafiles/tools/roster.h"
#include "info/pollscreens/screens/layouts.h"

namespace text {
constexpr uint32_t OnePortOnly = 43001, WaitingFor = 43007;
}

NonRespond::NonRespond(TWindow* parent, const VoteManager& votes, const BoxLook& look)
    : TextPanel(parent, look), Votes(votes)
{
    RightAlign = TextAlign::Left;
    Heading = GetString(text::WaitingFor);
    Refresh();
}

// Who is missing has yet to read the question, and the count-down.
TRect NonRespond::Room() const
{
    const PollLayout layout = LayoutPolling(Parent()->ClientRect());
    TRect room = layout.Below;
    room.right = layout.Choices.right;
    return room;
}

void NonRespond::Refresh()
{
    if (Votes.DriverCount() > 1)
        return SetLines({{GetString(text::OnePortOnly), {}}});
    std::vector<Line> lines;
    for (const tWPARTICIPANT0x02_tag& participant : Votes.Missing(Most))
        lines.push_back({participant.Address > 0 ? std::to_string(participant.Address) : "-",
                         HasOwnName(participant) ? participant.Name.Str() : std::string()});
    SetLines(std::move(lines));
}
