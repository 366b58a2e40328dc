#pragma once
// The texts by which a report calls its elements.

#include <string>
#include <vector>

struct TextRecord
{
    std::string Text;
    uint32_t Key = 0; // the record id; for a group see GroupKey
};

// Subgroup 0 is the group itself.
constexpr uint32_t GroupKey(int group, int subGroup)
{
    return static_cast<uint32_t>(group) << 16 | (static_cast<uint32_t>(subGroup) & 0xFFFF);
}

class TextRecordContainer
{
public:
    void Add(TextRecord record) { Records.push_back(std::move(record)); }
    void RemoveAll() { Records.clear(); }
    int Size() const { return static_cast<int>(Records.size()); }

    // False, and the text as it was, when there is none.
    bool GetText(std::string& text, uint32_t key) const;
    bool GetGrpText(std::string& text, int group) const { return GetText(text, GroupKey(group, 0)); }
    bool GetSubGrpText(std::string& text, int group, int subGroup) const
    {
        return GetText(text, GroupKey(group, subGroup));
    }

private:
    std::vector<TextRecord> Records;
};
