/*
 * Reads and writes the small settings file that names a list exercise, and pairs items with
 * criteria into rotations. Loading, saving and changing the settings go through ListKind, so they
 * share one layout. The rotations come from the item and choice files instead and do not touch the
 * list file.
 */
#include "info/datafiles/tools/lists.h"

#include "info/datafiles/settings/settings_kind.h"
#include "info/datafiles/tools/choices.h"
#include "info/datafiles/tools/stems.h"

namespace {

constexpr SettingsKind ListKind("5.00-LST",
                                SettingsPart{BinaryFile::BehindVersionBlock, 1, Without::Defaults, defaultListSet0x01});

} // namespace

void defaultListSet0x01(tWLMDSET0x01_tag& set)
{
    set = {};
    set.Version = 1;
    set.Untitled = 1;
}

int defaultLmdFile(std::string_view path, std::string_view name)
{
    tWLMDSET0x01_tag set;
    defaultListSet0x01(set);
    set.Name = name;
    return ListKind.Save(path, set);
}

int loadLmdFile(std::string_view path, tWLMDSET0x01_tag& set)
{
    return ListKind.Load(path, set);
}

int saveLmdFile(std::string_view path, tWLMDSET0x01_tag& set)
{
    set.Unused2 = 0;
    set.Unused4 = 0;
    return ListKind.Save(path, set);
}

int getLmdUntitledFlag(std::string_view path, int& flag)
{
    // A caller that ignores the result sees 0 when the file is missing or does not load.
    flag = 0;
    tWLMDSET0x01_tag set;
    const int code = _fileExists(path, false) ? loadLmdFile(path, set) : filecode::CannotRead;
    if (code == filecode::Done)
        flag = set.Untitled;
    return code;
}

int setLmdUntitledFlag(std::string_view path, int flag)
{
    if (!_fileExists(path, false))
        return filecode::CannotWrite;
    // The change is confined to Untitled, so the stored name survives.
    return ListKind.Alter(path, [flag](tWLMDSET0x01_tag& set) { set.Untitled = static_cast<int16_t>(flag); });
}

int loadLstRotationDesc(std::string_view itemPath, std::string_view choicePath, std::vector<RotationDesc>& rotations)
{
    rotations.clear();
    std::vector<tWSTEMPREFIX_tag> items;
    std::vector<tWPICKEMNAME_tag> criteria;
    // Codes below Nothing are failures, so an empty item list passes here and ends as Nothing
    // below; the criteria must load with Done.
    if (loadListOrder(itemPath, items) < filecode::Nothing || loadChoiceNames(choicePath, criteria) != filecode::Done)
        return filecode::CannotRead;
    // Two items and three criteria give six rotations; if either list is empty there are none.
    for (const tWPICKEMNAME_tag& criterion : criteria)
        for (const tWSTEMPREFIX_tag& item : items)
            rotations.emplace_back().SetStemCriteria(item, criterion);
    return rotations.empty() ? filecode::Nothing : filecode::Done;
}
