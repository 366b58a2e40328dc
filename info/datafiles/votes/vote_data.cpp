/*
 * Loads, saves, counts and erases the vote records of a data set, each function opening the file
 * by its path for one task. Reading goes through the record walk of ResultFile, and changes end in
 * Finish, whose code the caller gets. The Width in the file header sets the length of every row,
 * so a header may be stored only if it fits the rows behind it. Which record belongs to a poll is
 * decided by isEqual, for loading as for replacing; what counts as an answer is decided by
 * IsAnswer, on which HasVotes and HasVoters rest.
 */
#include "info/datafiles/votes/vote_data.h"

#include "platform/host/text.h"

namespace {

// Names are changed only in files of this release; 0 when there is none to change.
template <typename Change>
int ChangeHeader(std::string_view path, Change change)
{
    VoteDataFile file;
    // Only trouble with the disk is reported as a failure to write; any other file that does not
    // open counts as one with nothing to change.
    if (file.Open(path) != filecode::Done)
        return file.DiskFailed() ? filecode::CannotWrite : filecode::Nothing;
    tWQMDDATAFILEHEADER0x01_tag header = file.GetHeader();
    change(header);
    return file.Finish(file.SetHeader(header));
}

} // namespace

// Opens the file as the base does, then widens it if `fresh` has more places for the same roster.
// With 20 stored places and 25 in `fresh`, every record gets five more, filled with NoVote. A file
// that is as wide or wider, or of another roster, keeps its width, so callers must still compare
// Width() with their own.
int VoteDataFile::OpenToWrite(std::string_view path, const tWQMDDATAFILEHEADER0x01_tag& fresh, size_t places)
{
    const int code = ResultFile::OpenToWrite(path, fresh, places);
    tWQMDDATAFILEHEADER0x01_tag header = GetHeader();
    if (code != filecode::Done || header.Width >= fresh.Width || !host::SameNoCase(header.Roster, fresh.Roster))
        return code;
    // Works on the copy of the stored header, so that the names in it stay as they are and only
    // the width grows.
    header.Width = fresh.Width;
    return LengthenTails(header, {reinterpret_cast<const char*>(&NoVote), sizeof NoVote}) ? code
                                                                                          : filecode::CannotWrite;
}

bool IsOfItem(const tWQMDDATARECORDHEADER0x01_tag& header, int itemId)
{
    return header.ItemId == itemId || (header.Kind == pollkind::PairedComparison && header.SecondId == itemId);
}

// A 0 is an answer in other variants, but in a word of group bits it means that no group is set.
bool IsAnswer(const tWQMDDATARECORDHEADER0x01_tag& header, int16_t vote)
{
    return vote != NoVote && (header.Variant != votevariant::GroupSlices || vote != 0);
}

bool IsOwnAnswer(const tWQMDDATARECORDHEADER0x01_tag& header, int16_t vote)
{
    return !IsLogicalGroup(header.Kind) && IsAnswer(header, vote);
}

bool HasVotes(const tWQMDDATARECORDHEADER0x01_tag& header, const StoredRow<int16_t>& row)
{
    return row.Any([&](int16_t vote) { return IsAnswer(header, vote); });
}

bool HasVoters(std::string_view path)
{
    VoteDataFile file;
    // A missing file has no voters, but one that is there and cannot be opened counts as having
    // some.
    if (file.OpenExisting(path) != filecode::Done)
        return _fileExists(path, false);
    bool found = false;
    const bool read = file.Walk([&](int, const auto& header, const char* votes) {
        found = StoredRow<int16_t>(votes, file.Width()).Any([&](int16_t vote) { return IsOwnAnswer(header, vote); });
        // Ends the walk at the first record with an answer. A walk that fails before that also
        // makes the result true.
        return !found;
    });
    return found || !read;
}

// Run and variant count too, so a repeated poll and the scores made of a paired comparison are
// polls of their own. The kinds CorrectAnswer and LabelChoices are taken as one.
bool isEqual(const tWQMDDATARECORDHEADER0x01_tag& a, const tWQMDDATARECORDHEADER0x01_tag& b)
{
    // The correct answer may have been marked in between.
    const auto kind = [](int16_t stored) {
        return stored == pollkind::CorrectAnswer ? pollkind::LabelChoices : stored;
    };
    return a.ItemId == b.ItemId && a.SecondId == b.SecondId && a.CriterionId == b.CriterionId &&
           kind(a.Kind) == kind(b.Kind) && a.Variant == b.Variant && a.Run == b.Run;
}

// The outputs change only when a record has been read. A selector of 0 takes the first record and
// -3 the one at index 3; above 0, `header` is the key for the search and is then overwritten with
// the stored one.
int loadRsltData(std::string_view path, int count, tWQMDDATAFILEHEADER0x01_tag& fileHeader,
                 tWQMDDATARECORDHEADER0x01_tag& header, std::vector<int16_t>& votes, int selector)
{
    if (count <= 0)
        return filecode::Nothing;
    VoteDataFile file;
    if (const int code = file.OpenExisting(path); code != filecode::Done)
        return code;
    // Begun with NoVote, so that places beyond the width of the file count as not voted when
    // `count` is larger.
    std::vector<int16_t> row(count, NoVote);
    const int index = file.Select(selector, [&](const auto& stored) { return isEqual(stored, header); });
    if (const int code = file.ReadRow(index, header, row); code != filecode::Done)
        return code;
    votes = std::move(row);
    fileHeader = file.GetHeader();
    return filecode::Done;
}

