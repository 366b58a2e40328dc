/*
 * Finds, counts and removes the votes and statistics of the document's current data set. Both
 * classes take the same way: CheckSetManager must succeed before a path is asked of the document,
 * and the path then goes to a shared helper.
 */
#include "info/workspace/documents/vote_bases.h"

#include "core/util/files/files.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/votes/vote_data.h"

namespace {

bool Holds(const std::string& path)
{
    return !path.empty() && _fileExists(path, false);
}

// A missing file counts as 0 records and succeeds. A negative answer is an error: records becomes
// 0 and CheckError decides the result.
bool Count(PollingDoc& document, const std::string& path, int (*count)(std::string_view), int& records)
{
    const int answer = Holds(path) ? count(path) : 0;
    records = std::max(answer, 0);
    return answer >= 0 || document.CheckError(answer, path);
}

bool Remove(PollingDoc& document, const std::string& path)
{
    const FileError deleted = path.empty() ? FileError::NotFound : host::DeleteFile(path);
    return deleted == FileError::None || deleted == FileError::NotFound ||
           document.CheckError(filecode::CannotWrite, path);
}

} // namespace

bool BseVote::HasVoteData()
{
    return Doc.CheckSetManager() && Holds(Doc.GetDataPath());
}

// When CheckSetManager fails, count is left untouched.
bool BseVote::GetVoteCount(int& count)
{
    return Doc.CheckSetManager() && Count(Doc, Doc.GetDataPath(), getRsltCount, count);
}

bool BseVote::RemoveVoteData()
{
    return Doc.CheckSetManager() && Remove(Doc, Doc.GetDataPath());
}

// Without a vote file the participants are not looked at.
bool BseVote::SurveyExercises(std::span<tCONSPARSRVY_tag> participants)
{
    return HasVoteData() && checkIfParVoted(Doc.GetDataPath(), participants) == filecode::Done;
}

bool BseDisplay::HasDisplayData()
{
    return Doc.CheckSetManager() && Holds(Doc.GetDisplayPath());
}

bool BseDisplay::GetDisplayCount(int& count)
{
    return Doc.CheckSetManager() && Count(Doc, Doc.GetDisplayPath(), getDspCount, count);
}

bool BseDisplay::RemoveDspData()
{
    return Doc.CheckSetManager() && Remove(Doc, Doc.GetDisplayPath());
}
