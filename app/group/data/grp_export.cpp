/*
 * Writes groups into a text export, as tables of membership and as definitions with their labels.
 * Making the object already marks everybody with a vote in one of the groups as a voter, so it has
 * to exist before participants or data are written. Memberships take one of two forms: a column
 * for each group, or a field for each choice as soon as an overlapping group has records.
 */
#include "app/group/data/grp_export.h"

#include "app/group/data/group_kinds.h"

#include <algorithm>

namespace text {
constexpr uint32_t GroupDataHeading = 18805, GroupDefinitionsHeading = 18806, GroupParticipantsHeading = 18807;
}

namespace {

// Each group has a field at least, for its heading.
int FieldsOf(const tWQUESTION0x01_tag& group)
{
    constexpr int keys = 11;
    // A group without labels still gets 1 field, and one with 14 labels gets 11.
    return std::clamp<int>(group.Choice.LabelCount, 1, keys);
}

} // namespace

GrpDataExport::GrpDataExport(TextExport& out, const QstRecordContainer& groups, Memberships& votes)
    : Out(out), Groups(groups), Votes(votes)
{
    const VoteMatrix& records = votes.Records();
    for (int column = 0; column < records.Cols(); ++column) {
        const tWQMDDATARECORDHEADER0x01_tag& header = records.GetColHeaders()[column];
        // Records of membership words are left out because everybody has a value in them, which
        // would make voters of all. Groups that are not part of this export do not count either.
        if (IsSingleRecord(header) && groups.Find(header.ItemId))
            Out.MarkVoters(records.Column(column));
    }
}

void GrpDataExport::Export()
{
    Out.WriteParticipants(text::GroupParticipantsHeading);
    if (Out.Settings.GroupDefinitions)
        WriteGroupDefinitions();
    WriteGroupData();
}

// Only a single record proves a poll; a record of membership words is derived from those.
bool GrpDataExport::HasResults(const tWQUESTION0x01_tag& group) const
{
    return std::ranges::any_of(Votes.Records().GetColHeaders(),
                               [&](const auto& header) { return header.ItemId == group.Id && IsSingleRecord(header); });
}

int GrpDataExport::CountGroupsWithResults() const
{
    return int(std::ranges::count_if(Groups, [&](const tWQUESTION0x01_tag& group) { return HasResults(group); }));
}

void GrpDataExport::WriteGroupData()
{
    // Leaves out the heading too, so no empty section appears.
    if (!Out.HasRoster())
        return;
    Out.Heading(text::GroupDataHeading);
    const auto overlaps = [](const auto& header) { return IsOverlappingGroup(header.Kind); };
    // Goes by the records, not by the groups: an overlapping group that was never polled does not
    // force the wider form.
    if (std::ranges::any_of(Votes.Records().GetColHeaders(), overlaps))
        WriteOneColumnForEachChoice();
    else
        WriteOneColumnEach();
}

void GrpDataExport::WriteOneColumnEach()
{
    std::vector<TextExport::Column> columns;
    // Groups without votes are skipped, but place stays the position among all groups: if the
    // second of three is empty, the columns carry 0 and 2.
    for (int place = 0; place < Groups.Size(); ++place)
        if (const auto keys = Votes.Votes(GroupVoteHeader(Groups[place].Id, Groups[place].Kind)))
            columns.push_back({place, *keys});
    // Needs the finished list, as the number of columns stands before the votes.
    Out.Field(int(Out.Positions().size())).Field(int(columns.size())).EndLine();
    Out.WriteVotes(columns);
}

void GrpDataExport::WriteChoiceHeadings()
{
    // Writes one value over the first field of each group and leaves its other fields empty.
    // Groups with 3 and 2 choices give G1, two empty fields, G2 and one more. The widths come from
    // FieldsOf, which the rows of votes must use as well.
    const auto headingLine = [&](std::string_view first, auto headingOf) {
        Out.Field(first).Field();
        for (int place = 0; place < Groups.Size(); ++place) {
            Out.Field(headingOf(place));
            for (int field = 1; field < FieldsOf(Groups[place]); ++field)
                Out.Field();
        }
        Out.Field().EndLine();
    };
    headingLine("P", [](int place) { return 'G' + std::to_string(place + 1); });
    headingLine("", [&](int place) { return int(Groups[place].Choice.LabelCount); });
}

void GrpDataExport::WriteOneColumnForEachChoice()
{
    Out.Field(Out.RosterCount()).Field(CountGroupsWithResults()).Field(Votes.Records().Cols()).EndLine();
    WriteChoiceHeadings();

    // A choice without a record keeps its field, empty, so that those behind it stay under their headings.
    struct Choice
    {
        std::optional<std::span<const int16_t>> Votes;
        int MemberKey;
    };
    std::vector<Choice> choices;
    for (const tWQUESTION0x01_tag& group : Groups) {
        const bool overlaps = IsOverlappingGroup(group.Kind);
        // An overlapping group has a record for each choice, in which members have key 1. Other
        // groups have one record for all choices, and the key tells the choice. The third choice
        // is thus key 1 in record 2, or key 3 in the common record.
        for (int choice = 0; choice < FieldsOf(group); ++choice)
            choices.push_back({Votes.Votes(GroupVoteHeader(group.Id, group.Kind, overlaps ? choice : -1)),
                               overlaps ? 1 : choice + 1});
    }
    // Only choices at the very end can go, as no field follows that could slip under a wrong
    // heading.
    while (!choices.empty() && !choices.back().Votes)
        choices.pop_back();

    for (int position : Out.Positions()) {
        Out.Field(position + 1).Field();
        for (const auto& [votes, memberKey] : choices) {
            if (votes)
                Out.Field(int(size_t(position) < votes->size() && (*votes)[position] == memberKey));
            else
                Out.Field();
        }
        Out.EndLine();
    }
}

void GrpDataExport::WriteGroupDefinitions()
{
    Out.Heading(text::GroupDefinitionsHeading);
    for (const tWQUESTION0x01_tag& group : Groups) {
        // Groups that were never polled are not defined, in line with the count that heads the
        // table of memberships.
        if (!HasResults(group))
            continue;
        Out.Field(group.Name.View()).EndLine();
        Out.Field(ExportedLabel(group.Stem.Text)).EndLine();
        Out.WriteKeyLabels(group.Choice, getMinMaxKey(group.Choice));
        Out.EndLine();
    }
}
