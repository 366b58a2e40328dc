#pragma once
// The criteria of a list, or the scales of a question set: their names in memory, each with its prompt from the file.

#include "app/common/data/record_cache.h"
#include "info/datafiles/tools/choices.h"

class ChoiceCache : public RecordCache<tWPICKEMNAME_tag>
{
public:
    using RecordCache::RecordCache;

    // Id -1 gives the defaults; an id that the file does not hold, false.
    bool LoadChoice(int id, tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt);
    bool LoadAllChoices(ChoiceRecordContainer& choices);
    bool LoadOrder(std::vector<tWCRITERIAPREFIX_tag>& order);
    bool SaveChoice(tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt, Side side, KeepPlace keep);
    bool DeleteChoice(int id);

    bool LoadName(tWPICKEMNAME_tag& name); // by its id
    bool SaveName(const tWPICKEMNAME_tag& name) { return SavePlaces({&name, 1}); }

protected:
    int Read(const std::string& path, std::vector<tWPICKEMNAME_tag>& names) override;
    int WritePlaces(const std::string& path, std::span<const tWPICKEMNAME_tag> names) override;
};
