#pragma once
// Sheets that ask what to purge or restore. Each answers true for OK, and only then changes the record.

#include <string_view>

class TWindow;
struct tWPURGEDATA_tag;

struct tWRESTOREDATA_tag
{
    bool Choice1 = true, Choice2 = true, Choice3 = true; // votes, participants, lists
    bool Option1 = true, Option2 = true;
};

bool RunPurge_Batch(tWPURGEDATA_tag& purge, TWindow* parent, bool ofAgenda); // else of the whole meeting
bool RunPurge_File(tWPURGEDATA_tag& purge, std::string_view path, TWindow* parent, bool notAList);
bool RunPurge_Restore(tWRESTOREDATA_tag& restore, TWindow* parent);
