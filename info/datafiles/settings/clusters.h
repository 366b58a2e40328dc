#pragma once
// Named groups of colour or font slots of the look and feel that are changed together.

#include "records/text_field.h"

#include <cstdint>
#include <string_view>
#include <vector>

inline constexpr size_t MaxClusters = 16;

struct Cluster
{
    TextField<26> Name;
    std::vector<uint8_t> Members; // slot numbers
};

struct tWCLUSTERSET0x03_tag
{
    int16_t Version = 0;
    TextField<26> Name;
    std::vector<Cluster> Clusters; // at most MaxClusters
};

void defaultColorClusters0x03(tWCLUSTERSET0x03_tag& set);
void defaultFontClusters0x02(tWCLUSTERSET0x03_tag& set);

// The set is empty when it cannot be loaded.
int loadClusterSet(std::string_view path, tWCLUSTERSET0x03_tag& set);
int saveClusterSet(std::string_view path, const tWCLUSTERSET0x03_tag& set);
