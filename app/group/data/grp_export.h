#pragma once
// The sections of a text export that tell of groups: who is in which, and what the groups mean.

#include "app/common/export/text_export.h"
#include "app/group/data/membership.h"
#include "info/datafiles/tools/questions.h"

class GrpDataExport
{
public:
    // All three outlive it. Who has a vote in any group counts as a voter from now on.
    GrpDataExport(TextExport& out, const QstRecordContainer& groups, Memberships& votes);

    void Export(); // the group set's own: participants, definitions as far as wanted, memberships
    void WriteGroupData();
    void WriteGroupDefinitions();

private:
    bool HasResults(const tWQUESTION0x01_tag& group) const;
    int CountGroupsWithResults() const;
    void WriteOneColumnEach();
    void WriteOneColumnForEachChoice();
    void WriteChoiceHeadings();

    TextExport& Out;
    const QstRecordContainer& Groups;
    Memberships& Votes;
};
