/*
 * Moves votes between a vote data file and a matrix with a column for each record or item and a
 * row for each participant position. The loads size the matrix first, then walk the records and
 * copy header and votes into a column. The saves walk the file again, match records to columns by
 * the headers kept there, collect the edits and store them together at the end. Column headers are
 * therefore the link back to the file: whoever changes one changes which record it is saved to.
 */
#include "info/datafiles/votes/vote_matrix.h"

#include "info/datafiles/votes/group_slices.h"
#include "info/datafiles/votes/vote_data.h"

namespace {

using RecordHeader = tWQMDDATARECORDHEADER0x01_tag;

bool IsExclusive(const RecordHeader& header)
{
    return header.Kind == pollkind::ExclusiveGroups || header.Kind == pollkind::LogicalExclusiveGroups;
}

// The votes on one group of a question that allows several.
bool IsOverlapVote(const RecordHeader& header)
{
    // Both the kind and the fields must fit. SecondId serves as a column index in
    // loadVoteOverlapMatrix, so the range check also keeps that index from being negative.
    const bool overlaps =
        header.Kind == pollkind::OverlappingGroups || header.Kind == pollkind::LogicalOverlappingGroups;
    return overlaps && header.SecondId >= 0 && header.SecondId <= 8 && header.CriterionId == -1 &&
           header.Variant == votevariant::Raw;
}

// Copies only as many votes as both sides hold; rows beyond the stored width keep what
// CreateMatrix put there.
void LoadColumn(VoteMatrix& matrix, int col, const RecordHeader& header, const StoredRow<int16_t>& votes)
{
    matrix.GetColHeaders()[col] = header;
    votes.CopyTo(matrix.Column(col));
}

// Fills a matrix of `cols` columns from the records that `wanted(header)` accepts, one after the other.
template <typename Wanted>
int LoadInOrder(VoteDataFile& file, VoteMatrix& matrix, int rows, int cols, Wanted wanted)
{
    // `cols` must be at least the number of accepted records, for the walk below does not check
    // it. The result is the number filled, which may be smaller.
    if (const int cells = matrix.CreateMatrix(rows, cols); cells <= 0)
        return cells;
    int col = 0;
    const int code = file.ForEach([&](int, const RecordHeader& header, const auto& votes) {
        if (wanted(header))
            LoadColumn(matrix, col++, header, votes);
    });
    return code == filecode::Done ? col : code;
}

template <typename Wanted>
int LoadWanted(std::string_view path, VoteMatrix& matrix, int rows, Wanted wanted)
{
    VoteDataFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    // Counts with the same condition that the filling uses, so the columns are exactly enough. A
    // negative count is an error code and is passed on.
    const int cols = file.CountIf(wanted);
    return cols < 0 ? cols : LoadInOrder(file, matrix, rows, cols, wanted);
}

std::span<const int16_t> FirstRows(const VoteMatrix& matrix, int col, int rows)
{
    // `rows` comes from the caller and may exceed what the matrix has.
    return matrix.Column(col).first(std::min(rows, matrix.Rows()));
}

using Edits = std::vector<VoteDataFile::Edit>;

// Puts the votes of a column into each record that `columnFor(header)` has one for (-1: none). What a record holds
// beyond those rows stays.
template <typename ColumnFor>
int CollectRewrites(VoteDataFile& file, const VoteMatrix& matrix, int rows, Edits& edits, ColumnFor columnFor)
{
    // One buffer serves all records: it is as wide as a stored row and is overwritten completely
    // for each of them, and RowEdit makes its own copy.
    std::vector<int16_t> row(file.Width());
    return file.ForEach([&](int index, const RecordHeader& header, const auto& stored) {
        const int col = columnFor(header);
        if (col < 0)
            return;
        // The stored row goes in first, then the votes over its beginning. With 30 stored places
        // and 20 rows, places 20 to 29 stay as they are in the file.
        stored.CopyTo(row);
        const auto votes = FirstRows(matrix, col, rows);
        std::copy_n(votes.begin(), std::min(votes.size(), row.size()), row.begin());
        // The edit takes the header from the file, not from the matrix, so a rewrite changes votes
        // only. Nothing is written during the walk; the callers store the edits afterwards.
        edits.push_back(file.RowEdit(index, header, row));
    });
}

// The first equal column, or -1. Of two columns with equal headers the second is never found here.
int ColumnOf(const VoteMatrix& matrix, const RecordHeader& header)
{
    const auto& headers = matrix.GetColHeaders();
    const auto found = std::ranges::find_if(headers, [&](const auto& own) { return isEqual(own, header); });
    return found == headers.end() ? -1 : static_cast<int>(found - headers.begin());
}

} // namespace

