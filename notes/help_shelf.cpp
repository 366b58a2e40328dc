/*
 * Loads a help file together with the other books in its folder that share its extension, and
 * looks up pages across them.
 */
#include "notes/help_shelf.h"

#include "platform/host/files/files.h"

#include <algorithm>

namespace {

HelpBook ReadBook(std::string_view path)
{
    std::string text;
    host::ReadWholeFile(path, text);
    return ReadHelpBook(text);
}

} // namespace

bool HelpShelf::Open(std::string_view file)
{
    // The file is tried before anything changes, so a failed Open leaves the shelf as it was. The
    // folder is then read as a whole, this file included.
    HelpBook wanted = ReadBook(file);
    if (wanted.empty())
        return false;
    First = wanted.front().Topic;

    All.clear();
    host::PathParts parts = host::SplitPath(file);
    std::string folder = parts.Drive + parts.Dir;
    for (const FileInfo& found : host::ListFolder(folder, "*" + parts.Ext, host::ListKind::Files))
        if (HelpBook book = ReadBook(host::JoinPath(folder, found.Name)); !book.empty())
            All.push_back(std::move(book));
    // Empty books were not kept, so front() is there for both.
    std::sort(All.begin(), All.end(), [](auto& a, auto& b) { return a.front().Topic < b.front().Topic; });
    return true;
}

const HelpPage* HelpShelf::Page(uint32_t topic) const
{
    // If two books tell about a topic, the one with the lower title topic wins.
    for (const HelpBook& book : All)
        if (const HelpPage* page = FindPage(book, topic))
            return page;
    return nullptr;
}
