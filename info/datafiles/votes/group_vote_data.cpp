/*
 * Finds, reads and writes rows of group votes in a GroupDataFile, where a row is known by two ids.
 * HasIdsOf makes the match that all three functions hand to the file.
 */
#include "info/datafiles/votes/group_vote_data.h"

namespace {

auto HasIdsOf(const tWGMDDATARECORDHEADER0x01_tag& header)
{
    // The ids are copied, so the match does not depend on `header`, which ReadRow may fill.
    return [id = header.Id, second = header.SecondId](const tWGMDDATARECORDHEADER0x01_tag& stored) {
        return stored.Id == id && stored.SecondId == second;
    };
}

} // namespace

int findGmdData(std::string_view path, const tWGMDDATARECORDHEADER0x01_tag& header)
{
    GroupDataFile file;
    return file.Open(path) == filecode::Done ? file.Select(ById, HasIdsOf(header)) : -1;
}

int loadGmdData(std::string_view path, int count, tWGMDDATAFILEHEADER0x01_tag& fileHeader,
                tWGMDDATARECORDHEADER0x01_tag& header, std::vector<int32_t>& values, int& records, int selector)
{
    if (count <= 0)
        return filecode::Nothing;
    records = 0;
    GroupDataFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    const int id = header.Id;
    // Counts by the first id alone, while the selection below needs both. `records` can therefore
    // be above 0 although no row is found.
    records = selector > 0 ? file.CountIf([id](const auto& stored) { return stored.Id == id; }) : file.Count();
    if (records < 0)
        return std::exchange(records, 0);
    // Filled before the reading, so the values are -1 when no row is found.
    values.assign(count, -1);
    const int code = file.ReadRow(file.Select(selector, HasIdsOf(header)), header, values);
    if (code == filecode::Done)
        fileHeader = file.GetHeader();
    return code;
}

int saveGmdData(std::string_view path, const tWGMDDATAFILEHEADER0x01_tag& fileHeader,
                const tWGMDDATARECORDHEADER0x01_tag& header, std::span<const int32_t> values, int& position, SaveAs as)
{
    position = -1;
    GroupDataFile file;
    // The places in use are passed at opening, before the row itself is written.
    if (const int code = file.OpenToWrite(path, fileHeader, PlacesUsed(values)); code != filecode::Done)
        return code;
    return file.SaveRow(file.GetHeader(), header, values, as, HasIdsOf(header), position);
}