int loadVoteMatrix(std::string_view path, std::span<const tWSTEMPREFIX_tag> items, int criterionId, VoteMatrix& matrix,
                   int rows, int run)
{
    if (rows <= 0 || items.empty())
        return filecode::Nothing;
    VoteDataFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    if (const int cells = matrix.CreateMatrix(rows, static_cast<int>(items.size())); cells <= 0)
        return cells;
    int loaded = 0;
    const int code = file.ForEach([&](int, const RecordHeader& header, const auto& votes) {
        // The raw record of a pair stands under only one of its items, so it would pass for that
        // item's own votes. The score records are not skipped.
        const bool isPair = header.Kind == pollkind::PairedComparison && header.Variant == votevariant::Raw;
        if (isPair || header.CriterionId != criterionId || (run >= 0 && header.Run != run))
            return;
        // Does not stop at a match, so an item listed twice fills both columns. Records come in
        // file order, and a later one overwrites the column of an earlier one.
        for (int col = 0; col < matrix.Cols(); ++col) {
            if (items[col].Id != header.ItemId)
                continue;
            LoadColumn(matrix, col, header, votes);
            ++loaded;
        }
    });
    return code == filecode::Done ? loaded : code;
}

int loadVoteMatrix(std::string_view path, VoteMatrix& matrix, int rows, int run)
{
    VoteDataFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    // There is a column for every record in the file, whatever its run. With 10 records, 4 of them
    // of the wanted run, columns 0 to 3 are filled and the result is 4.
    return LoadInOrder(file, matrix, rows, file.Count(),
                       [run](const RecordHeader& header) { return run < 0 || header.Run == run; });
}

int loadVoteCompareMatrix(std::string_view path, int criterionId, VoteMatrix& matrix, int rows)
{
    return LoadWanted(path, matrix, rows, [criterionId](const RecordHeader& header) {
        // Scores are stored under the same criterion, and only the variant tells them from the
        // pairs.
        return header.CriterionId == criterionId && header.Variant == votevariant::Raw;
    });
}

// Walks the file twice, because the columns go by group and not by file order, and the highest
// group must be known before the matrix is made.
int loadVoteOverlapMatrix(std::string_view path, int questionId, VoteMatrix& matrix, int rows)
{
    VoteDataFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    int count = 0;
    int cols = 0;
    const auto isWanted = [&](const RecordHeader& header) {
        return IsOverlapVote(header) && header.ItemId == questionId;
    };
    const int counted = file.ForEach([&](int, const RecordHeader& header, const auto&) {
        // If only groups 0 and 4 have records, `count` is 2 but there are 5 columns, since group 4
        // belongs in column 4. The result is 2, so it is no limit for the columns to look at.
        if (isWanted(header))
            cols = std::max({cols, ++count, header.SecondId + 1});
    });
    if (counted != filecode::Done)
        return counted;
    if (const int cells = matrix.CreateMatrix(rows, cols); cells <= 0)
        return cells;
    const int code = file.ForEach([&](int, const RecordHeader& header, const auto& votes) {
        if (isWanted(header))
            LoadColumn(matrix, header.SecondId, header, votes);
    });
    return code == filecode::Done ? count : code;
}

