#pragma once
// Agendas: their topics in order. Results: see filecode. For how the tool behaves see behaviors.h.

#include "info/datafiles/base/insert_place.h"
#include "info/datafiles/base/record_file.h"
#include "info/datafiles/base/record_order.h"
#include "records/agenda.h"

struct AgendaFile : RecordFile<tWAGNSET0x01_tag, tWAGNTOPIC0x01_tag>
{
    AgendaFile();
};

void defaultAgendaSet0x01(tWAGNSET0x01_tag& set);
void defaultAgnTopic0x01(tWAGNTOPIC0x01_tag& topic, int id);
inline void dupAgnTopic(const tWAGNTOPIC0x01_tag& from, tWAGNTOPIC0x01_tag& to)
{
    to = from;
}
inline int insertAgnTopic(std::span<tWAGNTOPIC0x01_tag> topics, int position, Side side)
{
    return MakePlace(topics, position, side);
}

int defaultAgendaFile(std::string_view path);
// Sorted by place, and numbered from 0.
int loadAgnFile(std::string_view path, std::vector<tWAGNTOPIC0x01_tag>& topics);
// Into a stored agenda go the topics that are there by their ids; saveAgnTopic adds others.
int saveAgnFile(std::string_view path, std::span<const tWAGNTOPIC0x01_tag> topics);

// Answers Done also for a topic that the agenda does not hold: then it stays as it was, and `found` is false.
int loadAgnTopic(std::string_view path, tWAGNTOPIC0x01_tag& topic, int selector, bool* found = nullptr);
int saveAgnTopic(std::string_view path, tWAGNTOPIC0x01_tag& topic, Change change, KeepPlace keepPlace);

int loadAgnSet(std::string_view path, tWAGNSET0x01_tag& set);
int saveAgnSet(std::string_view path, const tWAGNSET0x01_tag& set); // of a stored agenda
int getTotalAgnTopics(std::string_view path);
int getAgnUntitledFlag(std::string_view path, int& flag);
int setAgnUntitledFlag(std::string_view path, int flag);
