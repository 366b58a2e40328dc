/*
 * Builds the new vote and display sets in the order of a list of polls, whatever the order of the
 * old records. ForEachPolled pairs each poll with its old record and HeaderOf makes the new header
 * from the two; Add then appends header and data together, so that record i always belongs to row
 * i. Groups take two steps: CountGroupVotes works on the result of CvtGroupVotes and relies on its
 * order, in which the subgroups of a group stand just before their common record.
 */
#include "convert4/engine/data_sets.h"

#include "convert4/engine/dos_text.h"
#include "info/conversion/field_map.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/results/item_statistics.h"
#include "info/datafiles/votes/group_slices.h"
#include "info/datafiles/votes/vote_data.h"
#include "platform/host/text.h"

#include <bit>
#include <map>

namespace {

using RecordHeader = tWQMDDATARECORDHEADER0x01_tag;

constexpr int FirstRun = 1, NoCriterion = 0, HighestScore = 100;
// The ninth bit, so an exclusive answer can name subgroups 1 to 9.
constexpr int HighestSubgroupBit = 256;
constexpr Carried StatisticsFields[] = {carry::Moved(0, sizeof(tDGRAPHSTATS_tag) - 1, 2)};

std::string RosterOf(const DosFileName& old)
{
    constexpr std::string_view oldExtension = ".VP0";
    std::string name = DosFileNameOf(old.Whole());
    // The search runs on an upper-case copy and the change is made in the name itself, so both
    // must have the same length. ROOM.vp0 becomes ROOM.WPM; a name without the old extension stays
    // as it is.
    if (const size_t at = host::Upper(name).find(oldExtension); at != std::string::npos)
        name.replace(at, oldExtension.size(), ".WPM");
    return name;
}

// Calls `take(poll, index)` for each poll that has a record: the last, where there are several.
template <typename Record, typename Take>
void ForEachPolled(const std::vector<Record>& records, std::span<const Poll> polls, Take take)
{
    std::map<std::pair<int, int>, size_t> places;
    for (size_t i = 0; i < records.size(); ++i) {
        int criterion = NoCriterion;
        // Record types without a criterion compile too, and are entered under 0.
        if constexpr (requires { records[i].CriterionId; })
            criterion = records[i].CriterionId;
        // A later record with the same key overwrites the index, which is how the last one wins.
        // Other runs are passed over.
        if (records[i].Run == FirstRun)
            places[{int(records[i].ItemId), criterion}] = i;
    }
    // A poll without a criterion has -1, but is entered above as 0. Taking the entry out of the
    // map means that a poll listed twice gets its record once; a poll without a record is skipped.
    for (const Poll& poll : polls)
        if (const auto place = places.extract({poll.ItemId, poll.CriterionId == -1 ? NoCriterion : poll.CriterionId}))
            take(poll, place.mapped());
}

// What was asked comes from the poll, so a missing criterion stays -1 in the new header; flags and
// run come from the old record. The defaults go in first, for the fields that are not set here.
template <typename Old>
RecordHeader HeaderOf(const Poll& poll, const Old& old, bool scores)
{
    RecordHeader header;
    defaultRecordHeader0x01(header);
    header.ItemId = poll.ItemId;
    header.CriterionId = poll.CriterionId;
    header.Kind = poll.Kind;
    header.Variant = scores ? votevariant::Scores : votevariant::Raw;
    header.Flags = old.Flags;
    header.Run = old.Run;
    return header;
}

template <typename File>
VoteSet EmptyVoteSet(const File& old)
{
    VoteSet set;
    // The width must be set before rows are added or read, because Row finds them by it.
    defaultVoteSet0x01(set.Head, old.Head.Width);
    set.Head.Roster = RosterOf(old.Head.Roster);
    return set;
}

// An old answer has a bit for each subgroup chosen; 0 is none.
std::vector<int16_t> WithNoVotes(std::span<const int16_t> answers)
{
    std::vector<int16_t> votes(answers.begin(), answers.end());
    std::ranges::replace(votes, 0, NoVote);
    return votes;
}

void AddExclusive(VoteSet& set, const RecordHeader& header, std::span<const int16_t> answers)
{
    std::vector<int16_t> votes = WithNoVotes(answers);
    // Turns the bit of the one chosen subgroup into its number: 1 gives 1, 4 gives 3 and 256 gives
    // 9. A value with several bits, such as 6, is stored unchanged.
    for (int16_t& vote : votes)
        if (vote > 0 && vote <= HighestSubgroupBit && std::has_single_bit(unsigned(vote)))
            vote = static_cast<int16_t>(std::bit_width(unsigned(vote)));
    set.Add(header, votes);
}

// The header is a copy, so its SecondId can serve as the loop counter and be stored with each
// record. Three subgroups give four records, with 0, 1, 2 and then -1. The memberships start at 0
// and are put together from the votes of one subgroup after another, so their record can only come
// last.
void AddOverlapping(VoteSet& set, RecordHeader header, std::span<const int16_t> answers, int subgroups)
{
    std::vector<int16_t> votes = WithNoVotes(answers), memberships(votes.size());
    for (header.SecondId = 0; header.SecondId < subgroups; ++header.SecondId) {
        ConvertGrpSliceToOvrVotes(header.SecondId, votes, answers);
        ConvertOvrVotesToGrpSlice(header.SecondId, memberships, votes);
        set.Add(header, votes);
    }
    header.SecondId = -1;
    header.Variant = votevariant::GroupSlices;
    set.Add(header, memberships);
}

using Scales = std::map<int, const tWCHOICE0x04_tag*>;

// The map points into the caller's groups and must not outlive them.
Scales ScalesOf(std::span<const tWQUESTION0x01_tag> groups)
{
    Scales scales;
    for (const tWQUESTION0x01_tag& group : groups)
        scales[group.Id] = &group.Choice;
    return scales;
}

void CreateExcGrpDspFile(DisplaySet& set, const VoteSet& votes, const Scales& scales)
{
    // Looking up a scale with at throws if the votes hold an item that is not among the groups, so
    // both must come from the same list.
    for (size_t i = 0; i < votes.Records.size(); ++i)
        if (const RecordHeader& header = votes.Records[i]; header.Kind == pollkind::ExclusiveGroups)
            set.Add(header, ItemStatistics(votes.Row(i), {}, *scales.at(header.ItemId), header.Kind));
}

void CreateOvrGrpDspFile(DisplaySet& set, const VoteSet& votes, const Scales& scales)
{
    std::vector<std::span<const int16_t>> subgroups;
    for (size_t i = 0; i < votes.Records.size(); ++i) {
        const RecordHeader& header = votes.Records[i];
        // Tested first, because this record has the same kind as the subgroups before it and would
        // otherwise be collected as one more. The exchange hands over the rows gathered so far and
        // leaves an empty list for the next group.
        if (header.Variant == votevariant::GroupSlices)
            set.Add(header, OverlapStatistics(std::exchange(subgroups, {}), {}, *scales.at(header.ItemId)));
        else if (header.Kind == pollkind::OverlappingGroups)
            subgroups.push_back(votes.Row(i));
    }
}

} // namespace