int loadGrpVoteMatrix(std::string_view path, VoteMatrix& matrix, int rows)
{
    // Votes on single groups of an overlapping question are left out, as they are no words of
    // group bits.
    const int loaded =
        LoadWanted(path, matrix, rows, [](const RecordHeader& header) { return !IsOverlapVote(header); });
    // A negative code in `loaded` skips the loop and is returned as it is.
    for (int col = 0; col < loaded; ++col) {
        RecordHeader& header = matrix.GetColHeaders()[col];
        if (IsExclusive(header))
            ConvertExclVoteToGrpSlice(matrix.Column(col));
        // Comes after the kind was checked and marks the column as group bits, so that IsAnswer
        // takes a 0 as no group. To isEqual it is then no longer the raw record.
        header.Variant = votevariant::GroupSlices;
    }
    return loaded;
}

// Rewrites matching records whether or not their columns are marked as changed, adds none and
// never begins a file.
int saveVoteMatrix(std::string_view path, std::span<const tWSTEMPREFIX_tag> items, int criterionId,
                   const VoteMatrix& matrix, int rows)
{
    if (rows <= 0 || items.empty() || !_fileExists(path, false))
        return filecode::Nothing;
    VoteDataFile file;
    if (const int code = filecode::ToWrite(file.Open(path)); code != filecode::Done)
        return code;
    Edits edits;
    const int code = CollectRewrites(file, matrix, rows, edits, [&](const RecordHeader& header) {
        const bool isMeant = header.CriterionId == criterionId &&
                             std::ranges::any_of(items, [&](const auto& item) { return item.Id == header.ItemId; });
        // Item and criterion alone are not enough: if an item was polled in runs 1 and 2 and its
        // column holds run 2, the record of run 1 stays untouched.
        return isMeant ? ColumnOf(matrix, header) : -1;
    });
    return code == filecode::Done ? file.Finish(file.Store(edits)) : code;
}

int saveVoteMatrix(std::string_view path, const tWQMDDATAFILEHEADER0x01_tag& fileHeader, VoteMatrix& matrix, int rows)
{
    if (rows <= 0 || matrix.Cols() == 0)
        return filecode::Nothing;
    VoteDataFile file;
    // With 0 places the row length is no obstacle to beginning a missing file; it needs only a
    // width above 0 in `fileHeader`.
    if (const int code = file.OpenToWrite(path, fileHeader, 0); code != filecode::Done)
        return code;

    // `met` marks columns that have found their record, `rewritten` those of them that are also
    // changed and so get an edit.
    std::vector<bool> met(matrix.Cols()), rewritten(matrix.Cols());
    Edits edits;
    const int code = CollectRewrites(file, matrix, rows, edits, [&](const RecordHeader& header) {
        // Where a file holds a record twice, each of the two has its column.
        for (int col = 0; col < matrix.Cols(); ++col) {
            // Skipping columns already met gives the second of two equal records the second equal
            // column, provided that the matrix keeps file order.
            if (met[col] || !isEqual(matrix.GetColHeaders()[col], header))
                continue;
            met[col] = true;
            rewritten[col] = matrix.IsChanged(col);
            // An unchanged column has now used up its record but causes no edit, so the record
            // stays as it is.
            return rewritten[col] ? col : -1;
        }
        return -1;
    });
    if (code != filecode::Done)
        return code;
    // New records go behind the stored ones: with 10 in the file, two added columns get places 10
    // and 11.
    int end = file.Count();
    for (int col = 0; col < matrix.Cols(); ++col)
        if (matrix.IsChanged(col) && !rewritten[col])
            edits.push_back(file.RowEdit(end++, matrix.GetColHeaders()[col], FirstRows(matrix, col, rows)));
    if (const int stored = file.Finish(file.Store(edits)); stored != filecode::Done)
        return stored;
    // Marks are cleared only after the file was stored, so a failed save can be repeated. An added
    // column is found as a record by the next save, which rewrites it and clears its mark.
    for (int col = 0; col < matrix.Cols(); ++col)
        if (rewritten[col])
            matrix.SetChanged(col, false);
    return filecode::Done;
}
