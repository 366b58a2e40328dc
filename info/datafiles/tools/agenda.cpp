/*
 * Keeps an agenda as a header with its topic records, and hands the storage work to a short-lived
 * AgendaFile built for each call. Where a save or create may need a header for a new agenda,
 * NewSet() supplies one with the default flags and versions.
 */
#include "info/datafiles/tools/agenda.h"

namespace {

void Mend(tWAGNTOPIC0x01_tag& topic)
{
    topic.Name.Close();
    topic.Text.Close();
    topic.ToolFile.Close();
}

tWAGNSET0x01_tag NewSet()
{
    tWAGNSET0x01_tag set;
    defaultAgendaSet0x01(set);
    return set;
}

} // namespace

AgendaFile::AgendaFile() : RecordFile({.Check = "5.00-AGNSET", .Mend = Mend}) {}

void defaultAgendaSet0x01(tWAGNSET0x01_tag& set)
{
    set = {};
    set.Version = 1;
    set.RecordVersion = 1;
    set.Untitled = 1;
    set.ResetLocations = 1;
}

void defaultAgnTopic0x01(tWAGNTOPIC0x01_tag& topic, int id)
{
    topic = {};
    topic.Version = 1;
    topic.Id = static_cast<int16_t>(id);
}

int defaultAgendaFile(std::string_view path)
{
    return AgendaFile().CreateMissing(path, NewSet());
}

// The sort has to come first, because the numbers follow the order that it leaves. Both steps run
// whatever the load answers, on the topics that are in the vector by then.
int loadAgnFile(std::string_view path, std::vector<tWAGNTOPIC0x01_tag>& topics)
{
    const int code = AgendaFile().LoadAll(path, topics);
    qsortAgnNames(topics);
    syncAgnNames(topics);
    return code;
}

int saveAgnFile(std::string_view path, std::span<const tWAGNTOPIC0x01_tag> topics)
{
    return AgendaFile().ReplaceRecords(path, NewSet(), topics);
}

int loadAgnTopic(std::string_view path, tWAGNTOPIC0x01_tag& topic, int selector, bool* found)
{
    if (found)
        *found = false;
    // An id below -1 asks for a blank topic: -2 comes back as defaults with id -1, the file is not
    // opened, and `found` stays false.
    if (topic.Id < -1) {
        defaultAgnTopic0x01(topic, -1);
        return filecode::Done;
    }
    const int code = AgendaFile().LoadRecord(path, topic, selector);
    if (found)
        *found = code == filecode::Done;
    return code == filecode::Nothing ? filecode::Done : code;
}

int saveAgnTopic(std::string_view path, tWAGNTOPIC0x01_tag& topic, Change change, KeepPlace keepPlace)
{
    return AgendaFile().SaveRecord(path, NewSet(), topic, change, keepPlace);
}

int loadAgnSet(std::string_view path, tWAGNSET0x01_tag& set)
{
    return AgendaFile().LoadHeader(path, set);
}

int saveAgnSet(std::string_view path, const tWAGNSET0x01_tag& set)
{
    if (!_fileExists(path, false))
        return filecode::CannotRead;
    // The caller's record version is held against the 1 of a new set. When they differ, that code
    // is answered and the header is not saved.
    const int code = filecode::OfVersion(set.RecordVersion, NewSet().RecordVersion);
    return code == filecode::Done ? AgendaFile().SaveHeader(path, set) : code;
}

int getTotalAgnTopics(std::string_view path)
{
    return AgendaFile().CountRecords(path);
}

int getAgnUntitledFlag(std::string_view path, int& flag)
{
    return AgendaFile().GetUntitled(path, flag);
}

int setAgnUntitledFlag(std::string_view path, int flag)
{
    return AgendaFile().SetUntitled(path, flag);
}
