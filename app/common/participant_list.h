#pragma once
// Lists of participants in dialogs: by name, by number or by keypad, as the person at the dialog likes.

#include "core/dialogs/controls/data_lists.h"
#include "records/roster.h"

#include <span>
#include <string>

// The box that says how the lists of its dialog call people.
class ParticipantNaming : public ZTDataCombo
{
public:
    // `people` outlive it.
    ParticipantNaming(TWindow* parent, uint32_t id, std::span<const tWPARTICIPANT0x02_tag> people);

    std::string TextOf(size_t position) const;

private:
    std::span<const tWPARTICIPANT0x02_tag> People;
    bool SeveralPorts;
};

// The value of each entry is a position in the roster.
class ParticipantList : public ZTDataList
{
public:
    using ZTDataList::ZTDataList;

    void Fill(std::span<const size_t> positions, const ParticipantNaming& naming);
    std::vector<size_t> SelectedPositions() const;

    // Asks for a text, and selects the next entry that has it.
    void FindParticipant();

private:
    std::string Wanted;
};
