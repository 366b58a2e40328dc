/*
 * Keeps the notes of an agenda in one file that is read and written as a whole. ReadNotes takes
 * the content apart into a header and numbered texts; saving changes that list in memory, and
 * WriteNotes builds the full content anew. Both work on the same Notes, whose File is opened by
 * the reading, so WriteNotes has to come after ReadNotes.
 */
#include "info/datafiles/tools/topic_notes.h"

#include "info/datafiles/base/numbered_text.h"

namespace {

constexpr std::string_view Check = "5.00-NOTE";

struct Notes
{
    BinaryFile File{Check};
    tWNOTEFILEHDR0x01_tag Header;
    std::vector<NumberedText> Texts;
};

Presence ReadNotes(std::string_view path, Notes& notes)
{
    std::string content;
    if (const Presence found = ReadTextFile(notes.File, path, content); found != Presence::There)
        return found;
    std::string_view rest = content;
    if (!TakeRecord(rest, notes.Header))
        return Presence::Unknown;
    NumberedText note;
    // Ends at the first text that cannot be taken, even if the header counts more; those before it
    // are kept and the file still counts as read.
    for (int i = 0; i < notes.Header.Count && TakeText<tWNOTEHDR0x01_tag>(rest, note); ++i)
        notes.Texts.push_back(note);
    return Presence::There;
}

bool WriteNotes(Notes& notes)
{
    notes.Header.Version = notes.Header.RecordVersion = 1;
    notes.Header.Count = static_cast<int16_t>(notes.Texts.size());
    std::string content = StartTextFile(Check);
    PutRecord(content, notes.Header);
    for (const NumberedText& note : notes.Texts)
        PutText<tWNOTEHDR0x01_tag>(content, note, LongestNote + 1);
    // A failure on closing counts as a failed save too.
    return notes.File.Replace(content) && notes.File.Close() == FileError::None;
}

} // namespace

void defaultNoteFileHdr0x01(tWNOTEFILEHDR0x01_tag& header)
{
    header = {.Version = 1, .RecordVersion = 1};
}

void defaultNoteHdr0x01(tWNOTEHDR0x01_tag& header)
{
    header = {.Version = 1};
}

bool loadTopicNote(std::string_view path, std::string& text, int topicId)
{
    text.clear();
    Notes notes;
    if (ReadNotes(path, notes) != Presence::There)
        return false;
    if (const NumberedText* note = FindText(notes.Texts, topicId))
        text = note->Text;
    return true;
}

bool saveTopicNote(std::string_view path, const std::string& text, int16_t& topicId, int newId)
{
    Notes notes;
    // A missing file is fine and begins an empty list. One that cannot be read stops here, as
    // writing would replace its content.
    if (ReadNotes(path, notes) == Presence::Unknown)
        return false;
    const auto id = static_cast<int16_t>(topicId == -1 ? newId : topicId);
    // An empty text is stored like any other; it does not remove the note.
    if (NumberedText* note = FindText(notes.Texts, id))
        note->Text = text;
    else
        notes.Texts.push_back({id, text});
    notes.Header.HighestId = std::max(notes.Header.HighestId, id);
    if (!WriteNotes(notes))
        return false;
    // Handed out after the write, so a failed save leaves a new topic at -1.
    topicId = id;
    return true;
}
