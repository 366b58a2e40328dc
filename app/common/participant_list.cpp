#include "app/common/participant_list.h"

#include "app/polling/participant_name.h"
#include "core/app/base_app.h"
#include "core/dialogs/boxes/input_dialogs.h"

#include <algorithm>

namespace dialog {
constexpr uint32_t FindParticipant = 1862;
}
namespace text {
constexpr uint32_t NobodyFound = 17157;
}

namespace {

constexpr uint32_t FindEdit = 6774;
constexpr int LongestName = 25;

enum ListBy
{
    ByName,
    ByNumber,
    ByKeypad
};

class ParFindDlg : public ZTInputDlg
{
public:
    ParFindDlg(TWindow* parent, std::string& wanted)
        : ZTInputDlg(parent, dialog::FindParticipant, wanted, LongestName, {}, {}, FindEdit)
    {
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 8991075, .Control = dialog::FindParticipant},
            {.Topic = 8991076, .Control = FindEdit},
        };
        return rows;
    }
};

} // namespace

ParticipantNaming::ParticipantNaming(TWindow* parent, uint32_t id, std::span<const tWPARTICIPANT0x02_tag> people)
    : ZTDataCombo(parent, id), People(people),
      SeveralPorts(std::ranges::any_of(people, [&](const auto& person) { return person.Port != people[0].Port; }))
{
    AddString("Name", ByName);
    AddString("Ref. number", ByNumber);
    AddString("Keypad number", ByKeypad);
    SetSelData(ByName);
}

std::string ParticipantNaming::TextOf(size_t position) const
{
    const tWPARTICIPANT0x02_tag& person = People[position];
    switch (GetSelData()) {
    case ByNumber:
        return std::to_string(position + 1);
    case ByKeypad:
        return "address " + std::to_string(person.Address) +
               (SeveralPorts ? " on port " + std::to_string(person.Port) : "");
    default:
        return ParticipantName(person, position);
    }
}

void ParticipantList::Fill(std::span<const size_t> positions, const ParticipantNaming& naming)
{
    ClearList();
    for (size_t position : positions)
        AddString(naming.TextOf(position), intptr_t(position));
}

std::vector<size_t> ParticipantList::SelectedPositions() const
{
    std::vector<size_t> positions;
    for (int place : GetSelIndexes())
        positions.push_back(size_t(GetItemData(place)));
    return positions;
}

void ParticipantList::FindParticipant()
{
    if (ParFindDlg(Parent(), Wanted).Execute() != int(control::Ok))
        return;
    if (const int found = SearchForNext(Wanted, GetSelIndex()); found >= 0)
        SetSelIndex(found);
    else
        DoMessage(text::NobodyFound);
}
