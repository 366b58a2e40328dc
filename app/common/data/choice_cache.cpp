/*
 * Moves choice records between one file and its callers, while the base RecordCache keeps the
 * names and turns file codes into answers through Checked, Put and Reloaded. Read and WritePlaces
 * are the hooks by which that base reaches the names in the file.
 */
#include "app/common/data/choice_cache.h"

bool ChoiceCache::LoadChoice(int id, tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt)
{
    defaultChoice0x04(choice, prompt, id);
    // The defaults are already filled in for id -1, so the file is not touched.
    if (id == -1)
        return true;
    int count = 0;
    bool found = false;
    // For an id the file does not hold, found stays false, and so does the answer, even if the
    // code is good.
    return Checked(loadChoiceRecord(Path(), choice, prompt, count, ById, &found)) && found;
}

bool ChoiceCache::LoadAllChoices(ChoiceRecordContainer& choices)
{
    choices.RemoveAll();
    return getAllChoices(Path(), choices) == filecode::Done;
}

bool ChoiceCache::LoadOrder(std::vector<tWCRITERIAPREFIX_tag>& order)
{
    return Checked(loadCriteriaOrder(Path(), order));
}

bool ChoiceCache::SaveChoice(tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt, Side side, KeepPlace keep)
{
    return Put(choice, side, keep,
               [&](KeepPlace how) { return saveChoiceRecord(Path(), "", choice, prompt, Change::Save, how); });
}

bool ChoiceCache::DeleteChoice(int id)
{
    tWCHOICE0x04_tag choice;
    tWPROMPT0x01_tag prompt;
    // Deletion goes by id alone, so defaults that carry it suffice and nothing is loaded first.
    defaultChoice0x04(choice, prompt, id);
    return Reloaded(saveChoiceRecord(Path(), "", choice, prompt, Change::Delete, KeepPlace::No));
}

bool ChoiceCache::LoadName(tWPICKEMNAME_tag& name)
{
    return Checked(loadPickemName(Path(), name, ById));
}

int ChoiceCache::Read(const std::string& path, std::vector<tWPICKEMNAME_tag>& names)
{
    return loadChoiceNames(path, names);
}

int ChoiceCache::WritePlaces(const std::string& path, std::span<const tWPICKEMNAME_tag> names)
{
    return saveChoicePlaces(path, names);
}
