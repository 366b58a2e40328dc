/*
 * Finds votes that were copied from one sub-meeting to another by comparing vote matrices column
 * by column. A column counts as held elsewhere when its header and its votes, up to the last
 * voter, are equal there. Compare sums up how often the vote changes from one person to the next
 * in such raw columns, and IsProof weighs that sum against a limit that is lower when file dates
 * agree. FindOriginals and AreRelated judge whole sets of files this way, while the last three
 * functions work on a single pair.
 */
#include "app/shell/copied_votes.h"

#include "info/datafiles/votes/vote_data.h"
#include "platform/host/text.h"

#include <ranges>

namespace {

// Groups that agree have the same votes, too, but few changes from one person to the next. So many are at the same
// places in copies only, and so few where both finished in the same second. That alone proves nothing: who copies a
// whole meeting may give all its files one date.
constexpr int BeyondChance = 20, Doubtful = 6;

bool IsProof(int changes, bool sameDate)
{
    return changes >= (sameDate ? Doubtful : BeyondChance);
}

// HeldByOther starts true and is only ever cleared, so a matrix without columns counts as held,
// with 0 changes.
struct Likeness
{
    bool HeldByOther = true; // all votes
    int Changes = 0;         // in the columns that both have
};

// A roster may have grown.
std::span<const int16_t> UpToLastVoter(std::span<const int16_t> column)
{
    while (!column.empty() && column.back() == NoVote)
        column = column.first(column.size() - 1);
    return column;
}

// NoVote is skipped and does not reset the last vote seen: 1, NoVote, 1, 2 gives one change.
int CountChanges(std::span<const int16_t> column)
{
    int changes = 0;
    int16_t before = NoVote;
    for (int16_t vote : column)
        if (vote != NoVote) {
            changes += before != NoVote && before != vote;
            before = vote;
        }
    return changes;
}

// The caller must pass people already trimmed by UpToLastVoter, since only the matrix's own
// columns are trimmed here.
bool HasColumn(const VoteMatrix& votes, const tWQMDDATARECORDHEADER0x01_tag& record, std::span<const int16_t> people)
{
    return std::ranges::any_of(std::views::iota(0, votes.Cols()), [&](int column) {
        return isEqual(votes.GetColHeaders()[size_t(column)], record) &&
               std::ranges::equal(UpToLastVoter(votes.Column(column)), people);
    });
}

// Works one way: other may have further columns without harm. An empty column need not be found
// there.
Likeness Compare(const VoteMatrix& votes, const VoteMatrix& other)
{
    Likeness likeness;
    for (int column = 0; column < votes.Cols(); ++column) {
        const auto& record = votes.GetColHeaders()[size_t(column)];
        const auto people = UpToLastVoter(votes.Column(column));
        const bool held = HasColumn(other, record, people);
        likeness.HeldByOther &= held || people.empty();
        if (held && record.Variant == votevariant::Raw) // the others are made of these
            likeness.Changes += CountChanges(people);
    }
    return likeness;
}

bool IsCopy(const std::vector<Ballots>& votes, const std::vector<Ballots>& other)
{
    bool sameDate = false;
    int changes = 0;
    for (const Ballots& ballots : votes) {
        Likeness likeness;
        // The search stops at the first match, so likeness then belongs to the file that held
        // points to.
        const auto held = std::ranges::find_if(other, [&](const Ballots& there) {
            return host::SameNoCase(there.File, ballots.File) &&
                   (likeness = Compare(ballots.Votes, there.Votes)).HeldByOther;
        });
        if (held == other.end())
            return false;
        sameDate |= held->Date == ballots.Date;
        changes += likeness.Changes;
    }
    // With no files at all, changes is 0 and this is false.
    return IsProof(changes, sameDate);
}

} // namespace

// Gives for each sub-meeting the index of the first one it was copied from, or -1. If two are
// copies of each other, the lower index stays the original: for equal 0 and 1 the result is -1, 0.
// An original may itself have an entry that points further.
std::vector<int> FindOriginals(const std::vector<std::vector<Ballots>>& subMeetings)
{
    std::vector<int> originals(subMeetings.size(), -1);
    for (size_t sub = 0; sub < subMeetings.size(); ++sub)
        for (size_t other = 0; other < subMeetings.size() && originals[sub] < 0; ++other)
            if (other != sub && IsCopy(subMeetings[sub], subMeetings[other]) &&
                (other < sub || !IsCopy(subMeetings[other], subMeetings[sub])))
                originals[sub] = int(other);
    return originals;
}

// Unlike IsCopy, files may be missing or only partly held; changes add up over all pairs of the
// same name.
bool AreRelated(const std::vector<Ballots>& votes, const std::vector<Ballots>& other)
{
    bool sameDate = false;
    int changes = 0;
    for (const Ballots& ballots : votes)
        for (const Ballots& there : other)
            if (host::SameNoCase(ballots.File, there.File)) {
                const Likeness likeness = Compare(ballots.Votes, there.Votes);
                sameDate |= likeness.HeldByOther && ballots.Date == there.Date;
                changes += likeness.Changes;
            }
    return IsProof(changes, sameDate);
}

bool LeaveOutCopied(VoteMatrix& votes, const VoteMatrix& other)
{
    const int before = votes.Cols();
    // The predicate reads columns by their old index, so it needs a copy that does not shrink with
    // votes. It counts on being called once per column, in order.
    const VoteMatrix all = votes;
    int column = 0;
    votes.KeepColumns([&](const auto& record) {
        const auto people = UpToLastVoter(all.Column(column++));
        return people.empty() || !HasColumn(other, record, people);
    });
    return votes.Cols() < before;
}

// The votes need not be equal; both sides just need some under the same header.
bool HaveSameItem(const VoteMatrix& votes, const VoteMatrix& other)
{
    const auto hasVotesOn = [](const VoteMatrix& where, const tWQMDDATARECORDHEADER0x01_tag& record) {
        return std::ranges::any_of(std::views::iota(0, where.Cols()), [&](int column) {
            return isEqual(where.GetColHeaders()[size_t(column)], record) &&
                   !UpToLastVoter(where.Column(column)).empty();
        });
    };
    return std::ranges::any_of(votes.GetColHeaders(), [&](const auto& record) {
        return hasVotesOn(votes, record) && hasVotesOn(other, record);
    });
}

bool MayBeRelated(const Ballots& votes, const Ballots& other)
{
    const Likeness likeness = Compare(votes.Votes, other.Votes);
    // Takes the lower limit whatever the dates, so 6 changes are enough here but not in IsProof
    // without a shared date.
    return likeness.Changes >= Doubtful || (likeness.HeldByOther && votes.Date == other.Date);
}
