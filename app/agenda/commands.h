#pragma once

// The agenda's own commands. Their pictures and tips stand in resources/Peltrb32/agenda.

#include <cstdint>

namespace cmd {
inline constexpr uint32_t PurgeTopic = 511, PurgeAgenda = 512;
inline constexpr uint32_t TopicFromTemplate = 520, TopicSettings = 615, TopicNewTool = 622;
inline constexpr uint32_t TopicNote = 626, TopicToolNotes = 873;
inline constexpr uint32_t OpenTopicTool = 829, OpenTopicList = 830;
inline constexpr uint32_t AgendaBehaviors = 903;
} // namespace cmd