int saveRsltData(std::string_view path, const tWQMDDATAFILEHEADER0x01_tag& fileHeader,
                 const tWQMDDATARECORDHEADER0x01_tag& header, std::span<const int16_t> votes, SaveAs as)
{
    VoteDataFile file;
    // Only the places up to the last vote must fit, so a longer list with an empty end is no
    // obstacle.
    if (const int code = file.OpenToWrite(path, fileHeader, PlacesUsed(votes)); code != filecode::Done)
        return code;
    // SaveRow stores the header along with the row. Another width there would make the rows
    // already in the file unreadable.
    if (file.Width() != fileHeader.Width)
        return filecode::Nothing;
    // Whose votes lie here does not change with the next ones.
    tWQMDDATAFILEHEADER0x01_tag named = fileHeader;
    if (const tWQMDDATAFILEHEADER0x01_tag& stored = file.GetHeader(); file.Count() > 0) {
        // Each name is kept on its own: a stored roster stays even when the grouping is still
        // empty and is filled in now.
        named.Roster = stored.Roster.Empty() ? named.Roster : stored.Roster;
        named.Grouping = stored.Grouping.Empty() ? named.Grouping : stored.Grouping;
    }
    int position = -1;
    const auto isSame = [&](const auto& stored) { return isEqual(stored, header); };
    return file.SaveRow(named, header, votes, as, isSame, position);
}

int saveRsltHeader(std::string_view path, const tWQMDDATAFILEHEADER0x01_tag& fileHeader)
{
    VoteDataFile file;
    if (const int code = file.OpenOrBegin(path, fileHeader); code != filecode::Done)
        return code;
    // Without records there are no rows to fit, so then the width may change.
    if (file.Count() > 0 && file.Width() != fileHeader.Width)
        return filecode::CannotWrite; // the stored votes could not be read again
    return file.Finish(file.SetHeader(fileHeader));
}

int getRsltCount(std::string_view path)
{
    return CountRecords<VoteDataFile>(path);
}

int getRsltCritCount(std::string_view path, int criterionId, int variant)
{
    return CountRecords<VoteDataFile>(path, [=](const auto& header) {
        // A pair has raw records as well as scores for its items. Counting only the scores keeps
        // the raw pairs out of the number.
        const int wanted = header.Kind == pollkind::PairedComparison ? votevariant::Scores : variant;
        return header.CriterionId == criterionId && header.Variant == wanted;
    });
}

int getRsltQstCount(std::string_view path, int itemId, int criterionId, int variant)
{
    return CountRecords<VoteDataFile>(path, [=](const auto& header) {
        return header.ItemId == itemId && header.CriterionId == criterionId && header.Variant == variant;
    });
}

int eraseCritData(std::string_view path, int criterionId, std::optional<int> variant)
{
    // An empty optional equals no int, so without a variant the criterion alone decides.
    return VoteDataFile().Erase(
        path, [=](const auto& header) { return header.CriterionId == criterionId || int(header.Variant) == variant; });
}

int eraseQstData(std::string_view path, int itemId, std::optional<int> variant)
{
    // Pairs go when the item is on either side of them; in other kinds SecondId is not compared
    // with the item.
    return VoteDataFile().Erase(
        path, [=](const auto& header) { return IsOfItem(header, itemId) || int(header.Variant) == variant; });
}

int checkIfParVoted(std::string_view path, std::span<tCONSPARSRVY_tag> participants)
{
    if (participants.empty())
        return filecode::Nothing;
    VoteDataFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    // StoredRow does not check its index, so the loop must stop at the shorter of the two.
    // Participants beyond the width keep their mark as it was.
    const int count = std::min<int>(file.Width(), static_cast<int>(participants.size()));
    return file.ForEach([&](int, const auto&, const auto& votes) {
        for (int i = 0; i < count; ++i)
            if (votes[i] != NoVote)
                participants[i].Voted = 1;
    });
}

int loadParAvgs(std::string_view path, int participant, int criterionId, std::span<tWGRAPHVALUES_tag> values,
                int variant)
{
    // Comes before every check, so that no old average is left when the function returns early or
    // finds nothing.
    for (tWGRAPHVALUES_tag& value : values)
        value.Averages[0] = NoVote;
    if (criterionId < 1 || values.empty())
        return filecode::Nothing;
    VoteDataFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    if (participant < 0 || participant >= file.Width())
        return filecode::Nothing;
    bool found = false;
    const int code = file.ForEach([&](int, const auto& header, const auto& votes) {
        if (header.CriterionId != criterionId || header.Variant != variant)
            return;
        // Runs on after a match, because an item may be listed more than once. Of several matching
        // records the last in the file wins.
        for (tWGRAPHVALUES_tag& value : values) {
            if (value.ItemId != header.ItemId)
                continue;
            value.Averages[0] = votes[participant];
            found = true;
        }
    });
    // A record without a vote by this participant still counts as found: the result is then Done,
    // with NoVote as the average.
    return code == filecode::Done && !found ? filecode::Nothing : code;
}

int setVoteRoster(std::string_view path, std::string_view roster)
{
    return ChangeHeader(path, [=](auto& header) { header.Roster = roster; });
}

int updateVoteGroup(std::string_view path, std::string_view grouping)
{
    return ChangeHeader(path, [=](auto& header) { header.Grouping = grouping; });
}

// On failure `roster` is left untouched and the result is CannotRead, whatever the reason was.
int getVoteRoster(std::string_view path, std::string& roster)
{
    VoteDataFile file;
    if (file.Open(path) != filecode::Done)
        return filecode::CannotRead;
    roster = file.GetHeader().Roster.Str();
    return file.Width();
}

std::string getVoteGroup(std::string_view path)
{
    VoteDataFile file;
    // An empty result can mean that no group set is stored or that the file did not open.
    return file.Open(path) == filecode::Done ? file.GetHeader().Grouping.Str() : "";
}
