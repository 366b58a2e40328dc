/*
 * Reads and writes a text file, turning its line ends into "\n" for the editor and back on
 * writing.
 */
#include "notes/note_file.h"

#include <utility>

namespace {

std::string Replaced(std::string text, std::string_view from, std::string_view to)
{
    // The search goes on behind what was put in. When "\n" becomes "\r\n" in "a\nb", it continues
    // at 3; from 1 it would find the new "\n" again without end.
    for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
    return text;
}

bool MayWrite(std::string_view path)
{
    TFile file;
    return file.Open(path, TFile::Access::ReadWrite) == FileError::None;
}

} // namespace

FileError NoteFile::Read(std::string_view path)
{
    Place = path;
    FileError fault = host::ReadWholeFile(path, Content);
    if (fault == FileError::NotFound)
        return FileError::None;
    if (fault != FileError::None)
        return fault;

    ReadOnly = !MayWrite(path);
    // Plain "\n" is kept if no "\r\n" occurs. Mixed files, and those without a line end, are
    // written with "\r\n".
    if (Content.find("\r\n") == std::string::npos && Content.find('\n') != std::string::npos)
        LineEnd = "\n";
    Content = Replaced(std::move(Content), "\r\n", "\n");
    return FileError::None;
}

FileError NoteFile::Write(std::string_view text)
{
    return host::ReplaceFile(Place, Replaced(std::string(text), "\n", LineEnd));
}

FileError NoteFile::WriteAs(std::string_view path, std::string_view text)
{
    // Write goes to Place, so the new path is set first and taken back if writing fails.
    std::string before = std::exchange(Place, path);
    FileError fault = Write(text);
    if (fault == FileError::None)
        ReadOnly = false;
    else
        Place = before;
    return fault;
}

std::string NoteFile::Name() const
{
    host::PathParts parts = host::SplitPath(Place);
    return parts.Name + parts.Ext;
}
