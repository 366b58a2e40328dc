/*
 * Copies votes from a sub-meeting's matrix into the common one, cell by cell along a map of rows.
 * The map is first reduced to the moves that fit both matrices, then each wanted source column is
 * matched to a target column by its header.
 */
#include "app/common/data/merge_votes.h"

#include "info/datafiles/votes/vote_data.h"

#include <algorithm>

namespace {

// Gives the index of the column with this header, adding it if need be, or a negative number when
// that fails. An empty matrix is created with this column as its first.
int ColumnFor(VoteMatrix& matrix, int rows, const tWQMDDATARECORDHEADER0x01_tag& header)
{
    if (matrix.Cols() == 0) {
        if (matrix.CreateMatrix(rows, 1) <= 0)
            return -1;
        matrix.GetColHeaders()[0] = header;
    }
    const auto& headers = matrix.GetColHeaders();
    const auto found = std::ranges::find_if(headers, [&](const auto& own) { return isEqual(own, header); });
    return found != headers.end() ? int(found - headers.begin()) : matrix.AddColumn(header);
}

} // namespace

int MergeVoteColumns(VoteMatrix& to, int rows, const VoteMatrix& from, int subMeeting,
                     std::span<const tCONSPARMAP_tag> map,
                     const std::function<bool(const tWQMDDATARECORDHEADER0x01_tag&)>& wanted)
{
    // A target that has columns keeps its own height; the caller's rows counts only for an empty
    // one.
    if (to.Cols() > 0)
        rows = to.Rows();
    std::vector<std::pair<int, int>> moves;
    // For sub-meeting 2, an entry with place 2, row 7 and participant 3 copies source row 3 to
    // target row 7.
    for (const auto& [place, row, participant] : map)
        if (place == subMeeting && row >= 0 && row < rows && participant >= 0 && participant < from.Rows())
            moves.emplace_back(participant, row);

    int changed = 0;
    // Without a single valid move no column is added, and the target stays as it was.
    for (int source = 0; source < from.Cols() && !moves.empty(); ++source) {
        tWQMDDATARECORDHEADER0x01_tag header = from.GetColHeaders()[size_t(source)];
        // The change is made on a copy, before wanted and the header comparison see it, so an
        // added column carries version 1 too.
        header.Version = 1;
        const int column = wanted(header) ? ColumnFor(to, rows, header) : -1;
        if (column < 0)
            continue;
        for (auto [participant, row] : moves)
            to.At(row, column) = from.At(participant, source);
        to.SetChanged(column);
        ++changed;
    }
    return changed;
}
