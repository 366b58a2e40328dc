/*
 * Merges templates into a choice template file by loading it whole, appending the records it lacks
 * and saving everything back.
 */
#include "info/conversion/add_templates.h"

#include "core/util/files/files.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/tools/choice_templates.h"

#include <string>
#include <unordered_set>

bool AddTemplates(std::string_view path, std::span<const tWTEMPLATERECORD0x02_tag> templates)
{
    std::vector<tWTEMPLATERECORD0x02_tag> all;
    // Any code but Done ends here, before the save could replace a file that was not loaded.
    if (_fileExists(path, false) && LoadChoiceTemplateFile(path, all) != filecode::Done)
        return false;
    // The whole record is the key: one differing byte makes another template.
    const auto bytesOf = [](const auto& record) {
        return std::string(reinterpret_cast<const char*>(&record), sizeof record);
    };
    std::unordered_set<std::string> known;
    for (const auto& record : all)
        known.insert(bytesOf(record));
    for (const auto& record : templates)
        if (!known.contains(bytesOf(record)))
            all.push_back(record);
    return SaveChoiceTemplateFile(path, all) == filecode::Done;
}
