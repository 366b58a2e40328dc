#include "app/agenda/data/topic_cache.h"

#include "info/datafiles/tools/agenda.h"

int AdcDef::Read(const std::string& path, std::vector<tWAGNTOPIC0x01_tag>& topics)
{
    return loadAgnFile(path, topics);
}

int AdcDef::WritePlaces(const std::string& path, std::span<const tWAGNTOPIC0x01_tag> topics)
{
    return topics.empty() ? filecode::Done : saveAgnFile(path, topics);
}

bool AdcDef::LoadTopic(int id, tWAGNTOPIC0x01_tag& topic)
{
    defaultAgnTopic0x01(topic, id);
    bool found = id == -1;
    return found || (Checked(loadAgnTopic(Path(), topic, ById, &found)) && found);
}

bool AdcDef::SaveTopic(tWAGNTOPIC0x01_tag& topic, Side side, KeepPlace keep)
{
    return Put(topic, side, keep, [&](KeepPlace how) { return saveAgnTopic(Path(), topic, Change::Save, how); });
}

bool AdcDef::DeleteTopic(int id)
{
    tWAGNTOPIC0x01_tag topic;
    defaultAgnTopic0x01(topic, id);
    return Reloaded(saveAgnTopic(Path(), topic, Change::Delete, KeepPlace::No));
}

bool AdcDef::LoadSetHeader(tWAGNSET0x01_tag& header)
{
    return Checked(loadAgnSet(Path(), header));
}

bool AdcDef::SaveSetHeader(const tWAGNSET0x01_tag& header)
{
    return Checked(saveAgnSet(Path(), header));
}
