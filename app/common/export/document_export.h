#pragma once
// A text export of a polling document: with the roster that its votes were taken with, and the groups of the same
// people.

#include "app/common/export/text_export.h"

class PollingDoc;

// See RunTextExport.
bool ExportDocument(PollingDoc& document, std::string_view name, const tWEXPSETTINGS_tag& settings, uint32_t done,
                    const std::function<bool(TextExport&)>& write);

// What exports ask of the group set's document, which is one of these besides being a PollingDoc.
class ExportedGroups
{
public:
    // Who belongs where, and what the groups mean, as far as the settings want them. `out` is a copy for these
    // sections: its voters may be marked anew. False: the memberships cannot be read.
    virtual bool WriteGroupSections(TextExport& out) = 0;

protected:
    ~ExportedGroups() = default;
};

// The sections of the group set that was polled with the document's roster, if there is one. Warns with `failed`.
void WriteGroupsOf(PollingDoc& document, TextExport& out, uint32_t failed);