// The votes must be exactly Head.Width long, or every later row is read from the wrong place: with
// a width of 30, row 2 starts at 60.
void VoteSet::Add(const RecordHeader& header, std::span<const int16_t> votes)
{
    Records.push_back(header);
    Votes.insert(Votes.end(), votes.begin(), votes.end());
}

bool VoteSet::Save(std::string_view path) const
{
    return VoteDataFile().Create(path, Head, Records, reinterpret_cast<const char*>(Votes.data())) == filecode::Done;
}

void DisplaySet::Add(const RecordHeader& header, const tWGRAPHSTATS0x01_tag& statistics)
{
    // The defaults create the record, and the vote header is then laid over it; the other way
    // round they would wipe it out.
    defaultDspRecordHeader0x01(Records.emplace_back());
    initDisplayHeader(Records.back(), header);
    Statistics.push_back(statistics);
}

bool DisplaySet::Save(std::string_view path) const
{
    const char* rows = reinterpret_cast<const char*>(Statistics.data());
    return DisplayDataFile().Create(path, Head, Records, rows) == filecode::Done;
}

VoteSet CvtVotes(const ZT4VoteDataFile& old, std::span<const Poll> polls)
{
    VoteSet set = EmptyVoteSet(old);
    ForEachPolled(old.Records, polls, [&](const Poll& poll, size_t index) {
        set.Add(HeaderOf(poll, old.Records[index], poll.Kind == pollkind::PairedComparison), old.Row(index));
    });
    return set;
}

DisplaySet CvtDisplays(const ZT4DisplayDataFile& old, std::span<const Poll> polls)
{
    DisplaySet set;
    defaultDisplaySet0x01(set.Head, -1);
    set.Head.Roster = RosterOf(old.Head.Roster);
    ForEachPolled(old.Records, polls, [&](const Poll& poll, size_t index) {
        tWGRAPHSTATS0x01_tag statistics;
        CarryFields(statistics, old.Records[index].Statistics, StatisticsFields);
        // The statistics' own kind decides here, not the poll's. Scores of a paired comparison get
        // the fixed range from 0 to 100 in place of the one carried over.
        const bool scores = statistics.Kind == pollkind::PairedComparison;
        if (scores) {
            statistics.Lowest = 0;
            statistics.Highest = HighestScore;
        }
        set.Add(HeaderOf(poll, old.Records[index], scores), statistics);
    });
    return set;
}

VoteSet CvtGroupVotes(const ZT4GroupDataFile& old, std::span<const tWQUESTION0x01_tag> groups)
{
    std::vector<Poll> polls;
    // Groups are looked up like questions, without a criterion, and their order here becomes that
    // of the new records.
    for (const tWQUESTION0x01_tag& group : groups)
        polls.push_back({group.Id, -1, group.Kind});
    const Scales scales = ScalesOf(groups);
    VoteSet set = EmptyVoteSet(old);
    ForEachPolled(old.Records, polls, [&](const Poll& poll, size_t index) {
        const RecordHeader header = HeaderOf(poll, old.Records[index], false);
        if (poll.Kind == pollkind::ExclusiveGroups)
            AddExclusive(set, header, old.Row(index));
        else
            AddOverlapping(set, header, old.Row(index), scales.at(poll.ItemId)->LabelCount);
    });
    return set;
}

DisplaySet CountGroupVotes(const VoteSet& votes, std::span<const tWQUESTION0x01_tag> groups)
{
    DisplaySet set;
    defaultDisplaySet0x01(set.Head, 0);
    set.Head.Roster = votes.Head.Roster;
    const Scales scales = ScalesOf(groups);
    CreateExcGrpDspFile(set, votes, scales);
    CreateOvrGrpDspFile(set, votes, scales);
    return set;
}
