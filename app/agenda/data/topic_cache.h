#pragma once

// The topics of an agenda's file, in their order.

#include "app/common/data/record_cache.h"
#include "records/agenda.h"

class AdcDef : public RecordCache<tWAGNTOPIC0x01_tag>
{
public:
    using RecordCache::RecordCache;

    bool LoadTopic(int id, tWAGNTOPIC0x01_tag& topic); // the defaults for -1; false for an id that is gone
    bool SaveTopic(tWAGNTOPIC0x01_tag& topic, Side side, KeepPlace keep);
    bool DeleteTopic(int id);
    bool LoadSetHeader(tWAGNSET0x01_tag& header);
    bool SaveSetHeader(const tWAGNSET0x01_tag& header);

private:
    int Read(const std::string& path, std::vector<tWAGNTOPIC0x01_tag>& topics) override;
    int WritePlaces(const std::string& path, std::span<const tWAGNTOPIC0x01_tag> topics) override;
};
