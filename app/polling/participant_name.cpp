#include "app/polling/participant_name.h"

#include "core/app/base_app.h"

namespace text {
constexpr uint32_t NamelessParticipant = 45000;
}

std::string ParticipantName(const tWPARTICIPANT0x02_tag& person, size_t position)
{
    return person.Name.Empty() ? FormatText(GetString(text::NamelessParticipant), {position + 1}) : person.Name.Str();
}
